/*
 * Makes the types of the townspeople known to the host's type registry, all in one function.
 */
#include "game/stealth_npc/npc/NPCTypes.h"

#include "engine/scenes/placed/LoadPropComponents.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "game/devices/scene/gauges/TweenFillableIndicator.h"
#include "game/stealth_npc/npc/NPCDataAssigner.h"
#include "game/stealth_npc/npc/NPCFormChange.h"
#include "game/stealth_npc/npc/NPCList.h"
#include "game/stealth_npc/npc/NPCSpawner.h"
#include "game/stealth_npc/npc/NPCTalkPanelController.h"
#include "game/stealth_npc/npc/NPCTalkProcessor.h"
#include "host/interaction/Interactable.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/particles/Particles.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane {

void RegisterNPCTypes(Host::TypeRegistry& types) {
    using namespace NPC;
    // The types are grouped by role: first what changes form and talks, then the spawner and the
    // data assigners, and last the lists and tables. A type added to one of these groups needs its
    // header included above.
    types.Add<NPCFormChange, NPCTalkProcessor, NPCTalkPanelController, NPCTalkPanelSelecter, NPCTalkPanel>();
    types.Add<NPCSpawner, NPCDataAssigner, TalkNPCDataAssigner, DroneNPCDataAssigner>();
    types.Add<TalkNPCList, TalkNPCTable, DroneNPCList, DroneNPCTable, NPCPropLookupList>();
}

}  // namespace Fennic::Solvane
