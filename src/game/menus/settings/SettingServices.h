// The services with which the option menus read and change the engine's configuration record. An update writes the
// record, and then publishes the value, even if it has not changed:
//
//     co_await m_movement->InitializeAsync(token);
//     m_movement->ReactiveTurnAngle().Subscribe([this](float degrees) { Mark(degrees); }).AddTo(this);
//     m_movement->UpdateTurnAngle(45);
//
// No value is checked against a range, and no update writes the file: see `IConfigSaveController`.
#pragma once

#include "engine/core/contracts/LocomotionTypes.h"
#include "game/menus/settings/IConfigSaveController.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"
#include "host/streams/Stream.h"

#include <vector>

namespace Fennic::Solvane::SubMenu {

using Velin::StickManipulationModeType;
using Velin::TurnModeType;

/// The settings that suit one style of movement. A value that no button offers leaves its group without a mark.
struct DefaultMovementSetting {
    HOST_TYPE(DefaultMovementSetting, void, HOST_FIELD(MoveType), HOST_FIELD(TurnMode), HOST_FIELD(VignetteStrength),
              HOST_FIELD(IsTurnFade), HOST_FIELD(TurnAngle), HOST_FIELD(TurnSpeed))

    StickManipulationModeType MoveType = StickManipulationModeType::Hybrid;
    TurnModeType TurnMode = TurnModeType::Snap;
    float VignetteStrength = 0;  // from 0 to 1
    bool IsTurnFade = false;
    float TurnAngle = 0;  // degrees of one snap turn
    float TurnSpeed = 0;  // degrees per second of a smooth turn
};

/// The presets of all styles of movement. If a style has two, the first counts.
class DefaultMovementSettingParameter final : public Host::Object {
    HOST_TYPE(DefaultMovementSettingParameter, Host::Object, HOST_FIELD(m_defaultMovementSettingsList))

public:
    const std::vector<DefaultMovementSetting>& DefaultMovementSettings() const { return m_defaultMovementSettingsList; }

private:
    std::vector<DefaultMovementSetting> m_defaultMovementSettingsList;
};

class MovementSettingService final : public Host::Object {
public:
    explicit MovementSettingService(Host::Ref<DefaultMovementSettingParameter> movementSettingParameter)
        : m_movementSettingParameter(std::move(movementSettingParameter)) {}

    /// Waits for the engine and publishes the stored values. Each call publishes them again. Before the first call, all
    /// values are zero.
    Host::Task<> InitializeAsync(Host::CancellationToken token = {});
    bool IsInitialized() const { return m_isInitialized; }

    Host::ReadOnlyValue<StickManipulationModeType> ReactiveMovementType() const { return m_reactiveMovementType; }
    Host::ReadOnlyValue<TurnModeType> ReactiveTurnMode() const { return m_reactiveTurnMode; }
    Host::ReadOnlyValue<float> ReactiveVignetteStrength() const { return m_reactiveVignetteStrength; }
    Host::ReadOnlyValue<bool> ReactiveIsTurnFade() const { return m_reactiveIsTurnFade; }
    Host::ReadOnlyValue<float> ReactiveTurnAngle() const { return m_reactiveTurnAngle; }
    Host::ReadOnlyValue<float> ReactiveTurnSpeed() const { return m_reactiveTurnSpeed; }

    /// Sets the style of movement. With `isResetDefault` the other five settings take the style's preset; if the style
    /// has none, nothing changes at all.
    void UpdateMovementMode(StickManipulationModeType moveType, bool isResetDefault);
    void UpdateTurnMode(TurnModeType turnMode);
    void UpdateMovementVignetteStrength(float strength);
    void UpdateIsTurnFade(bool isTurnFade);
    void UpdateTurnAngle(float turnAngle);
    void UpdateTurnSpeed(float turnSpeed);

private:
    void PublishAll();

    Host::Ref<DefaultMovementSettingParameter> m_movementSettingParameter;
    bool m_isInitialized = false;

    Host::ReactiveValue<StickManipulationModeType> m_reactiveMovementType;
    Host::ReactiveValue<TurnModeType> m_reactiveTurnMode;
    Host::ReactiveValue<float> m_reactiveVignetteStrength;
    Host::ReactiveValue<bool> m_reactiveIsTurnFade;
    Host::ReactiveValue<float> m_reactiveTurnAngle;
    Host::ReactiveValue<float> m_reactiveTurnSpeed;
};

class SubtitleSettingService final : public Host::Object {
public:
    /// Waits for the engine and publishes the stored values. Each call publishes them again. Before the first call,
    /// both values are false.
    Host::Task<> InitializeAsync(Host::CancellationToken token = {});

    /// Whether subtitles are shown, and whether their window follows the player's view.
    Host::ReadOnlyValue<bool> ReactiveIsSubtitleDisplay() const { return m_reactiveIsSubtitleDisplay; }
    Host::ReadOnlyValue<bool> ReactiveIsSubtitleFollow() const { return m_reactiveIsSubtitleFollow; }

    void UpdateSubtitleDisplay(bool isDisplay);
    void UpdateSubtitleFollow(bool isFollow);

private:
    Host::ReactiveValue<bool> m_reactiveIsSubtitleDisplay;
    Host::ReactiveValue<bool> m_reactiveIsSubtitleFollow;
};

}  // namespace Fennic::Solvane::SubMenu

namespace Fennic::Solvane::ConfigSave {

/// Saves through the engine's state store.
class VelinConfigSaveController final : public IConfigSaveController {
public:
    Host::Task<> SaveAsync() override;
};

}  // namespace Fennic::Solvane::ConfigSave
