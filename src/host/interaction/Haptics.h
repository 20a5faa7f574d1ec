// Vibrations for touching and holding. An interactor has its own vibration for each event. An interactable can prevent
// it or replace it by another one.
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Enum.h"
#include "host/objects/types/Type.h"

namespace Host {

class ControllerInteractor;

class IHapticsOverrideProvider {
public:
    HOST_INNER_ENUM(HapticsType, Hover, Select)
    HOST_INNER_ENUM(HapticsTiming, Enter, Exit, Cancel)

    virtual ~IHapticsOverrideProvider() = default;

    /// Whether `OverrideHaptics` plays the vibration, in place of the interactor.
    virtual bool IsOverrideHaptics() const = 0;

    /// Whether the controller vibrates at all for this event.
    virtual bool CanHaptics(HapticsType type, HapticsTiming timing,
                            const Ref<ControllerInteractor>& interactor) const = 0;

    virtual void OverrideHaptics(HapticsType type, HapticsTiming timing,
                                 const Ref<ControllerInteractor>& interactor) = 0;
};

/// One vibration: its intensity from 0 to 1, and its duration in seconds.
struct HapticImpulse {
    float intensity = 0;
    float duration = 0;
};

/// The authored vibrations for all events. An entry counts only if its flag is set. With an intensity or duration of 0
/// or less, the controller does not vibrate.
struct HapticsInfo {
    using HapticsType = IHapticsOverrideProvider::HapticsType;
    using HapticsTiming = IHapticsOverrideProvider::HapticsTiming;

    HOST_TYPE(HapticsInfo, void, HOST_FIELD(m_HapticOverrideHoverEnter), HOST_FIELD(m_HapticHoverEnterIntensity),
              HOST_FIELD(m_HapticHoverEnterDuration), HOST_FIELD(m_HapticOverrideHoverExit),
              HOST_FIELD(m_HapticHoverExitIntensity), HOST_FIELD(m_HapticHoverExitDuration),
              HOST_FIELD(m_HapticOverrideHoverCancel), HOST_FIELD(m_HapticHoverCancelIntensity),
              HOST_FIELD(m_HapticHoverCancelDuration), HOST_FIELD(m_HapticOverrideSelectEnter),
              HOST_FIELD(m_HapticSelectEnterIntensity), HOST_FIELD(m_HapticSelectEnterDuration),
              HOST_FIELD(m_HapticOverrideSelectExit), HOST_FIELD(m_HapticSelectExitIntensity),
              HOST_FIELD(m_HapticSelectExitDuration), HOST_FIELD(m_HapticOverrideSelectCancel),
              HOST_FIELD(m_HapticSelectCancelIntensity), HOST_FIELD(m_HapticSelectCancelDuration))

    bool m_HapticOverrideHoverEnter = false;
    float m_HapticHoverEnterIntensity = 0;
    float m_HapticHoverEnterDuration = -1;
    bool m_HapticOverrideHoverExit = false;
    float m_HapticHoverExitIntensity = 0;
    float m_HapticHoverExitDuration = -1;
    bool m_HapticOverrideHoverCancel = false;
    float m_HapticHoverCancelIntensity = 0;
    float m_HapticHoverCancelDuration = -1;
    bool m_HapticOverrideSelectEnter = false;
    float m_HapticSelectEnterIntensity = 0;
    float m_HapticSelectEnterDuration = -1;
    bool m_HapticOverrideSelectExit = false;
    float m_HapticSelectExitIntensity = 0;
    float m_HapticSelectExitDuration = -1;
    bool m_HapticOverrideSelectCancel = false;
    float m_HapticSelectCancelIntensity = 0;
    float m_HapticSelectCancelDuration = -1;

    bool IsOverride(HapticsType type, HapticsTiming timing) const;
    HapticImpulse OverrideHaptics(HapticsType type, HapticsTiming timing) const;
};

}  // namespace Host
