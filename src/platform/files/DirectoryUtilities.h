// Lists, creates and deletes folders. All functions work with paths as text, and throw a `Host::FileException` when the
// system refuses.
#pragma once

#include <string>
#include <vector>

namespace Fennic::DirectoryUtilities {

enum class SearchOption { TopDirectoryOnly, AllDirectories };

/// Both return the files in the folder itself whose names match `pattern`, sorted. `*` stands for any text, `?` for one
/// character. An entry that the system cannot describe counts as a file. A missing folder is an error.
std::vector<std::string> GetFilesWithPatternOnlyTop(const std::string& path, const std::string& pattern);
std::vector<std::string> GetFilesWithPattern(const std::string& path, const std::string& pattern);

/// Return the files whose paths end with one of the extensions, such as ".vln".
std::vector<std::string> GetFiles(const std::string& path, const std::vector<std::string>& extensions);
std::vector<std::string> GetFiles(const std::string& path, SearchOption searchOption,
                                  const std::vector<std::string>& extensions);

bool IsDirectoryExists(const std::string& path);

/// Creates the folder and its parent folders. Returns false if it already exists.
bool CreateDirectory(const std::string& path);

/// Deletes the folder with all its contents. For links, deletes only the link, not its target.
void Delete(const std::string& targetDirectoryPath);

}  // namespace Fennic::DirectoryUtilities
