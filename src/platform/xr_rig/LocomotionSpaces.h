// The kinds of locomotion spaces; see ILocomotionSpace.h.
#pragma once

#include "host/objects/Component.h"
#include "platform/xr_rig/ExecutionOrder.h"
#include "platform/xr_rig/ILocomotionSpace.h"

namespace Fennic::Platform {

/// A locomotion space given by two objects. The offset must be a direct child of the root.
class TransformLocomotionSpace final : public Host::Component, public ILocomotionSpace {
    HOST_TYPE(TransformLocomotionSpace, Host::Component, HOST_FIELD(_root), HOST_FIELD(_offset))

public:
    PosRotScale Root() const override { return GetWorldPosRotLocalScale(*_root); }
    PosRotScale Offset() const override { return GetLocalPosRotScale(*_offset); }

protected:
    void OnCreated() override;

private:
    Host::Ref<Host::Transform> _root;
    Host::Ref<Host::Transform> _offset;
};

/// The player's current locomotion space: the default one, or the one that replaces it.
class SwappableLocomotionSpace final : public ILocomotionSpace, public ILocomotionSpaceSwappable {
public:
    explicit SwappableLocomotionSpace(Host::Ref<ILocomotionSpace> defaultReference);

    const Host::Ref<ILocomotionSpace>& Current() const { return m_current; }

    PosRotScale Root() const override { return m_current->Root(); }
    PosRotScale Offset() const override { return m_current->Offset(); }

    void Swap(const Host::Ref<ILocomotionSpace>& target) override;
    void Release(const Host::Ref<ILocomotionSpace>& target) override;
    void Reset() override { m_current = m_defaultReference; }

private:
    Host::Ref<ILocomotionSpace> m_defaultReference;
    Host::Ref<ILocomotionSpace> m_current;
};

/// Makes the locomotion space on the same object the current one, for as long as this component exists.
class ObjectLifetimeLocomotionSpaceSwap final : public Host::Component {
    HOST_TYPE(ObjectLifetimeLocomotionSpaceSwap, Host::Component, HOST_INJECT(m_swappable),
              HOST_ORDER(ExecutionOrder::LocomotionUpdate))

public:
    Host::Ref<ILocomotionSpace> LocomotionSpace() const;

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    Host::Ref<ILocomotionSpaceSwappable> m_swappable;
};

}  // namespace Fennic::Platform
