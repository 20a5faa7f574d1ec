// Tweens that move, turn or scale a transform:
//
//     Host::Sequence().Append(Host::TweenPositionAlong(lift, Host::Axis::Up, 3, 2)).Join(Host::TweenScale(lid, {}, 1));
//
// They end when their transform is destroyed. Angles are in degrees.
#pragma once

#include "host/objects/Ref.h"
#include "host/tweens/Tween.h"

namespace Host {

class Transform;
enum class Space;

ValueTween<glm::vec3> TweenPosition(const Ref<Transform>& place, const glm::vec3& end, float seconds);
ValueTween<glm::vec3> TweenLocalPosition(const Ref<Transform>& place, const glm::vec3& end, float seconds);

/// Moves the transform along one axis only, until its position on that axis is `end`. Other code can move it along the
/// other two meanwhile.
ValueTween<float> TweenPositionAlong(const Ref<Transform>& place, const glm::vec3& axis, float end, float seconds);
ValueTween<float> TweenLocalPositionAlong(const Ref<Transform>& place, const glm::vec3& axis, float end, float seconds);

ValueTween<glm::vec3> TweenScale(const Ref<Transform>& place, const glm::vec3& end, float seconds);

/// Turns the transform the shortest way.
ValueTween<glm::quat> TweenRotation(const Ref<Transform>& place, const glm::quat& end, float seconds);
ValueTween<glm::quat> TweenLocalRotation(const Ref<Transform>& place, const glm::quat& end, float seconds);

/// Turns each angle from its present value to its end, even if that takes more than half a turn.
ValueTween<glm::vec3> TweenEulerAngles(const Ref<Transform>& place, const glm::vec3& end, float seconds);
ValueTween<glm::vec3> TweenLocalEulerAngles(const Ref<Transform>& place, const glm::vec3& end, float seconds);

/// Turns the transform by `degrees` from where it is, about its own axes or those of the world. Its loops can add up.
ValueTween<glm::vec3> TweenTurn(const Ref<Transform>& place, const glm::vec3& degrees, float seconds, Space space);

}  // namespace Host
