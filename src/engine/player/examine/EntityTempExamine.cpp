/*
 * Links one examinable thing to the reticle and the box that show its state. The trigger's events
 * lead to `UpdateObjects`, which works out the status from the thing's parameter and the pointer
 * and hands it to the popups that are held. The popups are borrowed: `MakeExamineInterfaces` takes
 * them, and they go back on a reset, on destruction or when examining ends. While a text is read,
 * `ProcessTextAsync` sets a flag that makes the same update keep the reticle's body open.
 */
#include "engine/player/examine/EntityTempExamine.h"

#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/examine/ObjExamineBox.h"
#include "engine/player/examine/ObjExamineReticle.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/text/tables/VelinTextController.h"
#include "foundation/data/GameObjectExtension.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/objects/Destruction.h"
#include "host/physics/Collider.h"
#include "host/streams/TimeStreams.h"

namespace Fennic::Velin {

using ExamineDefine::ObjectStatus;

namespace {

/// How many metres before the thing's centre the reticle floats, with its body open and closed.
constexpr float FrontDistance = 0.4f;
constexpr float BackDistance = 0.1f;

const Host::Ref<InteractionExamineController>& Controller() {
    return VelinManager::Interaction()->Examine();
}

template <class TPopup>
void ReturnToPool(Host::Ref<TPopup>& held) {
    // The reference is emptied before the request, so a second call finds nothing to return.
    if (const auto popup = std::exchange(held, nullptr)) {
        popup->RequestPool();
    }
}

}  // namespace

// A component whose object was never active has no destroyed hook, but may hold popups.
EntityTempExamine::EntityTempExamine() {
    WhenDestroyed([this] {
        m_followingTrigger.Clear();
        ReturnPopups();
    });
}

void EntityTempExamine::OnStarted() {
    if (!_trigger) {
        SetTrigger(GameObjectExtension::GetOrAddComponent<InteractionTrigger>(Self()));
    }
    CheckTriggerState();  // a trigger that is just as new has set its flag from its collider by now
    UpdateObjects();
}

// ---- The trigger ----

void EntityTempExamine::SetTrigger(const Host::Ref<InteractionTrigger>& trigger) {
    _trigger = trigger;
    // Drops the subscriptions to an earlier trigger, which would otherwise still drive these
    // popups.
    m_followingTrigger.Clear();
    trigger->OnInteractorEnteredAsObservable()
        .Merge(trigger->OnInteractorExitAsObservable())
        .AsUnit()
        .Merge(trigger->OnStartInteractionAsObservable(), trigger->OnStopInteractionAsObservable())
        .Subscribe([this] { UpdateObjects(); })
        .AddTo(m_followingTrigger);
    // While the pointer has not left the thing since the texts about it ended, a click was still meant for them.
    trigger->OnStartInteractionAsObservable()
        .Subscribe([this] { _trigger->SetIsIgnoringClicks(_trigger->IsPointered() && IsLastExamined()); })
        .AddTo(m_followingTrigger);
    // One interactor may leave while another still points at the thing. Clicks count again only
    // when none does.
    trigger->OnInteractorExitAsObservable()
        .Where([this](const EventArgsInteract&) { return !_trigger->IsPointered(); })
        .Subscribe([this] { _trigger->SetIsIgnoringClicks(false); })
        .AddTo(m_followingTrigger);
    // A reset only gives the popups back. When the stream itself is over, there is no trigger left
    // to follow, and the component removes itself.
    trigger->OnResetAsObservable()
        .Subscribe([this] { ReturnPopups(); }, [this] { Host::Destroy(this); })
        .AddTo(m_followingTrigger);
}

std::shared_ptr<ParamEntityInteractionExamine> EntityTempExamine::Parameter() const {
    return InteractionExamineController::GetTriggerParameter(_trigger);
}

ParamExamineOption EntityTempExamine::GetNextOption() const {
    return Host::Ref<ParamEntityInteractionExamine>(Parameter())->GetNextExamineOption();
}

void EntityTempExamine::CheckTriggerState() {
    if (const auto parameter = Parameter()) {
        _trigger->SetInteractable(!parameter->Completed);
    }
}

bool EntityTempExamine::IsLastExamined() const {
    const auto parameter = Parameter();
    return parameter && parameter->Index == Controller()->LastInteractedIndex();
}

// ---- Taking and returning the popups ----

void EntityTempExamine::MakeExamineInterfaces() {
    // Popups that are still held are used again, so a repeated call takes no second pair.
    if (!_reticle) {
        _reticle = Controller()->MakeReticle();
    }
    if (!_box) {
        _box = Controller()->MakeBox();
    }
    // No trigger event tells that examining has ended, so this checks in every update whether the
    // controller is gone or disabled.
    m_waitingForEnd =
        Host::EveryUpdate().Where([] { return !Controller() || !Controller()->IsEnabled(); }).Subscribe([this] {
            ReturnPopups();
        });
    if (const auto parameter = Parameter(); parameter && _reticle) {
        // A thing without a text gives the reticle a null text.
        const auto text =
            parameter->HasText() ? VelinManager::Texts()->Window().GetText(parameter->ExamineTextIndex()) : nullptr;
        _reticle->Init(parameter->ImageType, parameter->ThumbnailSprite, text.get());
    }
    // The thing may have moved since the last time. The centre is measured once more and then
    // stays fixed until the next call.
    m_colliderCentre.reset();
    UpdateObjects();
}

void EntityTempExamine::ReturnPopups() {
    // Ended first, so that the watch does not fire again once the popups are gone.
    m_waitingForEnd.End();
    ReturnToPool(_reticle);
    ReturnToPool(_box);
}

Host::Ref<Host::Collider> EntityTempExamine::SecondaryCollider() const {
    return _reticle ? _reticle->SecondaryCollider() : nullptr;
}

// ---- What the popups show ----

void EntityTempExamine::UpdateObjects() {
    const auto parameter = Parameter();
    if (!parameter || !IsActiveAndEnabled()) {
        return;
    }
    // While the collider is missing or disabled the centre stays empty, and a later update tries
    // again.
    if (const auto collider = _trigger->MyCollider(); !m_colliderCentre && collider && collider->IsActiveAndEnabled()) {
        m_colliderCentre = collider->WorldBounds().Centre();
    }
    const ObjectStatus status = StatusOf(*parameter);
    if (_reticle) {
        UpdateReticle(status, parameter->displaySize);
    }
    if (_box) {
        UpdateBox(status);
    }
}

// The order of the checks decides. A thing that is used up but not completed shows as focused
// while the player points at it, and as completed once the pointer leaves.
ObjectStatus EntityTempExamine::StatusOf(const ParamEntityInteractionExamine& parameter) const {
    if (!parameter.Selectable) {
        return ObjectStatus::UnSelectable;
    }
    if (parameter.Completed) {
        return ObjectStatus::Completed;
    }
    if (_trigger->IsPointered()) {
        return ObjectStatus::SelectableFocused;
    }
    return parameter.IsUsedUp() ? ObjectStatus::Completed : ObjectStatus::Selectable;
}

void EntityTempExamine::UpdateReticle(ObjectStatus status, SubjectDisplaySize displaySize) {
    if (!_reticle->IsOpen()) {
        _reticle->Place()->SetPosition(PointTowardsHead(BackDistance));  // not where its last thing left it
        _reticle->StartTweenOpen();
    }
    _reticle->SetStatus(status, displaySize);
    if (const auto secondary = SecondaryCollider()) {
        secondary->SetEnabled(m_controllerStyleIndex > 0);
    }
    // Reading keeps the body open even if the pointer leaves. If neither holds and the controller
    // is paused, the body stays as it is.
    if (_trigger->IsPointered() || _isInExamineDetail) {
        _reticle->StartTweenOpenBody(PointTowardsHead(FrontDistance));
    } else if (!Controller()->IsPaused()) {
        _reticle->StartTweenCloseBody(PointTowardsHead(BackDistance));
    }
}

void EntityTempExamine::UpdateBox(ObjectStatus status) {
    // Unlike the reticle, the box is open only while the player points at the thing.
    if (!_trigger->IsPointered()) {
        _box->StartTweenClose();
        return;
    }
    _box->StartTweenOpen();
    _box->SetStatus(status);
    // Without a measured centre, the box keeps its present position.
    if (m_colliderCentre) {
        _box->Place()->SetPosition(*m_colliderCentre);
    }
}

// With the centre at (0, 1, 2) and the head at (0, 1, 0), the direction is (0, 0, -1), and a
// distance of 0.4 gives (0, 1, 1.6). A centre that is not measured yet counts as the world's
// origin.
glm::vec3 EntityTempExamine::PointTowardsHead(float distance) const {
    const glm::vec3 centre = m_colliderCentre.value_or(glm::vec3(0));
    return centre + Host::Normalised(BaseObjPoolablePopup::HeadPosition().value_or(centre) - centre) * distance;
}

// ---- The text step ----

Host::Task<> EntityTempExamine::ProcessTextAsync(Host::CancellationToken token) {
    constexpr float ReadingSeconds = 1.5f;
    if (const auto parameter = Parameter(); !parameter || !parameter->HasText()) {
        co_return;
    }
    _isInExamineDetail = true;
    // Runs however the coroutine ends, also when a wait is cancelled. Otherwise the flag would
    // hold the body open for good.
    const Host::Finally leave([this] {
        _isInExamineDetail = false;
        UpdateObjects();
    });
    UpdateObjects();
    // From 0 the bar takes 1 / `SpeedLoadBar` seconds, so a speed of 2 fills it in half a second.
    // The progress belongs to the component, so a run that begins at 1 skips the loop.
    while (_examineSyncProgress < 1) {
        _examineSyncProgress = std::min(_examineSyncProgress + SpeedLoadBar * Host::Clock::FrameTime(), 1.0f);
        co_await Host::NextFrame(token);
    }
    co_await Host::Delay(ReadingSeconds, token);
    // The wait for a release begins only after the reading time, so letting go of the trigger
    // earlier does not end the text.
    const auto releases = VelinManager::Inputs()->ReleasedByEitherHandAsObservable({UInput::ButtonType::Trigger});
    co_await VelinEventHelper::WhereViewInGameCompletely(releases).FirstAsync(token);
    // The flag stays set for the rest of the frame in which the trigger was released, and `leave`
    // clears it in the next one.
    co_await Host::NextFrame(token);
}

}  // namespace Fennic::Velin
