/*
 * In each late frame the finger sensors become gesture weights, the strongest entry of the weight
 * table picks the pose of the fingers, and the strongest entry with a wrist override turns the
 * wrist. Callers write to the same table, so gestures and callers' poses compete by weight alone.
 * The fingers turn by a limited angle per frame, which eases a change of pose. The start has to
 * run before the wrist can turn, because it finds the wrist and keeps its local rotation.
 */
#include "engine/player/avatar/HandPoseController.h"

#include "foundation/math/TransformExtension.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

#include <fmt/format.h>

#include <array>

namespace Fennic::Velin {
namespace {

using Platform::VRDefine::Buttons;
using enum HandPose;

// Small enough to lose to a half gesture of 0.5, but enough to win while all other weights are 0.
constexpr float NeutralWeight = 0.1f;
constexpr float FullGesture = 0.95f;  // below 1, so that a caller's full weight wins
constexpr float HalfGesture = 0.5f;
constexpr float LeastGestureWeight = 0.05f;
constexpr float LeastWristWeight = 0.1f;

// A name's place here is the bone's index in `HandTransforms`, and the recorded poses use the same
// indices. Another order would put recorded rotations on the wrong bones.
constexpr std::array BoneNames{"index1_base", "index1",  "index2",      "index3",     "middle1_base",
                               "middle1",     "middle2", "middle3",     "ring1_base", "ring1",
                               "ring2",       "ring3",   "pinky1_base", "pinky1",     "pinky2",
                               "pinky3",      "thumb1",  "thumb2",      "thumb3"};

// A pose without a row gets an empty list from `RotationsOf`, and the fingers then stay as they
// are.
constexpr std::pair<HandPose, HandPoseController::Rotations HandPoseController::*> PoseArrays[] = {
    {Neutral, &HandPoseController::NeutralRots},
    {HandPose::Place, &HandPoseController::PlaceRots},
    {GrabGun, &HandPoseController::GrabGunRots},
    {GrabGunPressed, &HandPoseController::GrabGunPressedRots},
    {GestureThumb, &HandPoseController::GestureThumbRots},
    {GestureMiddle, &HandPoseController::GestureMiddleRots},
    {GestureThumbMiddle, &HandPoseController::GestureThumbMiddleRots},
    {GestureIndexMiddle, &HandPoseController::GestureIndexMiddleRots},
    {GestureAll, &HandPoseController::GestureAllRots},
    {GestureSkeleton, &HandPoseController::NeutralRots},
};

/// What the controller feels of the fingers.
struct Sensors {
    static Sensors Read(const Platform::BaseVRPlatform& platform, Platform::VRDefine::HandType hand) {
        const auto isFelt = [&](Buttons button) {
            return platform.GetButton(hand, button) || platform.GetTouch(hand, button);
        };
        return {.thumb = isFelt(Buttons::ThumbGesture),
                .index = isFelt(Buttons::IndexGesture),
                .indexPressed = platform.GetButton(hand, Buttons::IndexGesture),
                .middle = platform.GetButton(hand, Buttons::MiddleGesture)};
    }

