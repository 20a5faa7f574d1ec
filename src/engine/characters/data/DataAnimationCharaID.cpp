/*
 * Translates ids through an authored table and passes on unchanged those it cannot translate.
 */
#include "engine/characters/data/DataAnimationCharaID.h"

#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinManager.h"

#include <algorithm>

namespace Fennic::Velin {

int DataAnimationCharaID::FindCharaID(int id) const {
    const auto row = std::ranges::find(m_charaIDConvertList, id, &Param::ConvertFrom);
    // Converts one step only: with rows 5 to 7 and 7 to 9, id 5 gives 7.
    return row == m_charaIDConvertList.end() ? id : row->ConvertTo;
}

int AnimationCharaIDConverter::ConvertCharaID(int id) {
    const auto& table = VelinManager::Database()->RefAnimationCharaID;
    return table ? table->FindCharaID(id) : id;
}

}  // namespace Fennic::Velin
