#include "engine/commands/screen/CommandSuppressPauseOnFade.h"

#include "engine/core/hub/VelinManager.h"

namespace Fennic::Velin {
namespace {

/// The hub under which the pause is suppressed, so that the suppression ends with it. Empty otherwise.
Host::Ref<VelinManager> s_suppressedIn;

}  // namespace

bool CommandSuppressPauseOnFade::Suppressed() {
    return static_cast<bool>(s_suppressedIn);
}

Host::Task<> CommandSuppressPauseOnFade::PlayAsync(SequenceProcessor& /*processor*/,
                                                   Host::CancellationToken /*token*/) {
    s_suppressedIn = IsSuppressed ? VelinManager::Instance() : nullptr;
    return {};
}

}  // namespace Fennic::Velin
