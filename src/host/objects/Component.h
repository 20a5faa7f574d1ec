// Gives a scene object its behaviour. A component overrides the hooks that it needs; the others are never called:
//
//     class Lamp : public Host::Component {
//         HOST_TYPE(Lamp, Host::Component, HOST_FIELD(m_glow))
//     protected:
//         void OnFrame() override { Place()->Turn({0, 90 * Host::Clock::FrameTime(), 0}); }
//         void OnStarted() override { FlickerAsync(Lifetime()).Forget(); }    // goes on while disabled
//
// The order of its life: constructor, authored fields, injection, created, enabled, started, frames, disabled,
// destroyed.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

namespace Host {

class SceneObject;
class Transform;

class Component : public Object {
    HOST_TYPE(Component, Object, HOST_OPERATION(SetEnabled))

public:
    ~Component() override;

    /// The scene object that the component belongs to. Null only inside the constructor.
    SceneObject* Self() const { return m_self; }

    /// The transform of that scene object. Null only inside the constructor.
    Transform* Place() const { return m_place; }

    /// The component's own switch. While it is off, frame hooks are not called; tasks, subscriptions and tweens go on.
    bool IsEnabled() const { return m_isEnabled; }

    /// Switches the component on or off. The enabled or disabled hook runs inside the call if the object is active.
    void SetEnabled(bool isEnabled);

    /// Whether the component is enabled, and its object and all objects above it are active.
    bool IsActiveAndEnabled() const;

    /// The name of the scene object.
    const std::string& ObjectName() const override;
    void SetObjectName(std::string name) override;

protected:
    Component();

    /// Called once, when the object first becomes active, even if the component is disabled. All components of the same
    /// load, copy or activation have their fields by then, and all are created before the first of them is enabled.
    virtual void OnCreated() {}

    /// Called each time the component becomes active and enabled.
    virtual void OnEnabled() {}

    /// Called once, before the first frame hook.
    virtual void OnStarted() {}

    /// Called in each fixed step, before the physics simulation.
    virtual void OnFixedStep() {}
    /// Called in each frame, before animation.
    virtual void OnFrame() {}

    /// Called in each frame, after animation.
    virtual void OnLateFrame() {}

    /// Called each time the component stops being active and enabled, also when it is destroyed.
    virtual void OnDisabled() {}

    /// Called when the component is destroyed, if it was ever created. Siblings, children and all references can still
    /// be reached.
    virtual void OnDestroyed() {}

    /// Called when the object, or one above it, has been given another parent.
    virtual void OnParentChanged() {}

private:
    friend class Assembly;
    friend class CastMemory;
    friend class Cloner;
    friend class Container;
    friend class Destruction;
    friend class HookTable;
    friend class Lifecycle;
    friend class SceneObject;

    /// Calls a hook. Keeps the component's memory until the hook returns, and logs an exception.
    void Run(Hook hook);

    SceneObject* m_self = nullptr;
    Transform* m_place = nullptr;
    const Type* m_type = nullptr;
    std::shared_ptr<Object> m_keptSelf;  // keeps the memory of the scene object once the component is destroyed
    std::uint32_t m_turn = 0;            // counts all enablings; 0 while it is not active and enabled
    bool m_isEnabled = true;
    bool m_isArriving = false;     // waits for the created and enabled hooks of a load, copy or activation under way
    bool m_isConstructed = false;  // its `Construct` has been called
    bool m_isCreated = false;
    bool m_isStarted = false;
    bool m_isEnding = false;
};

}  // namespace Host
