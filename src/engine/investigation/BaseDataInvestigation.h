// The base of the six tables with the data of the investigation. The examine controller loads them when the engine
// starts:
//
//     for (const auto& subject : VelinManager::Interaction()->Examine()->Subject()->GetList("harbour")) { ... }
//
// The rows do not change during the game. What the player has obtained, read or combined is stored in switches of the
// save file; the rows contain the indexes of these switches. Chapters are numbered 10, 20 and 30. Text ids refer to
// rows of the probe log's text table.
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
    /// Returns the rows whose `member` equals `id`, in the order of the table.
    static Rows RowsWith(const Rows& rows, std::string TRow::* member, std::string_view id) {
        Rows found;
        std::ranges::copy_if(rows, std::back_inserter(found), [&](const Row& row) { return (*row).*member == id; });
        return found;
    }
};

}  // namespace Fennic::Velin
