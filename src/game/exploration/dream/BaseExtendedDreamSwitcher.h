// How a scenario command reaches the extended dream, whether or not the game has one:
//
//     co_await BaseExtendedDreamSwitcher::Instance().TryExtendedDreamAsync(token);
//
// `ExtendedDreamSystem` constructs a switcher of its own, which thereby becomes the instance.
#pragma once

#include "foundation/core/Singleton.h"
#include "host/frame/Task.h"

namespace Fennic::Solvane::Visor::Base {

class BaseExtendedDreamSwitcher : public Singleton<BaseExtendedDreamSwitcher> {
public:
    /// Swaps the current area for its dream twin, or back. The base completes at once and does nothing.
    virtual Host::Task<> TryExtendedDreamAsync(Host::CancellationToken /*token*/) { return {}; }
};

}  // namespace Fennic::Solvane::Visor::Base
