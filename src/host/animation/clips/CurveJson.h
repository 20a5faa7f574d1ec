// Curves and gradients as authors write them:
//
//     [[0, 0], [1.5, 95]]                                          straight from key to key
//     { "curve": "smooth", "keys": [[0, 0], [1.5, 95]] }           flat at each key; or "step"
//     [[0, 0], { "t": 1.5, "v": 95, "in": 10, "inWeight": 0.5 }]   with tangents and weights of their own
//     { "colors": [[0, [1, 0, 0]]], "alphas": [[0, 1]] }           a gradient
//
// The readers throw if the JSON has none of these forms.
#pragma once

#include "host/animation/clips/Curve.h"
#include "host/animation/clips/Gradient.h"

#include <nlohmann/json_fwd.hpp>

#include <string_view>
#include <vector>

namespace Host {

Curve ReadCurve(const nlohmann::json& json);
Gradient ReadGradient(const nlohmann::json& json);

/// Reads keys whose values are vectors, like [[0, [0, 0, 0]], [1, [0, 90, 0]]], as one curve for each component.
/// `style` is the "curve" of the examples above.
std::vector<Curve> ReadCurves(const nlohmann::json& keys, std::string_view style);

}  // namespace Host
