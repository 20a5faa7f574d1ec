// The shader files in shaders/. They are compiled into the program, so it needs no files at run time.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Host {

struct ShaderFile {
    std::string_view name;  // the file name without its extension
    std::string_view text;
};

const std::vector<ShaderFile>& ShaderFiles();

/// Returns the text of a shader file, with its lines `#include "Name.glsl"` replaced by the text of those files.
std::string ShaderText(std::string_view name);

}  // namespace Host
