// A hand that is driven by a controller. It takes what it touches when the grip is pressed, and makes the controller
// vibrate when it touches or takes something. If it may not take the thing yet, it does so as soon as it may, unless
// the player opens the hand or moves it away before. In the same way, it gets a thing back that the other hand has
// taken from it, when that one lets go.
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

    /// The controller of this hand. If empty, the hand takes nothing by itself.
    const Ref<HandController>& Controller() const { return m_controller; }
    void SetController(Ref<HandController> controller) { m_controller = std::move(controller); }

    // ---- Vibration ----

    /// Vibrates the controller with an amplitude from 0 to 1, for `duration` seconds. Returns false if nobody can feel
    /// it.
    bool SendHapticImpulse(float amplitude, float duration) { return SendHapticImpulseImpl(amplitude, duration); }
    bool SendHapticImpulseImpl(float amplitude, float duration);

    /// Plays the vibration for an event. The interactable can prevent it or replace it by its own.
    void SendHapticsEventImpulse(HapticsType type, HapticsTiming timing, const Ref<Interactable>& interactable);

    /// Plays the interactor's own vibration for the event, if it is switched on.
    void SendBasicHapticImpulse(HapticsType type, HapticsTiming timing);
    bool IsSendBasicHapticsImpulse(HapticsType type, HapticsTiming timing) const;

protected:
    void OnHoverEntering(const HoverEnterArgs& args) override;
    void OnHoverExiting(const HoverExitArgs& args) override;
    void OnSelectEntering(const SelectEnterArgs& args) override;
    void OnSelectExiting(const SelectExitArgs& args) override;

    void OnDisabled() override {
        Interactor::OnDisabled();
        m_isClosing = false;
    }

    bool IsTaking() override;
    bool IsHolding() const override;
    void ProcessInteractor(UpdatePhase phase) override;

private:
    bool MayTakeAwaited();
    void UpdateClosing();
    bool IsWhereItClosed() const;
    Ref<Interactable> FirstTarget();

    /// Starts using an interactable that the hand holds. For null, stops using the current one.
    void Use(const Ref<Interactable>& interactable);

    Ref<HandController> m_controller;
    HapticsInfo m_haptics;  // the interactor's own vibrations; the flags switch them on for each event
    Ref<Interactable> m_used;

    // While it closes, it still takes what it feels in the next physics step.
    bool m_isClosing = false;
    std::int64_t m_closedAt = 0;  // the last physics step before it closed
    glm::vec3 m_closedPlace{0};   // in world space
    bool m_hasTaken = false;      // in this frame

    Ref<Interactable> m_lost;           // what it has let go in this frame
    Ref<Interactable> m_awaited;        // the thing around which it is closed in vain
    Ref<ControllerInteractor> m_taker;  // the hand that has taken that thing from it, if one has
};

}  // namespace Host
