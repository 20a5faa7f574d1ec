/*
 * Copies the list's template to the spawner's place and hands the row's data to the assigner on
 * the copy. Any exception on the way ends in the log, so it does not leave `Spawn`.
 */
#include "game/stealth_npc/npc/NPCSpawner.h"

#include "game/stealth_npc/npc/NPCDataAssigner.h"
#include "game/stealth_npc/npc/NPCList.h"
#include "host/base/Errors.h"
#include "host/base/Log.h"
#include "host/objects/Clone.h"

#include <fmt/format.h>

namespace Fennic::Solvane::NPC {

void NPCSpawner::Spawn() {
    if (!List || !List->Instantiatable) {
        return;
    }
    try {
        // A template without an assigner is still placed, but gets no data.
        if (const auto assigner = Host::Clone(List->Prefab, Place())->Get<NPCDataAssigner>()) {
            assigner->Assign(ID, List->FindData(ID));
        }
    } catch (...) {
        Host::Log::Error(fmt::format("The NPC with ID {} of the list {} cannot be spawned. {}", ID, List->ObjectName(),
                                     Host::Describe(std::current_exception())),
                         this);
    }
}

}  // namespace Fennic::Solvane::NPC
