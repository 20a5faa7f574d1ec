// Identifies one scenario line: the text table that holds it, and its row there.
//
//     const ScenarioTextKey key(1101, 110105);
//     const auto line = VelinManager::Texts()->Scenario().GetText(key.IndexData, key.IndexParam);
//
// Keys can be used in ordered and in hashed collections. Both look only at the two indexes.
#pragma once

#include "host/objects/types/Type.h"

#include <fmt/format.h>

#include <compare>
#include <functional>
#include <string>
#include <utility>

namespace Fennic::Velin {

struct ScenarioTextKey {
    HOST_TYPE(ScenarioTextKey, void, HOST_FIELD(IndexData), HOST_FIELD(IndexParam), HOST_FIELD(IndexParamString))

public:
    ScenarioTextKey() = default;
    ScenarioTextKey(int indexData, int indexParam)
        : IndexData(indexData), IndexParam(indexParam), IndexParamString(std::to_string(indexParam)) {}

    int GetHashCode() const { return IndexData ^ IndexParam; }

    /// Returns a text such as "{IDDa: 3, IDPa: 120}".
    std::string ToString() const { return fmt::format("{{IDDa: {}, IDPa: {}}}", IndexData, IndexParam); }

    /// Orders by table, then by row.
    friend std::strong_ordering operator<=>(const ScenarioTextKey& one, const ScenarioTextKey& other) {
        return std::pair(one.IndexData, one.IndexParam) <=> std::pair(other.IndexData, other.IndexParam);
    }
    friend bool operator==(const ScenarioTextKey& one, const ScenarioTextKey& other) { return (one <=> other) == 0; }

    int IndexData = 0;             // the index of the scenario text table
    int IndexParam = 0;            // the index of the row in that table
    std::string IndexParamString;  // the row index in decimal, which names the line's voice cue and lip-sync clip
};

}  // namespace Fennic::Velin

template <>
struct std::hash<Fennic::Velin::ScenarioTextKey> {
    std::size_t operator()(const Fennic::Velin::ScenarioTextKey& key) const noexcept {
        return std::hash<int>()(key.GetHashCode());
    }
};
