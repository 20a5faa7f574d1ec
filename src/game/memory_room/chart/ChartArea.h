// The area in which the player stands to use the chart: the trigger that detects him, and the floor that shines while
// he is there.
#pragma once

#include "game/memory_room/chart/DezuzadViews.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Host {
class Collider;
class StateAnimator;
}  // namespace Host

namespace Fennic::Solvane::MemoryRoom {

/// Detects whether the player is in the area. His spawn point must lie outside: the chart opens when he enters, and it
/// must have been built by then.
class DezuzadActivationTrigger final : public Host::Component, public IDezuzadActivationTrigger {
    HOST_TYPE(DezuzadActivationTrigger, Host::Component, HOST_FIELD(m_collider), HOST_FIELD(m_enteredEvent),
              HOST_FIELD(m_exitedEvent))

public:
    Host::ReadOnlyValue<bool> ReactiveIsEntered() const override { return m_reactiveIsEntered; }

protected:
    void OnStarted() override;
    void OnFrame() override { m_reactiveIsEntered.Set(m_isEntered); }

private:
    void OnCrossed(const Host::Collider& other, bool isEntering);

    Host::Ref<Host::Collider> m_collider;  // must be a trigger
    Host::AuthoredEvent<> m_enteredEvent;
    Host::AuthoredEvent<> m_exitedEvent;
    bool m_isEntered = false;
    Host::ReactiveValue<bool> m_reactiveIsEntered;
};

class DezuzadActivateVisualizer final : public Host::Component, public IDezuzadActivateVisualizer {
    HOST_TYPE(DezuzadActivateVisualizer, Host::Component, HOST_FIELD(m_shineFloorAnimator),
              HOST_FIELD(m_isOnParameterName))

public:
    void Visualize() override;
    void Hide() override;

protected:
    void OnCreated() override { Hide(); }

private:
    Host::Ref<Host::StateAnimator> m_shineFloorAnimator;
    std::string m_isOnParameterName = "isOn";
};

}  // namespace Fennic::Solvane::MemoryRoom
