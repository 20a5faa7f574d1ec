// Base class for scene components that belong to the engine, such as its menus. The engine initializes them while it
// starts, and waits until they are ready.
//
//     class MainMenuController : public BaseVelinBehaviour {
//         HOST_TYPE(MainMenuController, BaseVelinBehaviour, HOST_FIELD(m_pages))
//     protected:
//         Host::Task<> InitializeAsync() override { ... }
//         Host::Task<> DisposeAsync() override { ... }
//
// A component that is created after the engine has started is initialized at once.
#pragma once

#include "foundation/core/UpdateableComponent.h"
#include "host/frame/Task.h"

namespace Fennic::Velin {

class BaseVelinBehaviour : public UpdateableComponent {
    HOST_TYPE(BaseVelinBehaviour, UpdateableComponent)

public:
    Host::Transform* MyTransform() const { return Place(); }

    /// Whether `DisposeAsync` has finished without a failure.
    bool IsDisposed() const { return m_disposed; }

    /// Emits once in each frame while the engine runs.
    Host::Observable<Host::Unit> VelinUpdateAsObservable() const;

    Host::Task<> InitializeStarterAsync();

    /// Runs `DisposeAsync`. Never fails: a failure is logged, and `IsDisposed` stays false.
    Host::Task<> DisposeStarterAsync();

    /// Waits until the player exists, then attaches this object to the transform that follows the player's view.
    Host::Task<> ParentizeToPlayerAsync();

protected:
    void OnCreated() override;

    /// Called when the whole engine is ready.
    virtual void OnBehaviorInitialized() {}

    virtual Host::Task<> InitializeAsync() = 0;
    virtual Host::Task<> DisposeAsync() = 0;

private:
    Host::Task<> FollowEngineAsync();

    bool m_disposed = false;
};

}  // namespace Fennic::Velin
