/*
 * Resolves the names in a row to the settings they stand for in the row's bank. Each getter passes
 * its own list and name to one shared search, and `CreateData` bundles the five results for the
 * game. Nothing is cached, so each call searches again.
 */
#include "game/minigames/pattern/SubQuest001NPCList.h"

namespace Fennic::Solvane::SubQuest {
namespace {

using Bank = SubQuest001BankData;

// `list` is a pointer to a member of the bank, which lets one function search lists of different
// element types. `T` is deduced from it.
template <class T>
Host::Ref<T> Find(const Host::Ref<Bank>& bank, std::vector<Bank::ListElement<T>> Bank::* list,
                  const std::string& name) {
    if (!bank) {
        return nullptr;
    }
    const auto& entries = (*bank).*list;
    const auto found = std::ranges::find(entries, name, &Bank::ListElement<T>::Name);
    // A name that is not in the list gives the same empty reference as a missing bank, so callers
    // cannot tell the two apart.
    return found != entries.end() ? found->Element : nullptr;
}

}  // namespace

Host::Ref<SubQuest001CommonData> SubQuest001NPCAssignData::CommonData() const {
    return Find(BankData, &Bank::CommonData, CommonDataName);
}

Host::Ref<SubQuest001DifficultyData> SubQuest001NPCAssignData::DifficultyData() const {
    return Find(BankData, &Bank::DifficultyData, DifficultyDataName);
}

Host::Ref<SubQuest001ButtonData> SubQuest001NPCAssignData::ButtonData() const {
    return Find(BankData, &Bank::ButtonData, ButtonDataName);
}

Host::Ref<SubQuest001ButtonPositionData> SubQuest001NPCAssignData::PositionData() const {
    return Find(BankData, &Bank::PositionData, PositionDataName);
}

Host::Ref<SubQuest001PatternData> SubQuest001NPCAssignData::PatternData() const {
    return Find(BankData, &Bank::PatternData, PatternDataName);
}

std::shared_ptr<SubQuest001Data> SubQuest001NPCAssignData::CreateData() const {
    // Each call makes a new object. Settings that were not found stay empty in it and raise no
    // error here.
    const auto data = std::make_shared<SubQuest001Data>();
    data->CommonData = CommonData();
    data->DifficultyData = DifficultyData();
    data->ButtonData = ButtonData();
    data->PositionData = PositionData();
    data->PatternData = PatternData();
    return data;
}

}  // namespace Fennic::Solvane::SubQuest
