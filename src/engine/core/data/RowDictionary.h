// Finds the rows of a table by their index, and lists them in the order in which their indexes were added.
//
//     const auto row = table->DictParams->Find(index);            // empty when there is none
#pragma once

#include "host/base/Errors.h"

#include <fmt/format.h>

#include <algorithm>
#include <functional>
#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

namespace Fennic::Velin {

template <class TParam>
class RowDictionary {
public:
    using Row = std::shared_ptr<TParam>;

    RowDictionary() = default;

    /// If several rows have the same index, the last one is kept. `index` is the member of a row that holds its index.
    template <class Member>
    RowDictionary(const std::vector<Row>& rows, Member index) {
        for (const Row& row : rows) {
            if (!row) {
                continue;  // content may leave rows out
            }
            const int key = std::invoke(index, *row);
            if (!TryAdd(key, row)) {
                m_rows[m_places[key]] = row;
            }
        }
    }

    /// Adds a row. Returns false, and changes nothing, if the index already has one.
    bool TryAdd(int index, Row row) {
        const bool isNew = m_places.emplace(index, m_rows.size()).second;
        if (isNew) {
            m_rows.push_back(std::move(row));
        }
        return isNew;
    }

    /// Returns the row with this index; empty if there is none.
    Row Find(int index) const {
        const auto found = m_places.find(index);
        return found == m_places.end() ? nullptr : m_rows[found->second];
    }

    /// Returns the row with this index. Throws a `MissingKeyException` if there is none.
    Row At(int index) const {
        if (Row row = Find(index)) {
            return row;
        }
        throw Host::MissingKeyException(fmt::format("The table has no row {}.", index));
    }

    const std::vector<Row>& Rows() const { return m_rows; }

private:
    std::vector<Row> m_rows;
    std::unordered_map<int, std::size_t> m_places;
};

/// Returns the first row of a list whose `member` is `value`; empty when there is none.
template <class TParam, class Member, class Value>
std::shared_ptr<TParam> FindFirstRow(const std::vector<std::shared_ptr<TParam>>& rows, Member member,
                                     const Value& value) {
    const auto found = std::ranges::find_if(
        rows, [&](const std::shared_ptr<TParam>& row) { return row && std::invoke(member, *row) == value; });
    return found == rows.end() ? nullptr : *found;
}

}  // namespace Fennic::Velin
