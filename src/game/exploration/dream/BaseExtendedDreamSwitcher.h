// Lets scenario commands switch the extended dream on and off, whether or not the game has one:
//
//     co_await BaseExtendedDreamSwitcher::Instance().TryExtendedDreamAsync(token);
//
// `ExtendedDreamSystem` creates a derived switcher, which becomes the instance.
#pragma once

#include "foundation/core/Singleton.h"
#include "host/frame/Task.h"

namespace Fennic::Solvane::Visor::Base {

class BaseExtendedDreamSwitcher : public Singleton<BaseExtendedDreamSwitcher> {
public:
    /// Switches from the current area to its dream version, or back. The base class does nothing.
    virtual Host::Task<> TryExtendedDreamAsync(Host::CancellationToken /*token*/) { return {}; }
};

}  // namespace Fennic::Solvane::Visor::Base
