// Folders and what lies in them, as paths.
#pragma once

#include <string>
#include <vector>

namespace Fennic::DirectoryUtilities {

enum class SearchOption { TopDirectoryOnly, AllDirectories };

/// The files in the folder itself whose names match: `*` stands for any text, `?` for one character. The lists are
/// sorted; a folder that is missing is an error.
std::vector<std::string> GetFilesWithPatternOnlyTop(const std::string& path, const std::string& pattern);
std::vector<std::string> GetFilesWithPattern(const std::string& path, const std::string& pattern);

/// The files whose paths end with one of the extensions (".vln").
std::vector<std::string> GetFiles(const std::string& path, const std::vector<std::string>& extensions);
std::vector<std::string> GetFiles(const std::string& path, SearchOption searchOption,
                                  const std::vector<std::string>& extensions);

bool IsDirectoryExists(const std::string& path);

/// Makes the folder and those above it. False when it was there already.
bool CreateDirectory(const std::string& path);

/// Removes the folder with all that is in it. A link goes itself; what it leads to stays.
void Delete(const std::string& targetDirectoryPath);

}  // namespace Fennic::DirectoryUtilities
