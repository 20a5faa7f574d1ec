/*
 * Turns the JSON of a state chart into a `StateChart` whose parts refer to each other by index
 * instead of by name. This dictates the order of reading: parameters come before layers, and
 * within a layer the states come before the transitions and the start state. A name that cannot be
 * resolved ends the reading with a `FormatException`, while the address of a clip that is not
 * there leaves an empty reference.
 */
#include "host/animation/states/ChartJson.h"

#include "host/animation/NameId.h"
#include "host/base/Errors.h"
#include "host/content/ValueReader.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <sstream>

namespace Host {
namespace {

using nlohmann::json;

using Condition = StateChart::Condition;
using Layer = StateChart::Layer;
using ParameterKind = StateChart::ParameterKind;
using State = StateChart::State;
using Transition = StateChart::Transition;

class ChartReader {
public:
    ChartReader(const FindAsset& find, StateChart& chart) : m_find(find), m_chart(chart) {}

    void Read(const json& source) {
        AllowMembers(source, {"parameters", "layers"});
        const json parameters = source.value("parameters", json::object());
        AllowMembers(parameters, {"bool", "int", "float", "trigger"});
        // The kinds share one list, and this order decides the indexes: with two bools and one
        // float, the float has index 2. A kind that is absent is read as null, which has no items.
        ReadParameters(parameters.value("bool", json()), ParameterKind::Bool);
        ReadParameters(parameters.value("int", json()), ParameterKind::Int);
        ReadParameters(parameters.value("float", json()), ParameterKind::Float);
        ReadParameters(parameters.value("trigger", json()), ParameterKind::Trigger);
        if (!source.contains("layers")) {
            throw FormatException("A chart needs \"layers\".");
        }
        ReadEach(source, "layers", [&](auto&&, const json& layer) { m_chart.layers.push_back(ReadLayer(layer)); });
    }

private:
    /// Either a list of names, or an object of names with the values that they start with.
    void ReadParameters(const json& source, ParameterKind kind) {
        for (const auto& [name, start] : source.items()) {
            // For an array, `items()` gives the position as `name`, so the parameter's name is the
            // element itself and there is no start value to read.
            if (source.is_array()) {
                m_chart.parameters.push_back({.id = IdOf(start.get<std::string>()), .kind = kind});
            } else {
                // All kinds are stored as floats: `true` becomes 1 and `false` becomes 0.
                const float value = start.is_boolean() ? start.get<bool>() : start.get<float>();
                m_chart.parameters.push_back({.id = IdOf(name), .kind = kind, .start = value});
            }
        }
    }

    // Returns the index in the chart's list, which is what states and conditions store. It finds
    // only parameters that were already read; if two have the same name, the first one wins.
    int ParameterNamed(const std::string& name) const {
        const auto found = std::ranges::find(m_chart.parameters, IdOf(name), &StateChart::Parameter::id);
        if (found == m_chart.parameters.end()) {
            throw FormatException(fmt::format("There is no parameter \"{}\".", name));
        }
        return static_cast<int>(found - m_chart.parameters.begin());
    }

    Layer ReadLayer(const json& source) const {
        AllowMembers(source, {"name", "additive", "mask", "start", "states", "transitions"});
        Layer layer;
        layer.name = source.value("name", "Base");
        layer.isAdditive = source.value("additive", false);
        if (const auto mask = source.find("mask"); mask != source.end()) {
            layer.mask = m_find(mask->get<std::string>()).As<BoneMask>();
        }
        const json& states = source.at("states");
        ReadEach(source, "states", [&](const std::string& name, const json& state) {
            layer.states.push_back(ReadState(state));
            // The layer's name is part of the path, so it has to be read before the states: "Walk"
            // in the layer "Base" gets the path "Base.Walk".
            layer.states.back().path = layer.name + "." + name;
            layer.states.back().pathId = IdOf(layer.states.back().path);
            layer.states.back().id = IdOf(name);
        });
        ReadEach(source, "transitions", [&](auto&&, const json& transition) {
            layer.transitions.push_back(ReadTransition(transition, layer));
        });
        // This needs a pass of its own because "then" may name a state that is listed further
        // down. A state "Jump" with "then": "Idle" adds a transition from "Jump" to "Idle" at 1,
        // the end of the state, behind all transitions that are listed explicitly.
        for (const auto& [name, state] : states.items()) {
            if (state.is_object() && state.contains("then")) {
                Transition& atEnd = layer.transitions.emplace_back();
                atEnd.from = StateNamed(layer, name);
                atEnd.to = StateNamed(layer, state.at("then").get<std::string>());
                atEnd.at = 1;
            }
        }
        layer.start = StateNamed(layer, source.at("start").get<std::string>());
        return layer;
    }

    // Throws instead of returning `None`, so callers can store the result as an index without
    // checking it.
    static int StateNamed(const Layer& layer, const std::string& name) {
        const int state = layer.Find(IdOf(name));
        if (state == StateChart::None) {
            throw FormatException(fmt::format("The layer \"{}\" has no state \"{}\".", layer.name, name));
        }
        return state;
    }

