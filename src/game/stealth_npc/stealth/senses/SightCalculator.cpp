#include "game/stealth_npc/stealth/senses/SightCalculator.h"

#include "game/stealth_npc/stealth/run/StealthTimeManager.h"
#include "host/base/Guarded.h"
#include "host/base/Math.h"
#include "host/base/Scratch.h"
#include "host/objects/Transform.h"
#include "host/physics/Queries.h"

namespace Fennic::Solvane::Stealth {

bool IsWayBlocked(const glm::vec3& from, const glm::vec3& to, float radius, Host::LayerMask layers) {
    using namespace Host::Physics;
    return CastSphere({from, Host::Normalised(to - from)}, radius, glm::distance(from, to), {layers, Triggers::Ignore})
        .has_value();
}

bool SightCalculator::AddSightTarget(const Target& target) {
    if (std::ranges::count(m_sightTargets, target) > 0) {
        return false;
    }
    m_sightTargets.push_back(target);
    Host::Guarded([&] { m_subjectAdded.Publish(target); });
    return true;
}

bool SightCalculator::RemoveSightTarget(const Target& target) {
    if (std::erase(m_sightTargets, target) == 0) {
        return false;
    }
    Host::Guarded([&] { m_subjectRemoved.Publish(target); });
    return true;
}

// Listeners may add or destroy targets and switch the sight off, so the loop goes through a copy of the list, and asks
// anew for each target.
void SightCalculator::OnFixedStep() {
    if (StealthTimeManager::IsPaused()) {
        return;
    }
    std::erase_if(m_sightTargets, std::logical_not());
    Host::ScratchList<Target> seen;
    for (const Target& target : Host::Scratch(m_sightTargets)) {
        if (target && IsActiveAndEnabled() && CanSee(target->SightTransform()->Position())) {
            seen.push_back(target);
            See(target);
        }
    }
    LoseAllBut(seen);
}

bool SightCalculator::CanSee(const glm::vec3& point) const {
    constexpr float Rounding = 0.001f;  // in degrees: the cone's very edge is inside
    const glm::vec3 eye = SightOrigin->Position();
    const float distance = glm::distance(eye, point);
    if (distance < SightNearAlways) {
        return true;
    }
    const float aside = Host::Angle(Host::ProjectOnPlane(SightOrigin->Forward(), Host::Axis::Up),
                                    Host::ProjectOnPlane(point - eye, Host::Axis::Up));
    return distance <= SightLength && aside <= SightAngle + Rounding &&
           !IsWayBlocked(eye, point, SphereRadius, SightRaycastLayer);
}

void SightCalculator::See(const Target& target) {
    if (!IsInSight(target)) {
        m_currentInSight.push_back(target);
        target->OnEnterSight(*this);
        m_subjectEnter.Publish(target);
    }
    if (target && IsInSight(target)) {
        target->OnStaySight(*this);
        m_subjectStay.Publish(target);
    }
}

void SightCalculator::LoseAllBut(std::span<const Target> seen) {
    const Host::Scratch before(m_currentInSight);
    for (const Target& target : before | std::views::reverse) {
        if (std::ranges::count(seen, target) == 0 && std::erase(m_currentInSight, target) > 0 && target) {
            target->OnExitSight(*this);
            m_subjectExit.Publish(target);
        }
    }
}

}  // namespace Fennic::Solvane::Stealth
