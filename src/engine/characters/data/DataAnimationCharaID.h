// Which motions a character uses. Motion sets are listed by animation id, so that several characters can share them:
//
//     const AnimationKey key{AnimationCharaIDConverter::ConvertCharaID(characterIndex), type, name};
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <vector>

namespace Fennic::Velin {

class DataAnimationCharaID final : public Host::Object {
    HOST_TYPE(DataAnimationCharaID, Host::Object, HOST_FIELD(m_charaIDConvertList))

public:
    struct Param {
        HOST_TYPE(Param, void, HOST_FIELD(ConvertFrom), HOST_FIELD(ConvertTo))

        int ConvertFrom = 0;  // a character index
        int ConvertTo = 0;    // its animation id
    };

    /// The animation id from the first row for this character index; the index itself when it has no row.
    int FindCharaID(int id) const;

private:
    std::vector<Param> m_charaIDConvertList;
};

namespace AnimationCharaIDConverter {

/// Asks the table of the engine's database. Without such a table, every index is its own animation id.
int ConvertCharaID(int id);

}  // namespace AnimationCharaIDConverter

}  // namespace Fennic::Velin
