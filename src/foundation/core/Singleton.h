// The base of services of which there is one:
//
//     class TransitionManager : public Fennic::Singleton<TransitionManager> { ... };
//     TransitionManager::Instance().Begin();
//
// An abstract base can name itself; whoever constructs a class derived from it supplies the instance.
#pragma once

#include "host/base/Errors.h"

#include <memory>
#include <type_traits>
#include <typeinfo>

namespace Fennic {

/// A service that must be constructed once was constructed again.
class SingletonDuplicationException : public Host::Exception {
public:
    using Exception::Exception;
};

/// Fails because nobody has constructed the instance of a class that cannot be made on demand.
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

    /// The one constructed last. Made on demand, unless `T` is abstract: then an error when there is none.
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

    /// Whoever asks next gets another one. What was made on demand goes when its successor is there.
    virtual void Dispose() { s_instance = nullptr; }

protected:
    Singleton() { s_instance = this; }

private:
    static inline Singleton* s_instance = nullptr;
    static inline std::unique_ptr<Singleton> s_made;  // what `Instance` made
};

}  // namespace Fennic
