// A helper for commands whose service may be missing in the running game:
//
//     const auto& archive = BaseArchiveDtoManager::Instance();
//     return archive ? archive->UpdateArchiveStateAsync(...) : PassOver(*this, "archive");
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

/// Logs a warning that the command does nothing because the service is missing. Returns a finished task.
inline Host::Task<> PassOver(const BaseCommand& command, std::string_view service) {
    Host::Log::Warning(fmt::format("{} does nothing, because there is no {}.", command.ToString(), service));
    return {};
}

}  // namespace Fennic::Velin
