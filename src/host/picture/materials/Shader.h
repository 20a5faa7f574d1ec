// What a material can say about a look, and the programs that draw it. Each file in shaders/ is one shader:
//
//     const auto surface = Host::Shader::Find("Surface");
//     surface->FindProperty("_Color")->kind           // PropertyKind::Color
//
// The file's marks `//#` list its properties, see ReadShaderFile. A shader of content names one or more of those files
// and its own list of properties, by which its materials are asked.
#pragma once

#include "host/picture/materials/ShaderValues.h"
#include "host/picture/materials/Texture.h"

#include <string>
#include <vector>

namespace Host {

HOST_ENUM(PropertyKind, Color, Vector, Float, Range, Texture)

struct ShaderProperty {
    int id = 0;
    PropertyKind kind = PropertyKind::Float;
    ShaderValue initial;  // what a material has until it says otherwise
    float low = 0;        // limits of a range, for those who set it by hand; nothing is held within them
    float high = 1;
    std::string defaultTexture;  // drawn while there is none: "white", "black", "grey" or "bump"
    TextureDimension dimension = TextureDimension::None;
};

/// Drawn behind all that have a lower one. Up to `LastSolid` nearer things come first, beyond it farther ones, blended.
namespace DrawQueue {
inline constexpr int Surfaces = 2000;
inline constexpr int LastSolid = 2500;
inline constexpr int SeenThrough = 3000;
}  // namespace DrawQueue

class Shader : public Object {
    HOST_TYPE(Shader, Object)

public:
    /// Empty when there is none of this name.
    static Ref<Shader> Find(std::string_view name);

    const std::vector<ShaderProperty>& Properties() const { return m_properties; }

    /// Null when the shader does not declare it.
    const ShaderProperty* FindProperty(Property property) const;

    /// The properties that "the colour" and "the texture" of a material mean.
    int MainColor() const { return m_mainColor; }
    int MainTexture() const { return m_mainTexture; }

    int Queue() const { return m_queue; }
    bool IsTwoSided() const { return m_isTwoSided; }

    /// The names of the shader files that draw its passes; the first one draws visuals.
    const std::vector<std::string>& Programs() const { return m_programs; }

private:
    friend class ShaderReader;

    std::vector<ShaderProperty> m_properties;
    std::vector<std::string> m_programs;
    int m_mainColor = PropertyId("_Color");
    int m_mainTexture = PropertyId("_MainTex");
    int m_queue = DrawQueue::SeenThrough;
    bool m_isTwoSided = false;
};

}  // namespace Host
