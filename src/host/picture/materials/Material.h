// The look of a surface: a shader with the values of its properties.
//
//     const auto own = wall->OwnMaterial();           // this wall's own copy, created at first use
//     own->SetColor("_Color", red);
//     if (own->Has("_Alpha")) { own->SetFloat("_Alpha", 0.5f); }
//
// ShaderValues.h has the functions that read and write values and keywords. A value that was never written reads as the
// shader's default.
//
// In content a material names a built-in shader as "m_look", or a shader of content as "m_shader", and gives values by
// name:
//
//     { "m_look": "Unlit", "m_colors": { "_Color": "#FF8040" }, "m_textures": { "_MainTex": "Textures/Wall" } }
#pragma once

#include "host/frame/RunSlot.h"
#include "host/objects/LoadedAsset.h"
#include "host/objects/types/Type.h"
#include "host/picture/materials/Shader.h"

#include <glm/vec2.hpp>

#include <map>

namespace Host {

class Material : public Object, public ShaderValues, public LoadedAsset {
    HOST_TYPE(Material, Object, HOST_FIELD(m_look), HOST_FIELD(m_shader), HOST_FIELD(m_floats), HOST_FIELD(m_colors),
              HOST_FIELD(m_vectors), HOST_FIELD(m_textures), HOST_FIELD(m_keywords), HOST_FIELD(m_queue),
              HOST_FIELD(m_isInFront), HOST_FIELD(m_coversHands))

public:
    /// Creates a material with the shader "Surface".
    Material();
    explicit Material(Ref<Shader> shader) : m_shader(std::move(shader)) {}

    const Ref<Shader>& GetShader() const { return m_shader; }

    /// Whether the shader declares the property. Undeclared properties can be written and read as well.
    bool Has(Property property) const;

    /// The drawing order, see `DrawQueue`. By default that of the shader.
    int Queue() const;
    void SetQueue(int queue) { m_queue = queue; }

    /// Whether it is drawn over everything before it, even over nearer objects. For texts that no wall may hide.
    bool IsInFront() const { return m_isInFront; }
    void SetIsInFront(bool isInFront) { m_isInFront = isInFront; }

    /// Whether in a headset it then covers the player's hands as well, see `Picture::KeepInSight`. For veils before his
    /// eyes.
    bool CoversHands() const { return m_coversHands; }

    /// The colour and texture that the shader declares as its main ones.
    Color MainColor() const { return GetColor(MainColorId()); }
    void SetMainColor(const Color& color) { SetColor(MainColorId(), color); }
    Ref<Texture> MainTexture() const { return GetTexture(MainTextureId()); }
    void SetMainTexture(Ref<Texture> texture) { SetTexture(MainTextureId(), std::move(texture)); }

    /// How often a texture repeats, and its offset, in texture coordinates. Both are stored in one vector, named like
    /// the texture with "_ST" at the end.
    glm::vec2 TextureScale(Property texture) const;
    void SetTextureScale(Property texture, const glm::vec2& scale);
    glm::vec2 TextureOffset(Property texture) const;
    void SetTextureOffset(Property texture, const glm::vec2& offset);

    /// The slot for all that changes a property over time, so that the last order counts:
    ///
    ///     Host::Tween::To(glow, setGlow, 1, 2).LinkTo(material->Changing("_Glow").Start().Token());
    RunSlot& Changing(Property property) { return m_changing[property.id]; }

    /// Returns a copy with the same name and independent values. It exists as long as a reference to it does.
    Ref<Material> Copy() const;

    /// Copies shader, values, keywords and queue from another material. The name stays.
    void CopyValuesFrom(const Material& other);

    /// Copies the keywords, and the values that the other material has set. Everything else stays.
    void TakeValuesOf(const Material& other);

    /// Interpolates the numbers and colours that both materials have set, by `t` from 0 to 1. Vectors, textures and
    /// everything else stay as they are.
    void SetBetween(const Material& from, const Material& to, float t);

private:
    const ShaderValue* DefaultOf(int id) const override;
    int MainColorId() const;
    int MainTextureId() const;

    void OnLoaded() override;

    Ref<Shader> m_shader;
    std::optional<int> m_queue;
    bool m_isInFront = false;
    bool m_coversHands = false;
    std::map<int, RunSlot> m_changing;  // by property

    // The values from content. They are copied to the shader values when the material is loaded.
    std::string m_look;
    std::map<std::string, float> m_floats;
    std::map<std::string, Color> m_colors;
    std::map<std::string, glm::vec4> m_vectors;
    std::map<std::string, Ref<Texture>> m_textures;
    std::vector<std::string> m_keywords;
};

}  // namespace Host
