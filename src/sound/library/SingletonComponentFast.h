// The base of components that exist only once. The instance must be created explicitly, never on demand:
//
//     class SoundManager : public SingletonComponentFast<SoundManager> { ... };
//
//     if (SoundManager::HasInstance()) { SoundManager::Instance()->... }
//
// A second instance destroys itself, but not its scene object.
#pragma once

#include "foundation/core/SingletonComponent.h"
#include "host/base/Log.h"
#include "host/base/TypeText.h"

namespace FNSound {

template <class T>
class SingletonComponentFast : public Host::Component {
    HOST_TYPE(SingletonComponentFast, Host::Component)

public:
    static bool HasInstance() { return static_cast<bool>(s_instance); }

    /// Returns the instance. If none was created yet, looks for one on active objects tagged "GameController". If there
    /// is none, logs a warning and returns empty.
    static Host::Ref<T> Instance();

protected:
    SingletonComponentFast() = default;

    void OnCreated() override { CheckInstance(); }

    /// Returns whether this is the only instance. If not, destroys it at the end of the frame.
    bool CheckInstance();

private:
    static inline Host::Ref<T> s_instance;
};

// ------------------------------------------------------------------------------------------------------------------

template <class T>
Host::Ref<T> SingletonComponentFast<T>::Instance() {
    if (!s_instance) {
        s_instance = Fennic::FindSingleton<T>();
    }
    if (!s_instance) {
        Host::Log::Warning(Host::ShortTypeText(typeid(T)) + " is not found");
    }
    return s_instance;
}

template <class T>
bool SingletonComponentFast<T>::CheckInstance() {
    if (!s_instance) {
        s_instance = static_cast<T*>(this);
    }
    if (s_instance != this) {
        Host::Destroy(this);
        return false;
    }
    return true;
}

}  // namespace FNSound
