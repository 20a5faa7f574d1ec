// A hand that follows a controller: it takes things when the controller grips, and vibrates at what it touches.
#pragma once

#include "host/interaction/HandController.h"
#include "host/interaction/Haptics.h"
#include "host/interaction/Interactor.h"

namespace Host {

class ControllerInteractor : public Interactor {
    HOST_TYPE(ControllerInteractor, Interactor, HOST_FIELD(m_controller), HOST_FIELD(m_haptics))

public:
    using HapticsType = IHapticsOverrideProvider::HapticsType;
    using HapticsTiming = IHapticsOverrideProvider::HapticsTiming;

    /// May be empty: then it takes nothing by itself.
    const Ref<HandController>& Controller() const { return m_controller; }
    void SetController(Ref<HandController> controller) { m_controller = std::move(controller); }

    // ---- Vibration ----

    /// From 0 to 1, in seconds. False when it has no controller.
    bool SendHapticImpulse(float amplitude, float duration) { return SendHapticImpulseImpl(amplitude, duration); }
    bool SendHapticImpulseImpl(float amplitude, float duration);

    /// What an event feels like, by the word of the thing that it happens with.
    void SendHapticsEventImpulse(HapticsType type, HapticsTiming timing, const Ref<Interactable>& interactable);

    /// The interactor's own vibration for the event, if it is switched on.
    void SendBasicHapticImpulse(HapticsType type, HapticsTiming timing);
    bool IsSendBasicHapticsImpulse(HapticsType type, HapticsTiming timing) const;

protected:
    void OnHoverEntering(const HoverEnterArgs& args) override;
    void OnHoverExiting(const HoverExitArgs& args) override;
    void OnSelectEntering(const SelectEnterArgs& args) override;
    void OnSelectExiting(const SelectExitArgs& args) override;

    bool IsTaking() const override;
    bool IsHolding() const override;
    void ProcessInteractor(UpdatePhase phase) override;

private:
    /// Begins to use what it holds, or stops, for null.
    void Use(const Ref<Interactable>& interactable);

    Ref<HandController> m_controller;
    HapticsInfo m_haptics;  // its own; here the flags switch the events on
    Ref<Interactable> m_used;
};

}  // namespace Host
