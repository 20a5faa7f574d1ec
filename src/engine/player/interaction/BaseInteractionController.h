// The base of the general, the examine and the selection controller: a mode that tells the sequence what to do, and the
// player's last answer. A command that hands the scene to the player does this:
//
//     controller.Continue();
//     co_await controller.WaitForPlayerAsync(&processor, token);
//     if (controller.IsNeedsSequence()) { ... }       // its block plays, and reads LastInteractedIndex()
//
// Every controller is disabled at the end of a storyline node, and clears its last answer before the next sequence.
#pragma once

#include "engine/core/contracts/IVelinInteractionController.h"
#include "engine/core/hub/BaseVelinController.h"
#include "engine/player/interaction/InteractionTrigger.h"

#include <map>
#include <memory>

namespace Fennic::Velin {

HOST_ENUM(InteractionProcessMode,
          Disabled,             // no interaction runs
          PausedForSequence,    // the sequence plays the block that belongs to the answer
          PausedInInteraction,  // the controller is busy, for example with a text, and the sequence waits
          Focused)              // the player can answer, and the sequence waits

class BaseInteractionController : public BaseVelinInGameController, public virtual IInteractionController {
    using enum InteractionProcessMode;

public:
    InteractionProcessMode Mode() const { return m_mode; }

    /// Does nothing if `mode` is the current mode. The first focus allows interaction permanently; see
    /// VelinInteractionController.h.
    void ChangeMode(InteractionProcessMode mode);

    /// Publishes each new mode, after it was set.
    Host::Observable<InteractionProcessMode> ModeChangedAsObservable() const { return _subjectModeChanged; }

    bool IsEnabled() const { return m_mode != Disabled; }
    bool IsInFocus() const { return m_mode == Focused; }
    bool IsPaused() const { return m_mode == PausedForSequence || m_mode == PausedInInteraction; }

    /// Whether the command that began the interaction has to keep waiting.
    bool IsStopSequence() const { return m_mode == Focused || m_mode == PausedInInteraction; }

    /// Whether the sequence has to play the block that belongs to the answer.
    bool IsNeedsSequence() const { return m_mode == PausedForSequence; }

    /// Waits while `IsStopSequence()`. From now on the interaction belongs to `run`, which is the sequence that waits.
    /// A cancellation also ends the interaction, since no command would read its answer.
    Host::Task<> WaitForPlayerAsync(Host::Identity run, Host::CancellationToken token);

    /// Ends the interaction, unless another run has opened one meanwhile.
    void EndBy(const Host::Identity& run);

    /// The player's last answer in this sequence; -1 before the first.
    int LastInteractedIndex() const final { return m_lastInteractedIndex; }
    void SetLastInteractedIndex(int index) { m_lastInteractedIndex = index; }

    /// The style of the popups, set by the command. Reset to 0 at the end of a storyline node.
    int StyleIndex() const { return _reactiveStyleIndex.Value(); }
    void SetStyleIndex(int index) { _reactiveStyleIndex.Set(index); }
    Host::ReadOnlyValue<int> ReactiveStyleIndex() const { return _reactiveStyleIndex.ReadOnly(); }

    /// Called when a hard skip begins while the sequence waits. Ends the interaction.
    virtual void OnProcessHardSkip() { ChangeMode(Disabled); }

    void OnVelinStart() override;
    void OnVelinClose() override { _subjectModeChanged.Complete(); }

protected:
    BaseInteractionController() = default;

private:
    InteractionProcessMode m_mode = Disabled;
    Host::Identity m_run;  // the sequence that waited last
    int m_lastInteractedIndex = -1;
    Host::ReactiveValue<int> _reactiveStyleIndex;
    Host::Subject<InteractionProcessMode> _subjectModeChanged;
};

/// The base of controllers whose answers are things in the scene. It keeps one trigger for each answer until the end of
/// the storyline node. While the controller is focused, its laser triggers keep the lasers visible.
class BaseInteractionTriggerController : public BaseInteractionController {
public:
    using Trigger = Host::Ref<InteractionTrigger>;

    /// The registered triggers by the index of their parameter. A trigger that was destroyed stays as an empty entry.
    const std::map<int, Trigger>& InteractTriggers() const { return m_interactTriggers; }

    /// Publishes each trigger after it was registered.
    Host::Observable<Trigger> OnTriggerRegisterAsObservable() const { return m_subjectTriggerRegister; }

    /// Removes whatever is registered under `index`, and resets `trigger`.
    void DeregisterEntity(Trigger trigger, int index);

    /// Does nothing for a trigger that is not registered here.
    void DeregisterEntityByTrigger(const Trigger& trigger);

    /// Resets and removes all triggers.
    void ClearAllTriggers();

    /// Waits for the player's first or next answer. During a hard skip this ends the interaction instead.
    virtual void Continue() = 0;

    /// Ends the interaction, with the last answer or with `index`. The sequence plays no block.
    void ForceEnd() { ChangeMode(InteractionProcessMode::Disabled); }
    void ForceEnd(int index);

    /// Keep the lasers visible and both hands tracked for a trigger, until it is removed again.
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

/// A `BaseInteractionTriggerController` whose triggers all have parameters of the type `TParam`.
template <class TParam>
class BaseInteractionControllerOf : public BaseInteractionTriggerController {
public:
    /// Gives the trigger a copy of `parameters`, and registers it under their index. First deregisters the trigger that
    /// had this index, and this trigger if it had another index.
    void RegisterEntity(const Trigger& trigger, const TParam& parameters) {
        Register(trigger, std::make_shared<TParam>(parameters));
    }

    /// Returns the trigger's parameter. Null when the trigger was destroyed, has no parameter, or has one of another
    /// type.
    static std::shared_ptr<TParam> GetTriggerParameter(const Trigger& trigger) {
        return trigger ? std::dynamic_pointer_cast<TParam>(trigger->Parameter()) : nullptr;
    }

    static bool TryGetTriggerParameter(const Trigger& trigger, std::shared_ptr<TParam>& parameter) {
        return (parameter = GetTriggerParameter(trigger)) != nullptr;
    }

    /// Gets the parameter of the trigger that is registered under `index`.
    bool TryGetTriggerParameter(int index, std::shared_ptr<TParam>& parameter) const {
        const auto found = InteractTriggers().find(index);
        return TryGetTriggerParameter(found == InteractTriggers().end() ? Trigger() : found->second, parameter);
    }
};

}  // namespace Fennic::Velin
