#include "engine/commands/screen/CommandSuppressPauseOnFade.h"

#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"

#include <optional>

namespace Fennic::Velin {
namespace {

/// The lifetime of the game in which the pause is suppressed. Empty otherwise.
std::optional<Host::CancellationToken> s_suppressedIn;

}  // namespace

bool CommandSuppressPauseOnFade::Suppressed() {
    return s_suppressedIn && !s_suppressedIn->IsCancelled();
}

Host::Task<> CommandSuppressPauseOnFade::PlayAsync(SequenceProcessor& /*processor*/,
                                                   Host::CancellationToken /*token*/) {
    s_suppressedIn.reset();
    if (IsSuppressed) {
        s_suppressedIn = VelinManager::Events()->GameLifetime();
    }
    return {};
}

}  // namespace Fennic::Velin
