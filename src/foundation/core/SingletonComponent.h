// Base class for components with a single instance, which is placed in a scene or created when it is first needed:
//
//     class VideoSceneManager : public Fennic::SingletonComponent<VideoSceneManager> {
//         HOST_TYPE(VideoSceneManager, SingletonComponent, HOST_FIELD(m_clips))
//     protected:
//         void OnAwakeSingleton() override { ... }    // in place of OnCreated
//     };
//     VideoSceneManager::Instance()->Play("Opening");
//
// A second instance is destroyed, together with its whole scene object.
#pragma once

#include "foundation/core/Singleton.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/services/Application.h"

#include <string_view>

namespace Fennic {

/// "Singleton [Fennic.VideoSceneManager]"
std::string NameOfSingletonObject(const std::type_info& type);

/// The tag of scene objects in which instances are looked for.
inline constexpr std::string_view SingletonTag = "GameController";

/// Returns the first `T` in an active object with this tag, even if its `OnCreated` has not run yet.
template <class T>
Host::Ref<T> FindSingleton() {
    for (const Host::Ref<T>& each : Host::SceneObject::FindAll<T>()) {
        if (each->Self()->Tag() == SingletonTag) {
            return each;
        }
    }
    return {};
}

template <class T>
class SingletonComponent : public Host::Component {
    HOST_TYPE(SingletonComponent, Host::Component)

public:
    static bool HasInstance() { return static_cast<bool>(s_instance); }

    /// Returns the current instance; else the first one in an active object tagged "GameController"; else a new one in
    /// an object of its own. Empty only if there is none and the program is closing.
    static Host::Ref<T> Instance();

    /// Gives up the instance, and destroys its scene object at the end of the frame. `OnShutdownSingleton` is not
    /// called.
    virtual void Dispose();

protected:
    SingletonComponent() = default;

    /// Called when the component becomes the instance at its creation. Not called if `Instance` has found it before
    /// that.
    virtual void OnAwakeSingleton() {}

    /// Called when the component is destroyed while it is the instance.
    virtual void OnShutdownSingleton() {}

    void OnCreated() final;
    void OnDestroyed() final;

private:
    static Host::Ref<T> Make();

    static inline Host::Ref<T> s_instance;
};

// ------------------------------------------------------------------------------------------------------------------

template <class T>
Host::Ref<T> SingletonComponent<T>::Instance() {
    if (!s_instance) {
        s_instance = FindSingleton<T>();
    }
    if (!s_instance && Host::Application::IsRunning()) {
        s_instance = Make();
    }
    return s_instance;
}

template <class T>
Host::Ref<T> SingletonComponent<T>::Make() {
    if constexpr (std::is_abstract_v<T>) {
        ThrowMissingSingleton(typeid(T));
    } else {
        const auto object = Host::SceneObject::Create(NameOfSingletonObject(typeid(T)));
        const Host::Ref<T> made = object->Add<T>();
        object->SetTag(std::string(SingletonTag));
        return made;
    }
}

template <class T>
void SingletonComponent<T>::Dispose() {
    s_instance = nullptr;
    Host::Destroy(Self());
}

template <class T>
void SingletonComponent<T>::OnCreated() {
    if (!s_instance) {
        s_instance = static_cast<T*>(this);
        OnAwakeSingleton();
    } else if (s_instance != this) {
        Host::DestroyNow(Self());
    }
}

template <class T>
void SingletonComponent<T>::OnDestroyed() {
    if (s_instance == this) {
        s_instance = nullptr;
        OnShutdownSingleton();
    }
}

}  // namespace Fennic
