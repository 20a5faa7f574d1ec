// Values and keywords that reach a shader by name. Materials have them, so have the globals that everything drawn
// shares, and what one visual sets in place of its material's:
//
//     Host::ShaderGlobals().SetColor("_FogColor", fog);
//     static const int Alpha = Host::PropertyId("_Alpha");    // a number is faster in code that runs every frame
//     material->SetFloat(Alpha, 0.5f);
//
// Numbers are kept as they are written: nothing is clamped, and no colour is converted.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Ref.h"

#include <glm/mat4x4.hpp>
#include <glm/vec4.hpp>

#include <array>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Host {

class Texture;

/// The number that stands for a name, the same for equal names as long as the program runs.
int PropertyId(std::string_view name);
const std::string& PropertyName(int id);

/// Takes either a name or its number.
struct Property {
    Property(int number) : id(number) {}
    Property(std::string_view name) : id(PropertyId(name)) {}
    Property(const std::string& name) : id(PropertyId(name)) {}
    Property(const char* name) : id(PropertyId(name)) {}

    int id;
};

/// Arrays hold one value per instance of what is drawn many times at once.
using ShaderValue = std::variant<float, int, glm::vec4, glm::mat4, Ref<Texture>, std::vector<float>,
                                 std::vector<glm::vec4>, std::vector<glm::mat4>>;

class ShaderValues {
public:
    virtual ~ShaderValues() = default;

    void SetFloat(Property property, float value) { Set(property, value); }
    void SetInt(Property property, int value) { Set(property, value); }
    void SetColor(Property property, const Color& value) { Set(property, glm::vec4(value)); }
    void SetVector(Property property, const glm::vec4& value) { Set(property, value); }
    void SetMatrix(Property property, const glm::mat4& value) { Set(property, value); }
    void SetTexture(Property property, Ref<Texture> value) { Set(property, std::move(value)); }
    void Set(Property property, ShaderValue value);

    /// An array reuses the memory of the one that it replaces.
    void SetFloats(Property property, std::span<const float> values);
    void SetVectors(Property property, std::span<const glm::vec4> values);
    void SetMatrices(Property property, std::span<const glm::mat4> values);

    /// What was never written reads as zero, or as the default that the material's shader gives. Numbers convert.
    float GetFloat(Property property) const;
    int GetInt(Property property) const;
    Color GetColor(Property property) const { return Color(GetVector(property)); }
    glm::vec4 GetVector(Property property) const;
    glm::mat4 GetMatrix(Property property) const;
    Ref<Texture> GetTexture(Property property) const;

    /// The value as it stands, or null when there is none. Valid until the next write.
    const ShaderValue* Find(Property property) const;

    void SetKeyword(Property keyword, bool isOn);
    bool IsKeywordOn(Property keyword) const;

    /// True when nothing was written since the last `Clear`.
    bool IsEmpty() const { return m_entries.empty() && m_keywords.empty(); }
    void Clear();

protected:
    struct Entry {
        int id;
        ShaderValue value;
    };

    /// What stands for a value that was not written.
    virtual const ShaderValue* DefaultOf(int id) const;

    std::vector<Entry> m_entries;  // sorted by id
    std::vector<int> m_keywords;   // sorted, those that are on

private:
    template <class T>
    void SetArray(Property property, std::span<const T> values);
};

/// What one slot of a visual sets in place of its material's values.
using Overrides = ShaderValues;

/// What every shader sees where neither overrides nor material say anything. Outlives scenes.
ShaderValues& ShaderGlobals();

/// Whom a shader asks, by falling rank: a slot's overrides, what the visual itself says, the material. Null for none.
using ValueSources = std::array<const ShaderValues*, 3>;

/// What a shader gets: the value of the first source that has one, else the global, else null for zero.
const ShaderValue* ResolveValue(Property property, const ValueSources& sources);
bool ResolveKeyword(Property keyword, const ValueSources& sources);

}  // namespace Host
