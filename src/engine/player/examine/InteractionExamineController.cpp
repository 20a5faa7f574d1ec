/*
 * Runs the player's examinations one after another and keeps count of his examine power. A click
 * on a registered thing goes to `OnEntityExamined`, which counts it, and on to
 * `FinishExaminationAsync`, which waits for the text step or for one frame. After that the
 * controller either pauses for a sequence or calls `Continue`, which opens the next turn or ends
 * the interaction. `m_examination` is set while a click is being processed: it blocks further
 * clicks, and it lets the controller cancel the wait when it is disabled or destroyed.
 */
#include "engine/player/examine/InteractionExamineController.h"

#include "engine/core/data/OptionalTable.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/investigation/DataDiagram.h"
#include "engine/investigation/DataFact.h"
#include "engine/investigation/DataReplay.h"
#include "engine/investigation/DataSubject.h"
#include "engine/player/examine/EntityTempExamine.h"
#include "engine/player/examine/ObjExamineBox.h"
#include "engine/player/examine/ObjExamineReticle.h"
#include "engine/state/VelinStateController.h"
#include "foundation/core/PoolObjectContainer.h"
#include "foundation/data/GameObjectExtension.h"
#include "host/base/ClampToInt.h"
#include "platform/VRPlatformManager.h"

#include <ranges>

namespace Fennic::Velin {

using Platform::VRPlatformManager;

namespace {

/// A pool whose popups outlast the scenes.
template <class TPopup>
class PopupPool {
public:
    // Without a prefab the pool gets no template, and `Take` then returns null instead of calling
    // `Create`.
    explicit PopupPool(const Host::Ref<Host::SceneObject>& prefab) {
        m_pool.SetPrefab(prefab ? prefab->Get<TPopup>() : nullptr);
    }

    Host::Ref<TPopup> Take() { return m_pool.Prefab() ? m_pool.Create() : nullptr; }
    void Dispose() { m_pool.Dispose(); }

private:
    PoolObjectContainer<TPopup> m_pool;
    // Must stay below `m_pool`: members are initialised in the order of their declaration, and
    // this initialiser already uses the pool.
    Host::Subscription m_surviving = m_pool.ObjectInstantiatedAsObservable().Subscribe(
        [](const Host::Ref<TPopup>& popup) { popup->Self()->Survive(); });
};

/// Loads a table into `table`, a member of `owner`, and calls the methods that build its indexes.
template <class TData, class... Methods>
Host::Task<> LoadTableAsync(Host::Ref<Host::Object> owner, Host::Ref<TData>& table, std::string address,
                            Methods... makeIndexes) {
    // The indexes are built before the table is stored, so nobody can read a table from the member
    // while its indexes are missing. The methods run from left to right, in the order in which the
    // caller lists them.
    const Host::Ref<TData> loaded = co_await LoadOptionalTableAsync<TData>(std::move(address));
    (std::invoke(makeIndexes, *loaded), ...);
    // The owner may be destroyed during the wait. `table` refers to one of its members, so it must
    // not be written without this check.
    if (owner) {
        table = loaded;
    }
}

void VibratePrimaryHand() {
    constexpr float Seconds = 0.2f;
    constexpr float Amplitude = 0.9f;
    constexpr float Frequency = 0.5f;
    VRPlatformManager::Platform()->Vibrate(VRPlatformManager::Trackers()->PrimaryHand(), Seconds, Amplitude, Frequency);
}

}  // namespace

struct InteractionExamineController::Pools {
    PopupPool<ObjExamineReticle> reticles{VelinManager::Prefabs().ExamineReticle};
    PopupPool<ObjExamineBox> boxes{VelinManager::Prefabs().ExamineBox};

