// Reads state charts from JSON. StateChart.h shows the format.
#pragma once

#include "host/animation/states/StateChart.h"

#include <nlohmann/json_fwd.hpp>

#include <functional>
#include <string_view>

namespace Host {

/// Returns the asset at an address. Empty if there is none, or it is not loaded yet.
using FindAsset = std::function<Ref<Object>(std::string_view address)>;

/// Reads a state chart. Throws if the JSON does not describe one.
void ReadChart(const nlohmann::json& json, const FindAsset& find, StateChart& chart);

}  // namespace Host
