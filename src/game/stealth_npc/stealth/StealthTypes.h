// The stealth section, in which the player sneaks past guards. run/ starts and ends a run, and has the player and the
// clock; senses/ has sight, noises and guns; ways/ finds paths and walks them; guards/ has the guards, who use all
// that; stages/ adds drones, lures and music. Begin with run/StealthGameManager.h and guards/StealthEnemy.h.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterStealthTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