    State ReadState(const json& source) const {
        State state;
        // A bare string is short for an object that has only a "clip".
        if (source.is_string()) {
            state.motions.push_back({.clip = ClipAt(source)});
            return state;
        }
        AllowMembers(source, {"clip", "blend", "speed", "time", "then"});
        if (const auto clip = source.find("clip"); clip != source.end()) {
            state.motions.push_back({.clip = ClipAt(*clip)});
        }
        if (const auto blend = source.find("blend"); blend != source.end()) {
            ReadBlend(*blend, state);
        }
        if (const auto speed = source.find("speed"); speed != source.end()) {
            // A string names a parameter and is stored as its index; a number is the speed itself.
            if (speed->is_string()) {
                state.speedBy = ParameterNamed(speed->get<std::string>());
            } else {
                state.speed = speed->get<float>();
            }
        }
        if (const auto time = source.find("time"); time != source.end()) {
            state.timeBy = ParameterNamed(time->get<std::string>());
        }
        return state;
    }

    // Each entry of "clips" is a pair of position and address. With one parameter, [1.5, "walk"]
    // is placed at (1.5, 0); with two, [[0, 1], "run"] is placed at (0, 1).
    void ReadBlend(const json& source, State& state) const {
        AllowMembers(source, {"by", "clips"});
        for (const json& parameter : source.at("by")) {
            state.blendBy.push_back(ParameterNamed(parameter.get<std::string>()));
        }
        if (state.blendBy.empty() || state.blendBy.size() > 2) {
            throw FormatException("Clips are mixed by one or two parameters: " + source.dump());
        }
        for (const json& clip : source.at("clips")) {
            const json& at = clip.at(0);
            state.motions.push_back({.clip = ClipAt(clip.at(1)),
                                     .at = at.is_array() ? glm::vec2(at.at(0).get<float>(), at.at(1).get<float>())
                                                         : glm::vec2(at.get<float>(), 0)});
        }
        // Along a single axis the clips end up in ascending order, however they were listed:
        // positions 2, 0, 1 become 0, 1, 2. Clips at equal positions keep their listed order.
        // Positions in a plane have no such order and stay as listed.
        if (state.blendBy.size() == 1) {
            std::ranges::stable_sort(state.motions, {}, [](const StateChart::Motion& each) { return each.at.x; });
        }
    }

    Ref<MotionClip> ClipAt(const json& address) const {
        const Ref<Object> asset = m_find(address.get<std::string>());
        const Ref<MotionClip> clip = asset.As<MotionClip>();
        // An empty result is let through, since the asset may just not be loaded yet. Only an
        // asset of another type is an error.
        if (asset && !clip) {
            throw FormatException(fmt::format("{} is no clip.", address.dump()));
        }
        return clip;
    }

    // The layer must already hold all its states, because both ends are looked up in it. Without
    // "from", the transition keeps the default origin; without "when", it has no conditions.
    Transition ReadTransition(const json& source, const Layer& layer) const {
        AllowMembers(source, {"from", "to", "when", "at", "fade"});
        Transition transition;
        transition.to = StateNamed(layer, source.at("to").get<std::string>());
        if (const auto from = source.find("from"); from != source.end()) {
            transition.from = StateNamed(layer, from->get<std::string>());
        }
        for (const json& condition : source.value("when", json::array())) {
            transition.when.push_back(ReadCondition(condition.get<std::string>()));
        }
        if (const auto at = source.find("at"); at != source.end()) {
            transition.at = at->get<float>();
        }
        transition.fade = source.value("fade", 0.0f);
        return transition;
    }

    /// "Name", "!Name", or a comparison: "Name >= 2".
    Condition ReadCondition(const std::string& text) const {
        // Words are separated by white space, so the spaces around the operator are required:
        // "Speed >= 2" gives a name, a test and a value, but "Speed>=2" would be looked up as one
        // long name.
        std::istringstream words(text);
        std::string name;
        std::string test;
        std::string more;
        words >> name >> test;
        if (test.empty()) {
            const bool isNegated = name.starts_with('!');
            // `isNegated` counts as 1 or 0 here, so `substr` drops exactly the "!". Both forms
            // compare with the value that a new condition starts with.
            return {.parameter = ParameterNamed(name.substr(isNegated)),
                    .test = isNegated ? Condition::Test::Equal : Condition::Test::NotEqual};
        }
        using Test = Condition::Test;
        static const std::map<std::string, Test> tests{{"==", Test::Equal},  {"!=", Test::NotEqual},
                                                       {"<", Test::Less},    {"<=", Test::LessOrEqual},
                                                       {">", Test::Greater}, {">=", Test::GreaterOrEqual}};
        Condition condition{.parameter = ParameterNamed(name)};
        const auto found = tests.find(test);
        // The order of these checks matters: the value is read first, and anything after it is an
        // error. "Speed >=" fails for lack of a value, "Speed >= 2 3" because of the 3.
        if (found == tests.end() || !(words >> condition.value) || words >> more) {
            throw FormatException(fmt::format("\"{}\" is no condition.", text));
        }
        condition.test = found->second;
        return condition;
    }

    const FindAsset& m_find;
    StateChart& m_chart;
};

}  // namespace

void ReadChart(const json& source, const FindAsset& find, StateChart& chart) {
    // `Read` only appends, so old contents must go first. If it throws, the chart keeps what was
    // read up to then.
    chart.parameters.clear();
    chart.layers.clear();
    ChartReader(find, chart).Read(source);
}

}  // namespace Host