    bool thumb;  // pressed or touched
    bool index;  // pressed or touched
    bool indexPressed;
    bool middle;  // pressed
};

// One row of a gesture table. The weight counts only if the gesture is made, and is still to be
// scaled by `gestureWeight`.
struct Gesture {
    HandPose pose;
    bool isMade;
    float weight = FullGesture;
};

using GestureTable = std::array<Gesture, 5>;

// The conditions exclude each other, so at most one gesture is made. With the index finger felt,
// the grip decides the weight: 0.5 without it, 0.95 with it, even if the index button is fully
// pressed.
GestureTable NormalGestures(const Sensors& felt) {
    const float closing = felt.middle ? FullGesture : HalfGesture;
    return {{{GestureThumb, felt.thumb && !felt.index && !felt.middle},
             {GestureMiddle, felt.middle && !felt.thumb && !felt.index},
             {GestureThumbMiddle, felt.thumb && felt.middle && !felt.index},
             {GestureIndexMiddle, felt.index && !felt.thumb, closing},
             {GestureAll, felt.thumb && felt.index, closing}}};
}

// Index finger or grip alone closes both. A mere touch of the index button gives 0.5, a press or
// the grip 0.95. The two gestures that are never made are listed so that weights left from the
// `Normal` mode fall to 0.
GestureTable GrabbableGestures(const Sensors& felt) {
    const bool closes = felt.index || felt.middle;
    const float closing = felt.indexPressed || felt.middle ? FullGesture : HalfGesture;
    return {{{GestureMiddle, false},
             {GestureThumbMiddle, false},
             {GestureThumb, felt.thumb && !closes},
             {GestureIndexMiddle, !felt.thumb && closes, closing},
             {GestureAll, felt.thumb && closes, closing}}};
}

}  // namespace

void HandPoseController::OnStarted() {
    m_parent = Place()->Parent();
    m_grandParent = m_parent->Parent();
    // Must be read before `UpdateWristRot` first writes to the wrist, or a turned wrist would
    // count as the rest position.
    initialRot = m_parent->LocalRotation();
    UpdateWeight(Neutral, NeutralWeight);
}

void HandPoseController::OnLateFrame() {
    // The gestures come first so that fingers and wrist both use this frame's weights.
    UpdateGesture();
    UpdateHandPose();
    UpdateWristRot();
}

// ---- Weights ----

void HandPoseController::UpdateWeight(HandPose handPose, float weight, bool overrideWrist, const glm::quat& wristRot) {
    // The whole entry is replaced, so a call that gives only a weight also ends an earlier wrist
    // override.
    const Data data{weight, overrideWrist, wristRot};
    if (Data* entry = WeightDic.Find(handPose)) {
        *entry = data;
    } else {
        WeightDic.Add(handPose, data);
    }
}

void HandPoseController::RemoveWeight(HandPose handPose) {
    WeightDic.Remove(handPose);
    if (handPose == Neutral) {
        UpdateWeight(Neutral, NeutralWeight);
    }
}

// Lasts only while the sensors are ignored: with `gestureWeight` above 0.05, the next late frame
// sets these weights again.
void HandPoseController::ResetGesture() {
    for (const HandPose gesture : {GestureMiddle, GestureThumbMiddle, GestureThumb, GestureIndexMiddle, GestureAll}) {
        UpdateWeight(gesture, 0);
    }
}

void HandPoseController::UpdateGesture() {
    const auto platform = Platform::VRPlatformManager::Platform();
    // At the limit, the greatest gesture weight would be 0.95 * 0.05 = 0.0475, less than the 0.1
    // that `Neutral` normally has.
    if (gestureWeight <= LeastGestureWeight || !platform) {
        return;
    }
    const Sensors felt = Sensors::Read(*platform, HandType);
    for (const Gesture& gesture : Mode == GestureMode::Grabbable ? GrabbableGestures(felt) : NormalGestures(felt)) {
        // Gestures that are not made are written too, or a released finger would keep its old
        // weight.
        UpdateWeight(gesture.pose, gesture.isMade ? gesture.weight * gestureWeight : 0);
    }
}

HandPoseController::Entry HandPoseController::Strongest() const {
    // Starting at -1 lets an entry of weight 0 win, and gives `Neutral` for an empty table. The
    // strict comparison keeps the first of equal entries.
    Entry strongest{Neutral, {.Weight = -1}};
    for (const Entry& entry : WeightDic.Entries()) {
        if (entry.value.Weight > strongest.value.Weight) {
            strongest = entry;
        }
    }
    return strongest;
}

// ---- Fingers ----

const HandPoseController::Rotations& HandPoseController::RotationsOf(HandPose handPose) const {
    // Static, because the function returns a reference that has to outlive the call.
    static const Rotations none;
    const auto found = std::ranges::find(PoseArrays, handPose, [](const auto& row) { return row.first; });
    return found == std::end(PoseArrays) ? none : this->*found->second;
}

void HandPoseController::UpdateHandPose() {
    const auto [pose, data] = Strongest();
    const Rotations& from = RotationsOf(rootPose);
    const Rotations& to = RotationsOf(pose);
    // The loop reads both lists at each bone's index, so both must be long enough.
    if (!FitsBones(from) || !FitsBones(to)) {
        return;
    }
    // At 180 degrees per second, a frame of 1/90 second allows 2 degrees.
    const float step = smoothAngle * Host::Clock::FrameTime();
    for (std::size_t i = 0; i < HandTransforms.size(); ++i) {
        if (const auto& bone = HandTransforms[i]) {
            // The target is measured from the root pose and not from the bone's present rotation,
            // so a steady weight gives a steady target: 0.5 stays halfway between the two poses.
            const glm::quat target = Host::Nlerp(from[i], to[i], data.Weight);
            bone->SetLocalRotation(Host::RotateTowards(bone->LocalRotation(), target, step));
        }
    }
}

// Reads the sensors first, so that the pose does not depend on the last frame's gestures. The
// weight is not applied: if it is 0.5, the following late frames ease the fingers back to halfway.
void HandPoseController::ForceUpdateFinger() {
    UpdateGesture();
    ApplyToBones(RotationsOf(StrongestPose()));
}

void HandPoseController::ApplyToBones(const Rotations& pose) {
    if (!FitsBones(pose)) {
        return;
    }
    for (std::size_t i = 0; i < HandTransforms.size(); ++i) {
        if (const auto& bone = HandTransforms[i]) {
            bone->SetLocalRotation(pose[i]);
        }
    }
}

// ---- The wrist ----

glm::quat HandPoseController::RootRot() const {
    // A rotation that was set wins. Otherwise the root's world rotation times the wrist's first
    // local rotation gives the wrist at rest. There is no root before the start, so the local
    // rotation then stands alone.
    return rootRot.value_or(m_grandParent ? m_grandParent->Rotation() * initialRot : initialRot);
}

// Chooses among the overriding entries only, so the wrist may follow another pose than the
// fingers. If one pose has weight 1 without an override and another has 0.6 with one, the fingers
// take the first and the wrist goes 0.6 of the way to the second's rotation.
void HandPoseController::UpdateWristRot() {
    const glm::quat root = RootRot();
    glm::quat target = root;
    float greatest = LeastWristWeight;
    for (const auto& [pose, data] : WeightDic.Entries()) {
        if (data.OverrideWrist && data.Weight > greatest) {
            greatest = data.Weight;
            target = Host::Nlerp(root, data.WristRot, data.Weight);
        }
    }
    const float step = wristSmoothAngle * Host::Clock::FrameTime();
    m_parent->SetRotation(ShouldEasing ? Host::RotateTowards(m_parent->Rotation(), target, step) : target);
}

// ---- For authors ----

void HandPoseController::FindBone() {
    // Climbs from the component itself because `m_grandParent` is empty until the start, and
    // authors may call this earlier.
    const Host::SceneObject& handRoot = *Place()->Parent()->Parent()->Self();
    const char side = HandType == Platform::VRDefine::HandType::Right ? 'r' : 'l';
    HandTransforms.clear();
    for (const char* name : BoneNames) {
        HandTransforms.push_back(TransformExtension::FindDeep(handRoot, fmt::format("{}.{}", name, side), true));
    }
}

HandPoseController::Rotations HandPoseController::CaptureBones() const {
    Rotations pose;
    for (const auto& bone : HandTransforms) {
        // An empty bone still takes a place in the list, or the rotations after it would move to
        // the wrong bones.
        pose.push_back(bone ? bone->LocalRotation() : Host::NoRotation);
    }
    return pose;
}

}  // namespace Fennic::Velin
