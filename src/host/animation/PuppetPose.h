// The pose of an animated object as plain numbers, so that workers can sample and mix it. `Puppet` knows which target
// each number belongs to.
//
// Mixing goes from the lowest layer up: the pose already holds what lies below, and a clip overwrites only the values
// that it animates.
#pragma once

#include <glm/gtc/quaternion.hpp>

#include <array>
#include <cstdint>
#include <vector>

namespace Host {

/// The argument of an animated operation. The operation is called only if its weight is above 0.
struct CallValue {
    std::array<float, 4> numbers{};
    float weight = 0;
};

struct PuppetPose {
    std::vector<glm::quat> turns;
    std::vector<float> numbers;  // positions, scales, fields, ...
    std::vector<CallValue> calls;
};

/// Whether a pose holds values, or differences from the first moment of a clip (for additive layers).
enum class PoseKind : std::uint8_t { Values, Changes };

/// Which values a layer may change: one flag for each entry of the pose.
struct PoseMask {
    std::vector<std::uint8_t> turns;
    std::vector<std::uint8_t> numbers;
    std::vector<std::uint8_t> calls;
};

/// Blends `pose` towards `above` by `weight`, 0 to 1. Rotations take the shorter way. With a mask, only the values that
/// it allows change.
void Mix(PuppetPose& pose, const PuppetPose& above, float weight, const PoseMask* mask = nullptr);

/// Adds `weight` times a pose of kind `Changes`.
void Add(PuppetPose& pose, const PuppetPose& change, float weight, const PoseMask* mask = nullptr);

/// Makes `pose` a pose of kind `Changes` that changes nothing, with as many entries as `model`.
void SetToNoChange(PuppetPose& pose, const PuppetPose& model);

}  // namespace Host
