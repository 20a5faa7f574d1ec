// Maps character indices to animation ids. Motion sets are listed by animation id, so several characters can share one:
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

    /// Returns the animation id for a character index: that of its first row, or the index itself without a row.
    int FindCharaID(int id) const;

private:
    std::vector<Param> m_charaIDConvertList;
};

namespace AnimationCharaIDConverter {

/// Converts a character index with the table in the engine's database. Without a table, returns the index itself.
int ConvertCharaID(int id);

}  // namespace AnimationCharaIDConverter

}  // namespace Fennic::Velin
