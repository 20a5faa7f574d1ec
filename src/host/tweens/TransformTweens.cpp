/*
 * Builds tweens from the getters and setters of a transform. Most functions pass a pair of them to
 * `TweenOf`, which moves the whole value, or to `TweenAlong`, which moves one coordinate of it.
 * `TweenTurn` instead moves the angle turned so far and applies it to a remembered rotation. The
 * callbacks hold the transform as a raw pointer, so each tween is linked to it and dies with it.
 */
#include "host/tweens/TransformTweens.h"

#include "host/base/Math.h"
#include "host/objects/Transform.h"

namespace Host {
namespace {

/// A tween between a getter and a setter of the transform.
template <class T, class Argument>
ValueTween<T> TweenOf(Transform* place, T (Transform::*getter)() const, void (Transform::*setter)(Argument),
                      const T& end, float seconds) {
    // The lambdas copy the raw pointer and the member pointers, not the reference to `end`, which
    // `To` takes by value. Without the link, a step after the transform is destroyed would call
    // into freed memory.
    return Tween::To([=] { return (place->*getter)(); }, [=](const T& value) { (place->*setter)(value); }, end, seconds)
        .LinkTo(place);
}

// Reads the position anew for each write and adds only the missing distance along the axis. With
// the axis (0, 1, 0), the position (5, 1, 2) and the value 3, it adds (0, 2, 0) and sets (5, 3,
// 2). The axis must have length 1, or the dot product is not the distance and the result misses
// `end`.
ValueTween<float> TweenAlong(Transform* place, glm::vec3 (Transform::*getter)() const,
                             void (Transform::*setter)(const glm::vec3&), const glm::vec3& axis, float end,
                             float seconds) {
    const auto along = [=] { return glm::dot((place->*getter)(), axis); };
    const auto moveTo = [=](float value) { (place->*setter)((place->*getter)() + axis * (value - along())); };
    return Tween::To(along, moveTo, end, seconds).LinkTo(place);
}

}  // namespace

ValueTween<glm::vec3> TweenPosition(const Ref<Transform>& place, const glm::vec3& end, float seconds) {
    return TweenOf(&*place, &Transform::Position, &Transform::SetPosition, end, seconds);
}

ValueTween<glm::vec3> TweenLocalPosition(const Ref<Transform>& place, const glm::vec3& end, float seconds) {
    return TweenOf(&*place, &Transform::LocalPosition, &Transform::SetLocalPosition, end, seconds);
}

// The axis is read in the space of the position that the getter returns, here that of `Position`,
// and in the local variant that of `LocalPosition`.
ValueTween<float> TweenPositionAlong(const Ref<Transform>& place, const glm::vec3& axis, float end, float seconds) {
    return TweenAlong(&*place, &Transform::Position, &Transform::SetPosition, axis, end, seconds);
}

ValueTween<float> TweenLocalPositionAlong(const Ref<Transform>& place, const glm::vec3& axis, float end,
                                          float seconds) {
    return TweenAlong(&*place, &Transform::LocalPosition, &Transform::SetLocalPosition, axis, end, seconds);
}

ValueTween<glm::vec3> TweenScale(const Ref<Transform>& place, const glm::vec3& end, float seconds) {
    return TweenOf(&*place, &Transform::LocalScale, &Transform::SetLocalScale, end, seconds);
}

// The value is a quaternion, so the steps between are mixed by `slerp` and not angle by angle.
ValueTween<glm::quat> TweenRotation(const Ref<Transform>& place, const glm::quat& end, float seconds) {
    return TweenOf(&*place, &Transform::Rotation, &Transform::SetRotation, end, seconds);
}

ValueTween<glm::quat> TweenLocalRotation(const Ref<Transform>& place, const glm::quat& end, float seconds) {
    return TweenOf(&*place, &Transform::LocalRotation, &Transform::SetLocalRotation, end, seconds);
}

// The value is a plain vector, so each angle is mixed by itself: from 10 to 350 the middle is 180,
// where a quaternion would pass through 0.
ValueTween<glm::vec3> TweenEulerAngles(const Ref<Transform>& place, const glm::vec3& end, float seconds) {
    return TweenOf(&*place, &Transform::EulerAngles, &Transform::SetEulerAngles, end, seconds);
}

ValueTween<glm::vec3> TweenLocalEulerAngles(const Ref<Transform>& place, const glm::vec3& end, float seconds) {
    return TweenOf(&*place, &Transform::LocalEulerAngles, &Transform::SetLocalEulerAngles, end, seconds);
}

ValueTween<glm::vec3> TweenTurn(const Ref<Transform>& place, const glm::vec3& degrees, float seconds, Space space) {
    // Shared, because the getter stores the rotation that the setter needs later, and each lambda
    // is kept apart in the tween.
    const auto start = std::make_shared<glm::quat>(NoRotation);
    // The tween reads its start value through this, so the rotation is taken when the tween begins
    // and not when it is created. The value itself starts at 0 degrees, so writing the start value
    // again restores the remembered rotation.
    const auto begin = [=, target = &*place] {
        *start = space == Space::Own ? target->LocalRotation() : target->Rotation();
        return glm::vec3(0);
    };
    // Works from the remembered rotation each time, so rounding errors do not pile up. The order
    // of the factors picks the axes: the turn on the right is about the transform's own, on the
    // left about those of the world. With loops that add up, 90 degrees and half of the second
    // loop give 135.
    const auto turn = [=, target = &*place](const glm::vec3& turned) {
        if (space == Space::Own) {
            target->SetLocalRotation(*start * EulerRotation(turned));
        } else {
            target->SetRotation(EulerRotation(turned) * *start);
        }
    };
    return Tween::To(begin, turn, degrees, seconds).LinkTo(&*place);
}

}  // namespace Host
