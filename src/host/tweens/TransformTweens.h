// Tweens of where something stands:
//
//     Host::Sequence().Append(Host::TweenPositionAlong(lift, Host::Axis::Up, 3, 2)).Join(Host::TweenScale(lid, {}, 1));
//
// They end with their transform. Angles are in degrees.
#pragma once

#include "host/objects/Ref.h"
#include "host/tweens/Tween.h"

namespace Host {

class Transform;
enum class Space;

ValueTween<glm::vec3> TweenPosition(const Ref<Transform>& place, const glm::vec3& end, float seconds);
ValueTween<glm::vec3> TweenLocalPosition(const Ref<Transform>& place, const glm::vec3& end, float seconds);

/// Moves it along one axis only, until it stands at `end` there. Others may move it along the other two.
ValueTween<float> TweenPositionAlong(const Ref<Transform>& place, const glm::vec3& axis, float end, float seconds);
ValueTween<float> TweenLocalPositionAlong(const Ref<Transform>& place, const glm::vec3& axis, float end, float seconds);

ValueTween<glm::vec3> TweenScale(const Ref<Transform>& place, const glm::vec3& end, float seconds);

/// The short way.
ValueTween<glm::quat> TweenRotation(const Ref<Transform>& place, const glm::quat& end, float seconds);
ValueTween<glm::quat> TweenLocalRotation(const Ref<Transform>& place, const glm::quat& end, float seconds);

/// The full way: each angle runs from where it reads now to its end, past 360 if that lies there.
ValueTween<glm::vec3> TweenEulerAngles(const Ref<Transform>& place, const glm::vec3& end, float seconds);
ValueTween<glm::vec3> TweenLocalEulerAngles(const Ref<Transform>& place, const glm::vec3& end, float seconds);

/// Turns it on from where it is, about its own axes or those of the world. Loops may add up.
ValueTween<glm::vec3> TweenTurn(const Ref<Transform>& place, const glm::vec3& degrees, float seconds, Space space);

}  // namespace Host
