// Describes a shader: the properties that materials can set, and the programs that draw it. Each file in shaders/ is
// one shader:
//
//     const auto surface = Host::Shader::Find("Surface");
//     surface->FindProperty("_Color")->kind           // PropertyKind::Color
//
// The file lists its properties in `//#` marks, see ShaderReader.h. A shader of content names one or more of these
// files as its programs, and can have its own list of properties.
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
    ShaderValue initial;  // the default value in materials
    float low = 0;        // limits of a `Range`, for information only: values are not clamped
    float high = 1;
    std::string defaultTexture;  // used while no texture is set: "white", "black", "grey" or "bump"
    TextureDimension dimension = TextureDimension::None;
};

/// The drawing order of materials: lower queues are drawn first. Up to `LastSolid`, surfaces are solid and the nearest
/// is drawn first; above it, they are blended and the farthest is drawn first.
namespace DrawQueue {
inline constexpr int Surfaces = 2000;
inline constexpr int LastSolid = 2500;
inline constexpr int SeenThrough = 3000;
}  // namespace DrawQueue

class Shader : public Object {
    HOST_TYPE(Shader, Object)

public:
    /// Returns the shader with this name. Empty if there is none.
    static Ref<Shader> Find(std::string_view name);

    /// Returns a property. Null if the shader does not declare it.
    const ShaderProperty* FindProperty(Property property) const;

    /// The property ids behind `Material::MainColor` and `Material::MainTexture`.
    int MainColor() const { return m_mainColor; }
    int MainTexture() const { return m_mainTexture; }

    int Queue() const { return m_queue; }
    bool IsTwoSided() const { return m_isTwoSided; }

    /// The names of the shader files, one for each pass. The first one draws visuals.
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
