#include "game/interaction/hands/ReachSearch.h"

#include "engine/entities/EntityCharacter.h"
#include "game/exploration/psychometry/IPsychometryObject.h"
#include "host/base/Math.h"
#include "host/interaction/CarryInteractable.h"
#include "host/interaction/ControllerInteractor.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Queries.h"

#include <array>

namespace Fennic::Solvane::Interaction {
namespace {

using Host::Collider;
using Host::Interactable;
using Host::RayHit;
using Host::Ref;

constexpr float KindAngle = 0.1f;    // by which the laser may miss, as a share of the distance: about 6 degrees
constexpr float Tolerance = 0.002f;  // metres by which it may miss an exact hit
constexpr float Clearance = 0.015f;  // metres before an aim within which nothing counts as hiding it

/// Enough for the zones of all keys of a keypad.
using Hits = std::array<RayHit, 64>;

/// The point of the collider that lies nearest to the ray, refined from `guess`.
glm::vec3 NearestToRay(const Collider& collider, const Host::Ray& ray, glm::vec3 guess) {
    for (int round = 0; round < 4; ++round) {
        guess = collider.ClosestPoint(ray.At(glm::dot(guess - ray.origin, ray.direction)));
    }
    return guess;
}

float DistanceToRay(const glm::vec3& point, const Host::Ray& ray) {
    return glm::length(Host::ProjectOnPlane(point - ray.origin, ray.direction));
}

/// `judge` makes an aim of a collider, or refuses it. It also gets a function that returns the point of the collider
/// that the laser comes nearest to, which takes long for a mesh. `isWall` says which of the refused colliders end the
/// search.
template <class Judge, class IsWall>
class Search {
public:
    Search(const ReachSearch& along, Judge judge, IsWall isWall)
        : m_laser(along.laser), m_length(along.length), m_kindness(along.kindness), m_judge(judge), m_isWall(isWall) {}

    std::optional<ReachAim> Run() {
        const std::optional<ReachAim> exact = FindExact();
        return exact || !m_isKind ? exact : FindNearMiss();
    }

private:
    std::optional<ReachAim> FindExact() {
        Hits hits;
        for (const RayHit& hit : std::span(hits).first(Host::Physics::CastAll(m_laser, m_length, hits))) {
            if (const std::optional<ReachAim> aim = m_judge(hit.collider, [&] { return hit.point; })) {
                if (aim->miss <= Tolerance && (aim->reach.kind != ReachKind::Push || IsInSight(*aim))) {
                    return aim;
                }
                continue;
            }
            // Whoever points at a key that is switched off does not mean its neighbour.
            const Ref<Interactable> owner = Interactable::Of(*hit.collider);
            m_isKind = m_isKind && (!owner || owner->IsEnabled());
            if (m_isWall(*hit.collider)) {
                m_length = hit.distance;
                break;
            }
        }
        return {};
    }

    std::optional<ReachAim> FindNearMiss() const {
        Hits hits;
        const int count = Host::Physics::CastSphereAll(m_laser, m_kindness, m_length, hits);
        std::optional<ReachAim> best;
        for (const RayHit& hit : std::span(hits).first(count)) {
            const std::optional<ReachAim> aim =
                m_judge(hit.collider, [&] { return NearestToRay(*hit.collider, m_laser, hit.point); });
            if (aim && aim->miss <= std::min(m_kindness, KindAngle * glm::distance(aim->mark, m_laser.origin)) &&
                (!best || aim->miss <= best->miss) && IsInSight(*aim)) {
                best = aim;
            }
        }
        return best;
    }

    /// Whether the player can see what the aim is at: the face of a button, or the place where a socket holds things.
    /// Of anything else he has to see the point that the laser comes nearest to, or the middle. When a thing lies on a
    /// table and he points below it, the nearest point is hidden by the table's edge.
    bool IsInSight(const ReachAim& aim) const {
        if (aim.reach.kind == ReachKind::Push) {
            return CanSee(aim.point - aim.reach.axis * Clearance, aim);
        }
        return CanSee(aim.mark, aim) || CanSee(aim.collider->WorldBounds().Centre(), aim);
    }

    bool CanSee(const glm::vec3& point, const ReachAim& aim) const {
        const glm::vec3 way = point - m_laser.origin;
        std::array<RayHit, 4> hits;
        const int count = Host::Physics::CastAll({m_laser.origin, way}, glm::length(way) - Tolerance, hits,
                                                 {.triggers = Host::Physics::Triggers::Ignore});
        return std::ranges::none_of(std::span(hits).first(count), [&](const RayHit& hit) {
            return hit.collider != aim.collider && m_isWall(*hit.collider);
        });
    }

