// The stealth section, in rooms: run/ frames a run and holds the player and the clock; senses/ sees, hears and shoots;
// ways/ walks; guards/ puts those together; stages/ adds drones, lures and music. Begin with run/StealthGameManager.h
// and guards/StealthEnemy.h.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterStealthTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
