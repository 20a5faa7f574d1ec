/*
 * Tells the container how to make the pause services.
 */
#include "game/menus/pause/PauseInstallers.h"

#include "game/menus/pause/MetaQuestPauseSystem.h"
#include "game/menus/pause/PauseImplement.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/interaction/InteractionManager.h"

namespace Fennic::Solvane {

void Infrastructures::Pause::PauseInstaller::InstallBindings() {
    using namespace Solvane::Pause;
    // One binding for three contracts, so that requests to pause, questions about it and published
    // changes all meet in the same PauseSystem.
    Bind<IPauseActivatable, IPauseValidator, Host::MessageSubscriber<PauseData>>().OnNewObject<PauseSystem>();
    Bind<PauseImplement>().To<PauseImplement>();
}

void MetaQuest::Pause::Infrastructure::MetaQuestPauseSystemInstaller::InstallBindings() {
    Bind<MetaQuestPauseSystem>().OnNewObject<MetaQuestPauseSystem>();
}

}  // namespace Fennic::Solvane
