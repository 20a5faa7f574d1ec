// The sight of a guard: a horizontal sector that ends at walls. It tests its targets in every fixed step:
//
//     m_sight->AddSightTarget(m_player);
//     m_sight->TargetEnterSightAsObservable().Subscribe([this] { RaiseTheAlarm(); }).AddTo(this);
//
// A target's own colliders must not lie on the layers that block the view, and neither must the ground: it would hide
// somebody who crawls, and keep shots from him.
#pragma once

#include "game/stealth_npc/stealth/senses/ISightTarget.h"
#include "host/objects/Component.h"
#include "host/objects/Layers.h"

namespace Fennic::Solvane::Stealth {

class SightCalculator final : public Host::Component {
    HOST_TYPE(SightCalculator, Host::Component, HOST_FIELD(SightOrigin), HOST_FIELD(SightRaycastLayer),
              HOST_FIELD(SightNearAlways), HOST_FIELD(SightLength), HOST_FIELD(SightAngle), HOST_FIELD(SphereRadius))

public:
    using Target = Host::Ref<ISightTarget>;

    /// Both return whether they changed anything. A target that is destroyed drops out without any event.
    bool AddSightTarget(const Target& target);
    bool RemoveSightTarget(const Target& target);

    /// Whether the target was seen in the last fixed step. Disabling the component ends every sighting.
    bool IsInSight(const Target& target) const { return std::ranges::count(m_currentInSight, target) > 0; }

    Host::Observable<Target> SightTargetAddedAsObservable() const { return m_subjectAdded; }
    Host::Observable<Target> SightTargetRemovedAsObservable() const { return m_subjectRemoved; }
    Host::Observable<Target> TargetEnterSightAsObservable() const { return m_subjectEnter; }
    Host::Observable<Target> TargetStaySightAsObservable() const { return m_subjectStay; }
    Host::Observable<Target> TargetExitSightAsObservable() const { return m_subjectExit; }

    Host::Ref<Host::Transform> SightOrigin;  // the eye, which looks along its z axis
    Host::LayerMask SightRaycastLayer{0};    // solid colliders on these block the view
    float SightNearAlways = 1.5f;            // in metres; nearer targets are seen even from behind and through walls
    float SightLength = 10;                  // in metres
    float SightAngle = 30;                   // in degrees to either side; height hides nothing
    float SphereRadius = 0.1f;               // in metres; half the width that a gap needs to be seen through

private:
    void OnFixedStep() override;
    void OnDisabled() override { LoseAllBut({}); }

    bool CanSee(const glm::vec3& point) const;
    void See(const Target& target);
    void LoseAllBut(std::span<const Target> seen);

    std::vector<Target> m_sightTargets;    // in the order of adding
    std::vector<Target> m_currentInSight;  // in the order of entering
    Host::Subject<Target> m_subjectAdded;
    Host::Subject<Target> m_subjectRemoved;
    Host::Subject<Target> m_subjectEnter;
    Host::Subject<Target> m_subjectStay;
    Host::Subject<Target> m_subjectExit;
};

/// Whether a solid collider on these layers is in the way of a ball that flies from one point to the other.
bool IsWayBlocked(const glm::vec3& from, const glm::vec3& to, float radius, Host::LayerMask layers);

}  // namespace Fennic::Solvane::Stealth
