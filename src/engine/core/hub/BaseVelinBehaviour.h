// The base of components of scenes that belong to the engine, such as its menus: they prepare themselves while it
// starts, and it waits for them.
//
//     class MainMenuController : public BaseVelinBehaviour {
//         HOST_TYPE(MainMenuController, BaseVelinBehaviour, HOST_FIELD(m_pages))
//     protected:
//         Host::Task<> InitializeAsync() override { ... }
//         Host::Task<> DisposeAsync() override { ... }
//
// One that comes later prepares itself at once.
#pragma once

#include "foundation/core/UpdateableComponent.h"
#include "host/frame/Task.h"

namespace Fennic::Velin {

class BaseVelinBehaviour : public UpdateableComponent {
    HOST_TYPE(BaseVelinBehaviour, UpdateableComponent)

public:
    Host::Transform* MyTransform() const { return Place(); }

    /// Has it done what it does when the engine is disposed of?
    bool IsDisposed() const { return m_disposed; }

    /// One item in each frame, for as long as the engine runs.
    Host::Observable<Host::Unit> VelinUpdateAsObservable() const;

    Host::Task<> InitializeStarterAsync();

    /// Never fails: a failure is logged, and then the component does not count as disposed.
    Host::Task<> DisposeStarterAsync();

    /// Waits for the player, and follows his view from then on.
    Host::Task<> ParentizeToPlayerAsync();

protected:
    void OnCreated() override;

    /// The whole engine is ready.
    virtual void OnBehaviorInitialized() {}

    virtual Host::Task<> InitializeAsync() = 0;
    virtual Host::Task<> DisposeAsync() = 0;

private:
    Host::Task<> FollowEngineAsync();

    bool m_disposed = false;
};

}  // namespace Fennic::Velin
