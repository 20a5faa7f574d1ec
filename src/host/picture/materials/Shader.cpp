/*
 * Turns shader names into shared `Shader` objects. `Find` asks its static map first, then the
 * pixel functions, then the shader files, and keeps what `ShaderReader` makes of the file's text
 * for later calls. A name that is not found is not remembered.
 */
#include "host/picture/materials/Shader.h"

#include "host/picture/materials/PixelFunction.h"
#include "host/picture/materials/ShaderFiles.h"
#include "host/picture/materials/ShaderReader.h"

#include <algorithm>
#include <map>

namespace Host {

Ref<Shader> Shader::Find(std::string_view name) {
    static std::map<std::string, std::shared_ptr<Shader>, std::less<>> stock;
    if (const auto known = stock.find(name); known != stock.end()) {
        return known->second;
    }
    const PixelFunction* const function = FindPixelFunction(name);
    if (!function && std::ranges::find(ShaderFiles(), name, &ShaderFile::name) == ShaderFiles().end()) {
        return {};
    }
    const std::string program(function ? function->program : name);
    const auto shader = ShaderReader::Read(name, ShaderText(program));
    // `Read` has entered the shader's name here, which for a pixel function is not the file's:
    // "Hidden/MaterialTrack/TextureBlend" has the program "TextureBlend".
    shader->m_programs = {program};
    return stock.emplace(name, shader).first->second;
}

const ShaderProperty* Shader::FindProperty(Property property) const {
    const auto found = std::ranges::find(m_properties, property.id, &ShaderProperty::id);
    return found == m_properties.end() ? nullptr : &*found;
}

}  // namespace Host
