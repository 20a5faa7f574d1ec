// Binds what the container of a scene, or of the project, gives to other classes:
//
//     class MenuInstaller : public Host::InstallerComponent {
//         HOST_TYPE(MenuInstaller, Host::InstallerComponent, HOST_FIELD(m_helpMenu))
//         void InstallBindings() override {
//             Bind<HelpSubMenu>().ToInstance(m_helpMenu);
//             Bind<Host::EntryPoint, Host::Disposable>().To<HelpMenuPresenter>();
//         }
//         Host::Ref<HelpSubMenu> m_helpMenu;
//     };
//
// An installer on any object of a scene serves the whole scene. Classes ask for what is bound in their `HOST_TYPE`:
//
//     HOST_INJECT(m_helpMenu)                         // a Host::Ref<HelpSubMenu>, filled before the created hook
//
// An `InstallerAsset` belongs to no object: a scene names its address, as in "$installers": ["Platform/RigInstaller"].
// Like all classes that content names, installers of both kinds have to be registered with the types of their module.
#pragma once

#include "host/injection/Binder.h"
#include "host/injection/EntryPoint.h"
#include "host/streams/Messages.h"

namespace Host {

class TypeRegistry;

class Installer {
public:
    virtual ~Installer() = default;

    void Install(Container& container) {
        m_container = &container;
        InstallBindings();
    }

protected:
    virtual void InstallBindings() = 0;

    /// The container that is being set up.
    Container& Services() const { return *m_container; }

    template <class... Contracts>
    Binder<Contracts...> Bind() const {
        return m_container->Bind<Contracts...>();
    }

    /// Binds `MessagePublisher<T>` and `MessageSubscriber<T>` to a new message channel.
    template <class T>
    void BindMessages() const {
        Bind<MessagePublisher<T>, MessageSubscriber<T>>().template To<MessageChannel<T>>();
    }

private:
    Container* m_container = nullptr;
};

class InstallerComponent : public Component, public Installer {
    HOST_TYPE(InstallerComponent, Component)
};

class InstallerAsset : public Object, public Installer {
    HOST_TYPE(InstallerAsset, Object)
};

void RegisterInjectionTypes(TypeRegistry& types);

}  // namespace Host
