// Large files that a shop delivers beside the program, and whose contents are mounted as a folder:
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

/// Where they lie.
std::filesystem::path Folder();

/// The file that comes with the program itself.
std::string MainName();

/// Mounts the file in the next frame. Returns false for a damaged one and for one whose root leaves the folder: it is
/// never mounted, which is published as an error of the sound system.
bool RequestMount(const std::filesystem::path& file);

/// Unmounts the file in the next frame.
void RequestUnmount(const std::filesystem::path& file);

bool IsMounted(const std::filesystem::path& file);

/// The folder with its contents; empty while it is not mounted.
std::filesystem::path RootOf(const std::filesystem::path& file);

}  // namespace Host::ExpansionFiles