    void Dispose() {
        reticles.Dispose();
        boxes.Dispose();
    }
};

// ---- Life ----

InteractionExamineController::InteractionExamineController() : m_pools(std::make_unique<Pools>()) {
    ModeChangedAsObservable()
        .Where([this] { return !IsEnabled(); })
        .Subscribe([this] { AbandonExamination(); })
        .AddTo(this);
    WhenDestroyed([this] {
        AbandonExamination();
        m_pools->Dispose();
    });
}

// Defined here, where `Pools` is complete, because `std::unique_ptr` cannot delete a type that the
// header only declares.
InteractionExamineController::~InteractionExamineController() = default;

void InteractionExamineController::OnVelinStart() {
    BaseInteractionControllerOf::OnVelinStart();
    LoadTables();
    FollowTextChannel();
}

void InteractionExamineController::OnVelinClose() {
    BaseInteractionControllerOf::OnVelinClose();
    _reactiveRemainingExamine.Dispose();
    m_pools->Dispose();
}

void InteractionExamineController::LoadTables() {
    // Each table is loaded by its own task, and nothing here waits for them. The members can
    // therefore still be empty when `OnVelinStart` returns.
    const auto load = [this](auto& table, std::string address, auto... makeIndexes) {
        VelinManager::Busy()->ProcessBusyForget(LoadTableAsync(this, table, std::move(address), makeIndexes...),
                                                BusyPriorityType::MinorRoutine, this);
    };
    load(m_diagram, VelinAddress::GetAddressDiagram(), &DataDiagram::MakeDictionary);
    load(m_subject, VelinAddress::GetAddressSubject(), &DataSubject::MakeLeafs, &DataSubject::MakeParent);
    load(m_subjectInfo, VelinAddress::GetAddressSubjectInfo(), &DataSubjectInfo::MakeSubjectToInfoDictionary);
    load(m_factCombination, VelinAddress::GetAddressFactCombination());
    load(m_replay, VelinAddress::GetAddressReplay());
    load(m_fact, VelinAddress::GetAddressFact());
}

Host::Ref<ObjExamineReticle> InteractionExamineController::MakeReticle() {
    return m_pools->reticles.Take();
}

Host::Ref<ObjExamineBox> InteractionExamineController::MakeBox() {
    return m_pools->boxes.Take();
}

// ---- Registering a thing ----

void InteractionExamineController::OnTriggerRegistered(const Trigger& trigger) {
    const Parameter parameter = GetTriggerParameter(trigger);
    // The entry must exist before power is calculated, because `RecalculateRemainingCount` looks
    // it up with `at`, which throws for an unknown index. A second thing with the same index
    // replaces the first one's parameter.
    m_parameters[parameter->Index] = parameter;
    const auto thing = GameObjectExtension::GetOrAddComponent<EntityTempExamine>(trigger->Self());
    WhileRegistered(trigger, ReactiveStyleIndex(), [thing](int style) { thing->SetControllerStyleIndex(style); });
    thing->SetTrigger(trigger);
    thing->MakeExamineInterfaces();
    thing->CheckTriggerState();

    FollowPointer(trigger, parameter);
    WhileRegistered(trigger, trigger->InteractRequestedAsObservable(), [this, thing] { OnEntityExamined(thing); });
    WhileRegistered(trigger, ModeChangedAsObservable().Where([this] { return !IsPaused(); }),
                    [thing] { thing->CheckTriggerState(); });
    // This has to follow `MakeExamineInterfaces`, since the collider belongs to the reticle and is
    // empty until the thing has one.
    if (const auto secondary = thing->SecondaryCollider()) {
        trigger->AddSecondaryCollider(secondary, thing->Reticle()->OnSleepAsObservable());
    }
}

void InteractionExamineController::FollowPointer(const Trigger& trigger, const Parameter& parameter) {
    WhileRegistered(trigger, trigger->OnInteractorEnteredAsObservable().Where([this] { return IsInFocus(); }),
                    [this, parameter] { _subjectOnExaminablePointerEnter.Publish(parameter); });
    // Unlike the entry, the exit is not filtered by focus. Otherwise a listener that reacted to
    // the entry would miss the exit when a click has paused the controller in between. An exit can
    // therefore arrive without a published entry.
    WhileRegistered(trigger, trigger->OnInteractorExitAsObservable(),
                    [this, parameter] { _subjectOnExaminablePointerExit.Publish(parameter); });
}

// ---- Examining ----

void InteractionExamineController::Continue() {
    if (VelinManager::Sequence()->IsHardSkip()) {
        ForceEnd();
        return;
    }
    RecalculateRemainingCount();
    // Without a limit the count was just set to 1, so this branch is not taken.
    if (RemainingExamine() <= 0) {
        ForceEnd();
        return;
    }
    VibratePrimaryHand();
    ChangeMode(InteractionProcessMode::Focused);
}

// Starts again from the limit each time instead of subtracting single clicks. With a limit of 3
// and two things that have consumed 1 and 2, the result is 0 and `Continue` ends the interaction;
// if the second has consumed 3, it is -1. The sum is kept in 64 bits and clamped at the end, so
// that large values do not overflow an `int`.
void InteractionExamineController::RecalculateRemainingCount() {
    if (m_examinePowerLimit < 1) {
        _reactiveRemainingExamine.Set(1);
        return;
    }
    std::int64_t remaining = m_examinePowerLimit;
    for (const int index : InteractTriggers() | std::views::keys) {
        remaining -= m_parameters.at(index)->GetPowerConsumed();
    }
    _reactiveRemainingExamine.Set(Host::ClampToInt(remaining));
}

// A trigger may tell one click twice, so all that follow before the examination is finished are ignored.
void InteractionExamineController::OnEntityExamined(const Host::Ref<EntityTempExamine>& thing) {
    const Parameter parameter = thing->Parameter();
    if (!IsInFocus() || m_examination || !parameter || !parameter->Selectable) {
        return;
    }
    // The click must be counted first, because both the remaining power and `m_lastExaminedCount`
    // are read from the counts. Recalculating here shows the new power at once, and not only when
    // `Continue` runs after the text.
    VelinManager::States()->AddCurrentSequenceExamineCount(parameter->Index, 1);
    RecalculateRemainingCount();
    SetLastInteractedIndex(parameter->Index);
    m_lastExaminedCount = parameter->ExamineCountOnCurrentSequence();
    FinishExaminationAsync(thing, parameter).Forget();
}

Host::Task<> InteractionExamineController::FinishExaminationAsync(Host::Ref<EntityTempExamine> thing,
                                                                  Parameter parameter) {
    const Host::CancellationToken token = m_examination.emplace().Token();
    // This is evaluated after the click has been added to the saved count.
    if (parameter->HasText() && !parameter->IsExaminedOnceOnCurrentSequence()) {
        ChangeMode(InteractionProcessMode::PausedInInteraction);
        co_await thing->ProcessTextAsync(token);
    } else {
        co_await Host::NextFrame(token);
    }
    // Cleared before the mode changes: `Continue` brings back the focus, and a click would still
    // be ignored while this is set. If the wait was cancelled, its exception leaves the method
    // above, so neither branch below runs.
    m_examination.reset();
    if (parameter->IsProcessInternalSequenceOnInteract) {
        ChangeMode(InteractionProcessMode::PausedForSequence);
    } else {
        Continue();
    }
}

// An interaction that was ended right after a click must not come back to life in the next frame.
void InteractionExamineController::AbandonExamination() {
    // The member is emptied before `Cancel` is called, so code that runs because of the
    // cancellation already finds no examination. Does nothing when no click is being processed.
    if (auto examination = std::exchange(m_examination, std::nullopt)) {
        examination->Cancel();
    }
}

}  // namespace Fennic::Velin
