/*
 * Finds the avatar's hand and works out the damped pose that keeps it near a pivot. The caller
 * measures the free hand, passes it in, and writes the returned pose back.
 */
#include "game/stealth_npc/companion/patting/HandHold.h"

#include "engine/characters/AvatarController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "host/base/Math.h"

namespace Fennic::Solvane::Lily {

Host::Ref<Host::Transform> FindAvatarHand(HandType hand) {
    const auto& avatars = Velin::VelinManager::Objects()->Avatars();
    const auto avatar = avatars ? avatars->CurrentAvatar() : nullptr;
    return avatar ? avatar->GetHand(hand)->Place() : nullptr;
}

Host::Pose HoldOnPivot(Host::Transform& pivot, const glm::vec3& restPosition, const glm::vec3& handPosition,
                       const glm::quat& handRotation, float weight) {
    constexpr glm::vec3 HeldPositionShare{0.35f, 0.25f, 0.35f};
    constexpr float HeldRotationShare = 0.15f;
    // The share falls from 1 as the weight grows: at weight 0.5 it is 0.675 sideways, so a hand
    // 0.10 m from rest moves the pivot 0.0675 m. The world position below is read after this move.
    pivot.SetLocalPosition(glm::mix(restPosition, handPosition, Host::Lerp(glm::vec3(1), HeldPositionShare, weight)));
    return {pivot.Position(), Host::Nlerp(pivot.Rotation(), handRotation, Host::Lerp(1.0f, HeldRotationShare, weight))};
}

}  // namespace Fennic::Solvane::Lily
