// Reads a whole file at once, byte for byte. Can be called on any thread.
#pragma once

#include <filesystem>
#include <string>

namespace Host {

/// Throws `MissingFileException` if the file cannot be opened.
std::string ReadText(const std::filesystem::path& file);

}  // namespace Host
