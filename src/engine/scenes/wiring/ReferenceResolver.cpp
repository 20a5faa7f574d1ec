/*
 * Keeps a single map from each key to its registered component and to the listeners waiting for
 * that key, so that either side may come first. Components enter and leave the map in their
 * creation and destruction callbacks, and each change is passed on to the listeners of the key. An
 * observer is such a listener: it deactivates the referenced object on arrival and activates it
 * again when the observer itself is destroyed.
 */
#include "engine/scenes/wiring/ReferenceResolver.h"

#include "host/base/Guarded.h"
#include "host/objects/SceneObject.h"

#include <ranges>
#include <unordered_map>
#include <vector>

namespace Fennic::Reference {

// ---- The registry ----

namespace ReferenceResolver {

namespace {

struct Listeners {
    Host::Ref<Host::Object> owner;
    Listener onAdd;
    Listener onRemove;
};

/// The entry of one key. It may have listeners without a component.
struct Holder {
    Host::Ref<ReferencedComponent> component;
    std::vector<Listeners> listeners;
};

std::unordered_map<std::string, Holder> s_ComponentCache;

/// Takes copies, because a listener may change the entry.
void Notify(std::vector<Listeners> all, Listener Listeners::* kind, Host::Ref<ReferencedComponent> component) {
    for (const Listeners& each : all) {
        if (each.owner && each.*kind) {
            Host::Guarded([&] { (each.*kind)(component); });
        }
    }
}

}  // namespace

Host::Ref<ReferencedComponent> Find(const std::string& key) {
    const auto entry = s_ComponentCache.find(key);
    return entry != s_ComponentCache.end() ? entry->second.component : nullptr;
}

void Register(const Host::Ref<ReferencedComponent>& component) {
    if (!component->Key().empty()) {
        Holder& holder = s_ComponentCache[component->Key()];
        // Stored before the notification, so that a listener that calls `Find` already gets the
        // new component.
        holder.component = component;
        Notify(holder.listeners, &Listeners::onAdd, component);
    }
}

void Unregister(const Host::Ref<ReferencedComponent>& component) {
    const std::string key = component->Key();
    // A replaced component no longer owns the entry, and one with an empty key never had an entry;
    // neither may notify or erase anything.
    if (Find(key) != component) {
        return;
    }
    Notify(s_ComponentCache[key].listeners, &Listeners::onRemove, component);
    // Looked up again, because a remove listener may have registered a successor, whose entry must
    // survive.
    if (Find(key) == component) {
        s_ComponentCache.erase(key);
    }
}

void AddListener(const std::string& key, const Host::Ref<Host::Object>& owner, Listener onAdd, Listener onRemove) {
    if (key.empty()) {
        return;
    }
    Holder& holder = s_ComponentCache[key];
    std::erase_if(holder.listeners, [](const Listeners& each) { return !each.owner; });
    holder.listeners.push_back({owner, std::move(onAdd), std::move(onRemove)});
    if (holder.component) {
        // Only the new listener is called, since the earlier ones have already heard of this
        // component.
        Notify({holder.listeners.back()}, &Listeners::onAdd, holder.component);
    }
}

void RemoveListener(const std::string& key, const Host::Ref<Host::Object>& owner) {
    const auto entry = s_ComponentCache.find(key);
    if (entry == s_ComponentCache.end()) {
        return;
    }
    auto& listeners = entry->second.listeners;
    // Searches from the back. For the owners A, B, A, removing A finds the last one; `base()`
    // points one past it, hence `std::prev`.
    const auto latest = std::ranges::find(listeners.rbegin(), listeners.rend(), owner, &Listeners::owner);
    if (latest != listeners.rend()) {
        listeners.erase(std::prev(latest.base()));
    }
}

}  // namespace ReferenceResolver

// ---- The two components ----

void ReferencedComponent::OnCreated() {
    ReferenceResolver::Register(this);
    // Comes after `Register`, so the object ends up inactive even if an add listener has activated
    // it.
    if (m_DisableOnAwake) {
        Self()->SetActive(false);
    }
}

void ReferencedComponent::OnDestroyed() {
    ReferenceResolver::Unregister(this);
}

void ReferencedComponentObserver::OnCreated() {
    ReferenceResolver::AddListener(m_Key, this, [this](const auto& referenced) { Switch(referenced, false); });
}

void ReferencedComponentObserver::OnDestroyed() {
    // The listener captures `this`, so it must be gone before the observer is.
    ReferenceResolver::RemoveListener(m_Key, this);
    Switch(ReferenceResolver::Find(m_Key), true);
}

void ReferencedComponentObserver::Switch(const Host::Ref<ReferencedComponent>& referenced, bool isActive) const {
    if (referenced && m_Operation == Operations::DisableReferencedComponentObject) {
        referenced->Self()->SetActive(isActive);
    }
}

}  // namespace Fennic::Reference
