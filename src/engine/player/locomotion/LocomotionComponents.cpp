/*
 * Lets scene objects hold the player still, replace his locomotion parameters or cut a teleport
 * short. Each request looks the controller up anew and is dropped if there is none; nothing is
 * queued. A mode is reserved under the component itself, while a parameter override is taken back
 * by the asset and priority it was pushed with.
 */
#include "engine/player/locomotion/LocomotionComponents.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/player/locomotion/DataLocomotionParameter.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin {

// ---- LocomotionModeSetter ----

void LocomotionModeSetter::OnCreated() {
    // The wait is needed because a component can be created before the engine is ready.
    if (m_noMoveOnStart) {
        VelinManager::InitializeCompletedAsObservable().Subscribe([this] { SetModeOverride(); }).AddTo(this);
    }
}

// The reservation ends with its owner by itself.
void LocomotionModeSetter::SetModeOverride() {
    if (const auto locomotion = LocomotionController::Find()) {
        locomotion->ReserveLocomotionMode(LocomotionController::ModeReserveType::NoMoveBySequence, this);
    }
}

void LocomotionModeSetter::RemoveModeOverride() {
    if (const auto locomotion = LocomotionController::Find()) {
        locomotion->DisposeLocomotionMode(this);
    }
}

void LocomotionModeSetter::SetNoMoveByCondition(bool isNoMove) {
    if (isNoMove) {
        SetModeOverride();
    } else {
        RemoveModeOverride();
    }
}

// ---- LocomotionParameterSetter ----

void LocomotionParameterSetter::OnCreated() {
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { OnVelinInitialized(); }).AddTo(this);
}

void LocomotionParameterSetter::OnVelinInitialized() {
    if (m_setOnStart) {
        SetParameterOverride();
    }
}

void LocomotionParameterSetter::OnEnabled() {
    // `m_isWaitEnable` becomes true when the component is first switched off. The first enabling
    // therefore overrides nothing, which is left to `m_setOnStart`.
    if (m_isWaitEnable && m_setOnEnable) {
        SetParameterOverride();
    }
}

void LocomotionParameterSetter::SetParameterOverride() {
    if (const auto locomotion = LocomotionController::Find()) {
        locomotion->SetParameterOverride(m_parameterData, m_priority);
        // Remembered separately, because `SetParameterData` may change the asset before the
        // override is removed.
        m_pushed = m_parameterData;
    }
}

void LocomotionParameterSetter::RemoveParameterOverride() {
    // Emptied first, so that destroying the component after an explicit removal does not remove
    // anything a second time.
    const auto pushed = std::exchange(m_pushed, std::nullopt);
    if (const auto locomotion = LocomotionController::Find(); locomotion && pushed) {
        locomotion->RemoveParameterOverride(*pushed, m_priority);
    }
}

// ---- LocomotionCanceller ----

void LocomotionCanceller::ForceStopTeleport() {
    WatchAsync().Forget();
}

Host::Task<> LocomotionCanceller::WatchAsync() {
    // The first check happens at once, and later ones once per frame. The watch ends with the
    // first teleport it stops, and a duration of 0 checks nothing.
    for (float timer = m_checkDuration; timer > 0; timer -= Host::Clock::FrameTime()) {
        if (const auto locomotion = LocomotionController::Find(); locomotion && locomotion->IsTeleportInProgress()) {
            locomotion->ForceStopTeleport();
            co_return;
        }
        co_await Host::NextFrame(Lifetime());
    }
}

}  // namespace Fennic::Velin
