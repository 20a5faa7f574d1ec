#include "game/investigation/probe_log/ProbeLogTypes.h"

#include "game/investigation/probe_log/ProbeLogReleaseNotifier.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Solvane {

void RegisterProbeLogTypes(Host::TypeRegistry& types) {
    types.Add<ProbeLog::ReleaseNotifier::ProbeLogReleaseNotifier>();
}

}  // namespace Fennic::Solvane
