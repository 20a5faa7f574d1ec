/*
 * Finds sets in a choice table by id, and builds such a table from rows. An importer calls
 * AddParam for each answer, which merges the row into its set, and then SortData, because AddParam
 * only appends. Sorting moves answers, and with them the labels they lead to, so it belongs before
 * the table is used.
 */
#include "game/investigation/choice/DataSelection.h"

#include <algorithm>

namespace Fennic::Solvane {

std::vector<int> ParamSelection::CreteTextIDList() const {
    std::vector<int> ids(AnswerDataList.size());
    std::ranges::transform(AnswerDataList, ids.begin(), &AnswerData::TextID);
    return ids;
}

std::vector<std::shared_ptr<Velin::BaseParamSelectionSet>> DataSelection::Params() const {
    return {m_params.begin(), m_params.end()};
}

std::shared_ptr<ParamSelection> DataSelection::GetSelectionSet(int selectionSetID) const {
    // The test of `set` skips an empty entry before its id is read.
    const auto found =
        std::ranges::find_if(m_params, [=](const auto& set) { return set && set->ID() == selectionSetID; });
    return found != m_params.end() ? *found : nullptr;
}

void DataSelection::AddParam(int selectionSetID, int textID, std::string iconName, int priority, bool isHideOnRead,
                             std::vector<int> fileSwitchIDList, int questionTextID, float timeLimit,
                             std::string questionIconName) {
    auto set = GetSelectionSet(selectionSetID);
    if (!set) {
        set = m_params.emplace_back(std::make_shared<ParamSelection>(selectionSetID));
    }
    set->AnswerDataList.push_back({textID, std::move(iconName), priority, isHideOnRead, std::move(fileSwitchIDList)});
    // Rows with limits 0, 10 and 5 leave 10, whatever their order.
    set->TimeLimit = std::max(set->TimeLimit, timeLimit);
    if (questionTextID > 0) {
        set->QuestionTextID = questionTextID;
    }
    // A name of blanks alone counts as none, so it does not replace an icon from an earlier row.
    if (questionIconName.find_first_not_of(" \t\r\n") != std::string::npos) {
        set->QuestionIconName = std::move(questionIconName);
    }
}

void DataSelection::SortData() {
    for (const auto& set : m_params) {
        std::ranges::stable_sort(set->AnswerDataList, std::greater(), &ParamSelection::AnswerData::Priority);
    }
}

}  // namespace Fennic::Solvane
