// Names any object or shared record as the key of a reservation or lock, without keeping it alive:
//
//     fade.Reserve(Priority::Menu, this);             // void Reserve(int priority, Host::Identity owner)
//
// An identity never equals that of a later object at the same address, and stays the same after the object is
// destroyed.
#pragma once

#include "host/objects/Ref.h"

#include <memory>
#include <string>

namespace Host {

class Identity {
public:
    /// Creates an identity that names nobody.
    Identity() = default;
    Identity(std::nullptr_t) {}
    Identity(const Object* object) : Identity(Ref<const Object>(object)) {}
    Identity(const RefBase& ref);

    template <class T>
    Identity(const std::shared_ptr<T>& record) : Identity(Ref<T>(record)) {}

    bool IsEmpty() const { return !m_key; }
    const void* Key() const { return m_key; }

    /// The lifetime of the named host object. For a plain record, a token that never fires.
    CancellationToken Lifetime() const;

    /// Returns "Name (Class)" for a host object and the class alone for a record, or "null" for nobody and for what is
    /// gone.
    std::string ToText() const;

    friend bool operator==(const Identity& one, const Identity& other);

private:
    const void* m_key = nullptr;
    std::shared_ptr<const Life> m_life;  // of a host object
    std::weak_ptr<const void> m_record;  // or a plain record, whose address nobody else gets while this exists
    const std::type_info* m_recordType = nullptr;
};

}  // namespace Host

template <>
struct std::hash<Host::Identity> {
    std::size_t operator()(const Host::Identity& identity) const noexcept {
        return std::hash<const void*>()(identity.Key());
    }
};
