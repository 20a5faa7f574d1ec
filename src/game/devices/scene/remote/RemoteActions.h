// Lets one object trigger another at a distance. An emitter hovers the nearest receiver on its channel within its cone,
// and sends it an action when `RemoteEmit` is called:
//
//     { "$type": "RemoteActionEmitter", "m_remoteChannelId": 1 }            // something calls its "RemoteEmit"
//     { "$type": "RemoteActionReceiver", "m_remoteChannelId": 1, "m_eventOnReceived": [ { "to": "#lamp", "call": "Show" } ] }
//
// A scene with either component has to list "Services/RemoteActionInstaller" in its "$installers". Walls do not block
// actions.
#pragma once

#include "host/injection/Installer.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::RemoteAction {

/// Passes the scene object of the other side: the receiver's to an emitter, and the emitter's to a receiver.
using RemoteEmitEvent = Host::AuthoredEvent<Host::Ref<Host::SceneObject>>;

class IRemoteActionReceiver;

class IRemoteActionEmitter {
public:
    virtual ~IRemoteActionEmitter() = default;

    virtual Host::Ref<Host::SceneObject> ThisObject() const = 0;
    virtual int RemoteChannelId() const = 0;

    /// The emitter's cone in world space: its tip, its axis, the angle from the axis to its side in degrees, and its
    /// length in metres.
    virtual glm::vec3 EmitPosition() const = 0;
    virtual glm::vec3 EmitForward() const = 0;
    virtual float EmitMaxAngle() const = 0;
    virtual float EmitMaxDistance() const = 0;

    /// Sends an action to the receiver that `CalculateReceiver` finds now. The second form returns that receiver, or
    /// empty.
    virtual void RemoteEmit() = 0;
    virtual Host::Ref<IRemoteActionReceiver> RemoteEmitReturn() = 0;
};

class IRemoteActionReceiver {
public:
    virtual ~IRemoteActionReceiver() = default;

    virtual Host::Ref<Host::SceneObject> ThisObject() const = 0;
    virtual int RemoteChannelId() const = 0;
    virtual glm::vec3 ReceiverPosition() const = 0;

    virtual void OnHoverEnter(const IRemoteActionEmitter& emitter) = 0;
    virtual void OnHoverExit(const IRemoteActionEmitter& emitter) = 0;
    virtual void OnReceived(const IRemoteActionEmitter& emitter) = 0;
};

/// Knows the receivers that are enabled, and chooses among them.
class IRemoteActionEventProcessor {
public:
    using Receiver = Host::Ref<IRemoteActionReceiver>;

    virtual ~IRemoteActionEventProcessor() = default;

    /// Returns false if the receiver is registered already.
    virtual bool Register(const Receiver& receiver) = 0;
    virtual void Unregister(const Receiver& receiver) = 0;

    /// Returns the nearest receiver of the emitter's channel within its cone; of equally near ones, the earliest.
    virtual Receiver CalculateReceiver(const IRemoteActionEmitter& emitter) const = 0;

    /// Sends the action to the receiver that `CalculateReceiver` finds, and returns it.
    virtual Receiver RequestEmit(const IRemoteActionEmitter& emitter) = 0;
};

class RemoteActionEventProcessor final : public IRemoteActionEventProcessor {
public:
    bool Register(const Receiver& receiver) override;
    void Unregister(const Receiver& receiver) override { std::erase(m_registeredReceivers, receiver); }
    Receiver CalculateReceiver(const IRemoteActionEmitter& emitter) const override;
    Receiver RequestEmit(const IRemoteActionEmitter& emitter) override;

private:
    std::vector<Receiver> m_registeredReceivers;  // in the order of enabling
};

class RemoteActionEmitter final : public Host::Component, public IRemoteActionEmitter {
    HOST_TYPE(RemoteActionEmitter, Host::Component, HOST_FIELD(m_remoteChannelId), HOST_FIELD(m_pivotOverride),
              HOST_FIELD(m_emitMaxAngle), HOST_FIELD(m_emitMaxDistance), HOST_FIELD(m_eventOnHoverEnter),
              HOST_FIELD(m_eventOnHoverExit), HOST_FIELD(m_eventOnEmitReceived), HOST_INJECT(m_manager),
              HOST_OPERATION(RemoteEmit), HOST_OPERATION(ConTextMenuEmit), HOST_OPERATION(SetIsPaused))

public:
    Host::Ref<Host::SceneObject> ThisObject() const override { return Self(); }
    int RemoteChannelId() const override { return m_remoteChannelId; }
    const Host::Transform& EmitPivot() const { return m_pivotOverride ? *m_pivotOverride : *Place(); }
    glm::vec3 EmitPosition() const override { return EmitPivot().Position(); }
    glm::vec3 EmitForward() const override { return EmitPivot().Forward(); }
    float EmitMaxAngle() const override { return m_emitMaxAngle; }
    float EmitMaxDistance() const override { return m_emitMaxDistance; }

