// Lets the option menu reload the archive. The archive's installer binds it, so that the title's scenes can use it.
#pragma once

#include "host/frame/Task.h"

namespace Fennic::Solvane::SubMenu {

class IArchiveReload {
public:
    virtual ~IArchiveReload() = default;

    /// Reloads the archive's state after the save data have been deleted.
    virtual Host::Task<> InitializeAsync(Host::CancellationToken token) = 0;
};

}  // namespace Fennic::Solvane::SubMenu
