// The probe log: the window of the info menu that shows what the player knows of the case, as diagrams of subjects.
// Begin with window/ProbeLogWindow.h. diagram/ lays the subjects out, popup/ shows a single one, and facts/ has the
// facts that the player combines into them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// Registers the components and assets of the probe log, so that content can use them.
void RegisterProbeLogTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