    void RemoteEmit() override { RemoteEmitReturn(); }
    void ConTextMenuEmit() { RemoteEmit(); }
    Host::Ref<IRemoteActionReceiver> RemoteEmitReturn() override;

    const Host::Ref<IRemoteActionReceiver>& CurrentHover() const { return m_currentHover; }

    /// A paused emitter does not update its hover, but can still emit.
    bool IsPaused() const { return m_isPaused; }
    void SetIsPaused(bool isPaused) { m_isPaused = isPaused; }

    /// Events with the receiver's object. The exit from a receiver that has been destroyed passes an empty reference.
    RemoteEmitEvent& EventOnHoverEnter() { return m_eventOnHoverEnter; }
    RemoteEmitEvent& EventOnHoverExit() { return m_eventOnHoverExit; }
    RemoteEmitEvent& EventOnEmitReceived() { return m_eventOnEmitReceived; }

private:
    void OnFrame() override;
    void OnDisabled() override { ChangeHover(nullptr); }
    void ChangeHover(const Host::Ref<IRemoteActionReceiver>& receiver);

    int m_remoteChannelId = 0;
    Host::Ref<Host::Transform> m_pivotOverride;  // the tip of the cone; if not set, the component's own transform
    float m_emitMaxAngle = 45;
    float m_emitMaxDistance = 100;
    RemoteEmitEvent m_eventOnHoverEnter;
    RemoteEmitEvent m_eventOnHoverExit;
    RemoteEmitEvent m_eventOnEmitReceived;

    Host::Ref<IRemoteActionEventProcessor> m_manager;
    Host::Ref<IRemoteActionReceiver> m_currentHover;
    bool m_isHovering = false;  // stays true if the hovered receiver is destroyed
    bool m_isPaused = false;
};

class RemoteActionReceiver final : public Host::Component, public IRemoteActionReceiver {
    HOST_TYPE(RemoteActionReceiver, Host::Component, HOST_FIELD(m_remoteChannelId), HOST_FIELD(m_pivotOverride),
              HOST_FIELD(m_eventOnHoverEnter), HOST_FIELD(m_eventOnHoverExit), HOST_FIELD(m_eventOnReceived),
              HOST_INJECT(m_manager))

public:
    Host::Ref<Host::SceneObject> ThisObject() const override { return Self(); }
    int RemoteChannelId() const override { return m_remoteChannelId; }
    const Host::Transform& ReceiverPivot() const { return m_pivotOverride ? *m_pivotOverride : *Place(); }
    glm::vec3 ReceiverPosition() const override { return ReceiverPivot().Position(); }

    void OnHoverEnter(const IRemoteActionEmitter& emitter) override {
        m_eventOnHoverEnter.Invoke(emitter.ThisObject());
    }
    void OnHoverExit(const IRemoteActionEmitter& emitter) override { m_eventOnHoverExit.Invoke(emitter.ThisObject()); }
    void OnReceived(const IRemoteActionEmitter& emitter) override { m_eventOnReceived.Invoke(emitter.ThisObject()); }

    RemoteEmitEvent& EventOnHoverEnter() { return m_eventOnHoverEnter; }
    RemoteEmitEvent& EventOnHoverExit() { return m_eventOnHoverExit; }
    RemoteEmitEvent& EventOnReceived() { return m_eventOnReceived; }

private:
    void OnEnabled() override { m_manager->Register(this); }
    void OnDisabled() override;

    int m_remoteChannelId = 0;
    Host::Ref<Host::Transform> m_pivotOverride;  // the receiver's position; if not set, the component's own transform
    RemoteEmitEvent m_eventOnHoverEnter;
    RemoteEmitEvent m_eventOnHoverExit;
    RemoteEmitEvent m_eventOnReceived;
    Host::Ref<IRemoteActionEventProcessor> m_manager;
};

namespace Installer {

class RemoteActionInstaller final : public Host::InstallerAsset {
    HOST_TYPE(RemoteActionInstaller, Host::InstallerAsset)

private:
    void InstallBindings() override;
};

}  // namespace Installer

}  // namespace Fennic::Solvane::RemoteAction
