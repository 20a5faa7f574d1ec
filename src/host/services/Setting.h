// Values that belong to an installation and not to the code, such as addresses and keys:
//
//     const std::optional<std::string> address = Host::Setting("reports.address");
//
// The environment comes first (SOLVANE_REPORTS_ADDRESS), then `settings.json` in the player's folder, then the one that
// is shipped with the content. Values never appear in the log.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Host {

std::optional<std::string> Setting(std::string_view name);

}  // namespace Host
