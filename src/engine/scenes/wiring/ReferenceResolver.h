// Lets objects of different scenes find each other by a key. One object registers itself, and others look it up or
// listen for it:
//
//     { "$type": "ReferencedComponent", "m_Key": "HallLamp" }
//
//     if (const auto lamp = ReferenceResolver::Find("HallLamp")) { lamp->Self()->SetActive(true); }
//     ReferenceResolver::AddListener("HallLamp", this, [this](const auto& lamp) { Connect(lamp); });
//
// Keys are compared exactly. An empty key is always ignored.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Enum.h"

#include <functional>
#include <string>

namespace Fennic::Reference {

/// Registers its object under a key for as long as the component exists. The object must be active in content, or it is
/// never registered; `m_DisableOnAwake` deactivates it right afterwards.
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

/// Keeps the object with this key inactive while the observer exists, and activates it when the observer is destroyed.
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

/// Returns the component that is registered under the key, or an empty reference.
Host::Ref<ReferencedComponent> Find(const std::string& key);

/// Registers a component, in place of any other with the same key, and calls the key's add listeners.
void Register(const Host::Ref<ReferencedComponent>& component);

/// Calls the key's remove listeners, and then forgets the key together with all its listeners, unless one of them has
/// registered another component. Does nothing for a component that was replaced.
void Unregister(const Host::Ref<ReferencedComponent>& component);

/// Calls `onAdd` when a component is registered under the key (immediately if there is one already), and `onRemove`
/// when it is unregistered. Either may be empty. Listeners of a destroyed owner are skipped. Listeners that are added
/// or removed during a notification take effect with the next one.
void AddListener(const std::string& key, const Host::Ref<Host::Object>& owner, Listener onAdd, Listener onRemove = {});

/// Removes the pair of listeners that this owner added last.
void RemoveListener(const std::string& key, const Host::Ref<Host::Object>& owner);

}  // namespace ReferenceResolver

}  // namespace Fennic::Reference
