// State charts as authors write them, see StateChart.h.
#pragma once

#include "host/animation/StateChart.h"

#include <nlohmann/json_fwd.hpp>

#include <functional>
#include <string_view>

namespace Host {

/// Gives the asset at an address; empty when there is none.
using FindAsset = std::function<Ref<Object>(std::string_view address)>;

/// What is no chart throws `FormatException`, whose text names the state or transition.
void ReadChart(const nlohmann::json& json, const FindAsset& find, StateChart& chart);

}  // namespace Host
