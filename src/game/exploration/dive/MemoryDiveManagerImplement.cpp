/*
 * Runs the dive's state and its transitions, which are independent of each other. A requested
 * state waits for the next frame, where `ChangeState` plays a sound, sets the animator's flags and
 * takes or drops the tint handle; the effect then writes its sepia values into that handle. A
 * transition is a coroutine that holds the game, places its effect around the player, ties the
 * clip's events to the renderer and the caller's callbacks, and waits for the last event. Play
 * counts let transitions overlap and share one hold.
 */
#include "game/exploration/dive/MemoryDiveManagerImplement.h"

#include "engine/player/PlayerMath.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "game/exploration/dive/MemoryDiveEffect.h"
#include "game/exploration/dive/MemoryDiveTransitionAnimEventReciver.h"
#include "game/exploration/dream/ExtendedDreamSystem.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "platform/RenderingController.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::MemoryDive {
namespace {

using Platform::VRPlatformManager;
using Velin::LocomotionController;

constexpr int UsualRenderer = 0;
constexpr int DiveRenderer = 1;

void ChangeRenderer(int index) {
    if (const auto rendering = VRPlatformManager::RenderingController()) {
        rendering->ChangeRenderer(index);
    }
}

/// Returns the horizontal direction of the forward axis, or `fallback` when that points straight up or down.
glm::vec3 FacingOf(const Host::Transform& transform, const glm::vec3& fallback) {
    const glm::vec3 flat = Velin::PlayerMath::Flat(transform.Forward());
    // A vector this short gives no reliable direction, and normalizing a zero vector would give
    // NaN.
    return glm::length(flat) > 0.001f ? glm::normalize(flat) : fallback;
}

}  // namespace

// ---- The state ----

bool MemoryDiveManagerImplement::IsMemoryDiving(MemoryDiveState state) {
    // Relies on the order of the enum: a new diving state must stand between these two. `Invalid`
    // (-1) and `NoMemoryDive` (0) lie below the range.
    return state >= MemoryDiveState::MemoryDivePlaying && state <= MemoryDiveState::MemoryDiveAfterAction;
}

bool MemoryDiveManagerImplement::IsLookActionable(MemoryDiveState state) {
    return state == MemoryDiveState::MemoryDiveLockedActionable || IsActionable(state);
}

bool MemoryDiveManagerImplement::IsExtendedDreamIsBusy() const {
    const auto dream = Visor::ExtendedDreamSystem::Find();
    return dream && dream->IsBusy();
}

void MemoryDiveManagerImplement::OnCreated() {
    MemoryDiveManager::OnCreated();
    // Clears the animator's four flags. No sound plays, because the current state is already
    // `NoMemoryDive`.
    ChangeState(MemoryDiveState::NoMemoryDive);
}

void MemoryDiveManagerImplement::OnFrame() {
    // Requests go first, so that a tint handle created in this frame gets its values in the same
    // frame.
    UpdateRequest();
    m_references.Effecter->Apply(m_handle.get());
}

void MemoryDiveManagerImplement::UpdateRequest() {
    if (m_requestedState != MemoryDiveState::Invalid) {
        // The request is cleared before the change runs, so one that is made during the change is
        // kept for the next frame.
        ChangeState(std::exchange(m_requestedState, MemoryDiveState::Invalid));
    }
}

void MemoryDiveManagerImplement::ChangeState(MemoryDiveState next) {
    using enum MemoryDiveState;
    // Sounds mark only the border between diving and not diving: `NoMemoryDive` to
    // `MemoryDivePlaying` gives false and true, and plays the first sound; `MemoryDivePlaying` to
    // `MemoryDiveActionable` gives true twice, and plays none.
    const bool wasDiving = IsMemoryDiving(std::exchange(m_currentState, next));
    const bool isDiving = IsMemoryDiving(next);
    if (isDiving && !wasDiving) {
        m_references.Effecter->CallDiveOnSound();
    } else if (wasDiving && !isDiving) {
        m_references.Effecter->CallDiveOffSound();
    }

    if (isDiving || next == NoMemoryDive) {  // a number that is no state leaves the flags alone
        Host::StateAnimator& animator = *m_references.TransitionAnimator;
        animator.Set("MemoryDiving", isDiving);
        animator.Set("Actionable", next == MemoryDiveActionable || next == MemoryDiveAfterAction);
        animator.Set("LockActionable", next == MemoryDiveLockedActionable);
        animator.Set("ActionExecuted", next == MemoryDiveAfterAction);
    }

    if (next == NoMemoryDive) {
        EndTint();
    } else if (next == MemoryDivePlaying && !m_handle) {
        // A return to `MemoryDivePlaying` within a dive keeps the handle it has. A new one would
        // replace it without the `Dispose` call.
        m_handle = MonochromeController::Instance()->CreateHandle(MonochromeMode::MemoryDive);
    }
}

void MemoryDiveManagerImplement::EndTint() {
    // The member is emptied first, so a second call does nothing, such as the one from
    // `OnDestroyed` after the dive has ended.
    if (const auto handle = std::exchange(m_handle, nullptr)) {
        handle->Dispose();
    }
}

// ---- The transitions ----

Host::Task<> MemoryDiveManagerImplement::MemoryDiveRurAsync(bool playSound, Callback finishEvent,
                                                            Callback preCompleteEvent, Callback fadeOutEvent) {
    return PlayTransitionAsync(m_references.MemoryDiveRur, playSound,
                               {std::move(finishEvent), std::move(preCompleteEvent), std::move(fadeOutEvent)});
}

