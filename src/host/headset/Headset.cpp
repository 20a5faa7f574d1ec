/*
 * Answers questions about the headset from one shared `HeadsetState` and passes commands on to it.
 * Poses and controls come from what that state copied at its last reading, not from the device, so
 * answers agree throughout a frame. Device details, the quit dialog and the frame wait go directly
 * to the device, and these functions check for it first because the pointer is null without a
 * headset. The helpers at the top decide what `Both` means for each kind of question.
 */
#include "host/headset/Headset.h"

#include "host/headset/HeadsetState.h"

namespace Host {
namespace {

HeadsetState& State() {
    return HeadsetState::Current();
}

/// The left one stands for both.
const HeadsetState::Controller& One(Hand hand) {
    // The order must match the one in which `HeadsetState::Read` fills the array: left 0, right 1.
    return State().controllers[hand == Hand::Right ? 1 : 0];
}

/// Does `test` hold for the hand, or for either of both?
template <class Test>
bool Any(Hand hand, Test test) {
    return test(One(hand)) || (hand == Hand::Both && test(One(Hand::Right)));
}

float Further(Hand hand, float HeadsetState::Controller::* value) {
    return hand == Hand::Both ? std::max(One(Hand::Left).*value, One(Hand::Right).*value) : One(hand).*value;
}

constexpr auto Bit = &HeadsetDevice::Controller::Bit;

}  // namespace

bool Headset::IsPresent() {
    return State().device != nullptr;
}

bool Headset::IsRunning() {
    return State().isRunning;
}

bool Headset::IsReady() {
    return State().isReady;
}

std::string Headset::DeviceName() {
    return IsPresent() ? State().device->deviceName : "";
}

int Headset::ModelCode() {
    return IsPresent() ? State().device->modelCode : 0;
}

ControllerKind Headset::Controllers() {
    return IsPresent() ? State().device->controllers : ControllerKind::Touch;
}

void Headset::ShowQuitDialog() {
    if (IsPresent()) {
        State().device->ShowQuitDialog();
    }
}

std::optional<double> Headset::WaitForFrame() {
    return IsPresent() ? State().device->WaitForFrame() : std::nullopt;
}

const Pose& Headset::Head() {
    return State().head;
}

const Pose& Headset::Grip(Hand hand) {
    return One(hand).grip;
}

bool Headset::IsTracked(Hand hand) {
    return Any(hand, [](const auto& controller) { return controller.isTracked; });
}

void Headset::SetPositionTracking(bool isOn) {
    // Only sets a flag, which `HeadsetState::Read` heeds at the next reading.
    State().isPositionTracked = isOn;
}

void Headset::SetRotationTracking(bool isOn) {
    State().isRotationTracked = isOn;
}

TrackingOrigin Headset::Origin() {
    return State().origin;
}

void Headset::SetOrigin(TrackingOrigin origin) {
    State().SetOrigin(origin);
}

void Headset::Recentre() {
    State().Recentre();
}

int Headset::RecentreCount() {
    return State().recentreCount;
}

bool Headset::IsHeld(Hand hand, HandControl control) {
    return Any(hand, [&](const auto& controller) { return controller.held & Bit(control); });
}

bool Headset::WentDown(Hand hand, HandControl control) {
    // A bit survives if it is set now and was clear at the reading before: 0b011 after 0b001 gives
    // 0b010. With `Both`, each hand is compared with its own past, so a press counts even while
    // the other hand holds the same control.
    return Any(hand, [&](const auto& controller) { return controller.held & ~controller.heldBefore & Bit(control); });
}

bool Headset::WentUp(Hand hand, HandControl control) {
    // With `Both`, one hand letting go is enough, so this and `IsHeld` can be true in the same
    // frame.
    return Any(hand, [&](const auto& controller) { return ~controller.held & controller.heldBefore & Bit(control); });
}

bool Headset::IsTouched(Hand hand, HandControl control) {
    return Any(hand, [&](const auto& controller) { return controller.touched & Bit(control); });
}

float Headset::TriggerValue(Hand hand) {
    return Further(hand, &HeadsetState::Controller::trigger);
}

float Headset::GripValue(Hand hand) {
    return Further(hand, &HeadsetState::Controller::gripValue);
}

glm::vec2 Headset::Stick(Hand hand) {
    return One(hand).stick;
}

void Headset::SetVibration(Hand hand, float frequency, float amplitude, double seconds) {
    State().Vibrate(hand, frequency, amplitude, seconds);
}

void Headset::SendImpulse(Hand hand, float amplitude, float seconds) {
    constexpr float Frequency = 1.0f;
    State().Vibrate(hand, Frequency, amplitude, seconds);
}

HeadsetPicture& Headset::Picture() {
    return State().picture;
}

const std::string& Headset::SoundOutput() {
    return State().soundOutput.Value();
}

Observable<std::string> Headset::SoundOutputChangedAsObservable() {
    return State().soundOutput.SkipCurrent();
}

}  // namespace Host
