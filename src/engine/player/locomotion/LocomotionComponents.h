// Three components with which a scene controls how the player moves, from its start or through authored events:
//
//     { "$type": "LocomotionModeSetter", "m_noMoveOnStart": true }
//     { "$type": "LocomotionParameterSetter", "m_parameterData": "Yard/Sneaking" }
//     "m_onChanged": [ { "to": "#gate", "call": "SetNoMoveByCondition", "pass": true } ]
//
// Their effects end when the component is destroyed. Without a locomotion controller they do nothing.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <optional>

namespace Fennic::Velin {

class DataLocomotionParameter;

/// Keeps the player from moving, with the same priority as a sequence. A command can still allow him to move.
class LocomotionModeSetter final : public Host::Component {
    HOST_TYPE(LocomotionModeSetter, Host::Component, HOST_FIELD(m_noMoveOnStart), HOST_OPERATION(SetModeOverride),
              HOST_OPERATION(RemoveModeOverride), HOST_OPERATION(SetMoveByCondition),
              HOST_OPERATION(SetNoMoveByCondition), HOST_OPERATION(OnMenuForceSet))

public:
    void SetModeOverride();
    void RemoveModeOverride();
    void SetMoveByCondition(bool isMove) { SetNoMoveByCondition(!isMove); }
    void SetNoMoveByCondition(bool isNoMove);
    void OnMenuForceSet() { SetModeOverride(); }

protected:
    void OnCreated() override;

private:
    bool m_noMoveOnStart = false;
};

/// Overrides the locomotion parameters. The override stays while the component is switched off.
class LocomotionParameterSetter final : public Host::Component {
    HOST_TYPE(LocomotionParameterSetter, Host::Component, HOST_FIELD(m_parameterData), HOST_FIELD(m_setOnStart),
              HOST_FIELD(m_setOnEnable), HOST_FIELD(m_priority), HOST_OPERATION(SetParameterOverride),
              HOST_OPERATION(RemoveParameterOverride), HOST_OPERATION(OnMenuForceSet))

public:
    /// The parameters to use. A new asset takes effect with the next `SetParameterOverride`.
    const Host::Ref<DataLocomotionParameter>& ParameterData() const { return m_parameterData; }
    void SetParameterData(Host::Ref<DataLocomotionParameter> data) { m_parameterData = std::move(data); }

    void SetParameterOverride();

    /// Removes this component's last override, unless another one has replaced it since.
    void RemoveParameterOverride();
    void OnMenuForceSet() { SetParameterOverride(); }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { m_isWaitEnable = true; }
    void OnDestroyed() override { RemoveParameterOverride(); }

private:
    void OnVelinInitialized();

    Host::Ref<DataLocomotionParameter> m_parameterData;
    bool m_setOnStart = true;   // overrides as soon as the engine is ready
    bool m_setOnEnable = true;  // overrides again when the component is switched back on
    int m_priority = 1;         // 0 or more; the highest priority wins

    bool m_isWaitEnable = false;
    std::optional<Host::Ref<DataLocomotionParameter>> m_pushed;
};

/// Stops a teleport that is running or begins within `m_checkDuration`.
class LocomotionCanceller final : public Host::Component {
    HOST_TYPE(LocomotionCanceller, Host::Component, HOST_FIELD(m_checkDuration), HOST_OPERATION(ForceStopTeleport))

public:
    void ForceStopTeleport();

private:
    Host::Task<> WatchAsync();

    float m_checkDuration = 1;  // seconds for which it waits for a teleport
};

}  // namespace Fennic::Velin
