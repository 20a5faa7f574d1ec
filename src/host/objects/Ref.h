// A checked handle to an object that others may destroy at any time:
//
//     Host::Ref<Lamp> m_lamp;
//     if (m_lamp) { m_lamp->Light(); }                // following an empty one throws EmptyReferenceException
//
// A `Ref` can refer to a class or an interface. It is compared and hashed by the object behind it, even after that
// object is destroyed. It never keeps a host object alive. Made from a `shared_ptr`, it is one more owner of that
// record.
//
// Refs can be copied and dropped on any thread. Only the main thread may use the object behind them.
#pragma once

#include "host/objects/Object.h"

#include <concepts>
#include <functional>
#include <memory>
#include <typeinfo>

namespace Host {

/// The life of a plain shared record, which goes on for as long as somebody holds it.
struct RecordLife : Life {
    std::shared_ptr<const void> record;
    const std::type_info* type = nullptr;
};

/// The part of a `Ref` that does not depend on its type: which object it names.
class RefBase {
public:
    /// The key that all references to one object have, whatever their type. Null if the reference never named an
    /// object.
    const void* Key() const { return m_life ? m_life->key : nullptr; }

    /// The host object. Null if it is destroyed, or if the reference names a plain record.
    Object* HostObject() const { return IsLiving() ? m_life->object : nullptr; }

    /// The plain record. Null if the reference names a host object or nothing.
    const RecordLife* Record() const {
        return m_life && !m_life->object ? static_cast<const RecordLife*>(m_life.get()) : nullptr;
    }

    /// Whether both name the same object, even after it is destroyed.
    friend bool operator==(const RefBase& one, const RefBase& other) { return one.Key() == other.Key(); }

protected:
    friend class Identity;

    RefBase() = default;
    explicit RefBase(std::shared_ptr<const Life> life) : m_life(std::move(life)) {}

    bool IsLiving() const { return m_life && !m_life->isOver; }

    static std::shared_ptr<const Life> LifeOf(const void* key, std::shared_ptr<const void> record,
                                              const std::type_info& type);

    /// Returns the life of the host object behind an interface pointer. Throws if there is none.
    static std::shared_ptr<const Life> LifeOf(const Object* object, const std::type_info& type);

    [[noreturn]] static void ThrowEmpty(const std::type_info& type);

    std::shared_ptr<const Life> m_life;
};

template <class T>
class Ref : public RefBase {
public:
    using Target = T;

    Ref() = default;
    Ref(std::nullptr_t) {}

    /// Refers to a host object, even if only one of its interfaces is known here.
    Ref(T* object) : m_target(object) {
        if (!object) {
            return;
        }
        if constexpr (std::derived_from<T, Object>) {
            m_life = object->m_life;
        } else {
            m_life = LifeOf(dynamic_cast<const Object*>(object), typeid(T));
        }
    }

    /// `part` is `object` itself, already cast to `T`. This saves the search for the object behind an interface.
    Ref(const Object& object, T* part) : RefBase(object.m_life), m_target(part) {}

    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other) : RefBase(other), m_target(other.m_target) {}

    /// Refers to a plain shared record and becomes one of its owners.
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const std::shared_ptr<U>& record) : m_target(record.get()) {
        if (!record) {
            return;
        }
        if constexpr (std::derived_from<U, Object>) {
            m_life = record->m_life;
        } else if constexpr (std::is_polymorphic_v<U>) {
            const auto* const object = dynamic_cast<const Object*>(record.get());
            m_life = object ? LifeOf(object, typeid(T))
                            : LifeOf(dynamic_cast<const void*>(record.get()), record, typeid(*record));
        } else {
            m_life = LifeOf(record.get(), record, typeid(U));
        }
    }

    /// Returns the object, or null if it is destroyed. Do not keep the pointer.
    T* Get() const { return IsLiving() ? m_target : nullptr; }
    explicit operator bool() const { return IsLiving(); }

    /// Whether the reference is empty. A destroyed object counts as none.
    friend bool operator==(const Ref& ref, std::nullptr_t) { return !ref.IsLiving(); }

    /// Whether the reference names this object. A null pointer equals an empty reference.
    template <std::derived_from<Object> U>
    friend bool operator==(const Ref& ref, U* object) {
        return object ? ref.m_life == object->m_life : !ref.IsLiving();
    }

    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!IsLiving()) {
            ThrowEmpty(typeid(T));
        }
        return *m_target;
    }

    /// Returns a reference to the same object as another type. It is empty if the object is not of that type.
    template <class U>
    Ref<U> As() const {
        Ref<U> result;
        if (IsLiving()) {
            if (U* const target = dynamic_cast<U*>(m_target)) {
                result.m_target = target;
                result.m_life = m_life;
            }
        }
        return result;
    }

private:
    template <class U>
    friend class Ref;

    T* m_target = nullptr;
};

}  // namespace Host

template <class T>
struct std::hash<Host::Ref<T>> {
    std::size_t operator()(const Host::Ref<T>& ref) const noexcept { return std::hash<const void*>()(ref.Key()); }
};
