// Services that are told when their container begins and ends. They are bound as these roles:
//
//     Bind<EntryPoint, Disposable>().To<HelpMenuPresenter>();
#pragma once

namespace Host {

class EntryPoint {
public:
    virtual ~EntryPoint() = default;

    /// In a scene: after the enabled hooks of its objects and before their first started one.
    virtual void Initialize() = 0;
};

class Disposable {
public:
    virtual ~Disposable() = default;

    /// Before the objects of the scene go.
    virtual void Dispose() = 0;
};

}  // namespace Host
