// The table of the NPCs who offer the pattern game, with one row for each. An `NPCSpawner` creates one of them:
//
//     {"Prefab": "PatternGame/Player", "Instantiatable": true, "m_dataTable": "PatternGame/PlayerTable"}
//
// `content/pattern_game/player_table.json` has a row to copy. Wins are saved by the row's `ID`, so it must be unique
// among all such tables.
#pragma once

#include "game/minigames/pattern/EmotionType.h"
#include "game/minigames/pattern/SubQuest001Data.h"
#include "game/stealth_npc/npc/NPCList.h"

namespace Fennic::Solvane::SubQuest {

/// The fields that end in `_Rur`, and those from `IsInfinity` on, are explained in SubQuest001Behaviour.h.
struct SubQuest001NPCAssignData final : NPC::NPCAssignData {
    HOST_TYPE(SubQuest001NPCAssignData, NPC::NPCAssignData, HOST_FIELD(Holder), HOST_FIELD(PreTalkData),
              HOST_FIELD(PreTalkData_Rur), HOST_FIELD(IntervalTalks), HOST_FIELD(SuccessAfterTalkData),
              HOST_FIELD(SuccessAfterTalkData_Rur), HOST_FIELD(GameOverAfterTalkData),
              HOST_FIELD(GameOverAfterTalkData_Rur), HOST_FIELD(ClearedTalkData), HOST_FIELD(ClearedTalkData_Rur),
              HOST_FIELD(EmotionType), HOST_FIELD(BankData), HOST_FIELD(CommonDataName), HOST_FIELD(DifficultyDataName),
              HOST_FIELD(ButtonDataName), HOST_FIELD(PositionDataName), HOST_FIELD(PatternDataName),
              HOST_FIELD(IsInfinity), HOST_FIELD(IsVanish), HOST_FIELD(SkipFish), HOST_FIELD(IsTutorial),
              HOST_FIELD(ArchiveID))

    using Talk = Host::Ref<Velin::BaseDataSequence>;

    struct IntervalTalkElement {
        HOST_TYPE(IntervalTalkElement, void, HOST_FIELD(Timing), HOST_FIELD(TalkData), HOST_FIELD(TalkData_Rur))

        int Timing = 0;  // the talk plays before the pattern with this number; from 2 on
        Talk TalkData;
        int TalkData_Rur = 0;  // has no effect
    };

    // Each of these returns the bank's first entry with the name that the row gives, or an empty reference if there is
    // none.
    Host::Ref<SubQuest001CommonData> CommonData() const;
    Host::Ref<SubQuest001DifficultyData> DifficultyData() const;
    Host::Ref<SubQuest001ButtonData> ButtonData() const;
    Host::Ref<SubQuest001ButtonPositionData> PositionData() const;
    Host::Ref<SubQuest001PatternData> PatternData() const;

    /// Returns all five settings together.
    std::shared_ptr<SubQuest001Data> CreateData() const;

    NPC::NPCPropLookupList::PropHolder Holder;
    Talk PreTalkData;
    int PreTalkData_Rur = 0;
    std::vector<IntervalTalkElement> IntervalTalks;
    Talk SuccessAfterTalkData;
    int SuccessAfterTalkData_Rur = 0;
    Talk GameOverAfterTalkData;
    int GameOverAfterTalkData_Rur = 0;
    Talk ClearedTalkData;
    int ClearedTalkData_Rur = 0;
    SubQuest::EmotionType EmotionType = SubQuest::EmotionType::Angry;

    Host::Ref<SubQuest001BankData> BankData;
    std::string CommonDataName;
    std::string DifficultyDataName;
    std::string ButtonDataName;
    std::string PositionDataName;
    std::string PatternDataName;

    bool IsTutorial = false;  // the talks before the game and after a win get the assigner's two tutorial objects
    bool IsInfinity = false;
    bool IsVanish = false;
    bool SkipFish = false;
    int ArchiveID = 0;
};

class SubQuest001NPCList final : public NPC::ReferenceNPCList<SubQuest001NPCAssignData> {
    HOST_TYPE(SubQuest001NPCList, NPC::ReferenceNPCList<SubQuest001NPCAssignData>)
};

class SubQuest001NPCTable final : public SubQuest001NPCList::DataTable {
    HOST_TYPE(SubQuest001NPCTable, SubQuest001NPCList::DataTable)
};

}  // namespace Fennic::Solvane::SubQuest
