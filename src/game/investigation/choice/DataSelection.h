// A table of the choices that sequences put to the player. content/choices/ holds the three that the game loads:
//
//     { "m_iD": 110180, "TimeLimit": 10, "AnswerDataList": [
//         { "m_textID": 110181, "m_isHideOnRead": false },
//         { "m_textID": 110182, "m_fileSwitchID": [110100] } ] }
//
// The answer at position k leads to label k + 1 of the command, wherever it is shown; label 0 is for no answer. Write
// the answers in their final order: loading does not sort them.
#pragma once

#include "engine/core/data/BaseDataSelectionSet.h"

#include <memory>
#include <string>
#include <vector>

namespace Fennic::Solvane {

/// One answer. Other code calls this type `ParamSelection::AnswerData`.
struct SelectionAnswerData {
    HOST_TYPE(SelectionAnswerData, void, HOST_FIELD(m_textID), HOST_FIELD(m_iconTextureName), HOST_FIELD(m_priority),
              HOST_FIELD(m_isHideOnRead), HOST_FIELD(m_fileSwitchID))

public:
    /// An entry of `FileSwitchID()` that is no condition.
    static constexpr int NoSwitch = -1;

    int TextID() const { return m_textID; }
    const std::string& IconTextureName() const { return m_iconTextureName; }
    int Priority() const { return m_priority; }
    bool IsHideOnReadFlag() const { return m_isHideOnRead; }
    const std::vector<int>& FileSwitchID() const { return m_fileSwitchID; }

    int m_textID = 0;  // key of the label in the string table "Selection"; sets that share it also share the read mark
    std::string m_iconTextureName{};
    int m_priority = 0;                 // `DataSelection::SortData` puts the highest first
    bool m_isHideOnRead = true;         // once chosen, it is not offered again in this save
    std::vector<int> m_fileSwitchID{};  // it is offered only while all of these are on
};

/// One choice with all its answers, including those that are not offered now.
class ParamSelection final : public Velin::BaseParamSelectionSet {
    HOST_TYPE(ParamSelection, Velin::BaseParamSelectionSet, HOST_FIELD(m_iD), HOST_FIELD(QuestionTextID),
              HOST_FIELD(QuestionIconName), HOST_FIELD(TimeLimit), HOST_FIELD(AnswerDataList))

public:
    using AnswerData = SelectionAnswerData;

    /// The text id of the answer that ends a conversation. It always gets a panel, but is never offered alone.
    static constexpr int _ID_END_SELECTION = 100000;

    ParamSelection() = default;
    explicit ParamSelection(int id) : m_iD(id) {}

    /// The number by which a command names the set.
    int ID() const override { return m_iD; }
    int AnswerCount() const { return static_cast<int>(AnswerDataList.size()); }
    std::vector<int> CreteTextIDList() const override;

    int QuestionTextID = 0;  // 0 for none. The panels show neither the question nor any icon
    std::string QuestionIconName;
    float TimeLimit = 0;  // seconds, of which the panels take one to open; 0 or less for no limit
    std::vector<AnswerData> AnswerDataList;

private:
    int m_iD = 0;
};

class DataSelection final : public Velin::BaseDataSelectionSet {
    HOST_TYPE(DataSelection, Velin::BaseDataSelectionSet, HOST_FIELD(m_params))

public:
    std::vector<std::shared_ptr<Velin::BaseParamSelectionSet>> Params() const override;

    /// The first set with this id; empty when there is none.
    std::shared_ptr<ParamSelection> GetSelectionSet(int selectionSetID) const;

    // ---- For importers, which build a table from one row for each answer ----

    void ClearData() { m_params.clear(); }

    /// Appends an answer to its set, which is made if need be. The set keeps the longest time limit of its rows, and
    /// the last question and icon that one of them gives.
    void AddParam(int selectionSetID, int textID, std::string iconName, int priority, bool isHideOnRead,
                  std::vector<int> fileSwitchIDList, int questionTextID, float timeLimit, std::string questionIconName);

    /// Sorts the answers of each set by priority, the highest first. Equal ones keep their order.
    void SortData();

private:
    std::vector<std::shared_ptr<ParamSelection>> m_params;
};

}  // namespace Fennic::Solvane
