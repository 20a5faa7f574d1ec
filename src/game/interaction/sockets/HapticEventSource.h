// Vibrates the hand that touches, takes or leaves an interactable. `m_handType` can limit this to the left or right
// hand. Intensities run from 0 to 1, and durations are in seconds.
#pragma once

#include "host/interaction/Interactable.h"

namespace Fennic::Solvane::Interaction::Spatial {

class HapticEventSource final : public Host::Component {
    HOST_TYPE(HapticEventSource, Host::Component, HOST_FIELD(m_interactable), HOST_FIELD(m_handType),
              HOST_FIELD(m_playHapticsOnHoverEntered), HOST_FIELD(m_hoverEnterIntensity),
              HOST_FIELD(m_hoverEnterDuration), HOST_FIELD(m_playHapticsOnHoverExited),
              HOST_FIELD(m_hoverExitIntensity), HOST_FIELD(m_hoverExitDuration),
              HOST_FIELD(m_playHapticsOnSelectEntered), HOST_FIELD(m_selectEnterIntensity),
              HOST_FIELD(m_selectEnterDuration), HOST_FIELD(m_playHapticsOnSelectExited),
              HOST_FIELD(m_selectExitIntensity), HOST_FIELD(m_selectExitDuration))

public:
    /// A hand's side is told by its interaction layers "LeftHand" and "RightHand".
    HOST_INNER_ENUM(InteractionHandType, None, LeftHandOnly, RightHandOnly, AnyHand)

protected:
    void OnCreated() override;

private:
    template <class Args>
    void VibrateAt(Host::AuthoredEvent<Args>& event, const bool& isOn, const float& intensity, const float& duration);
    bool IsMeant(const Host::Interactor& hand) const;

    Host::Ref<Host::Interactable> m_interactable;
    InteractionHandType m_handType = InteractionHandType::AnyHand;

    bool m_playHapticsOnHoverEntered = false;
    float m_hoverEnterIntensity = 0;
    float m_hoverEnterDuration = 0;

    bool m_playHapticsOnHoverExited = false;
    float m_hoverExitIntensity = 0;
    float m_hoverExitDuration = 0;

    bool m_playHapticsOnSelectEntered = false;
    float m_selectEnterIntensity = 0;
    float m_selectEnterDuration = 0;

    bool m_playHapticsOnSelectExited = false;
    float m_selectExitIntensity = 0;
    float m_selectExitDuration = 0;
};

}  // namespace Fennic::Solvane::Interaction::Spatial
