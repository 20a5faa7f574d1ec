// Looks up data by a number:
//
//     const DictionaryIndexSolver<std::string> names({{110381, "Key"}, {110382, "Glass"}});
//     if (const auto name = names.Solve(110381)) { ... }
#pragma once

#include "host/base/Errors.h"
#include "host/objects/types/Type.h"

#include <fmt/format.h>

#include <optional>
#include <unordered_map>
#include <vector>

namespace Fennic::Solvane::IndexSolver {

template <class T>
struct IndexData {
    HOST_TYPE(IndexData, void, HOST_FIELD(index), HOST_FIELD(data))

    int index = 0;
    T data{};
};

template <class T>
class IIndexSolver {
public:
    virtual ~IIndexSolver() = default;

    /// Empty when nothing has this index.
    virtual std::optional<T> Solve(int index) const = 0;
};

namespace Impl {

template <class T>
class DictionaryIndexSolver final : public IIndexSolver<T> {
public:
    /// Throws `DuplicateKeyException` when two entries have the same index.
    explicit DictionaryIndexSolver(const std::vector<IndexData<T>>& entries) {
        for (const IndexData<T>& entry : entries) {
            if (!m_itemDict.emplace(entry.index, entry.data).second) {
                throw Host::DuplicateKeyException(fmt::format("The index {} is listed twice.", entry.index));
            }
        }
    }

    const std::unordered_map<int, T>& ItemDict() const { return m_itemDict; }

    std::optional<T> Solve(int index) const override {
        const auto found = m_itemDict.find(index);
        return found != m_itemDict.end() ? std::optional(found->second) : std::nullopt;
    }

private:
    std::unordered_map<int, T> m_itemDict;
};

}  // namespace Impl
}  // namespace Fennic::Solvane::IndexSolver
