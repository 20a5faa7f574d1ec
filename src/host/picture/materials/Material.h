// How something looks: a shader, and the values that it gets.
//
//     const auto own = wall->OwnMaterial();           // a copy of its own, made at first use
//     own->SetColor("_Color", red);
//     if (own->Has("_Alpha")) { own->SetFloat("_Alpha", 0.5f); }
//
// Values and keywords are read and written as in ShaderValues.h. What was never written reads as the shader's default.
//
// In content a material names a stock shader (or one of content, as "m_shader") and gives values by name:
//
//     { "m_look": "Unlit", "m_colors": { "_Color": "#FF8040" }, "m_textures": { "_MainTex": "Textures/Wall" } }
#pragma once

#include "host/objects/LoadedAsset.h"
#include "host/objects/types/Type.h"
#include "host/picture/materials/Shader.h"

#include <glm/vec2.hpp>

#include <map>

namespace Host {

class Material : public Object, public ShaderValues, public LoadedAsset {
    HOST_TYPE(Material, Object, HOST_FIELD(m_look), HOST_FIELD(m_shader), HOST_FIELD(m_floats), HOST_FIELD(m_colors),
              HOST_FIELD(m_vectors), HOST_FIELD(m_textures), HOST_FIELD(m_keywords), HOST_FIELD(m_queue),
              HOST_FIELD(m_isInFront))

public:
    /// Drawn as "Surface" until it gets another shader.
    Material();
    explicit Material(Ref<Shader> shader) : m_shader(std::move(shader)) {}

    const Ref<Shader>& GetShader() const { return m_shader; }
    void SetShader(Ref<Shader> shader) { m_shader = std::move(shader); }

    /// Does its shader declare the property? Others can be written and read all the same.
    bool Has(Property property) const;

    /// When it is drawn, see `DrawQueue`. That of its shader until it is set.
    int Queue() const;
    void SetQueue(int queue) { m_queue = queue; }

    /// Whether it covers all that was drawn before it, also what is nearer. For texts that no wall may hide.
    bool IsInFront() const { return m_isInFront; }
    void SetIsInFront(bool isInFront) { m_isInFront = isInFront; }

    /// The colour and the texture that the shader counts as the main ones.
    Color MainColor() const { return GetColor(MainColorId()); }
    void SetMainColor(const Color& color) { SetColor(MainColorId(), color); }
    Ref<Texture> MainTexture() const { return GetTexture(MainTextureId()); }
    void SetMainTexture(Ref<Texture> texture) { SetTexture(MainTextureId(), std::move(texture)); }

    /// How often a texture is repeated, and by how much it is moved: the vector of its name with "_ST" behind it.
    glm::vec2 TextureScale(Property texture) const;
    void SetTextureScale(Property texture, const glm::vec2& scale);
    glm::vec2 TextureOffset(Property texture) const;
    void SetTextureOffset(Property texture, const glm::vec2& offset);

    /// Of the same name, and with values of its own. It goes when nobody names it any more.
    Ref<Material> Copy() const;

    /// Takes over shader, values, keywords and queue. The name stays.
    void CopyValuesFrom(const Material& other);

    /// Mixes the numbers and colours that both know. Vectors and everything else stay as they are.
    void SetBetween(const Material& from, const Material& to, float t);

private:
    const ShaderValue* DefaultOf(int id) const override;
    int MainColorId() const;
    int MainTextureId() const;

    void OnLoaded() override;

    Ref<Shader> m_shader;
    std::optional<int> m_queue;
    bool m_isInFront = false;

    // As content gives them. They are values like all others once the material is loaded.
    std::string m_look;
    std::map<std::string, float> m_floats;
    std::map<std::string, Color> m_colors;
    std::map<std::string, glm::vec4> m_vectors;
    std::map<std::string, Ref<Texture>> m_textures;
    std::vector<std::string> m_keywords;
};

}  // namespace Host
