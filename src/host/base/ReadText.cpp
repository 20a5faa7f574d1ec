/*
 * Copies a file into a string through stream iterators, so an empty file gives an empty string and
 * not an error.
 */
#include "host/base/ReadText.h"

#include "host/base/Errors.h"

#include <fmt/format.h>

#include <fstream>

namespace Host {

std::string ReadText(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) {
        throw MissingFileException(fmt::format("The file {} cannot be read.", file.string()));
    }
    return {std::istreambuf_iterator<char>(stream), {}};
}

}  // namespace Host
