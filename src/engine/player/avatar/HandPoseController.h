// Bends the fingers and turns the wrist of one hand. The fingers blend from the root pose to the pose with the greatest
// weight. The weights are set by the controller's finger sensors (gestures, at most 0.95) and by callers:
//
//     fingers->StartChange();
//     fingers->gestureWeight = 0;
//     fingers->UpdateWeight(HandPose::GrabGun, 1);
//     ...
//     fingers->UpdateWeight(HandPose::GrabGun, 0);
//     if (fingers->EndChange() == 0) { fingers->gestureWeight = 1; }
//
// The component sits on a child of the wrist, and the wrist's parent is the hand's root. Every pose needs one rotation
// for each bone. A pose with fewer rotations has no effect.
#pragma once

#include "engine/player/avatar/AvatarDefine.h"
#include "foundation/core/SlotTable.h"
#include "host/base/Math.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "platform/VRDefine.h"

#include <optional>
#include <vector>

namespace Fennic::Velin {

class HandPoseController final : public Host::Component {
    HOST_TYPE(HandPoseController, Host::Component, HOST_FIELD(HandType), HOST_FIELD(HandTransforms),
              HOST_FIELD(NeutralRots), HOST_FIELD(PlaceRots), HOST_FIELD(GrabGunRots), HOST_FIELD(GrabGunPressedRots),
              HOST_FIELD(GestureThumbRots), HOST_FIELD(GestureMiddleRots), HOST_FIELD(GestureThumbMiddleRots),
              HOST_FIELD(GestureIndexMiddleRots), HOST_FIELD(GestureAllRots), HOST_FIELD(smoothAngle),
              HOST_FIELD(wristSmoothAngle), HOST_FIELD(ShouldEasing), HOST_FIELD(gestureWeight), HOST_FIELD(Mode),
              HOST_OPERATION(RemoveWeight), HOST_OPERATION(SetRootPose), HOST_OPERATION(ResetRootRot),
              HOST_OPERATION(ForceUpdateFinger), HOST_OPERATION(ResetGesture), HOST_OPERATION(FindBone),
              HOST_ORDER(100))

public:
    using HandPose = Velin::HandPose;

    /// One local rotation for each bone, in the order of `HandTransforms`.
    using Rotations = std::vector<glm::quat>;

    /// How the sensors turn into gestures. `Grabbable` closes the index finger with the grip, as if around a thing.
    HOST_INNER_ENUM(GestureMode, Normal, Grabbable)

    /// The weight of one pose, and the wrist rotation that comes with it.
    struct Data {
        float Weight = 0;
        bool OverrideWrist = false;
        glm::quat WristRot = Host::NoRotation;  // in the world
    };

    // ---- Weights ----

    /// Sets the weight of a pose until it is changed or removed. If several poses have the greatest weight, the first
    /// one in `Weights()` is used. With `overrideWrist` and a weight above 0.1, the wrist blends to `wristRot` by that
    /// weight.
    void UpdateWeight(HandPose handPose, float weight, bool overrideWrist = false,
                      const glm::quat& wristRot = Host::NoRotation);

    /// Removes the weight of a pose. `Neutral` cannot be removed: its weight returns to 0.1.
    void RemoveWeight(HandPose handPose);

    /// Sets the weights of all gestures to 0. Setting `gestureWeight` to 0 alone leaves them at their last weights.
    void ResetGesture();

    const SlotTable<HandPose, Data>& Weights() const { return WeightDic; }

    /// The pose with the greatest weight.
    HandPose StrongestPose() const { return Strongest().key; }

    /// Moves the fingers to the strongest pose at once, as if its weight were 1.
    void ForceUpdateFinger();

    // ---- The number of callers that control the fingers. The last one lets the gestures control them again ----

    /// Begin and end the control of one caller. Both return how many callers are left; `EndChange` never returns less
    /// than 0.
    int StartChange() { return ++m_updatingCount; }
    int EndChange() { return std::max(--m_updatingCount, 0); }
    int ChangingCount() const { return m_updatingCount; }

