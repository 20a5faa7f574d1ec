// The base of components of which there is one, whether a scene holds it or somebody is the first to ask for it:
//
//     class VideoSceneManager : public Fennic::SingletonComponent<VideoSceneManager> {
//         HOST_TYPE(VideoSceneManager, SingletonComponent, HOST_FIELD(m_clips))
//     protected:
//         void OnAwakeSingleton() override { ... }    // in place of OnCreated
//     };
//     VideoSceneManager::Instance()->Play("Opening");
//
// A second one takes its whole scene object with it.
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

/// The first in an active object with that tag, also one whose created hook has not run yet.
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

    /// The one that was created; else the first in an active object tagged "GameController"; else a new one in an
    /// object of its own. Empty only when there is none and the program is closing.
    static Host::Ref<T> Instance();

    /// There is no instance from here on. The scene object goes at the frame's end, without `OnShutdownSingleton`.
    virtual void Dispose();

protected:
    SingletonComponent() = default;

    /// When it becomes the instance at its creation. Not for one that somebody asked for before that.
    virtual void OnAwakeSingleton() {}

    /// When it is destroyed as the instance.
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
