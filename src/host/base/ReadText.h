// A whole file at once, byte for byte. Any thread may read.
#pragma once

#include <filesystem>
#include <string>

namespace Host {

/// Throws `MissingFileException` when it cannot be opened.
std::string ReadText(const std::filesystem::path& file);

}  // namespace Host
