/*
 * Works out headings on the floor plane in degrees, and moves or maps values between 0 and 1 for
 * fades and other transitions.
 */
#include "engine/player/PlayerMath.h"

#include "host/frame/Clock.h"

namespace Fennic::Velin::PlayerMath {

namespace Axis = Host::Axis;

glm::quat Heading(const glm::quat& rotation) {
    return Host::LookRotation(Flat(rotation * Axis::Forward));
}

glm::quat StickHeading(const glm::vec2& stick) {
    return Host::LookRotation({stick.x, 0, stick.y});
}

glm::quat WithoutPitch(const glm::quat& rotation) {
    // Level is 90 degrees from up. A head that looks 30 degrees down gives 120, so it is turned
    // back by 30.
    const float fromUp = Host::SignedAngle(Axis::Up, rotation * Axis::Forward, rotation * Axis::Right);
    return rotation * Host::AxisRotation(-Host::AngleDifference(90, fromUp), Axis::Right);
}

float YawBetween(const glm::vec3& from, const glm::vec3& to) {
    return Host::SignedAngle(Flat(from), Flat(to), Axis::Up);
}

float Ramp(float value, bool isRising, float seconds) {
    // A frame of 0.02 s in a transition of 0.5 s gives a step of 0.04.
    const float step = seconds > 0 ? Host::Clock::FrameTime() / seconds : 1;
    return Host::Clamp(isRising ? value + step : value - step, 0, 1);
}

float RateIn(float from, float to, float value) {
    if (from == to) {
        return value >= to ? 1 : 0;
    }
    return Host::InverseLerp(from, to, value);
}

}  // namespace Fennic::Velin::PlayerMath
