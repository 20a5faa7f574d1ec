/*
 * Turns the select and activate inputs of a controller into taking, holding and using things, and
 * answers hover and select events with vibrations. In the Update phase, ProcessInteractor lets
 * UpdateClosing follow a closing hand; IsTaking then judges by the state that this leaves behind.
 * The select hooks report back through m_hasTaken and m_lost, which the next UpdateClosing reads
 * and clears.
 */
#include "host/interaction/ControllerInteractor.h"

#include "host/base/Scratch.h"
#include "host/frame/Clock.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/Pair.h"

namespace Host {
namespace {

// Serves hover and select exits alike, since both kinds of arguments carry the flag.
template <class Args>
IHapticsOverrideProvider::HapticsTiming ExitTiming(const Args& args) {
    using Timing = IHapticsOverrideProvider::HapticsTiming;
    return args.isCancelled ? Timing::Cancel : Timing::Exit;
}

}  // namespace

void ControllerInteractor::OnHoverEntering(const HoverEnterArgs& args) {
    Interactor::OnHoverEntering(args);
    SendHapticsEventImpulse(HapticsType::Hover, HapticsTiming::Enter, args.interactable);
}

void ControllerInteractor::OnHoverExiting(const HoverExitArgs& args) {
    Interactor::OnHoverExiting(args);
    SendHapticsEventImpulse(HapticsType::Hover, ExitTiming(args), args.interactable);
}

void ControllerInteractor::OnSelectEntering(const SelectEnterArgs& args) {
    Interactor::OnSelectEntering(args);
    // Makes the next UpdateClosing end both closing and waiting, so that the same press does not
    // go on to take a second thing.
    m_hasTaken = true;
    SendHapticsEventImpulse(HapticsType::Select, HapticsTiming::Enter, args.interactable);
}

void ControllerInteractor::OnSelectExiting(const SelectExitArgs& args) {
    // Stops the use before the base class handles the exit, so a thing is deactivated before it is
    // let go.
    Use(nullptr);
    Interactor::OnSelectExiting(args);
    // After a cancelled exit there is nothing to get back, so the hand does not wait for it.
    m_lost = args.isCancelled ? nullptr : args.interactable;
    SendHapticsEventImpulse(HapticsType::Select, ExitTiming(args), args.interactable);
}

bool ControllerInteractor::SendHapticImpulseImpl(float amplitude, float duration) {
    return m_controller && m_controller->SendHapticImpulse(amplitude, duration);
}

void ControllerInteractor::SendHapticsEventImpulse(HapticsType type, HapticsTiming timing,
                                                   const Ref<Interactable>& interactable) {
    // An event without an interactable skips both questions and plays the interactor's own
    // vibration.
    if (interactable && !interactable->CanHaptics(type, timing, this)) {
        return;
    }
    if (interactable && interactable->IsOverrideHaptics()) {
        interactable->OverrideHaptics(type, timing, this);
    } else {
        SendBasicHapticImpulse(type, timing);
    }
}

void ControllerInteractor::SendBasicHapticImpulse(HapticsType type, HapticsTiming timing) {
    if (IsSendBasicHapticsImpulse(type, timing)) {
        const HapticImpulse impulse = m_haptics.OverrideHaptics(type, timing);
        SendHapticImpulseImpl(impulse.intensity, impulse.duration);
    }
}

bool ControllerInteractor::IsSendBasicHapticsImpulse(HapticsType type, HapticsTiming timing) const {
    return m_haptics.IsOverride(type, timing);
}

bool ControllerInteractor::IsTaking() {
    if (!m_controller || HasSelection()) {
        return false;
    }
    const HandInput& select = m_controller->State().select;
    // There are three ways to take: the grip went down in this frame, the hand is closing and has
    // not moved away, or it is still closed around a thing that it waits for.
    return select.WentDown() || (m_isClosing && IsWhereItClosed()) || (select.IsHeld() && MayTakeAwaited());
}

/// What the game takes out of the other hand, while that one is still closed, does not come back to this one.
bool ControllerInteractor::MayTakeAwaited() {
    // A taker without a controller counts as holding, so the thing is not taken back from it.
    const bool isFree = !m_taker || !m_taker->IsHolding();
    return m_awaited && isFree && Interaction::Pair(this, m_awaited).MaySelect();
}

bool ControllerInteractor::IsWhereItClosed() const {
    constexpr float Still = 0.02f;  // metres
    // A hand that closed at 1.000 on one axis is still there at 1.015, but no longer at 1.030.
    return glm::distance(Place()->Position(), m_closedPlace) < Still;
}

Ref<Interactable> ControllerInteractor::FirstTarget() {
    ScratchList<Ref<Interactable>> targets;
    ValidTargets(targets);
    return targets.empty() ? nullptr : targets.front();
}

bool ControllerInteractor::IsHolding() const {
    // Without a controller there is no grip to open, so the hand counts as closed.
    return !m_controller || m_controller->State().select.IsHeld();
}

void ControllerInteractor::ProcessInteractor(UpdatePhase phase) {
    if (phase != UpdatePhase::Update || !m_controller) {
        return;
    }
    if (m_controller->IsFoundAgain()) {
        NoteJump();
    }
    UpdateClosing();
    const HandInput& activate = m_controller->State().activate;
    // Use starts only if the input goes down while something is held. Pressing it first and
    // gripping afterwards starts nothing, and keeping it pressed changes nothing.
    if (activate.WentDown() && HasSelection()) {
        Use(FirstSelected());
    } else if (!activate.IsHeld()) {
        Use(nullptr);
    }
}

// A hand feels where it is in the next physics step. If it closes in the frame in which it arrives, it takes the thing
// then.
void ControllerInteractor::UpdateClosing() {
    const HandInput& select = m_controller->State().select;
    const std::int64_t step = Clock::FixedSteps().count;
    // The exchange stands on the left so that it runs in every call. Behind the other test, an
    // open hand would leave the flag set for a later frame.
    if (std::exchange(m_hasTaken, false) || !select.IsHeld()) {
        m_isClosing = false;
        m_awaited = nullptr;
    } else if (select.WentDown()) {
        m_isClosing = true;
        // Remembers the step count, so that the branch below can tell when a newer physics step
        // has run. Closed at step 41, the hand goes on closing while the count is 41 and stops at
        // 42.
        m_closedAt = step;
        m_closedPlace = Place()->Position();
        m_awaited = nullptr;
    } else if (m_isClosing && step != m_closedAt) {
        m_isClosing = false;
        // The hand felt the new step and still took nothing. If it has not moved away, it now
        // waits for its first target.
        m_awaited = IsWhereItClosed() ? FirstTarget() : nullptr;
        // No other hand has taken this thing from it, so MayTakeAwaited need not wait for one to
        // open.
        m_taker = nullptr;
    } else if (m_awaited && (m_awaited != FirstTarget() || (m_taker && !m_taker->IsSelecting(m_awaited)))) {
        // Waiting ends when something else, or nothing, is the first target, or when the taker no
        // longer has the thing.
        m_awaited = nullptr;
    }
    // Comes after the branches above, so that what they cleared can be set again for a lost thing.
    // The field is emptied in every call, even if the hand is open.
    if (const auto lost = std::exchange(m_lost, nullptr); lost && select.IsHeld()) {
        m_isClosing = false;
        m_taker = lost->FirstSelecting().As<ControllerInteractor>();
        m_awaited = m_taker ? lost : nullptr;
    }
}

void ControllerInteractor::Use(const Ref<Interactable>& interactable) {
    // The field changes before the hook is called, so a nested call does not deactivate the same
    // thing twice. Repeated calls with null do nothing.
    if (const Ref<Interactable> before = std::exchange(m_used, interactable)) {
        Interaction::CallHook(*before, &Interactable::OnDeactivated, ActivateArgs{{this, before, Manager()}});
    }
    if (interactable) {
        Interaction::CallHook(*interactable, &Interactable::OnActivated, ActivateArgs{{this, interactable, Manager()}});
    }
}

}  // namespace Host
