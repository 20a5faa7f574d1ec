// Expansion files: large files that a shop delivers beside the program. Their contents are mounted as a folder:
//
//     if (ExpansionFiles::RequestMount(path)) {
//         while (!ExpansionFiles::IsMounted(path)) co_await NextFrame();
//         Load(ExpansionFiles::RootOf(path));
//     }
//
// On this platform such a file is a small JSON text that names a folder beside it: { "root": "music" }.
#pragma once

#include <filesystem>
#include <string>

namespace Host::ExpansionFiles {

/// Returns the folder in which the expansion files lie.
std::filesystem::path Folder();

/// Returns the name of the main expansion file, which comes with the program itself.
std::string MainName();

/// Mounts the file in the next frame. Returns false, and reports an error to the sound system, if the file is damaged
/// or names a folder outside its own.
bool RequestMount(const std::filesystem::path& file);

/// Unmounts the file in the next frame.
void RequestUnmount(const std::filesystem::path& file);

bool IsMounted(const std::filesystem::path& file);

/// Returns the folder with the file's contents; empty while it is not mounted.
std::filesystem::path RootOf(const std::filesystem::path& file);

}  // namespace Host::ExpansionFiles
