/*
 * Holds a sequence while the player interacts, and keeps the register of things he can interact
 * with. WaitForPlayerAsync starts a run; cancelling it or ending the sequence leads to ChangeMode,
 * which publishes real changes only. The trigger controller adds a map from index to trigger,
 * where Register makes sure that no trigger stands under two indices. Triggers of the laser type
 * also reserve the lasers between the start and the stop of their interaction.
 */
#include "engine/player/interaction/BaseInteractionController.h"

#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/state/StorylineController.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin {

using Platform::VRPlatformManager;

// ---- Modes ----

Host::Task<> BaseInteractionController::WaitForPlayerAsync(Host::Identity run, Host::CancellationToken token) {
    // Names the run that now owns the interaction, for the comparison in EndBy.
    m_run = run;
    // The interaction is closed inside the cancelling call. The wait below ends only in the next frame, when another
    // sequence may have opened the interaction again.
    const Host::Subscription ending = token.Register([self = Host::Ref(this), run] {
        // The object may be gone by the time the token is cancelled.
        if (self) {
            self->EndBy(run);
        }
    });
    // The token is moved only here, after the registration above has used it. The registration
    // lives in the coroutine until this wait ends.
    co_await CommandUtility::WaitWhileAsync([this] { return IsStopSequence(); }, std::move(token));
}

// Ignores a late cancellation. If run A is cancelled after run B has started, m_run is B, and the
// interaction that B opened stays open.
void BaseInteractionController::EndBy(const Host::Identity& run) {
    if (run == m_run) {
        ChangeMode(Disabled);
    }
}

void BaseInteractionController::OnVelinStart() {
    const StorylineController& storyline = *VelinManager::Storyline();
    // Otherwise a new sequence would start with the index left by the one before.
    storyline.OnBeforeSequenceAsObservable().Subscribe([this] { m_lastInteractedIndex = -1; }).AddTo(this);
    storyline.OnAfterSequenceAsObservable()
        .Subscribe([this] {
            ChangeMode(Disabled);
            SetStyleIndex(0);
        })
        .AddTo(this);
    VelinManager::Events()
        ->GameEndedAsObservable()
        .Subscribe([this] { VelinManager::Interaction()->DisposeInteractionMode(this); })
        .AddTo(this);
    // A hard skip is passed on only while this interaction holds up the sequence.
    VelinManager::Sequence()
        ->ForwardModeChangedAsObservable()
        .Where([this](PlayerForwardType mode) { return mode == PlayerForwardType::HardSkip && IsStopSequence(); })
        .Subscribe([this] { OnProcessHardSkip(); })
        .AddTo(this);
}

void BaseInteractionController::ChangeMode(InteractionProcessMode mode) {
    // The new mode is stored before anyone is told. Setting the same mode again neither reserves
    // nor publishes anything.
    if (std::exchange(m_mode, mode) == mode) {
        return;
    }
    // Reserved before the mode is published, so subscribers that react to the focus find the
    // reservation already made.
    if (mode == Focused) {
        using ModeReserveType = VelinInteractionController::ModeReserveType;
        VelinManager::Interaction()->ReserveInteractionMode(ModeReserveType::TrueByCommand, this);
    }
    _subjectModeChanged.Publish(mode);
}

// ---- Triggers ----

void BaseInteractionTriggerController::OnVelinStart() {
    BaseInteractionController::OnVelinStart();
    VelinManager::Storyline()->OnAfterSequenceAsObservable().Subscribe([this] { ClearAllTriggers(); }).AddTo(this);
}

void BaseInteractionTriggerController::OnVelinClose() {
    BaseInteractionController::OnVelinClose();
    ClearAllTriggers();
    m_subjectTriggerRegister.Complete();
}

void BaseInteractionTriggerController::ForceEnd(int index) {
    // Stored first, so that the index is already in place when the interaction ends.
    SetLastInteractedIndex(index);
    ForceEnd();
}

