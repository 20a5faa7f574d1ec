// A state machine for animation: states that play clips, and transitions between them. Any number of animators can
// share one chart:
//
//     { "$type": "StateChart",
//       "parameters": { "int": ["Transition"], "trigger": ["Shake"], "float": { "ClockSpeed": 1 } },
//       "layers": [ { "name": "Base", "start": "Idle",
//         "states": {
//           "Idle":    "Sample/Panel/Idle",
//           "Hover":   { "clip": "Sample/Panel/Hover", "speed": "ClockSpeed" },
//           "Decided": { "clip": "Sample/Panel/Decided", "then": "Idle" } },
//         "transitions": [
//           { "to": "Hover", "when": ["Transition == 1"], "fade": 0.1 },
//           { "from": "Hover", "to": "Idle", "when": ["Transition == 0"] } ] } ] }
#pragma once

#include "host/animation/clips/MotionClip.h"
#include "host/animation/graphs/BoneMask.h"
#include "host/objects/Ref.h"

#include <glm/vec2.hpp>

#include <optional>
#include <string>
#include <vector>

namespace Host {

class StateChart final : public Object {
    HOST_TYPE(StateChart, Object)

public:
    static constexpr int None = -1;

    enum class ParameterKind { Bool, Int, Float, Trigger };
    struct Parameter {
        std::uint32_t id = 0;
        ParameterKind kind = ParameterKind::Bool;
        float start = 0;
    };

    /// A clip of a state. If the state blends several clips, `at` is the parameter value at which this one has full
    /// weight.
    struct Motion {
        Ref<MotionClip> clip;
        glm::vec2 at{0};
    };

    struct State {
        std::string path;  // "Layer.State"
        std::uint32_t id = 0;
        std::uint32_t pathId = 0;
        std::vector<Motion> motions;
        std::vector<int> blendBy;  // one or two float parameters that blend the motions
        float speed = 1;
        int speedBy = None;  // a parameter that replaces `speed`
        int timeBy = None;   // a parameter that sets the normalised time
    };

    struct Condition {
        enum class Test { Equal, NotEqual, Less, LessOrEqual, Greater, GreaterOrEqual };
        int parameter = 0;
        Test test = Test::NotEqual;
        float value = 0;
    };

    struct Transition {
        int from = None;  // `None`: from any state but `to`
        int to = 0;
        std::vector<Condition> when;
        std::optional<float> at;  // normalised time of the state before which it is not taken
        float fade = 0;
    };

    struct Layer {
        std::string name;
        int start = 0;
        bool isAdditive = false;
        Ref<BoneMask> mask;
        std::vector<State> states;
        std::vector<Transition> transitions;

        /// Returns the index of a state by the `IdOf` of "State" or "Layer.State", or `None`.
        int Find(std::uint32_t state) const;
    };

    std::vector<Parameter> parameters;
    std::vector<Layer> layers;
};

}  // namespace Host
