// The base of the six tables that describe a case. The examine controller loads them when the engine starts:
//
//     for (const auto& subject : VelinManager::Interaction()->Examine()->Subject()->GetList("harbour")) { ... }
//
// The rows never change during play. What the player has obtained, read or combined is kept in file switches, whose
// indexes the rows carry. Chapters are numbered 10, 20 and 30, and text ids name rows of the probe log's text table.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <algorithm>
#include <iterator>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Fennic::Velin {

template <class TRow>
class BaseDataInvestigation : public Host::Object {
    HOST_TYPE(BaseDataInvestigation, Host::Object, HOST_FIELD(Data))

public:
    using Row = std::shared_ptr<TRow>;
    using Rows = std::vector<Row>;

    Rows Data;

protected:
    /// Returns the rows whose `member` is `id`, in their order.
    static Rows RowsWith(const Rows& rows, std::string TRow::* member, std::string_view id) {
        Rows found;
        std::ranges::copy_if(rows, std::back_inserter(found), [&](const Row& row) { return (*row).*member == id; });
        return found;
    }
};

}  // namespace Fennic::Velin
