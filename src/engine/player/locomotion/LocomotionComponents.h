// Three components with which a scene has its say in how the player moves, from its start or through authored events:
//
//     { "$type": "LocomotionModeSetter", "m_noMoveOnStart": true }
//     { "$type": "LocomotionParameterSetter", "m_parameterData": "Yard/Sneaking" }
//     "m_onChanged": [ { "to": "#gate", "call": "SetNoMoveByCondition", "pass": true } ]
//
// What they have put in force ends with them. Without a locomotion controller they do nothing.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <optional>

namespace Fennic::Velin {

class DataLocomotionParameter;

/// Holds the player still as a sequence does, so a command can still free him.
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

/// Puts other parameters in force. They stay while the component is switched off.
class LocomotionParameterSetter final : public Host::Component {
    HOST_TYPE(LocomotionParameterSetter, Host::Component, HOST_FIELD(m_parameterData), HOST_FIELD(m_setOnStart),
              HOST_FIELD(m_setOnEnable), HOST_FIELD(m_priority), HOST_OPERATION(SetParameterOverride),
              HOST_OPERATION(RemoveParameterOverride), HOST_OPERATION(OnMenuForceSet))

public:
    /// A new asset counts from the next `SetParameterOverride` on.
    const Host::Ref<DataLocomotionParameter>& ParameterData() const { return m_parameterData; }
    void SetParameterData(Host::Ref<DataLocomotionParameter> data) { m_parameterData = std::move(data); }

    void SetParameterOverride();

    /// Takes back what it has put in force last, unless somebody has replaced that since.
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
    bool m_setOnStart = true;   // puts them in force as soon as the engine is ready
    bool m_setOnEnable = true;  // does so again when the component is switched back on
    int m_priority = 1;         // from 0 on; the highest wins

    bool m_isWaitEnable = false;
    std::optional<Host::Ref<DataLocomotionParameter>> m_pushed;
};

/// Stops a teleport that runs, or that begins soon.
class LocomotionCanceller final : public Host::Component {
    HOST_TYPE(LocomotionCanceller, Host::Component, HOST_FIELD(m_checkDuration), HOST_OPERATION(ForceStopTeleport))

public:
    void ForceStopTeleport();

private:
    Host::Task<> WatchAsync();

    float m_checkDuration = 1;  // how many seconds it waits for a teleport
};

}  // namespace Fennic::Velin
