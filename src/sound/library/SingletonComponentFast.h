// The base of a component of which there is one, made by somebody else. It is never made on demand:
//
//     class SoundManager : public SingletonComponentFast<SoundManager> { ... };
//
//     if (SoundManager::HasInstance()) { SoundManager::Instance()->... }
//
// A second one removes itself and leaves its scene object alone.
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

    /// Looks for one in active objects tagged "GameController" when none was created yet. Empty, with a warning, when
    /// there is none.
    static Host::Ref<T> Instance();

protected:
    SingletonComponentFast() = default;

    void OnCreated() override { CheckInstance(); }

    /// Is this the one? Otherwise it goes at the frame's end.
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
