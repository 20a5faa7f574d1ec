// Holds a hand of the player's avatar on a head, so that it glides over the fur instead of sinking in. The avatar puts
// its hands at the controllers in every frame, so the hold is applied in a late hook:
//
//     if (const auto hand = FindAvatarHand(HandType::Right)) {
//         hand->SetPose(HoldOnPivot(*m_pivot, m_restPosition, head.PointToLocal(hand->Position()), hand->Rotation(), 1));
//     }
#pragma once

#include "host/base/Pose.h"
#include "host/objects/Ref.h"
#include "platform/VRDefine.h"

#include <string>
#include <vector>

namespace Host {
class Transform;
}

namespace Fennic::Solvane::Lily {

using Platform::VRDefine::HandType;

/// The indices of the two hands in the lists of the patting components.
struct HandSide {
    static constexpr int None = -1;
    static constexpr int L = 0;
    static constexpr int R = 1;
    static constexpr int Length = 2;
};

/// The names of the objects that carry the rig's hand colliders, by `HandSide`.
inline const std::vector<std::string> DefaultHandNames{"Collider-LeftHand", "Collider-RightHand"};

/// Returns the `Left` or `Right` hand of the avatar that the player wears. Empty while he wears none.
Host::Ref<Host::Transform> FindAvatarHand(HandType hand);

/// Moves `pivot` from `restPosition` part of the way to `handPosition`, both in the space of its parent, and returns
/// the world pose for the held hand. At `weight` 0 that is the free hand's pose. At 1 it follows the free hand by 35 %
/// sideways and forward, by 25 % vertically, and by 15 % in rotation.
Host::Pose HoldOnPivot(Host::Transform& pivot, const glm::vec3& restPosition, const glm::vec3& handPosition,
                       const glm::quat& handRotation, float weight);

}  // namespace Fennic::Solvane::Lily