    // ---- The pose and rotation at weight 0 ----

    void SetRootPose(HandPose handPose) { rootPose = handPose; }

    /// The wrist's world rotation while no pose overrides it. If none is set, the wrist turns with the hand's root.
    glm::quat RootRot() const;
    void SetRootRot(const glm::quat& rotation) { rootRot = rotation; }
    void ResetRootRot() { rootRot.reset(); }

    // ---- For authors ----

    /// Fills `HandTransforms` with the bones below the hand's root, by names such as "index1.r" and "thumb3.l".
    void FindBone();

    /// These record the bones' present rotations as a pose.
    void SetNeutralPose() { NeutralRots = CaptureBones(); }
    void SetPlacePose() { PlaceRots = CaptureBones(); }
    void SetGrabGunPose() { GrabGunRots = CaptureBones(); }
    void SetGrabGunPressedPose() { GrabGunPressedRots = CaptureBones(); }
    void SetGestureThumbPose() { GestureThumbRots = CaptureBones(); }
    void SetGestureMiddlePose() { GestureMiddleRots = CaptureBones(); }
    void SetGestureThumbMiddlePose() { GestureThumbMiddleRots = CaptureBones(); }
    void SetGestureIndexMiddlePose() { GestureIndexMiddleRots = CaptureBones(); }
    void SetGestureAllPose() { GestureAllRots = CaptureBones(); }

    /// These preview a pose on the bones.
    void UpdateNeutralPose() { ApplyToBones(NeutralRots); }
    void UpdatePlacePose() { ApplyToBones(PlaceRots); }
    void UpdateGrabGunPose() { ApplyToBones(GrabGunRots); }
    void UpdateGrabGunPressedPose() { ApplyToBones(GrabGunPressedRots); }

    /// Returns the rotations of a pose. Empty for a number that is not a pose.
    const Rotations& RotationsOf(HandPose handPose) const;

    // ---- Authored ----

    Platform::VRDefine::HandType HandType = Platform::VRDefine::HandType::Left;  // whose sensors set the gestures

    /// The 19 bones: base and three joints of the index, middle, ring and little finger, then the thumb's three joints.
    /// Empty entries are skipped.
    std::vector<Host::Ref<Host::Transform>> HandTransforms;

    Rotations NeutralRots;
    Rotations PlaceRots;
    Rotations GrabGunRots;
    Rotations GrabGunPressedRots;
    Rotations GestureThumbRots;
    Rotations GestureMiddleRots;
    Rotations GestureThumbMiddleRots;
    Rotations GestureIndexMiddleRots;
    Rotations GestureAllRots;

    float smoothAngle = 180;       // degrees per second at which each finger bone turns
    float wristSmoothAngle = 180;  // the same for the wrist
    bool ShouldEasing = true;      // if false, the wrist turns at once
    float gestureWeight = 1;       // scales the gestures; at 0.05 or less the sensors are ignored
    GestureMode Mode = GestureMode::Normal;

protected:
    void OnStarted() override;
    void OnLateFrame() override;

private:
    using Entry = SlotTable<HandPose, Data>::Entry;

    void UpdateGesture();
    void UpdateHandPose();
    void UpdateWristRot();
    Entry Strongest() const;

    bool FitsBones(const Rotations& pose) const { return pose.size() >= HandTransforms.size(); }
    Rotations CaptureBones() const;
    void ApplyToBones(const Rotations& pose);

    SlotTable<HandPose, Data> WeightDic;
    HandPose rootPose = HandPose::Neutral;
    std::optional<glm::quat> rootRot;
    int m_updatingCount = 0;

    Host::Ref<Host::Transform> m_parent;       // the wrist
    Host::Ref<Host::Transform> m_grandParent;  // the hand's root
    glm::quat initialRot = Host::NoRotation;   // the wrist's local rotation at the start
};

}  // namespace Fennic::Velin
