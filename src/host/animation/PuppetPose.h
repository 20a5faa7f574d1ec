// What an animator shows at one moment, as plain numbers, so that workers can sample and mix it. `Puppet` knows what
// the numbers stand for.
//
// Mixing goes upwards: what lies below is in the pose already, and a clip writes only what it animates over it.
#pragma once

#include <glm/gtc/quaternion.hpp>

#include <array>
#include <cstdint>
#include <vector>

namespace Host {

/// The argument of an operation. It is called only when something speaks for it: with a weight above 0.
struct CallValue {
    std::array<float, 4> numbers{};
    float weight = 0;
};

struct PuppetPose {
    std::vector<glm::quat> turns;
    std::vector<float> numbers;  // positions, scales, fields, ...
    std::vector<CallValue> calls;
};

/// Whether a pose tells how things stand, or how far they have come.
enum class PoseKind : std::uint8_t { Values, Changes };

/// What a layer may move: one flag for each entry of the pose.
struct PoseMask {
    std::vector<std::uint8_t> turns;
    std::vector<std::uint8_t> numbers;
    std::vector<std::uint8_t> calls;
};

/// Moves `pose` towards `above` by `weight`, 0 to 1; rotations by the shorter way. A mask limits it.
void Mix(PuppetPose& pose, const PuppetPose& above, float weight, const PoseMask* mask = nullptr);

/// Adds `weight` times a change.
void Add(PuppetPose& pose, const PuppetPose& change, float weight, const PoseMask* mask = nullptr);

/// Makes `pose` the change that changes nothing, as large as `model`.
void SetToNoChange(PuppetPose& pose, const PuppetPose& model);

}  // namespace Host
