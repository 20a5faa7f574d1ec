// What the guards of a stealth run have noticed.
#include "app/playthrough/Words.h"
#include "game/stealth_npc/stealth/guards/StealthEnemy.h"
#include "host/base/Text.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane {
namespace {

Truths Guards(Arguments) {
    Truths levels;
    for (const auto& guard : Host::SceneObject::FindAll<Stealth::StealthEnemy>()) {
        levels.insert(Host::Format("{0} {1}", guard->ObjectName(), guard->CurrentAwareness()));
    }
    return levels;
}

}  // namespace

void AddStealthWords(Words& words) {
    words.AddFinding("guard", Guards);
}

}  // namespace Fennic::Solvane
