// What the option menu needs of the archive. Whoever keeps the archive binds it where the title's scenes find it.
#pragma once

#include "host/frame/Task.h"

namespace Fennic::Solvane::SubMenu {

class IArchiveReload {
public:
    virtual ~IArchiveReload() = default;

    /// Reads the archive's state anew, after the save data have been deleted.
    virtual Host::Task<> InitializeAsync(Host::CancellationToken token) = 0;
};

}  // namespace Fennic::Solvane::SubMenu
