// State charts as authors write them, see StateChart.h.
#pragma once

#include "host/animation/states/StateChart.h"

#include <nlohmann/json_fwd.hpp>

#include <functional>
#include <string_view>

namespace Host {

/// Gives the asset at an address; empty when it is not there, or not yet.
using FindAsset = std::function<Ref<Object>(std::string_view address)>;

/// Throws when it is no chart.
void ReadChart(const nlohmann::json& json, const FindAsset& find, StateChart& chart);

}  // namespace Host
