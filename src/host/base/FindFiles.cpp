/*
 * Walks a folder tree and compares the pattern with the end of each path, cut to as many names as
 * the pattern has.
 */
#include "host/base/FindFiles.h"

#include <fnmatch.h>

#include <algorithm>

namespace Host {
namespace {

/// The last `names` names of a path: "sound/se_doors.json" for two.
const char* EndOf(const std::string& path, std::ptrdiff_t names) {
    // Only slashes lower `names`. A path with too few of them is returned whole.
    const auto slash = std::find_if(path.rbegin(), path.rend(), [&](char each) { return each == '/' && --names == 0; });
    return path.c_str() + (path.rend() - slash);
}

}  // namespace

std::vector<std::filesystem::path> FindFiles(const std::filesystem::path& folder, const std::string& pattern) {
    namespace fs = std::filesystem;
    if (!fs::is_directory(folder)) {
        return {};
    }
    const std::ptrdiff_t names = std::ranges::count(pattern, '/') + 1;
    std::vector<fs::path> files;
    for (const auto& entry :
         fs::recursive_directory_iterator(folder, fs::directory_options::follow_directory_symlink)) {
        // The cut path has no more slashes than the pattern, so `*` cannot reach across one.
        if (fnmatch(pattern.c_str(), EndOf(entry.path().native(), names), 0) == 0 && entry.is_regular_file()) {
            files.push_back(entry.path());
        }
    }
    // The order in which a directory is walked is not specified.
    std::ranges::sort(files);
    return files;
}

}  // namespace Host
