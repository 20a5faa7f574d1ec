// What a scene object does. A component overrides the hooks that it needs; the others are never called:
//
//     class Lamp : public Host::Component {
//         HOST_TYPE(Lamp, Host::Component, HOST_FIELD(m_glow))
//     protected:
//         void OnFrame() override { Place()->Turn({0, 90 * Host::Clock::FrameTime(), 0}); }
//         void OnStarted() override { FlickerAsync(Lifetime()).Forget(); }    // ends with it, not when it is off
//
// A life: constructor, authored fields, injection, created, enabled, started, frames, disabled, destroyed.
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

    /// The object that it belongs to. Null only inside the constructor.
    SceneObject* Self() const { return m_self; }

    /// Where that object stands. Null only inside the constructor.
    Transform* Place() const { return m_place; }

    /// The component's own switch. Off, it has no frame hooks; everything else goes on.
    bool IsEnabled() const { return m_isEnabled; }

    /// Runs the enabled or disabled hook inside the call, if the object is active.
    void SetEnabled(bool isEnabled);

    /// Enabled, and its object and all above are active.
    bool IsActiveAndEnabled() const;

    /// That of the scene object.
    const std::string& ObjectName() const override;
    void SetObjectName(std::string name) override;

protected:
    Component();

    /// Once, at the first activation, also when the component is disabled. All others of the same load, copy or
    /// activation have their fields, and are created before the first of them is enabled.
    virtual void OnCreated() {}

    /// Each time it becomes active and enabled.
    virtual void OnEnabled() {}

    /// Once, before the first frame hook.
    virtual void OnStarted() {}

    virtual void OnFixedStep() {}
    virtual void OnFrame() {}

    /// After animation.
    virtual void OnLateFrame() {}

    /// Each time it stops being active and enabled, at its end too.
    virtual void OnDisabled() {}

    /// At its end, if it was ever created. Siblings, children and all references can still be reached.
    virtual void OnDestroyed() {}

    /// The object, or one above it, has been given another parent.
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

    /// Keeps the memory for as long as the hook runs, and logs its failure.
    void Run(Hook hook);

    SceneObject* m_self = nullptr;
    Transform* m_place = nullptr;
    const Type* m_type = nullptr;
    std::shared_ptr<Object> m_keptSelf;  // from the component's end on, its object's memory stays as long as its own
    std::uint32_t m_turn = 0;            // counts all enablings; 0 while it is not active and enabled
    bool m_isEnabled = true;
    bool m_isArriving = false;     // waits for the created and enabled hooks of a load, copy or activation under way
    bool m_isConstructed = false;  // its `Construct` has been called
    bool m_isCreated = false;
    bool m_isStarted = false;
    bool m_isEnding = false;
};

}  // namespace Host
