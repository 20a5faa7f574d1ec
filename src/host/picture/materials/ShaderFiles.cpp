/*
 * Finds a shader file by name and returns its text, calling itself for each include, so included
 * files can include others.
 */
#include "host/picture/materials/ShaderFiles.h"

#include "host/base/Errors.h"

#include <fmt/format.h>
#include <algorithm>

namespace Host {

std::string ShaderText(std::string_view name) {
    const auto file = std::ranges::find(ShaderFiles(), name, &ShaderFile::name);
    if (file == ShaderFiles().end()) {
        throw MissingFileException(fmt::format("There is no shader file \"{}\".", name));
    }
    constexpr std::string_view Include = "#include \"";
    std::string result;
    std::string_view rest = file->text;
    for (std::size_t at = rest.find(Include); at != std::string_view::npos; at = rest.find(Include)) {
        result += rest.substr(0, at);
        rest.remove_prefix(at + Include.size());
        // `rest` now starts right after the opening quote: from `Noise.glsl"` the name `Noise` is
        // cut.
        result += ShaderText(rest.substr(0, rest.find(".glsl\"")));
        // Drops the remainder of the include line but keeps its line break, so the text that
        // follows starts on a new line. On a last line without a break, everything is dropped.
        rest.remove_prefix(std::min(rest.find('\n'), rest.size()));
    }
    return result += rest;
}

}  // namespace Host
