/*
 * Converts row identifiers between text and 16 bytes, and searches tables by them. The search
 * parses the text of each row it visits and compares bytes, so letter case and hyphens in a row's
 * text make no difference.
 */
#include "foundation/data/BaseDataTable.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <charconv>

namespace Fennic::Solvane::ExcelDataTable {

Guid Guid::FromText(std::string_view text) {
    constexpr std::array Hyphens = {8, 13, 18, 23};
    std::string digits(text);
    if (text.size() == 36) {
        for (const int place : Hyphens) {
            if (text[static_cast<std::size_t>(place)] != '-') {
                return {};
            }
        }
        std::erase(digits, '-');
    }
    Guid guid;
    // A text of 36 characters with a fifth hyphen fails here, since only 31 digits are left.
    if (digits.size() != 2 * guid.m_bytes.size()) {
        return {};
    }
    for (std::size_t i = 0; i < guid.m_bytes.size(); ++i) {
        const char* const end = digits.data() + 2 * i + 2;
        // Parsing stops at the first character that is no digit: "4g" ends after the 4, short of
        // `end`, and is refused.
        if (std::from_chars(end - 2, end, guid.m_bytes[i], 16).ptr != end) {
            return {};
        }
    }
    return guid;
}

std::string Guid::ToText() const {
    const auto part = [this](std::size_t from, std::size_t to) {
        return fmt::format("{:02x}", fmt::join(m_bytes.begin() + from, m_bytes.begin() + to, ""));
    };
    return fmt::format("{}-{}-{}-{}-{}", part(0, 4), part(4, 6), part(6, 8), part(8, 10), part(10, 16));
}

const TableElement* AnyDataTable::FindElementFromGUID(const Guid& guid) const {
    // Rows with unreadable text also yield the empty identifier, so a search for it would match
    // them.
    if (guid.IsEmpty()) {
        return nullptr;
    }
    const auto rows = Table();
    const auto found = std::ranges::find_if(rows, [&](const TableElement* row) { return row->RowGUID() == guid; });
    return found == rows.end() ? nullptr : *found;
}

}  // namespace Fennic::Solvane::ExcelDataTable
