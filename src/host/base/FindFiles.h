// Finds files by their names, at any depth below a folder, so that nobody has to keep a list of them:
//
//     for (const auto& file : Host::FindFiles(contentFolder, "sound/se_*.json")) ...
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Host {

/// Returns the files whose path ends like `pattern`, in alphabetical order. `*` stands for any part of one name. Links
/// are followed, and a missing folder has no files. Can be called on any thread.
std::vector<std::filesystem::path> FindFiles(const std::filesystem::path& folder, const std::string& pattern);

}  // namespace Host
