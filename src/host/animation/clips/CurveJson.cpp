/*
 * Turns JSON into curves and gradients. A curve key is first read into a JsonKey; ReadCurves
 * checks and sorts these, then builds one Curve for each number position, with tangents taken from
 * the style unless the key names its own. ReadCurve narrows this to a single number at each key.
 * Gradients share only the splitting of a key into time and value.
 */
#include "host/animation/clips/CurveJson.h"

#include "host/base/Errors.h"
#include "host/content/ValueReader.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <limits>

namespace Host {
namespace {

using nlohmann::json;

// Points into the JSON it was read from, so the source must outlive it. ReadCurves keeps its keys
// only while it runs.
struct JsonKey {
    float time;
    std::vector<float> values;
    const json* own;  // an object that may name tangents and weights; null for a plain pair
};

// A boolean becomes 1 or 0 and a lone number a list of one, so callers can treat each value as a
// list.
std::vector<float> ReadNumbers(const json& value) {
    if (value.is_boolean()) {
        return {value.get<bool>() ? 1.0f : 0.0f};
    }
    return value.is_array() ? value.get<std::vector<float>>() : std::vector{value.get<float>()};
}

/// The two parts of a key: a time, and a value.
std::pair<float, const json&> TimeAndValue(const json& key) {
    if (key.size() != 2) {
        throw FormatException("A key is a time and a value: " + key.dump());
    }
    return {key.at(0).get<float>(), key.at(1)};
}

JsonKey ReadKey(const json& key) {
    if (key.is_object()) {
        AllowMembers(key, {"t", "v", "in", "out", "inWeight", "outWeight"});
        return {key.at("t").get<float>(), ReadNumbers(key.at("v")), &key};
    }
    const auto& [time, value] = TimeAndValue(key);
    return {time, ReadNumbers(value), nullptr};
}

/// The tangent from one key to the next in a style, where the author names none.
float Tangent(std::string_view style, const JsonKey& from, const JsonKey& to, std::size_t number) {
    // Tested before the step style, so keys at the same time get 0 in each style and never reach
    // the division by zero below.
    if (style == "smooth" || from.time == to.time) {
        return 0;
    }
    if (style == "step") {
        return std::numeric_limits<float>::infinity();
    }
    // From [0, 0] to [1.5, 95] the slope is 95 / 1.5, about 63.3.
    return (to.values[number] - from.values[number]) / (to.time - from.time);
}

// Needs keys sorted by time, because the neighbours in the list decide the tangents. The outer
// sides of the first and last key get 0.
Curve MakeCurve(const std::vector<JsonKey>& keys, std::string_view style, std::size_t number) {
    std::vector<CurveKey> made;
    for (std::size_t i = 0; i < keys.size(); ++i) {
        const JsonKey& key = keys[i];
        CurveKey& result = made.emplace_back();
        result.time = key.time;
        result.value = key.values[number];
        result.inTangent = i > 0 ? Tangent(style, keys[i - 1], key, number) : 0;
        result.outTangent = i + 1 < keys.size() ? Tangent(style, key, keys[i + 1], number) : 0;
        if (key.own) {
            result.inTangent = key.own->value("in", result.inTangent);
            result.outTangent = key.own->value("out", result.outTangent);
            // Whether a weight is named is kept apart from its number, so a written weight of 0
            // differs from one left out.
            result.isInWeighted = key.own->contains("inWeight");
            result.isOutWeighted = key.own->contains("outWeight");
            result.inWeight = key.own->value("inWeight", 0.0f);
            result.outWeight = key.own->value("outWeight", 0.0f);
        }
    }
    return Curve(std::move(made));
}

}  // namespace

std::vector<Curve> ReadCurves(const json& source, std::string_view style) {
    if (style != "linear" && style != "smooth" && style != "step") {
        throw FormatException(fmt::format("A curve is linear, smooth or step, not \"{}\".", style));
    }
    std::vector<JsonKey> keys;
    for (const auto& key : source) {
        keys.push_back(ReadKey(key));
        // MakeCurve reads the same position in each key, so a key with fewer numbers than the
        // first would be read past its end.
        if (keys.back().values.size() != keys.front().values.size()) {
            throw FormatException("The keys of a curve differ in how many numbers they have: " + source.dump());
        }
    }
    // Keys may be written in any order. Those with equal times keep the order in which they were
    // written.
    std::ranges::stable_sort(keys, {}, &JsonKey::time);
    std::vector<Curve> curves;
    for (std::size_t number = 0; !keys.empty() && number < keys.front().values.size(); ++number) {
        curves.push_back(MakeCurve(keys, style, number));
    }
    return curves;
}

Curve ReadCurve(const json& source) {
    if (source.is_object()) {
        AllowMembers(source, {"keys", "curve"});
    }
    auto curves = source.is_object() ? ReadCurves(source.at("keys"), source.value("curve", "linear"))
                                     : ReadCurves(source, "linear");
    if (curves.size() > 1) {
        throw FormatException("A curve has one number at each key: " + source.dump());
    }
    // Without keys, or with empty lists as values, there is no curve to take, and the result is a
    // default one.
    return curves.empty() ? Curve() : std::move(curves.front());
}

Gradient ReadGradient(const json& source) {
    AllowMembers(source, {"colors", "alphas"});
    std::vector<Gradient::ColorKey> colors;
    for (const auto& key : source.value("colors", json::array())) {
        const auto& [time, color] = TimeAndValue(key);
        const auto rgb = color.get<std::array<float, 3>>();
        colors.push_back({time, Color(rgb[0], rgb[1], rgb[2])});
    }
    std::vector<Gradient::AlphaKey> alphas;
    for (const auto& key : source.value("alphas", json::array())) {
        const auto& [time, alpha] = TimeAndValue(key);
        alphas.push_back({time, alpha.get<float>()});
    }
    return {std::move(colors), std::move(alphas)};
}

}  // namespace Host
