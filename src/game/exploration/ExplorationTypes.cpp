/*
 * Hands the exploration classes to the type registry, grouped by feature, so that content can
 * refer to them. Psychometry keeps its own list, which is called last with the same registry. A
 * component or asset that is added to one of the other groups has to be entered here as well.
 */
#include "game/exploration/ExplorationTypes.h"

#include "game/exploration/dive/MemoryDiveEffect.h"
#include "game/exploration/dive/MemoryDiveManagerImplement.h"
#include "game/exploration/dive/MemoryDiveTransitionAnimEventReciver.h"
#include "game/exploration/dream/ExtendedDreamArea.h"
#include "game/exploration/dream/ExtendedDreamSystem.h"
#include "game/exploration/dream/ExtendedDreamTable.h"
#include "game/exploration/psychometry/PsychometryTypes.h"
#include "game/exploration/tables/GameDataTables.h"
#include "game/exploration/tables/LocalVariableSetter.h"
#include "game/exploration/visor/AreaNameDisplayer.h"
#include "game/exploration/visor/NextAreaDisplayer.h"
#include "game/exploration/visor/NotificationDisplayer.h"
#include "game/exploration/visor/PinDeviceDisplayer.h"
#include "game/memory_room/travel/IMemoryRoomTransitioner.h"
#include "host/animation/states/StateAnimator.h"
#include "host/interaction/HandController.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/PanelImage.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/services/TextBinder.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane {

void RegisterExplorationTypes(Host::TypeRegistry& types) {
    using namespace Visor;
    // The concrete manager is listed, not its base `MemoryDiveManager`, which has pure virtual
    // functions and so cannot be created.
    types.Add<MemoryDive::MemoryDiveManagerImplement, MemoryDive::MemoryDiveEffect,
              InteractableObject::MemoryDiveTransitionAnimEventReciver>();
    // These names are found through the `using namespace Visor` above, while the dive's classes
    // need their own namespaces spelled out.
    types.Add<ExtendedDreamSystem, ExtendedDreamTable, ExtendedDreamArea>();
    types.Add<PinDeviceDisplayer, AreaNameDisplayer, AreaNameChanger>();
    types.Add<NotificationDisplayer, NotificationDisplayerDefaultParamSetter>();
    types.Add<NextAreaDisplayer::NextAreaDisplayer, NextAreaDisplayer::NextAreaDisplayerSkin>();
    types.Add<Judge::DataJudgeSequence, Judge::Subject, FileSwitches, PsychometryItems, TextNameData>();
    types.Add<States::LocalVariableSetter>();
    RegisterPsychometryTypes(types);
}

}  // namespace Fennic::Solvane
