// The shader files in shaders/. They travel inside the program, so that nobody has to find them at run time.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Host {

struct ShaderFile {
    std::string_view name;  // without its ending
    std::string_view text;
};

const std::vector<ShaderFile>& ShaderFiles();

/// The text of one file, with that of others in place of its lines `#include "Name.glsl"`.
std::string ShaderText(std::string_view name);

}  // namespace Host