    Host::Ray m_laser;
    float m_length;
    float m_kindness;
    Judge m_judge;
    IsWall m_isWall;
    bool m_isKind = true;
};

/// Bodies are in nobody's way: not the player's own, nor those of people, whose colliders are wider than they look.
bool IsSolid(const Collider& collider) {
    return !collider.IsTrigger() && collider.Self()->Layer() != Host::Layers::Index("Player") &&
           !collider.Self()->GetAbove<Velin::EntityCharacter>();
}

/// Moves the aim onto the button's face. The laser misses it by as much as it passes beside the collider there.
std::optional<ReachAim> AimAtFace(ReachAim aim, const Host::Ray& laser) {
    const std::optional<glm::vec3> onFace = laser.MeetPlane(aim.reach.centre, aim.reach.axis);
    if (!onFace || glm::dot(laser.direction, aim.reach.axis) <= 0) {
        return {};
    }
    const glm::vec3 way = Host::ProjectOnPlane(aim.collider->ClosestPoint(*onFace) - *onFace, aim.reach.axis);
    aim.point = aim.reach.centre;
    aim.mark = *onFace + way;
    aim.miss = glm::length(way);
    return aim;
}

bool WouldNotice(const Ref<Host::Interactor>& socket, const Ref<Interactable>& held) {
    const auto hand = socket.As<Host::ControllerInteractor>();
    if ((hand && hand->Controller()) || !socket->IsActiveAndEnabled() || socket->HasSelection()) {
        return false;
    }
    return !socket->Place()->IsBelow(*held->Place()) &&
           socket->GetInteractionLayers().Meet(held->GetInteractionLayers()) && socket->CanHover(held) &&
           held->IsHoverableBy(socket);
}

}  // namespace

Reach ReachOf(const Ref<Interactable>& interactable) {
    if (const auto read = interactable->Self()->Get<Psychometry::IPsychometryObject>(); read && read->IsStatic()) {
        return {ReachKind::Rest};
    }
    const auto carried = interactable.As<Host::CarryInteractable>();
    if (carried && carried->Motion().m_TrackPosition && !carried->Self()->Get<IReachHint>()) {
        return {ReachKind::Carry};
    }
    const auto hint = interactable->Self()->GetAbove<IReachHint>();
    return hint ? hint->ReachOf(*interactable) : Reach();
}

std::optional<ReachAim> ReachSearch::FindThing(const Host::Interactor& hand, Host::LayerMask layers) const {
    const auto judge = [&](const Ref<Collider>& collider, const auto& nearestPoint) -> std::optional<ReachAim> {
        ReachAim aim{collider, nullptr};
        const Ref<Interactable> thing = Interactable::Of(*collider);
        if (thing && thing->IsActiveAndEnabled() && thing->GetInteractionLayers().Meet(hand.GetInteractionLayers())) {
            aim.interactable = thing;
            aim.reach = ReachOf(thing);
        } else if (!(layers & (1u << collider->Self()->Layer()))) {
            return {};
        }
        if (aim.reach.kind == ReachKind::Push) {
            return AimAtFace(aim, laser);
        }
        aim.point = aim.mark = nearestPoint();
        aim.miss = DistanceToRay(aim.point, laser);
        return aim;
    };
    const std::optional<ReachAim> first = Search(*this, judge, IsSolid).Run();
    if (!first || first->reach.kind != ReachKind::Stay || !first->collider->IsTrigger()) {
        return first;
    }
    const auto judgeContent = [&](const Ref<Collider>& collider, const auto& nearestPoint) {
        const std::optional<ReachAim> aim = judge(collider, nearestPoint);
        const bool isInside = aim && aim->reach.kind == ReachKind::Carry &&
                              glm::distance(first->collider->ClosestPoint(aim->point), aim->point) <= Tolerance;
        return isInside ? aim : std::nullopt;
    };
    return Search(*this, judgeContent, IsSolid).Run().value_or(*first);
}

std::optional<ReachAim> ReachSearch::FindSocket(const Ref<Interactable>& held) const {
    const auto judge = [&](const Ref<Collider>& collider, const auto& nearestPoint) -> std::optional<ReachAim> {
        const auto socket = collider->IsTrigger() ? collider->Self()->GetAbove<Host::Interactor>() : nullptr;
        if (!socket || !WouldNotice(socket, held)) {
            return {};
        }
        const glm::vec3 seat = collider->ClosestPoint(socket->GetAttachTransform(held)->Position());
        return ReachAim{collider, nullptr, {}, seat, seat, DistanceToRay(nearestPoint(), laser)};
    };
    const auto isWall = [&](const Collider& collider) {
        return IsSolid(collider) && !collider.Place()->IsBelow(*held->Place());
    };
    return Search(*this, judge, isWall).Run();
}

}  // namespace Fennic::Solvane::Interaction
