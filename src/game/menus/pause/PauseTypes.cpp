/*
 * Gathers pause types from several namespaces behind one function, so that its caller needs none
 * of the headers that define them.
 */
#include "game/menus/pause/PauseTypes.h"

#include "game/menus/pause/MetaQuestPauseSystem.h"
#include "game/menus/pause/PauseImplement.h"
#include "game/menus/pause/PauseInstallers.h"
#include "game/menus/pause/PauseOnFade.h"
#include "game/menus/pause/PauseReservation.h"
#include "game/menus/pause/PauseSystem.h"
#include "game/menus/pause/ThemeSongPauseSystem.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Solvane {

void RegisterPauseTypes(Host::TypeRegistry& types) {
    using Pause::Proxy::AutoDisposablePauseReservationProxy;
    types.Add<Pause::PauseSystem, Infrastructures::Pause::PauseInstaller>();
    types
        .Add<MetaQuest::Pause::MetaQuestPauseSystem, MetaQuest::Pause::Infrastructure::MetaQuestPauseSystemInstaller>();
    // Content need not place a `Token` itself: the proxy adds it to its commit object in
    // `OnCreated`.
    types.Add<AutoDisposablePauseReservationProxy, AutoDisposablePauseReservationProxy::Token>();
    types.Add<Pause::PauseOnFade, ThemeSong::ThemeSongPauseSystem>();
}

}  // namespace Fennic::Solvane
