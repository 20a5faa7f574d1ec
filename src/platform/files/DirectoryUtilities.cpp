#include "platform/files/DirectoryUtilities.h"

#include "host/base/Errors.h"

#include <fnmatch.h>

#include <algorithm>
#include <filesystem>
#include <system_error>

namespace Fennic::DirectoryUtilities {
namespace {

/// Does what `work` does, and reports a refusal of the system as the rest of the program expects it.
template <class Work>
auto Ask(Work work) {
    try {
        return work();
    } catch (const std::filesystem::filesystem_error& refusal) {
        throw Host::FileException(refusal.what());
    }
}

/// Whether the entry is a file, or something that the system cannot describe, such as a link to itself. Whoever reads
/// that learns what is wrong with it.
bool MayBeFile(const std::filesystem::directory_entry& entry) {
    std::error_code refusal;
    return entry.is_regular_file(refusal) || (refusal && refusal != std::errc::no_such_file_or_directory);
}

/// The files that pass `test`, which gets their whole path.
template <class Iterator, class Test>
std::vector<std::string> Find(const std::string& path, Test test) {
    if (!IsDirectoryExists(path)) {
        throw Host::MissingFolderException("There is no folder " + path);
    }
    return Ask([&] {
        std::vector<std::string> found;
        for (const auto& entry : Iterator(path)) {
            if (MayBeFile(entry) && test(entry.path())) {
                found.push_back(entry.path().string());
            }
        }
        std::ranges::sort(found);
        return found;
    });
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
    return Ask([&] { return std::filesystem::is_directory(path); });
}

bool CreateDirectory(const std::string& path) {
    return Ask([&] { return std::filesystem::create_directories(path); });
}

void Delete(const std::string& targetDirectoryPath) {
    Ask([&] { return std::filesystem::remove_all(targetDirectoryPath); });
}

}  // namespace Fennic::DirectoryUtilities
