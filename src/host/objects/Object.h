// Everything that can be destroyed while others still hold it: scene objects, components, data assets.
//
// Others hold it by `Ref<T>`, which reads empty once the object is destroyed. Never keep a raw pointer beyond the call
// that got it. The *memory* stays until the last `Pin` is gone, so a running hook or task can finish its line.
#pragma once

#include "host/frame/Cancellation.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace Host {

class Object;

/// The state that all references to one object share.
struct Life {
    const void* key = nullptr;  // unique among all objects and records that exist at the same time
    Object* object = nullptr;   // null for a plain shared record
    bool isOver = false;
};

class Object : public std::enable_shared_from_this<Object> {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    /// A number that no other object of this program run ever has, counted from 1.
    std::uint32_t InstanceId() const { return m_instanceId; }

    virtual const std::string& ObjectName() const { return m_objectName; }
    virtual void SetObjectName(std::string name) { m_objectName = std::move(name); }

    /// Fires when the object is destroyed: after its destroyed hooks, before its references read empty.
    CancellationToken Lifetime() const { return m_lifetime.Token(); }

    /// The number of references to this object.
    long References() const { return m_life.use_count() - 1; }

    /// Calls `callback` when the object is destroyed. Callbacks run, and owned subscriptions end, in the order in which
    /// they were added.
    void WhenDestroyed(std::move_only_function<void()> callback);

protected:
    Object();

    /// Destruction takes two steps, so that a whole subtree can end before any reference to it reads empty.
    void EndLifetime();
    void EmptyRefs() { m_life->isOver = true; }

private:
    friend class Destruction;
    template <class T>
    friend class Ref;

    std::shared_ptr<Life> m_life;
    CancellationSource m_lifetime;
    std::string m_objectName;
    std::uint32_t m_instanceId;
};

/// Keeps the memory of an object, but does not keep it from being destroyed. Empty while the object is being
/// constructed.
using Pin = std::shared_ptr<const Object>;

inline Pin PinOf(const Object& object) {
    return object.weak_from_this().lock();
}

}  // namespace Host
