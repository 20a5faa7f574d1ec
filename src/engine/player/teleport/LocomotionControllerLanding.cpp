// Where a teleport may end: inside the zones, with room to stand, on a target that accepts the point.
#include "engine/characters/CharacterController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/player/teleport/ArcCaster.h"
#include "engine/player/teleport/ITeleportTarget.h"
#include "engine/player/teleport/TeleportRestriction.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"

namespace Fennic::Velin {
namespace {

/// Not everybody is solid: the cat lets him pass.
bool IsSomebodyWithin(float radius, const glm::vec3& position) {
    return std::ranges::any_of(VelinManager::Objects()->Characters()->GetSpawnedCharacters(), [&](const auto& each) {
        return glm::distance(each->Place()->Position(), position) < radius;
    });
}

}  // namespace

// ---- The tests of one point ----

std::shared_ptr<TeleportRestrictionToken> LocomotionController::RegisterTeleportRestriction(
    Host::Ref<IParamTeleportRestriction> zone) {
    auto token = std::make_shared<TeleportRestrictionToken>(std::move(zone));
    m_teleportRestrictions.push_back(token);
    token->OnDisposedAsObservable()
        .Subscribe([this, disposed = std::weak_ptr(token)] { std::erase(m_teleportRestrictions, disposed.lock()); })
        .AddTo(this);
    return token;
}

bool LocomotionController::IsInRestriction(const glm::vec3& position) const {
    return m_teleportRestrictions.empty() || std::ranges::any_of(m_teleportRestrictions, [&](const auto& token) {
               return token->Parameter() && token->Parameter()->IsPointInRestriction(position);
           });
}

glm::vec3 LocomotionController::StandingSpaceCentre(const glm::vec3& feet) const {
    return feet + Host::Axis::Up * (m_overlapCheckFootOffset + m_overlapCheckRadius);
}

bool LocomotionController::CheckPositionOverlap(const glm::vec3& position) const {
    const Host::Physics::Filter solids{m_overlapCheckLayerMask, Host::Physics::Triggers::Ignore};
    const glm::vec3 lowest = StandingSpaceCentre(position);
    const float eyeHeight = TrackingSpace::Head().Position().y - Player()->Place()->Position().y;
    const float rise = position.y + eyeHeight - lowest.y;  // a table top may be above his knees
    return IsSomebodyWithin(m_overlapCheckRadius, position) ||
           Host::Physics::TouchesSphere(lowest, m_overlapCheckRadius, solids) ||
           Host::Physics::CastSphere({lowest, Host::Axis::Up}, m_overlapCheckRadius, rise, solids);
}

/// Returns the hit's target if the player could stand there, whatever the zones say.
Host::Ref<ITeleportTarget> LocomotionController::TargetToStandOn(const Host::RayHit& hit) const {
    const auto target = hit.collider->Self()->GetAbove<ITeleportTarget>();
    const bool isFit = target && target->IsValid() && !CheckPositionOverlap(target->FindTeleportPosition(hit)) &&
                       target->CheckValidTeleportPoint(hit);
    return isFit ? target : nullptr;
}

Host::Ref<ITeleportTarget> LocomotionController::TargetToLandOn(const Host::RayHit& hit) const {
    return IsInRestriction(hit.point) ? TargetToStandOn(hit) : nullptr;
}

// ---- The search along the arc ----

TeleportLanding LocomotionController::CastArc(const CastArcArguments& arc) {
    const auto strike = m_arcCaster->CastArc(arc);
    if (!strike) {
        return {};
    }
    if (const auto target = TargetToLandOn(strike->hit)) {
        return {strike->hit, target};
    }
    return CastDropBackward(arc, strike->timeCollision).value_or(TeleportLanding{strike->hit, nullptr});
}

std::optional<Host::RayHit> LocomotionController::ProbeBelowArc(const CastArcArguments& arc, float time) const {
    const glm::vec3 point = m_arcCaster->GetArcPositionPredict(arc, time);
    return ArcCaster::CastByPosition(point, point - Host::Axis::Up * m_distanceMaxFloorDrop, arc.LayerMaskRaycast);
}

std::optional<TeleportLanding> LocomotionController::CastDropBackward(const CastArcArguments& arc,
                                                                      float timeCollision) const {
    const float step = m_arcCaster->CalculateCastStep();
    float time = timeCollision - step;
    for (int count = 1; count <= m_maxCountCheckBackward && time > 0; ++count, time -= step) {
        auto ground = ProbeBelowArc(arc, time);
        if (const auto target = ground ? TargetToLandOn(*ground) : nullptr) {
            if (count > 1) {
                ground->point = GetRecommendPosition(arc, time + step, ground->point).value_or(ground->point);
            }
            return TeleportLanding{*ground, target};
        }
    }
    return std::nullopt;
}

/// `back` is the first place on the way back along the arc where the player may land. If the place before it was
/// refused only because it lies outside the zones, this returns a point at their border, between the two.
std::optional<glm::vec3> LocomotionController::GetRecommendPosition(const CastArcArguments& arc, float frontTime,
                                                                    const glm::vec3& back) const {
    const auto front = m_teleportRestrictions.empty() ? std::nullopt : ProbeBelowArc(arc, frontTime);
    if (!front || !TargetToStandOn(*front)) {
        return std::nullopt;
    }
    return CalculateInRestrictionBorder(Player()->Standpoint()->Position(), front->point, back);
}

/// Returns a point just inside the border between `front` and `back` that is nearest to `origin`.
std::optional<glm::vec3> LocomotionController::CalculateInRestrictionBorder(const glm::vec3& origin,
                                                                            const glm::vec3& front,
                                                                            const glm::vec3& back) const {
    constexpr float Inset = 0.1f;
    std::optional<glm::vec3> nearest;
    for (const auto& token : m_teleportRestrictions) {
        const auto& zone = token->Parameter();
        const auto border = zone ? zone->CalculateBorder(front, back) : std::nullopt;
        if (border && (!nearest || glm::distance(origin, *border) < glm::distance(origin, *nearest))) {
            nearest = border;
        }
    }
    const glm::vec3 inwards = Host::Normalised(PlayerMath::Flat(back - front));
    return nearest.transform([&](const glm::vec3& border) { return border + inwards * Inset; });
}

}  // namespace Fennic::Velin
