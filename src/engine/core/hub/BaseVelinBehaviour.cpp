/*
 * Ties a scene component to the start and the end of the engine. On creation it waits for the hub,
 * then subscribes to the hub's events, which run the derived class's hooks. Initialization and
 * disposal each hold a busy level while they run, so code that waits for the engine to be idle
 * waits for them too.
 */
#include "engine/core/hub/BaseVelinBehaviour.h"

#include "engine/core/contracts/IEntityPlayer.h"
#include "engine/core/contracts/IVelinObjectController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "host/base/Log.h"
#include "host/frame/Waits.h"
#include "host/objects/Transform.h"

namespace Fennic::Velin {
namespace {

// Null as long as no object controller is registered or it has no player yet.
Host::Ref<IEntityPlayer> Player() {
    const auto& objects = Neighbours::Find<IVelinObjectController>();
    return objects ? objects->Player() : nullptr;
}

}  // namespace

void BaseVelinBehaviour::OnCreated() {
    FollowEngineAsync().Forget();
}

Host::Task<> BaseVelinBehaviour::FollowEngineAsync() {
    // The component may be created before the hub, whose streams are needed below.
    while (!VelinManager::HasInstance()) {
        co_await Host::NextFrame(Lifetime());
    }
    VelinManager::InitializeRequestedAsObservable()
        .Subscribe([this] {
            VelinManager::Busy()->ProcessBusyForget(InitializeStarterAsync(), BusyPriorityType::MinorRoutine, this);
        })
        .AddTo(this);
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { OnBehaviorInitialized(); }).AddTo(this);
    VelinManager::DisposeRequestedAsObservable()
        .Subscribe([this] {
            VelinManager::Busy()->ProcessBusyForget(DisposeStarterAsync(), BusyPriorityType::MinorRoutine, this);
        })
        .AddTo(this);
}

Host::Observable<Host::Unit> BaseVelinBehaviour::VelinUpdateAsObservable() const {
    return VelinManager::Instance()->VelinUpdateAsObservable();
}

// Unlike disposal, this passes a failure on to the caller.
Host::Task<> BaseVelinBehaviour::InitializeStarterAsync() {
    co_await InitializeAsync();
}

Host::Task<> BaseVelinBehaviour::DisposeStarterAsync() {
    // A component whose lifetime is over skips its hook, and `IsDisposed` stays false.
    if (Lifetime().IsCancelled()) {
        co_return;
    }
    try {
        co_await DisposeAsync();
        m_disposed = true;
    } catch (...) {
        Host::Log::Exception(std::current_exception(), this);
    }
}

Host::Task<> BaseVelinBehaviour::ParentizeToPlayerAsync() {
    while (!VelinManager::HasInstance() || !Player()) {
        co_await Host::NextFrame(Lifetime());
    }
    // Without a pivot the object keeps its present parent.
    if (const auto pivot = Player()->CameraPivotTransform()) {
        MyTransform()->SetParent(pivot, false);
    }
}

}  // namespace Fennic::Velin
