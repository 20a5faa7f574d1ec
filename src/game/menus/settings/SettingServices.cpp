/*
 * Keeps the engine's configuration record and the reactive values that menus watch in step.
 * Initialisation waits for the engine and copies the record into those values; an update goes the
 * other way, writing the record first and publishing afterwards. The updates do not wait
 * themselves, so the engine must be ready before they are called. Saving is a separate step that
 * hands the record to the state store.
 */
#include "game/menus/settings/SettingServices.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/StateConfig.h"
#include "engine/state/VelinStateController.h"
#include "host/frame/Waits.h"

#include <algorithm>

namespace Fennic::Solvane {

using Velin::VelinManager;

namespace SubMenu {
namespace {

// Fetched anew at each call, so no reference to the record is kept between calls. The state
// controller and its record must already exist.
Velin::StateConfig& Config() {
    return *VelinManager::States()->Config();
}

Velin::StateConfigLocomotion& Locomotion() {
    return *Config().Locomotion;
}

template <class T>
void Store(T& field, T value, Host::ReactiveValue<T>& mirror) {
    // The record comes first, so a subscriber that reads it during the publication finds the new
    // value. Storing 45 over 45 still publishes.
    field = value;
    mirror.SetForced(value);
}

}  // namespace

// ---- Movement ----

Host::Task<> MovementSettingService::InitializeAsync(Host::CancellationToken token) {
    co_await Host::WaitUntil(VelinManager::IsExistAndInitialized, token);
    PublishAll();
    // Subscribers get one frame to take in the published values before IsInitialized turns true.
    co_await Host::NextFrame(token);
    m_isInitialized = true;
}

void MovementSettingService::PublishAll() {
    // A reference to the live record, not a copy: if a subscriber changes a later setting
    // meanwhile, the new value is published.
    const Velin::StateConfigLocomotion& stored = Locomotion();
    m_reactiveTurnMode.SetForced(stored.TurnType);
    m_reactiveVignetteStrength.SetForced(stored.MovementVignetteStrength);
    m_reactiveIsTurnFade.SetForced(stored.IsTurnFade);
    m_reactiveTurnAngle.SetForced(stored.TurnAngle);
    m_reactiveTurnSpeed.SetForced(stored.TurnSpeed);
    // The style goes last, so its subscribers find the other five values already current.
    m_reactiveMovementType.SetForced(stored.StickManipulationMode);
}

void MovementSettingService::UpdateMovementMode(StickManipulationModeType moveType, bool isResetDefault) {
    if (!isResetDefault) {
        Store(Locomotion().StickManipulationMode, moveType, m_reactiveMovementType);
        return;
    }
    const auto& presets = m_movementSettingParameter->DefaultMovementSettings();
    // Takes the first preset whose MoveType matches. The search precedes any write, so a missing
    // preset leaves even the style unchanged.
    const auto preset = std::ranges::find(presets, moveType, &DefaultMovementSetting::MoveType);
    if (preset == presets.end()) {
        return;
    }
    // Replaces the whole locomotion record: a stored angle of 30 becomes 45 if the preset says 45.
    // A member not named here would fall back to its default.
    Locomotion() = {.StickManipulationMode = moveType,
                    .MovementVignetteStrength = preset->VignetteStrength,
                    .TurnType = preset->TurnMode,
                    .IsTurnFade = preset->IsTurnFade,
                    .TurnAngle = preset->TurnAngle,
                    .TurnSpeed = preset->TurnSpeed};
    PublishAll();
}

void MovementSettingService::UpdateTurnMode(TurnModeType turnMode) {
    Store(Locomotion().TurnType, turnMode, m_reactiveTurnMode);
}

void MovementSettingService::UpdateMovementVignetteStrength(float strength) {
    Store(Locomotion().MovementVignetteStrength, strength, m_reactiveVignetteStrength);
}

void MovementSettingService::UpdateIsTurnFade(bool isTurnFade) {
    Store(Locomotion().IsTurnFade, isTurnFade, m_reactiveIsTurnFade);
}

void MovementSettingService::UpdateTurnAngle(float turnAngle) {
    Store(Locomotion().TurnAngle, turnAngle, m_reactiveTurnAngle);
}

void MovementSettingService::UpdateTurnSpeed(float turnSpeed) {
    Store(Locomotion().TurnSpeed, turnSpeed, m_reactiveTurnSpeed);
}

// ---- Subtitles ----

Host::Task<> SubtitleSettingService::InitializeAsync(Host::CancellationToken token) {
    co_await Host::WaitUntil(VelinManager::IsExistAndInitialized, token);
    // The record stores whether subtitles are hidden and the reactive value whether they are
    // shown, so a stored false is published as true.
    m_reactiveIsSubtitleDisplay.SetForced(!Config().IsHideSubtitle);
    m_reactiveIsSubtitleFollow.SetForced(Config().IsWindowFollow);
}

void SubtitleSettingService::UpdateSubtitleDisplay(bool isDisplay) {
    // Store would write the same value to both sides, so this inverted pair is written by hand.
    Config().IsHideSubtitle = !isDisplay;
    m_reactiveIsSubtitleDisplay.SetForced(isDisplay);
}

void SubtitleSettingService::UpdateSubtitleFollow(bool isFollow) {
    Store(Config().IsWindowFollow, isFollow, m_reactiveIsSubtitleFollow);
}

}  // namespace SubMenu

// ---- The file ----

Host::Task<> ConfigSave::VelinConfigSaveController::SaveAsync() {
    // Saving does not wait for the engine as initialisation does; a call that comes too early
    // fails.
    if (!VelinManager::IsExistAndInitialized()) {
        throw ConfigSaveException("Velinが初期化されていません (the engine is not initialised)");
    }
    try {
        // Only file errors end here, so the caller sees a failed write as a normal completion.
        // Other exceptions pass through.
        co_await VelinManager::States()->SaveConfigAsync();
    } catch (const Host::FileException&) {
        // The state store has logged it. The options stay in memory, and the next save writes them.
    }
}

}  // namespace Fennic::Solvane
