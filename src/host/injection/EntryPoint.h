// Services that are told when their container begins and ends. Bind them to these contracts:
//
//     Bind<EntryPoint, Disposable>().To<HelpMenuPresenter>();
#pragma once

namespace Host {

class EntryPoint {
public:
    virtual ~EntryPoint() = default;

    /// In a scene, called after the enabled hooks of its objects and before their first started hook.
    virtual void Initialize() = 0;
};

class Disposable {
public:
    virtual ~Disposable() = default;

    /// Called before the objects of the scene are destroyed.
    virtual void Dispose() = 0;
};

}  // namespace Host
