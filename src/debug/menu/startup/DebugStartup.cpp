/*
 * Performs three one-time steps of a developer's run: hanging an object below the VR rig,
 * destroying the spawner's object, and releasing the menus once the engine is ready.
 */
#include "debug/menu/startup/DebugStartup.h"

#include "engine/core/hub/VelinManager.h"
#include "game/menus/MenuStopper.h"
#include "host/content/Scenes.h"
#include "host/frame/Waits.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "platform/VRPlatformManager.h"

namespace Fennic {

void Platform::DebugAttacher::OnStarted() {
    if (const auto& rig = VRPlatformManager::Instance()) {
        Place()->SetParent(rig->MyTransform(), false);
    }
}

void Platform::DebugSpawner::OnCreated() {
    Host::Destroy(Self());
}

Host::Task<> Solvane::InitMenuStopperDebug::OpenGateAsync() {
    co_await Host::WaitUntil(Velin::VelinManager::IsExistAndInitialized, Lifetime());
    for (const auto& root : Host::Scenes::Find("Permanent").Roots()) {
        if (const auto gate = root->Get<MenuStopper>()) {
            gate->SetInitializedPreTitle();
            // Later roots are not visited; if none holds a MenuStopper, the loop runs out and
            // nothing happens.
            co_return;
        }
    }
}

}  // namespace Fennic
