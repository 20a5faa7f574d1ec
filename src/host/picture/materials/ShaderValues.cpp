/*
 * Stores shader values and keywords in lists sorted by id, and finds them by binary search. Names
 * become ids through one table for the whole program. The setters end in `Set` or `SetArray`,
 * which call `NoteChange` when the contents really differ, so an unchanged `Version` means
 * unchanged contents. The getters go through `Find`, which falls back to `DefaultOf`.
 * `ResolveValue` and `ResolveKeyword` combine several sets with the global one.
 */
#include "host/picture/materials/ShaderValues.h"

#include "host/base/Errors.h"

#include <fmt/format.h>

#include <algorithm>
#include <deque>
#include <unordered_map>

namespace Host {
namespace {

// An id is the index of its name in `names`, so names are never removed or reordered. The keys of
// `ids` are views into these strings. A deque does not move its elements when it grows at the end;
// a vector would, and could leave the views pointing at freed memory.
struct NameTable {
    std::unordered_map<std::string_view, int> ids;  // of the texts below
    std::deque<std::string> names;
};

NameTable& Names() {
    static NameTable names;
    return names;
}

/// The first component of whatever number was written.
double FirstNumber(const ShaderValue& value) {
    // A `double` holds both a `float` and an `int` exactly. Matrices, textures and arrays count as
    // 0.
    if (const auto* const number = std::get_if<float>(&value)) {
        return *number;
    }
    if (const auto* const number = std::get_if<int>(&value)) {
        return *number;
    }
    const auto* const vector = std::get_if<glm::vec4>(&value);
    return vector ? vector->x : 0;
}

}  // namespace

int PropertyId(std::string_view name) {
    auto& [ids, names] = Names();
    if (const auto found = ids.find(name); found != ids.end()) {
        return found->second;
    }
    const int id = static_cast<int>(names.size());
    // The key must view the stored copy and not `name`, whose text may be gone after the call.
    ids.emplace(names.emplace_back(name), id);
    return id;
}

const std::string& PropertyName(int id) {
    const auto& names = Names().names;
    if (id < 0 || id >= static_cast<int>(names.size())) {
        throw ArgumentOutOfRangeException("id", id);
    }
    return names[static_cast<std::size_t>(id)];
}

ShaderValues::ShaderValues() = default;
ShaderValues::ShaderValues(const ShaderValues& other) = default;
ShaderValues& ShaderValues::operator=(const ShaderValues& other) = default;
ShaderValues::~ShaderValues() = default;

void ShaderValues::SetFloat(Property property, float value) {
    Set(property, value);
}

void ShaderValues::SetColor(Property property, const Color& value) {
    Set(property, glm::vec4(value));
}

void ShaderValues::SetVector(Property property, const glm::vec4& value) {
    Set(property, value);
}

void ShaderValues::SetMatrix(Property property, const glm::mat4& value) {
    Set(property, value);
}

void ShaderValues::SetTexture(Property property, Ref<Texture> value) {
    Set(property, std::move(value));
}

// Inserting at the lower bound keeps the list sorted, which every search here relies on. Writing
// an equal value keeps the version. Values of different types are never equal, so a float 1
// replaces a whole number 1 and counts as a change, and so does writing NaN over NaN.
void ShaderValues::Set(Property property, ShaderValue value) {
    const auto place = std::ranges::lower_bound(m_entries, property.id, {}, &Entry::id);
    if (place == m_entries.end() || place->id != property.id) {
        m_entries.insert(place, Entry{property.id, std::move(value)});
    } else if (place->value != value) {
        place->value = std::move(value);
    } else {
        return;
    }
    NoteChange();
}

void ShaderValues::NoteChange() {
    // One counter serves all sets, so two sets cannot reach the same number by separate changes:
    // if one gets 5 and another 6, the next change of the first gives it 7.
    static std::uint64_t last = 0;
    m_version = ++last;
}

template <class T>
void ShaderValues::SetArray(Property property, std::span<const T> values) {
    const auto place = std::ranges::lower_bound(m_entries, property.id, {}, &Entry::id);
    const bool isWritten = place != m_entries.end() && place->id == property.id;
    // An array of the same type is compared and overwritten in place, without building a new one
    // first. For a missing value or one of another type, `Set` does the work.
    if (auto* const array = isWritten ? std::get_if<std::vector<T>>(&place->value) : nullptr) {
        if (!std::ranges::equal(*array, values)) {
            array->assign(values.begin(), values.end());
            NoteChange();
        }
    } else {
        Set(property, std::vector(values.begin(), values.end()));
    }
}

void ShaderValues::SetFloats(Property property, std::span<const float> values) {
    SetArray(property, values);
}

void ShaderValues::SetVectors(Property property, std::span<const glm::vec4> values) {
    SetArray(property, values);
}

void ShaderValues::SetMatrices(Property property, std::span<const glm::mat4> values) {
    SetArray(property, values);
}

const ShaderValue* ShaderValues::Find(Property property) const {
    const auto place = std::ranges::lower_bound(m_entries, property.id, {}, &Entry::id);
    const bool isWritten = place != m_entries.end() && place->id == property.id;
    return isWritten ? &place->value : DefaultOf(property.id);
}

const ShaderValue* ShaderValues::DefaultOf(int) const {
    return nullptr;
}

float ShaderValues::GetFloat(Property property) const {
    const ShaderValue* const value = Find(property);
    return value ? static_cast<float>(FirstNumber(*value)) : 0;
}

glm::vec4 ShaderValues::GetVector(Property property) const {
    const ShaderValue* const value = Find(property);
    // `get_if` accepts a null pointer and returns null, so a missing value needs no check of its
    // own. A single number fills the first component: 0.5 reads as (0.5, 0, 0, 0).
    if (const auto* const vector = std::get_if<glm::vec4>(value)) {
        return *vector;
    }
    return {value ? static_cast<float>(FirstNumber(*value)) : 0, 0, 0, 0};
}

glm::mat4 ShaderValues::GetMatrix(Property property) const {
    const auto* const matrix = std::get_if<glm::mat4>(Find(property));
    // There is no conversion to a matrix. Anything else reads as all zeros, not as the identity.
    return matrix ? *matrix : glm::mat4(0);
}

Ref<Texture> ShaderValues::GetTexture(Property property) const {
    const auto* const texture = std::get_if<Ref<Texture>>(Find(property));
    return texture ? *texture : Ref<Texture>();
}

void ShaderValues::SetKeyword(Property keyword, bool isOn) {
    // Besides keeping the version, this prevents a keyword from being entered twice.
    if (isOn == IsKeywordOn(keyword)) {
        return;
    }
    if (isOn) {
        m_keywords.insert(std::ranges::lower_bound(m_keywords, keyword.id), keyword.id);
    } else {
        std::erase(m_keywords, keyword.id);
    }
    NoteChange();
}

bool ShaderValues::IsKeywordOn(Property keyword) const {
    return std::ranges::binary_search(m_keywords, keyword.id);
}

void ShaderValues::Clear() {
    m_entries.clear();
    m_keywords.clear();
    // The shared counter is not reset, so the next write still gets a number that was not used
    // before.
    m_version = 0;
}

ShaderValues& ShaderGlobals() {
    static ShaderValues globals;
    return globals;
}

const ShaderValue* ResolveValue(Property property, const ValueSources& sources) {
    for (const ShaderValues* const source : sources) {
        // `Find` includes the defaults of a source. One whose `DefaultOf` returns a value ends the
        // search here, and neither later sources nor the global value are read.
        if (const ShaderValue* const value = source ? source->Find(property) : nullptr) {
            return value;
        }
    }
    return ShaderGlobals().Find(property);
}

// Unlike values, keywords add up: one that is on anywhere is on, and a stronger source cannot turn
// it off.
bool ResolveKeyword(Property keyword, const ValueSources& sources) {
    return ShaderGlobals().IsKeywordOn(keyword) || std::ranges::any_of(sources, [&](const ShaderValues* source) {
               return source && source->IsKeywordOn(keyword);
           });
}

}  // namespace Host
