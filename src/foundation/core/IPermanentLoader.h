// Loads the scene that stays for the whole run, which `CommonSetting` names.
#pragma once

#include "host/base/Errors.h"
#include "host/frame/Task.h"

namespace Fennic {

class PermanentLoaderException : public Host::Exception {
public:
    using Exception::Exception;
};

class IPermanentLoader {
public:
    virtual ~IPermanentLoader() = default;

    /// Fails with `PermanentLoaderException` when no scene is named, or it is loaded already.
    virtual Host::Task<> LoadAsync() = 0;
};

}  // namespace Fennic
