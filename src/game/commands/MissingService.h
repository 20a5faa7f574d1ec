// For the commands that hand a request to a service which a game need not have:
//
//     const auto& archive = BaseArchiveDtoManager::Instance();
//     return archive ? archive->UpdateArchiveStateAsync(...) : PassOver(*this, "archive");
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

/// Warns that the command does nothing because the service is missing. Returns a task that has ended.
inline Host::Task<> PassOver(const BaseCommand& command, std::string_view service) {
    Host::Log::Warning(fmt::format("{} does nothing, because there is no {}.", command.ToString(), service));
    return {};
}

}  // namespace Fennic::Velin
