// How touching and holding feel. An interactor has a vibration of its own for each event; a thing can forbid it or put
// another one in its place.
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

    /// Does `OverrideHaptics` decide what is played?
    virtual bool IsOverrideHaptics() const = 0;

    /// False keeps the controller still.
    virtual bool CanHaptics(HapticsType type, HapticsTiming timing,
                            const Ref<ControllerInteractor>& interactor) const = 0;

    virtual void OverrideHaptics(HapticsType type, HapticsTiming timing,
                                 const Ref<ControllerInteractor>& interactor) = 0;
};

/// One vibration: from 0 to 1, for so many seconds.
struct HapticImpulse {
    float intensity = 0;
    float duration = 0;
};

/// The vibrations of one thing, for those events whose flag is set. Where intensity or duration is not above 0, the
/// event is silent.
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