Host::Task<> MemoryDiveManagerImplement::MemoryDiveDadeAsync(bool playSound, Callback finishEvent,
                                                             Callback preCompleteEvent, Callback fadeOutEvent) {
    return PlayTransitionAsync(m_references.MemoryDiveDade, playSound,
                               {std::move(finishEvent), std::move(preCompleteEvent), std::move(fadeOutEvent)});
}

/// `dive` is a member, and so lasts as long as the task.
Host::Task<> MemoryDiveManagerImplement::PlayTransitionAsync(MemoryDiveObject& dive, bool playSound,
                                                             Callbacks callbacks) {
    const auto relay =
        dive.Effect ? dive.Effect->Get<InteractableObject::MemoryDiveTransitionAnimEventReciver>() : nullptr;
    // Checked before `Hold`, so that the exception leaves nothing paused or counted.
    if (!relay) {
        throw Host::InvalidOperationException(
            "A dive transition needs an Effect with a MemoryDiveTransitionAnimEventReciver.");
    }
    // Set up before `Hold`, so that an exception or a cancelled wait also releases the player.
    // `listening` is declared later and is therefore destroyed before this runs.
    const Host::Finally released([&] { Release(dive); });
    Hold(dive);
    PlaceAroundPlayer(*dive.Effect->Place());

    // Declared before `listening`, because a subscription in that group refers to it.
    bool isFinished = false;
    Host::SubscriptionGroup listening;
    const auto listen = [&](const Host::Observable<Host::Unit>& event, Callback own, Callback callers) {
        event.Subscribe(std::move(own)).AddTo(listening);
        // Calling an empty `std::function` throws, so a callback that the caller left out is not
        // subscribed.
        if (callers) {
            event.Subscribe(std::move(callers)).AddTo(listening);
        }
    };
    // The dive renderer is meant for the time between these two events. `Release` selects the
    // usual one again in case the clip stops in between.
    listen(relay->OnFadeOutEvent(), [] { ChangeRenderer(DiveRenderer); }, std::move(callbacks.fadeOut));
    listen(relay->OnPreCompleteEvent(), [] { ChangeRenderer(UsualRenderer); }, std::move(callbacks.preComplete));
    listen(relay->OnCompleteEvent(), [&] { isFinished = true; }, std::move(callbacks.finish));

    if (playSound) {
        if (dive.Sound) {
            dive.Sound->PlaySound();
        }
        // The wait depends on `playSound` alone, and so applies even if no sound is set.
        co_await Host::Delay(dive.WaitSecond, Lifetime());
    }
    // The effect is activated after the subscriptions are made, as an event published before them
    // would be missed.
    dive.Effect->SetActive(true);
    // The second condition ends the wait if the relay disappears, since its last event could then
    // no longer come.
    co_await Host::WaitUntil([&] { return isFinished || !relay; }, Lifetime());
}

void MemoryDiveManagerImplement::Hold(MemoryDiveObject& dive) {
    ++dive.playCount;
    if (const auto& pause = Pause::PauseSystem::Instance()) {
        pause->EnablePause(this, Pause::PauseType::MemoryDiveEffect);
    }
    if (const auto locomotion = LocomotionController::Find()) {
        locomotion->ReserveLocomotionMode(LocomotionController::ModeReserveType::NoMoveBySequence, this);
    }
}

void MemoryDiveManagerImplement::Release(MemoryDiveObject& dive) {
    // If one transition runs twice at once, the first end takes its count from 2 to 1, and the
    // effect stays on for the other.
    if (--dive.playCount == 0 && dive.Effect) {
        dive.Effect->SetActive(false);
    }
    // The renderer, the pause and the locomotion are shared by both transitions, so counts of 0
    // and 1 still keep them held.
    if (m_references.MemoryDiveRur.playCount + m_references.MemoryDiveDade.playCount > 0) {
        return;
    }
    ChangeRenderer(UsualRenderer);
    if (const auto& pause = Pause::PauseSystem::Instance()) {
        pause->DisablePause(this, Pause::PauseType::MemoryDiveEffect);
    }
    if (const auto locomotion = LocomotionController::Find()) {
        locomotion->DisposeLocomotionMode(this);
    }
}

// ---- Where a transition plays ----

void MemoryDiveManagerImplement::SetMemoryDiveStartForward() {
    if (const auto& rig = VRPlatformManager::Instance()) {
        // A head that points straight up or down leaves the stored direction as it was.
        m_startForward = FacingOf(*rig->HeadObject()->Place(), m_startForward);
    }
}

/// The effect stands on the rig's floor, below the head. It faces the rig's front, unless the player looked elsewhere
/// when he began and still does.
void MemoryDiveManagerImplement::PlaceAroundPlayer(Host::Transform& effect) {
    const auto& rig = VRPlatformManager::Instance();
    if (!rig) {
        return;
    }
    const Host::Transform& head = *rig->HeadObject()->Place();
    const glm::vec3 front = FacingOf(*rig->Place(), Host::Axis::Forward);
    // Taking the direction out makes it serve one transition only. Without a rig this is not
    // reached, and it stays stored.
    const glm::vec3 start = std::exchange(m_startForward, glm::vec3(0));
    const auto isAside = [&](const glm::vec3& facing) {
        return Host::Angle(front, facing) > m_memoryDiveDirectionThreshold;
    };
    // With the threshold at 30, a start at 90 degrees is used if the head is now at 50, but not if
    // it is back at 10. The zero test comes first because a zero vector has no angle. A head that
    // points straight up or down counts as still facing the start.
    const bool isTurned = start != glm::vec3(0) && isAside(start) && isAside(FacingOf(head, start));
    effect.SetPose({{head.Position().x, rig->Place()->Position().y, head.Position().z},
                    Host::LookRotation(isTurned ? start : front)});
}

}  // namespace Fennic::Solvane::MemoryDive
