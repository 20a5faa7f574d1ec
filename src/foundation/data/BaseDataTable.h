// Tables that designers keep as spreadsheets. A table is a data asset with a list of rows, each a plain record:
//
//     struct DataNpc : TableElement { HOST_TYPE(DataNpc, TableElement, HOST_FIELD(m_name)) std::string m_name; };
//     class NpcTable : public BaseDataTable<DataNpc> { HOST_TYPE(NpcTable, BaseDataTable<DataNpc>) };
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <array>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Fennic::Solvane::ExcelDataTable {

/// A 128-bit identifier.
class Guid {
public:
    /// Creates the empty identifier.
    Guid() = default;

    /// Reads 32 hexadecimal digits in either case, with hyphens (8-4-4-4-12) or without. Any other text gives the empty
    /// identifier.
    static Guid FromText(std::string_view text);

    /// Returns the identifier with hyphens, in lower case.
    std::string ToText() const;

    bool IsEmpty() const { return *this == Guid(); }
    friend bool operator==(const Guid&, const Guid&) = default;

private:
    std::array<std::uint8_t, 16> m_bytes{};
};

struct TableElement {
    HOST_TYPE(TableElement, void, HOST_FIELD(m_rowGUID))

    Guid RowGUID() const { return Guid::FromText(m_rowGUID); }
    void SetGUID(const Guid& guid) { m_rowGUID = guid.ToText(); }

    std::string m_rowGUID;
};

/// Base class of all tables, for code that does not know the type of their rows.
class AnyDataTable : public Host::Object {
    HOST_TYPE(AnyDataTable, Host::Object)

public:
    /// The rows, in the order of the spreadsheet.
    virtual std::vector<const TableElement*> Table() const = 0;

    /// Returns the first row with this identifier; null if there is none, or for the empty identifier.
    const TableElement* FindElementFromGUID(const Guid& guid) const;
};

template <class T>
class BaseDataTable : public AnyDataTable {
    HOST_TYPE(BaseDataTable, AnyDataTable, HOST_FIELD(m_table))

public:
    std::vector<const TableElement*> Table() const override {
        std::vector<const TableElement*> rows;
        rows.reserve(m_table.size());
        for (const T& row : m_table) {
            rows.push_back(&row);
        }
        return rows;
    }

    std::span<const T> TypedTable() const { return m_table; }

private:
    std::vector<T> m_table;
};

/// A table whose rows the spreadsheet's columns fill by themselves.
template <class T>
using AutoDataTable = BaseDataTable<T>;

struct EmptyData : TableElement {
    HOST_TYPE(EmptyData, TableElement)
};
using EmptyDataTable = BaseDataTable<EmptyData>;

}  // namespace Fennic::Solvane::ExcelDataTable
