// A set of shader values and keywords by name. Materials are such sets, and so are the global values, which all shaders
// share, and the overrides of a single visual:
//
//     Host::ShaderGlobals().SetColor("_FogColor", fog);
//     static const int Alpha = Host::PropertyId("_Alpha");    // an id is faster in code that runs every frame
//     material->SetFloat(Alpha, 0.5f);
//
// Values are stored exactly as written: numbers are not clamped, and colours are not converted.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Ref.h"

#include <glm/mat4x4.hpp>
#include <glm/vec4.hpp>

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Host {

class Texture;

/// Returns the id of a property name. It stays the same while the program runs, but can differ between runs.
int PropertyId(std::string_view name);
const std::string& PropertyName(int id);

/// A parameter type that accepts a property name or its id.
struct Property {
    Property(int number) : id(number) {}
    Property(std::string_view name) : id(PropertyId(name)) {}
    Property(const std::string& name) : id(PropertyId(name)) {}
    Property(const char* name) : id(PropertyId(name)) {}

    int id;
};

/// The value of a property. Arrays hold one value for each instance of an instanced draw.
using ShaderValue = std::variant<float, int, glm::vec4, glm::mat4, Ref<Texture>, std::vector<float>,
                                 std::vector<glm::vec4>, std::vector<glm::mat4>>;

class ShaderValues {
public:
    // Nearly every source includes this header through that of a visual. So whatever touches a `ShaderValue`, which
    // takes the compiler long, is in the source file.
    ShaderValues();
    ShaderValues(const ShaderValues& other);
    ShaderValues& operator=(const ShaderValues& other);
    virtual ~ShaderValues();

    void SetFloat(Property property, float value);
    void SetColor(Property property, const Color& value);
    void SetVector(Property property, const glm::vec4& value);
    void SetMatrix(Property property, const glm::mat4& value);
    void SetTexture(Property property, Ref<Texture> value);
    void Set(Property property, ShaderValue value);

    /// Set an array. It reuses the memory of the array that it replaces.
    void SetFloats(Property property, std::span<const float> values);
    void SetVectors(Property property, std::span<const glm::vec4> values);
    void SetMatrices(Property property, std::span<const glm::mat4> values);

    /// Return a value. One that was never written reads as zero, or in a material as the shader's default. Whole
    /// numbers and floats convert to each other.
    float GetFloat(Property property) const;
    Color GetColor(Property property) const { return Color(GetVector(property)); }
    glm::vec4 GetVector(Property property) const;
    glm::mat4 GetMatrix(Property property) const;
    Ref<Texture> GetTexture(Property property) const;

    /// Returns the stored value, or null if it was never written. Valid until the next write.
    const ShaderValue* Find(Property property) const;

    void SetKeyword(Property keyword, bool isOn);
    bool IsKeywordOn(Property keyword) const;

    /// Whether nothing was written since the last `Clear`.
    bool IsEmpty() const { return m_entries.empty() && m_keywords.empty(); }
    void Clear();

    /// The number of the present contents: equal for copies, and never used again once they have changed. 0 before the
    /// first write.
    std::uint64_t Version() const { return m_version; }

protected:
    struct Entry {
        int id;
        ShaderValue value;
    };

    /// Returns the value to read for a property that was never written. Null for zero.
    virtual const ShaderValue* DefaultOf(int id) const;

    /// Call this after every change of the two lists.
    void NoteChange();

    std::vector<Entry> m_entries;  // sorted by id
    std::vector<int> m_keywords;   // sorted, those that are on

private:
    template <class T>
    void SetArray(Property property, std::span<const T> values);

    std::uint64_t m_version = 0;
};

/// The values that one material slot of a visual uses instead of those of its material.
using Overrides = ShaderValues;

/// The global values, which shaders read if neither the overrides nor the material have one. They outlive scenes.
ShaderValues& ShaderGlobals();

/// The sources of a draw's shader values, the strongest first: the slot's overrides, the visual's own values, the
/// material. Null for none.
using ValueSources = std::array<const ShaderValues*, 3>;

/// Returns the value that a shader reads: that of the first source that has one, or the global value, or null for zero.
const ShaderValue* ResolveValue(Property property, const ValueSources& sources);
bool ResolveKeyword(Property keyword, const ValueSources& sources);

}  // namespace Host
