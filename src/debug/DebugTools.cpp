/*
 * Copies the debug tools into the running game, but only once `VelinManager` exists, because its
 * `Place()` is where the copy goes.
 */
#include "debug/DebugTools.h"

#include "engine/core/hub/VelinManager.h"
#include "host/content/Assets.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane {

Host::Task<> OpenDebugToolsAsync() {
    using Velin::VelinManager;
    co_await Host::WaitUntil(VelinManager::HasInstance);
    co_await Host::Assets::CloneAsync("Debug/Tools", VelinManager::Instance()->Place())
        .Async();  // they stay to the end
}

}  // namespace Fennic::Solvane
