/*
 * Keeps a table of mounted expansion files in which each entry holds a root folder and the range
 * of frames in which it counts as mounted. Requests only write that range; no work waits for a
 * later frame, because IsMounted and RootOf compare it with the current frame number. The root is
 * read and checked at the time of the request, so a bad file fails at once and not while a caller
 * waits for the mount. Both the folder and the error reports come from the running SoundSystem.
 */
#include "host/sound/banks/ExpansionFiles.h"

#include "host/base/Errors.h"
#include "host/content/JsonFile.h"
#include "host/frame/Clock.h"
#include "host/sound/SoundSystem.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <cstdint>
#include <exception>
#include <limits>
#include <map>

namespace Host::ExpansionFiles {
namespace {

/// From one frame on a file is mounted, from another one on it is not any more.
struct Mount {
    std::filesystem::path root;
    std::int64_t mountedFrom = 0;
    std::int64_t unmountedFrom = std::numeric_limits<std::int64_t>::max();

    // The first bound is inclusive and the second exclusive. A mount requested in frame 10 holds
    // from 11 on; an unmount requested in frame 20 still leaves it mounted during 20, but not in
    // 21.
    bool IsMounted() const { return Clock::FrameCount() >= mountedFrom && Clock::FrameCount() < unmountedFrom; }
};

// The key is the path as the caller passed it, so later calls must spell it the same way.
std::map<std::filesystem::path, Mount> s_mounts;

std::filesystem::path ReadRoot(const std::filesystem::path& file) {
    const auto folder = std::filesystem::weakly_canonical(Folder());
    const auto json = ReadJson(file);
    const auto root = std::filesystem::weakly_canonical(file.parent_path() / json.value("root", std::string()));
    // Compares whole path components, not characters. With the folder /data/obb, the root
    // /data/obb/music uses up the folder and leaves "music", so it passes. /data/obb2 differs in
    // its second component, and the folder itself leaves nothing over; both are refused.
    const auto [leftInFolder, leftInRoot] = std::ranges::mismatch(folder, root);
    if (leftInFolder != folder.end() || leftInRoot == root.end()) {
        throw FormatException("Its root is no folder beside it.");
    }
    return root;
}

}  // namespace

std::filesystem::path Folder() {
    return SoundSystem::Running().StreamingFolder();
}

std::string MainName() {
    return "main.obb";
}

bool RequestMount(const std::filesystem::path& file) {
    try {
        s_mounts[file] = {.root = ReadRoot(file), .mountedFrom = Clock::FrameCount() + 1};
        return true;
    } catch (const std::exception& failure) {
        // ReadRoot throws before the assignment, so an entry from an earlier request would survive
        // without this.
        s_mounts.erase(file);
        SoundSystem::Running().ReportError(
            fmt::format("The expansion file '{}' cannot be mounted: {}", file.string(), failure.what()));
        return false;
    }
}

void RequestUnmount(const std::filesystem::path& file) {
    if (const auto found = s_mounts.find(file); found != s_mounts.end()) {
        found->second.unmountedFrom = Clock::FrameCount() + 1;
    }
}

bool IsMounted(const std::filesystem::path& file) {
    const auto found = s_mounts.find(file);
    return found != s_mounts.end() && found->second.IsMounted();
}

std::filesystem::path RootOf(const std::filesystem::path& file) {
    // IsMounted has found the entry already, so at() cannot throw here.
    return IsMounted(file) ? s_mounts.at(file).root : std::filesystem::path();
}

}  // namespace Host::ExpansionFiles
