// Lets parts of a scene fade in while the player searches. The manager holds the flag that says so, and each indicator
// turns it into a fading value for authored events:
//
//     {"$type": "InteractableIndicator", "m_updateEvent": [{"to": "#hint", "call": "SetAlpha", "pass": true}]}
#pragma once

#include "foundation/core/Singleton.h"
#include "host/injection/Installer.h"
#include "host/objects/AuthoredEvent.h"

namespace Fennic::Solvane::Interaction {
namespace Indicator {

class InteractableIndicatorManager final : public Singleton<InteractableIndicatorManager> {
public:
    /// True during the wave of the search device, or while a proxy has set it.
    bool IsActive() const { return m_isActive; }
    void SetIsActive(bool isActive) { m_isActive = isActive; }

    /// The seconds in which indicators fade in or out.
    static constexpr float ChangeTime() { return 1; }

private:
    bool m_isActive = false;
};

/// Raises its three update events late in every frame.
class InteractableIndicator final : public Host::Component {
    HOST_TYPE(InteractableIndicator, Host::Component, HOST_FIELD(m_activateEvent), HOST_FIELD(m_deactivateEvent),
              HOST_FIELD(m_updateEvent), HOST_FIELD(m_updateEventInv), HOST_FIELD(m_updateLerpEvent),
              HOST_FIELD(m_loopTime), HOST_FIELD(m_amplitude))

protected:
    void OnLateFrame() override;

private:
    /// Returns how far the inverse value swings out in this frame.
    float Breathe();

    Host::AuthoredEvent<> m_activateEvent;
    Host::AuthoredEvent<> m_deactivateEvent;
    Host::AuthoredEvent<float> m_updateEvent;      // from 0 at rest to 1
    Host::AuthoredEvent<float> m_updateEventInv;   // from 1 at rest to 0, where it breathes
    Host::AuthoredEvent<float> m_updateLerpEvent;  // from 0.5 at rest to 1
    float m_loopTime = 0.3f;                       // one breath lasts 2π times this many seconds
    float m_amplitude = 0.2f;                      // the highest value of a breath

    bool m_isActive = false;
    float m_intensity = 0;
    bool m_isLoop = false;
    float m_loopAccumulationTime = 0;
};

}  // namespace Indicator

namespace Infrastructures {

class InteractableIndicatorManagerInstaller final : public Host::InstallerAsset {
    HOST_TYPE(InteractableIndicatorManagerInstaller, Host::InstallerAsset)

protected:
    void InstallBindings() override;
};

}  // namespace Infrastructures
}  // namespace Fennic::Solvane::Interaction
