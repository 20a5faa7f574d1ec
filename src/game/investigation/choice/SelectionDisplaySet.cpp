/*
 * Picks the answers of a set that the player may see now, by the read marks and file switches of
 * the save. Setup replaces everything kept from the set before, so one object can serve many
 * choices. The save is read only during Setup, so a switch that changes later has no effect on the
 * list until the next call.
 */
#include "game/investigation/choice/SelectionDisplaySet.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "host/base/Log.h"

#include <algorithm>

namespace Fennic::Solvane::UI::Selection {
namespace {

using AnswerData = ParamSelection::AnswerData;

bool IsEndAnswer(const AnswerData& answer) {
    return answer.TextID() == ParamSelection::_ID_END_SELECTION;
}

}  // namespace

SelectionDisplaySet::SelectionDisplaySet(int maxAnswers) : m_maxAnswers(maxAnswers) {
    m_answers.reserve(maxAnswers);
}

void SelectionDisplaySet::Setup(const ParamSelection& param) {
    m_id = param.ID();
    m_questionTextID = param.QuestionTextID;
    m_questionIconName = param.QuestionIconName;
    m_timeLimit = param.TimeLimit;
    m_answers.clear();
    m_skipAnswer = {};
    if (param.AnswerDataList.empty()) {
        return Host::Log::Error(fmt::format("The selection set {} has no answers.", m_id));
    }

    m_skipAnswer = {param.AnswerDataList.front(), 0};
    // With room for four and six answers of which the second is not valid, this takes positions 0,
    // 2, 3 and 4.
    for (int position = 0; position < param.AnswerCount() && AnswerCount() < m_maxAnswers; ++position) {
        if (IsValidAnswer(param.AnswerDataList[position])) {
            m_answers.push_back({param.AnswerDataList[position], position});
        }
    }
    InsertEndAnswer(param);
}

bool SelectionDisplaySet::IsOnlyEndSelection() const {
    return m_answers.size() == 1 && IsEndAnswer(m_answers.front().Data);
}

bool SelectionDisplaySet::IsValidAnswer(const AnswerData& answer) {
    const Velin::VelinStateController& states = *Velin::VelinManager::States();
    if (answer.IsHideOnReadFlag() && states.GetFileSelectionReadSwitch(answer.TextID())) {
        return false;
    }
    // An empty list of switches passes, so such an answer depends on its read mark alone.
    return std::ranges::all_of(answer.FileSwitchID(),
                               [&](int index) { return index == AnswerData::NoSwitch || states.GetFileSwitch(index); });
}

// A valid end answer is missing only when the list was full before its turn, so it always takes the last place.
void SelectionDisplaySet::InsertEndAnswer(const ParamSelection& param) {
    const auto end = std::ranges::find_if(param.AnswerDataList, IsEndAnswer);
    const int position = static_cast<int>(end - param.AnswerDataList.begin());
    // With four shown at positions 0 to 3 and the end answer at 5, it is cut off and replaces the
    // one at 3. If it is already shown, its position is not beyond the last one and nothing
    // changes. The test for an empty list must come first, because back() needs an entry.
    const bool isCutOff = !m_answers.empty() && position > m_answers.back().LabelIndex;
    // The comparison with end() guards the dereference in IsValidAnswer. Validity is tested again
    // because an end answer can also be absent for being hidden.
    if (end != param.AnswerDataList.end() && isCutOff && IsValidAnswer(*end)) {
        m_answers.back() = {*end, position};
    }
}

}  // namespace Fennic::Solvane::UI::Selection
