#include "platform/files/DirectoryUtilities.h"

#include "host/base/Errors.h"

#include <fnmatch.h>

#include <algorithm>
#include <filesystem>

namespace Fennic::DirectoryUtilities {
namespace {

/// The files that pass `test`, which gets their whole path.
template <class Iterator, class Test>
std::vector<std::string> Find(const std::string& path, Test test) {
    if (!IsDirectoryExists(path)) {
        throw Host::MissingFolderException("There is no folder " + path);
    }
    std::vector<std::string> found;
    for (const auto& entry : Iterator(path)) {
        if (entry.is_regular_file() && test(entry.path())) {
            found.push_back(entry.path().string());
        }
    }
    std::ranges::sort(found);
    return found;
}

}  // namespace

std::vector<std::string> GetFilesWithPatternOnlyTop(const std::string& path, const std::string& pattern) {
    return Find<std::filesystem::directory_iterator>(path, [&](const std::filesystem::path& file) {
        return fnmatch(pattern.c_str(), file.filename().c_str(), FNM_NOESCAPE) == 0;
    });
}

std::vector<std::string> GetFilesWithPattern(const std::string& path, const std::string& pattern) {
    return GetFilesWithPatternOnlyTop(path, pattern);
}

std::vector<std::string> GetFiles(const std::string& path, const std::vector<std::string>& extensions) {
    return GetFiles(path, SearchOption::TopDirectoryOnly, extensions);
}

std::vector<std::string> GetFiles(const std::string& path, SearchOption searchOption,
                                  const std::vector<std::string>& extensions) {
    const auto hasExtension = [&](const std::filesystem::path& file) {
        return std::ranges::any_of(extensions, [&](const auto& each) { return file.string().ends_with(each); });
    };
    return searchOption == SearchOption::TopDirectoryOnly
               ? Find<std::filesystem::directory_iterator>(path, hasExtension)
               : Find<std::filesystem::recursive_directory_iterator>(path, hasExtension);
}

bool IsDirectoryExists(const std::string& path) {
    return std::filesystem::is_directory(path);
}

bool CreateDirectory(const std::string& path) {
    return std::filesystem::create_directories(path);
}

void Delete(const std::string& targetDirectoryPath) {
    std::filesystem::remove_all(targetDirectoryPath);
}

}  // namespace Fennic::DirectoryUtilities
