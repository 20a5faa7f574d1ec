/*
 * Finds built-in shaders by name, reading each at its first request, and a shader's properties by
 * id.
 */
#include "host/picture/Shader.h"

#include "host/picture/ShaderFiles.h"
#include "host/picture/ShaderReader.h"

#include <algorithm>
#include <map>

namespace Host {

Ref<Shader> Shader::Find(std::string_view name) {
    static std::map<std::string, std::shared_ptr<Shader>, std::less<>> stock;
    // Unknown names leave before the map is touched, so they add no empty entry.
    if (std::ranges::find(ShaderFiles(), name, &ShaderFile::name) == ShaderFiles().end()) {
        return {};
    }
    std::shared_ptr<Shader>& shader = stock[std::string(name)];
    if (!shader) {
        shader = ShaderReader::Read(name, ShaderText(name));
    }
    return shader;
}

// The result points into the shader's own list. It is null for an undeclared property.
const ShaderProperty* Shader::FindProperty(Property property) const {
    const auto found = std::ranges::find(m_properties, property.id, &ShaderProperty::id);
    return found == m_properties.end() ? nullptr : &*found;
}

}  // namespace Host
