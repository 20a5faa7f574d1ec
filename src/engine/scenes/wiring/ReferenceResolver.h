// Lets objects of different scenes find each other by a key. One marks itself, and others look it up or listen for it:
//
//     { "$type": "ReferencedComponent", "m_Key": "HallLamp" }
//
//     if (const auto lamp = ReferenceResolver::Find("HallLamp")) { lamp->Self()->SetActive(true); }
//     ReferenceResolver::AddListener("HallLamp", this, [this](const auto& lamp) { Connect(lamp); });
//
// Keys are compared exactly, and an empty one is ignored everywhere.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Enum.h"

#include <functional>
#include <string>

namespace Fennic::Reference {

/// Registers its object under a key for as long as it lives. Author the object active, or it never registers;
/// `m_DisableOnAwake` switches it off right afterwards.
class ReferencedComponent final : public Host::Component {
    HOST_TYPE(ReferencedComponent, Host::Component, HOST_FIELD(m_Key), HOST_FIELD(m_DisableOnAwake))

public:
    const std::string& Key() const { return m_Key; }

private:
    void OnCreated() override;
    void OnDestroyed() override;

    std::string m_Key;
    bool m_DisableOnAwake = false;
};

/// Keeps the object with a key switched off while the observer lives, and switches it on when the observer goes.
class ReferencedComponentObserver final : public Host::Component {
    HOST_TYPE(ReferencedComponentObserver, Host::Component, HOST_FIELD(m_Key), HOST_FIELD(m_Operation))

public:
    HOST_INNER_ENUM(Operations, None, DisableReferencedComponentObject)

private:
    void OnCreated() override;
    void OnDestroyed() override;

    void Switch(const Host::Ref<ReferencedComponent>& referenced, bool isActive) const;

    std::string m_Key;
    Operations m_Operation = Operations::None;
};

namespace ReferenceResolver {

using Listener = std::function<void(const Host::Ref<ReferencedComponent>&)>;

/// Empty when nothing is registered under the key.
Host::Ref<ReferencedComponent> Find(const std::string& key);

/// Takes the place of any other component with the same key, and calls the key's add listeners.
void Register(const Host::Ref<ReferencedComponent>& component);

/// Calls the key's remove listeners, and then forgets the key together with all its listeners, unless one of them has
/// registered another component. Does nothing for a component that was replaced.
void Unregister(const Host::Ref<ReferencedComponent>& component);

/// Either listener may be empty. `onAdd` is called at once when a component is registered already. The listeners of a
/// destroyed owner are skipped, and those added or removed during a notification count from the next one on.
void AddListener(const std::string& key, const Host::Ref<Host::Object>& owner, Listener onAdd, Listener onRemove = {});

/// Removes the pair of listeners that this owner added last.
void RemoveListener(const std::string& key, const Host::Ref<Host::Object>& owner);

}  // namespace ReferenceResolver

}  // namespace Fennic::Reference
