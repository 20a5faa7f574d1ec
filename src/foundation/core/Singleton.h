// Base class for services with a single instance:
//
//     class TransitionManager : public Fennic::Singleton<TransitionManager> { ... };
//     TransitionManager::Instance().Begin();
//
// An abstract class can also derive from it. Then the instance is the object of a concrete class that was constructed
// last.
#pragma once

#include "host/base/Errors.h"

#include <memory>
#include <type_traits>
#include <typeinfo>

namespace Fennic {

/// Thrown when a service that must be constructed only once is constructed again.
class SingletonDuplicationException : public Host::Exception {
public:
    using Exception::Exception;
};

/// Throws the exception for an abstract class that has no instance yet.
[[noreturn]] void ThrowMissingSingleton(const std::type_info& type);

template <class T>
class Singleton {
public:
    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;
    virtual ~Singleton() {
        if (s_instance == this) {
            s_instance = nullptr;
        }
    }

    static bool HasInstance() { return s_instance != nullptr; }

    /// Returns the instance that was constructed last. If there is none, this creates it, or throws if `T` is abstract.
    static T& Instance() {
        if (!s_instance) {
            if constexpr (std::is_abstract_v<T>) {
                ThrowMissingSingleton(typeid(T));
            } else {
                s_made = std::make_unique<T>();
            }
        }
        return static_cast<T&>(*s_instance);
    }

    static T& ForceSingletonInitialize() { return Instance(); }

    /// Gives up this instance, so that the next call of `Instance` creates another one. An instance that was created on
    /// demand is destroyed once its successor exists.
    virtual void Dispose() { s_instance = nullptr; }

protected:
    Singleton() { s_instance = this; }

private:
    static inline Singleton* s_instance = nullptr;
    static inline std::unique_ptr<Singleton> s_made;  // what `Instance` made
};

}  // namespace Fennic
