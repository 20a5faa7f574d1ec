// The answers of a choice that are offered to the player. The switches and read marks of the current save decide which:
//
//     SelectionDisplaySet shown(4);
//     shown.Setup(*table->GetSelectionSet(110180));
//     for (const auto& [answer, labelIndex] : shown.Answers()) { ... }
#pragma once

#include "game/investigation/choice/DataSelection.h"

namespace Fennic::Solvane::UI::Selection {

class SelectionDisplaySet final : public Velin::BaseParamSelectionSet {
public:
    struct AnsewerData {
        ParamSelection::AnswerData Data;
        int LabelIndex = 0;  // its position among all answers of the set
    };

    explicit SelectionDisplaySet(int maxAnswers);

    /// Takes the first valid answers that fit. A valid end answer that does not fit replaces the last of them. A set
    /// without answers is logged.
    void Setup(const ParamSelection& param);

    /// In the order of their panels.
    const std::vector<AnsewerData>& Answers() const { return m_answers; }
    int AnswerCount() const { return static_cast<int>(m_answers.size()); }

    bool HasNoValidAnswer() const override { return m_answers.empty(); }
    bool IsOnlyEndSelection() const override;

    /// The first answer of the set, offered or not.
    const AnsewerData& SkipedAnswer() const { return m_skipAnswer; }

    // ---- As in `ParamSelection` ----

    int ID() const override { return m_id; }
    int QuestionTextID() const { return m_questionTextID; }
    const std::string& QuestionIconName() const { return m_questionIconName; }
    float TimeLimit() const { return m_timeLimit; }
    bool HasTimeLimit() const { return m_timeLimit > 0; }

private:
    static bool IsValidAnswer(const ParamSelection::AnswerData& answer);
    void InsertEndAnswer(const ParamSelection& param);

    int m_maxAnswers;
    std::vector<AnsewerData> m_answers;
    AnsewerData m_skipAnswer;
    int m_id = 0;
    int m_questionTextID = 0;
    std::string m_questionIconName;
    float m_timeLimit = 0;
};

}  // namespace Fennic::Solvane::UI::Selection
