// Small components that prepare a run for a developer. Each acts once, when it appears.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"

namespace Fennic::Platform {

/// Moves its object below the player's rig when it starts, so that it goes with him and outlives scenes. The object
/// keeps its local pose. Without a rig it stays where it is.
class DebugAttacher final : public Host::Component {
    HOST_TYPE(DebugAttacher, Host::Component)

protected:
    void OnStarted() override;
};

/// Destroys its own object, and never copies its template.
class DebugSpawner final : public Host::Component {
    HOST_TYPE(DebugSpawner, Host::Component, HOST_FIELD(m_debugPrefab))

protected:
    void OnCreated() override;

private:
    Host::Ref<Host::SceneObject> m_debugPrefab;
};

}  // namespace Fennic::Platform

namespace Fennic::Solvane::DebugMenu {

class SolvaneDebugMenuFactory;

/// Receives the factory of the debug menu, and does nothing with it.
class SolvaneDebugMenuGenerator final : public Host::Component {
    HOST_TYPE(SolvaneDebugMenuGenerator, Host::Component, HOST_INJECT(m_debugMenuFactory))

    Host::Ref<SolvaneDebugMenuFactory> m_debugMenuFactory;
};

}  // namespace Fennic::Solvane::DebugMenu

namespace Fennic::Solvane {

/// Lets the menus open in a run that has not passed the pre-title scene. Once the engine is ready, it tells the first
/// `MenuStopper` among the roots of the scene "Permanent" that the start-up is over.
class InitMenuStopperDebug final : public Host::Component {
    HOST_TYPE(InitMenuStopperDebug, Host::Component)

protected:
    void OnStarted() override { OpenGateAsync().Forget(); }

private:
    Host::Task<> OpenGateAsync();
};

}  // namespace Fennic::Solvane
