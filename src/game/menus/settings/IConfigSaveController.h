// Writes the player's options to their file. A changed option acts at once, but is lost with the program unless a menu
// saves it:
//
//     co_await m_configSaveController->SaveAsync();
#pragma once

#include "host/base/Errors.h"
#include "host/frame/Task.h"

namespace Fennic::Solvane::ConfigSave {

class ConfigSaveException : public Host::Exception {
public:
    using Exception::Exception;
};

class IConfigSaveController {
public:
    virtual ~IConfigSaveController() = default;

    /// Writes the whole configuration record. It also ends normally when the file cannot be written, and fails with
    /// `ConfigSaveException` before the engine is ready.
    virtual Host::Task<> SaveAsync() = 0;
};

}  // namespace Fennic::Solvane::ConfigSave
