// What the general, the examine and the selection controller share: a mode that tells the sequence what to do, and the
// player's last answer. A command that hands the scene to the player does this:
//
//     controller.Continue();
//     co_await controller.WaitForPlayerAsync(token);
//     if (controller.IsNeedsSequence()) { ... }       // its block plays, and reads LastInteractedIndex()
//
// Every controller is disabled at the end of a storyline node, and forgets its answer before the next sequence.
#pragma once

#include "engine/core/contracts/IVelinInteractionController.h"
#include "engine/core/hub/BaseVelinController.h"
#include "engine/player/interaction/InteractionTrigger.h"

#include <map>
#include <memory>

namespace Fennic::Velin {

HOST_ENUM(InteractionProcessMode,
          Disabled,             // nothing is asked, or the interaction is over
          PausedForSequence,    // the sequence plays the block that belongs to the answer
          PausedInInteraction,  // the controller shows something of its own, and the sequence waits
          Focused)              // the player is asked, and the sequence waits

class BaseInteractionController : public BaseVelinInGameController, public virtual IInteractionController {
    using enum InteractionProcessMode;

public:
    InteractionProcessMode Mode() const { return m_mode; }

    /// Does nothing for the current mode. The first focus allows interaction for good; see
    /// VelinInteractionController.h.
    void ChangeMode(InteractionProcessMode mode);

    /// Each new mode, after it was set.
    Host::Observable<InteractionProcessMode> ModeChangedAsObservable() const { return _subjectModeChanged; }

    bool IsEnabled() const { return m_mode != Disabled; }
    bool IsInFocus() const { return m_mode == Focused; }
    bool IsPaused() const { return m_mode == PausedForSequence || m_mode == PausedInInteraction; }

    /// Whether the command that began the interaction has to keep waiting.
    bool IsStopSequence() const { return m_mode == Focused || m_mode == PausedInInteraction; }

    /// Whether the sequence has to play the block that belongs to the answer.
    bool IsNeedsSequence() const { return m_mode == PausedForSequence; }

    /// Waits while `IsStopSequence()`. A cancellation also ends the interaction, for nobody would take its answer.
    Host::Task<> WaitForPlayerAsync(Host::CancellationToken token);

    /// The player's last answer in this sequence; -1 before the first.
    int LastInteractedIndex() const final { return m_lastInteractedIndex; }
    void SetLastInteractedIndex(int index) { m_lastInteractedIndex = index; }

    /// The style of the popups, as the command has chosen it. The end of a node returns it to 0.
    int StyleIndex() const { return _reactiveStyleIndex.Value(); }
    void SetStyleIndex(int index) { _reactiveStyleIndex.Set(index); }
    Host::ReadOnlyValue<int> ReactiveStyleIndex() const { return _reactiveStyleIndex.ReadOnly(); }

    /// Stops waiting for the player. Called when a hard skip begins while the sequence waits.
    virtual void OnProcessHardSkip() { ChangeMode(Disabled); }

    void OnVelinStart() override;
    void OnVelinClose() override { _subjectModeChanged.Complete(); }

protected:
    BaseInteractionController() = default;

private:
    InteractionProcessMode m_mode = Disabled;
    int m_lastInteractedIndex = -1;
    Host::ReactiveValue<int> _reactiveStyleIndex;
    Host::Subject<InteractionProcessMode> _subjectModeChanged;
};

/// The base of controllers whose answers are things in the scene. It keeps one trigger for each answer until the end of
/// the storyline node. While it is focused, its laser triggers keep the lasers shown.
class BaseInteractionTriggerController : public BaseInteractionController {
public:
    using Trigger = Host::Ref<InteractionTrigger>;

    /// The registered triggers by the index of their parameter. One that was destroyed stays as an empty entry.
    const std::map<int, Trigger>& InteractTriggers() const { return m_interactTriggers; }

    /// Each trigger, after it was registered.
    Host::Observable<Trigger> OnTriggerRegisterAsObservable() const { return m_subjectTriggerRegister; }

    /// Removes whatever is registered under `index`, and resets `trigger`.
    void DeregisterEntity(Trigger trigger, int index);

    /// Does nothing for a trigger that is not registered here.
    void DeregisterEntityByTrigger(const Trigger& trigger);

    /// Resets and removes all triggers.
    void ClearAllTriggers();

    /// Asks the player, again or for the first time. During a hard skip it ends the interaction instead.
    virtual void Continue() = 0;

    /// Ends the interaction, with the last answer or with this one. No block plays.
    void ForceEnd() { ChangeMode(InteractionProcessMode::Disabled); }
    void ForceEnd(int index);

    /// Keeps the lasers shown and both hands tracked on behalf of a trigger, and lets go of that.
    static void AddReserveLaserByTrigger(const Trigger& trigger);
    static void RemoveReserveLaserByTrigger(const Trigger& trigger);

    void OnVelinStart() override;
    void OnVelinClose() override;

protected:
    BaseInteractionTriggerController() = default;

    void Register(const Trigger& trigger, std::shared_ptr<BaseParamEntityInteraction> parameters);

    /// Called for each registration, when the trigger has its parameter and follows the focus.
    virtual void OnTriggerRegistered(const Trigger& trigger) = 0;

    /// Calls `listener` for each item of `stream`, until the trigger is reset or destroyed.
    template <class T, class Listener>
    void WhileRegistered(const Trigger& trigger, const Host::Observable<T>& stream, Listener listener) {
        stream.TakeUntil(trigger->OnResetAsObservable())
            .TakeUntilDestroyed(trigger.Get())
            .Subscribe(std::move(listener))
            .AddTo(this);
    }

private:
    void ReserveLasersWhileInFocus(const Trigger& trigger);

    std::map<int, Trigger> m_interactTriggers;
    Host::Subject<Trigger> m_subjectTriggerRegister;
};

/// The same for triggers with one kind of parameter.
template <class TParam>
class BaseInteractionControllerOf : public BaseInteractionTriggerController {
public:
    /// Gives the trigger a copy of `parameters`, and registers it under their index. A trigger that had this index is
    /// deregistered first, and so is this one if it had another.
    void RegisterEntity(const Trigger& trigger, const TParam& parameters) {
        Register(trigger, std::make_shared<TParam>(parameters));
    }

    /// Empty when the trigger is gone, has no parameter, or has one of another kind.
    static std::shared_ptr<TParam> GetTriggerParameter(const Trigger& trigger) {
        return trigger ? std::dynamic_pointer_cast<TParam>(trigger->Parameter()) : nullptr;
    }

    static bool TryGetTriggerParameter(const Trigger& trigger, std::shared_ptr<TParam>& parameter) {
        return (parameter = GetTriggerParameter(trigger)) != nullptr;
    }

    /// The same for the trigger that is registered under `index`.
    bool TryGetTriggerParameter(int index, std::shared_ptr<TParam>& parameter) const {
        const auto found = InteractTriggers().find(index);
        return TryGetTriggerParameter(found == InteractTriggers().end() ? Trigger() : found->second, parameter);
    }
};

}  // namespace Fennic::Velin
