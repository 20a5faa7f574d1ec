/*
 * Keeps a material's property values on top of a shader that supplies the defaults, and copies or
 * blends them between materials. Values from content arrive in maps by name, and `OnLoaded` writes
 * them as shader values once the shader is settled. `CopyValuesFrom` replaces the present values,
 * `TakeValuesOf` lays others over them, and `SetBetween` writes only numbers and colours. The
 * queries also work without a shader, each with its own fallback.
 */
#include "host/picture/materials/Material.h"

#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/picture/KeepAsset.h"

#include <fmt/format.h>

namespace Host {
namespace {

int ScaleAndOffsetId(Property texture) {
    return PropertyId(PropertyName(texture.id) + "_ST");
}

// A null pointer is accepted and is no number, because `std::get_if` returns null for it.
bool IsNumber(const ShaderValue* value) {
    return std::get_if<float>(value) || std::get_if<int>(value);
}

}  // namespace

Material::Material() : Material(Shader::Find("Surface")) {}

bool Material::Has(Property property) const {
    return m_shader && m_shader->FindProperty(property);
}

// The result points into the shader, so it is valid only as long as the shader is.
const ShaderValue* Material::DefaultOf(int id) const {
    const ShaderProperty* const property = m_shader ? m_shader->FindProperty(id) : nullptr;
    return property ? &property->initial : nullptr;
}

void Material::OnLoaded() {
    // A look takes the place of a shader given as `m_shader`. An unknown name stops the loading.
    if (!m_look.empty()) {
        m_shader = Shader::Find(m_look);
        if (!m_shader) {
            throw FormatException(fmt::format("There is no look \"{}\".", m_look));
        }
    }
    for (const auto& [name, value] : m_floats) {
        SetFloat(name, value);
    }
    for (const auto& [name, value] : m_colors) {
        SetColor(name, value);
    }
    for (const auto& [name, value] : m_vectors) {
        SetVector(name, value);
    }
    for (const auto& [name, value] : m_textures) {
        SetTexture(name, value);
    }
    for (const std::string& keyword : m_keywords) {
        SetKeyword(keyword, true);
    }
}

int Material::Queue() const {
    // The material's own queue comes first, then the shader's, and `SeenThrough` if there is no
    // shader.
    return m_queue.value_or(m_shader ? m_shader->Queue() : DrawQueue::SeenThrough);
}

int Material::MainColorId() const {
    static const int usual = PropertyId("_Color");
    return m_shader ? m_shader->MainColor() : usual;
}

int Material::MainTextureId() const {
    static const int usual = PropertyId("_MainTex");
    return m_shader ? m_shader->MainTexture() : usual;
}

glm::vec2 Material::TextureScale(Property texture) const {
    return glm::vec2(GetVector(ScaleAndOffsetId(texture)));
}

glm::vec2 Material::TextureOffset(Property texture) const {
    // The scale is in x and y, the offset in z and w: a scale of (2, 3) with an offset of (0.5, 0)
    // is stored as (2, 3, 0.5, 0).
    const glm::vec4 both = GetVector(ScaleAndOffsetId(texture));
    return {both.z, both.w};
}

void Material::SetTextureScale(Property texture, const glm::vec2& scale) {
    // Both share one vector, so the offset is read and written back with the new scale.
    SetVector(ScaleAndOffsetId(texture), glm::vec4(scale, TextureOffset(texture)));
}

void Material::SetTextureOffset(Property texture, const glm::vec2& offset) {
    SetVector(ScaleAndOffsetId(texture), glm::vec4(TextureScale(texture), offset));
}

// The slots of `Changing` are not copied: changes in progress stay with the original.
Ref<Material> Material::Copy() const {
    const auto copy = KeepAsset(std::make_shared<Material>(m_shader), ObjectName());
    copy->CopyValuesFrom(*this);
    return copy;
}

void Material::CopyValuesFrom(const Material& other) {
    // Assigns only the `ShaderValues` part. The material's own fields are copied one by one below,
    // so a new field that belongs to the look needs a line here.
    static_cast<ShaderValues&>(*this) = other;
    m_shader = other.m_shader;
    m_queue = other.m_queue;
    m_isInFront = other.m_isInFront;
    m_coversHands = other.m_coversHands;
}

void Material::TakeValuesOf(const Material& other) {
    // Only entries are copied, not the defaults of the other shader.
    for (const Entry& entry : other.m_entries) {
        Set(entry.id, entry.value);
    }
    m_keywords = other.m_keywords;
    NoteChange();
}

void Material::SetBetween(const Material& from, const Material& to, float t) {
    std::vector<int> ids;
    for (const Material* const end : {&from, &to}) {
        std::ranges::transform(end->m_entries, std::back_inserter(ids), &Entry::id);
    }
    for (const int id : ids) {
        const ShaderProperty* const declared = m_shader ? m_shader->FindProperty(id) : nullptr;
        // Colours and vectors are both held as `glm::vec4`, so only the declaration in this
        // material's shader tells them apart. A `glm::vec4` that it does not declare is blended
        // like a colour.
        if (declared && declared->kind == PropertyKind::Vector) {
            continue;
        }
        const ShaderValue* const a = from.Find(id);
        const ShaderValue* const b = to.Find(id);
        // An int and a float can be blended, and the result is written as a float: 1 and 4 at 0.25
        // give 1.75. If a value is missing at one end, or the kinds differ, this material keeps
        // its own.
        if (IsNumber(a) && IsNumber(b)) {
            SetFloat(id, Lerp(from.GetFloat(id), to.GetFloat(id), t));
        } else if (std::get_if<glm::vec4>(a) && std::get_if<glm::vec4>(b)) {
            SetVector(id, Lerp(from.GetVector(id), to.GetVector(id), t));
        }
    }
}

}  // namespace Host
