// A spot on which the player lays his hand to answer a general interaction. The hand changes into a pose as it comes
// near. Once it touches the trigger it is pulled onto the spot, and the interaction ends with index 0. It stays there
// until the prop is despawned.
//
//     {"$type": "ADVHandAnchorProp", "myCollider": "#zone", "angleTarget": "#wrist", "TmpAnchor": "#helper",
//      "handType": "Right", "near": 0.1, "far": 0.4, "nextHandPose": "Place"}
//
// The wrist is placed at the prop's position, not the palm. Spawn the prop once the player has his avatar.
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
    float near = 0;                          // distance in metres at which the pose is complete
    float far = 0;                           // distance in metres at which the pose begins
    HandPose nextHandPose = HandPose::Neutral;
    Host::Ref<Host::Transform> TmpAnchor;  // carries the smoothed position of the held hand
    float _smoothTime = 0.1f;              // about the seconds that the hand takes to arrive

    std::vector<Host::Ref<HandPoseController>> controllers;  // of the accepted hands, during a spawn
    Host::Ref<Host::Transform> target;                       // the wrist that is held
    glm::vec3 velocity{0};
    glm::vec3 avatarHandLocalPos{0};  // the local position to which the wrist returns
    float timer = 0;                  // seconds since the hand was taken
};

}  // namespace Props::ADV
}  // namespace Fennic::Velin
