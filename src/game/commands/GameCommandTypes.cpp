/*
 * Puts the sequence commands of this folder into the type registry, one list for each group of
 * related classes. A class that is left out still compiles, so a new command needs both its header
 * above and an entry in a list.
 */
#include "game/commands/GameCommandTypes.h"

#include "game/commands/AchievementCommands.h"
#include "game/commands/ArchiveCommands.h"
#include "game/commands/ClueCommands.h"
#include "game/commands/ExplorationCommands.h"
#include "game/commands/GameFlowCommands.h"
#include "game/commands/InventoryCommands.h"
#include "game/commands/MemoryRoomCommands.h"
#include "game/commands/NoticeCommands.h"
#include "game/commands/ProbeLogCommands.h"
#include "game/commands/TrialCommands.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Solvane {

// The commands live in `Velin` but this function in `Solvane`, so it opens the other namespace,
// and does so inside the body to leave the rest of `Solvane` as it is.
void RegisterGameCommandTypes(Host::TypeRegistry& types) {
    using namespace Velin;
    types.Add<CommandHUDMessage, CommandSetDiagramItem, CommandSetSubjectItem, CommandSetSubjectInfoItem>();
    types.Add<CommandAchievementPrepare, CommandAchievementUnlock, CommandSpoilerMode, CommandThemeSongPauseSystem>();
    types.Add<CommandInventoryItemSetter>();
    types.Add<CommandProbeLogControl, CommandSetFactItem>();
    types.Add<CommandDezuzadDirector, CommandForceLoadAfterThemeSong>();
    types.Add<CommandArchiveReleaseConditionSetRead, CommandArchiveStateForceChange, CommandArchiveTutorial>();
    types.Add<CommandMemoryDiveStart, CommandMemoryDiveEffect, CommandMemoryDiveEffectSuppress,
              CommandChangeExtendedDream>();
    types
        .Add<CommandFactTable, CommandChangeTrialParameter, CommandUpdateTrialParamInReplay, CommandTrialTopicSetter>();
}

}  // namespace Fennic::Solvane