void BaseInteractionTriggerController::Register(const Trigger& trigger,
                                                std::shared_ptr<BaseParamEntityInteraction> parameters) {
    // Index and collider type are read now because the pointer is moved into the trigger further
    // down.
    const int index = parameters->Index;
    const bool usesLaser = parameters->ColliderType == InteractionColliderType::Laser;
    // Two entries may have to go: the trigger's own old one, and that of another trigger under the
    // new index. With A at 1 and B at 2, registering A for 2 removes both and leaves only A at 2.
    DeregisterEntityByTrigger(trigger);
    if (const auto taken = m_interactTriggers.find(index); taken != m_interactTriggers.end()) {
        DeregisterEntity(taken->second, index);
    }
    trigger->SetParameter(std::move(parameters));
    m_interactTriggers[index] = trigger;
    trigger->SubscribeGeneralObservables(*this);
    if (usesLaser) {
        ReserveLasersWhileInFocus(trigger);
    }
    OnTriggerRegistered(trigger);
    m_subjectTriggerRegister.Publish(trigger);
}

// Takes the trigger by value, since callers may pass the reference stored in the map, which the
// erase destroys. The entry is gone before the reset, so code that the reset runs no longer finds
// it.
void BaseInteractionTriggerController::DeregisterEntity(Trigger trigger, int index) {
    m_interactTriggers.erase(index);
    if (trigger) {
        trigger->ResetToInitial();
    }
}

// The map is sorted by index, so a trigger has to be searched for. The first match is enough,
// because Register removes a trigger's old entry before it adds a new one.
void BaseInteractionTriggerController::DeregisterEntityByTrigger(const Trigger& trigger) {
    const auto found =
        std::ranges::find_if(m_interactTriggers, [&](const auto& each) { return each.second == trigger; });
    if (found != m_interactTriggers.end()) {
        DeregisterEntity(trigger, found->first);
    }
}

void BaseInteractionTriggerController::ClearAllTriggers() {
    // The map is emptied before the first reset, so a reset that changes the register cannot
    // disturb this loop.
    for (const auto& [index, trigger] : std::exchange(m_interactTriggers, {})) {
        if (trigger) {
            trigger->ResetToInitial();
        }
    }
}

// ---- Lasers ----

void BaseInteractionTriggerController::ReserveLasersWhileInFocus(const Trigger& trigger) {
    const auto release = [trigger] { RemoveReserveLaserByTrigger(trigger); };
    WhileRegistered(trigger, trigger->OnStartInteractionAsObservable(),
                    [trigger] { AddReserveLaserByTrigger(trigger); });
    WhileRegistered(trigger, trigger->OnStopInteractionAsObservable(), release);
    // Covers a trigger that is reset in the middle of an interaction, without a stop. It is taken
    // once because each registration subscribes anew, and older subscriptions would otherwise pile
    // up on a trigger that is used again.
    trigger->OnResetAsObservable().Take(1).Subscribe(release).AddTo(trigger.Get());
}

void BaseInteractionTriggerController::AddReserveLaserByTrigger(const Trigger& trigger) {
    if (const auto trackers = VRPlatformManager::Trackers()) {
        trackers->AddTrackingPermission(trigger, Platform::VRDefine::HandDeviceTrackingPermission::Any);
        trackers->ReserveLaserVisibleState(Platform::VRDefine::LaserVisibleState::AlwaysShow, trigger);
    }
}

// May run without a reservation, or a second time, since a reset calls it even if the interaction
// never started or has already stopped.
void BaseInteractionTriggerController::RemoveReserveLaserByTrigger(const Trigger& trigger) {
    if (const auto trackers = VRPlatformManager::Trackers()) {
        trackers->DisposeLaserVisibleState(trigger);
        trackers->RemoveTrackingPermission(trigger);
    }
}

}  // namespace Fennic::Velin
