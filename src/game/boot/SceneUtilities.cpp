/*
 * Carries out the two scene helpers that act.
 */
#include "game/boot/SceneUtilities.h"

#include "host/base/Log.h"
#include "host/objects/Destruction.h"

namespace Fennic::Solvane {

void LogDiable::OnCreated() {
    Host::Log::SetEnabled(false);
}

void ObjectDestroyer::Process() {
    // The list is emptied first, so a repeated call finds no targets.
    for (const auto& target : std::exchange(m_targets, {})) {
        Host::Destroy(target);
    }
}

}  // namespace Fennic::Solvane
