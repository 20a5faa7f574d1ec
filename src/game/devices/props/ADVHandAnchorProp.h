// A spot on which the player lays his hand, as his answer to a general interaction. The hand takes on a pose as it
// comes near. Once it touches the trigger it is pulled onto the spot, and the interaction ends with index 0. It stays
// there until the prop is despawned.
//
//     {"$type": "ADVHandAnchorProp", "myCollider": "#zone", "angleTarget": "#wrist", "TmpAnchor": "#helper",
//      "handType": "Right", "near": 0.1, "far": 0.4, "nextHandPose": "Place"}
//
// What comes to lie at the prop's position is the wrist, not the palm. Spawn the prop once the player has his avatar.
#pragma once

#include "engine/player/avatar/AvatarDefine.h"
#include "game/devices/props/BaseHandProp.h"

namespace Fennic::Velin {

class HandPoseController;

namespace Props::ADV {

class ADVHandAnchorProp final : public BaseHandProp {
    HOST_TYPE(ADVHandAnchorProp, BaseHandProp, HOST_FIELD(myCollider), HOST_FIELD(angleTarget), HOST_FIELD(handType),
              HOST_FIELD(near), HOST_FIELD(far), HOST_FIELD(nextHandPose), HOST_FIELD(TmpAnchor),
              HOST_FIELD(_smoothTime))

    using Side = Platform::VRDefine::HandType;

public:
    const ColliderRef& MyCollider() const { return myCollider; }
    Side HandType() const { return handType; }

    /// Whether an anchor for `origin` accepts the hand `target`, which has to be `Left` or `Right`.
    static bool IsMatchHandType(Side origin, Side target);

protected:
    void OnSpawnBegun() override;
    void OnSpawnEnded() override;
    void OnEntityUpdate() override;
    void OnLateFrame() override;

private:
    Host::Ref<HandPoseController> ControllerOf(Side hand) const;
    void Take(Side hand);
    void ClearPoses() const;

    ColliderRef myCollider;
    Host::Ref<Host::Transform> angleTarget;  // the wrist takes its world rotation
    Side handType = Side::Left;              // `Left`, `Right` or `Both`
    float near = 0;                          // metres at which the pose is complete
    float far = 0;                           // metres at which it begins
    HandPose nextHandPose = HandPose::Neutral;
    Host::Ref<Host::Transform> TmpAnchor;  // carries the smoothed position of the held hand
    float _smoothTime = 0.1f;              // seconds in which the hand nearly arrives

    std::vector<Host::Ref<HandPoseController>> controllers;  // of the accepted hands, during a spawn
    Host::Ref<Host::Transform> target;                       // the wrist that is held
    glm::vec3 velocity{0};
    glm::vec3 avatarHandLocalPos{0};  // to which the wrist returns
    float timer = 0;                  // seconds since the hand was taken
};

}  // namespace Props::ADV
}  // namespace Fennic::Velin
