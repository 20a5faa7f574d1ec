/*
 * Fills the components of a freshly made NPC from his table row. `Assign` checks the type of the
 * row, then sets the figures, the talks, the tutorial objects if wanted, and last the behaviour
 * that runs the game. Talks between patterns are handed to that behaviour as a list of timings and
 * sequences, which the game searches after each solved pattern that is not the last.
 */
#include "game/minigames/pattern/SubQuestNPCDataAssigner.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/placed/LoadPropComponents.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "engine/state/VelinStateController.h"
#include "game/minigames/pattern/SubQuest001Behaviour.h"
#include "game/minigames/pattern/SubQuest001NPCList.h"
#include "game/stealth_npc/npc/NPCFormChange.h"
#include "host/objects/Clone.h"

namespace Fennic::Solvane::SubQuest {

void SubQuestNPCDataAssigner::Assign(int id, const NPC::NPCAssignData* data) {
    // The cast gives null for a null `data` as well as for a row of another type. In both cases
    // the NPC is left as the template made him.
    const auto* const row = dynamic_cast<const SubQuest001NPCAssignData*>(data);
    if (!row) {
        return;
    }
    AssignFigures(row->Holder, *IdleGlobalPropComponent, *TalkingGlobalPropComponent);
    AssignTalks(*row);
    if (row->IsTutorial) {
        AddTutorialObjects();
    }
    AssignBehaviour(id, *row);
}

void SubQuestNPCDataAssigner::AssignTalks(const SubQuest001NPCAssignData& row) const {
    PreTalk->SetDataSequence(row.PreTalkData);
    SuccessAfterTalkData->SetDataSequence(row.SuccessAfterTalkData);
    GameOverAfterTalkData->SetDataSequence(row.GameOverAfterTalkData);
    ClearedTalkData->SetDataSequence(row.ClearedTalkData);
    for (const auto& interval : row.IntervalTalks) {
        // Compares addresses, so `interval` must remain a reference into the row's vector.
        // `back()` is reached only inside the loop and thus not for an empty list.
        const bool isLast = &interval == &row.IntervalTalks.back();
        // The last talk takes the template's own object and the earlier ones take copies: three
        // talks need two clones, and one talk needs none.
        const Talk talk =
            isLast ? IntervalTalkPrefab : Host::Clone(IntervalTalkPrefab, IntervalTalkPrefab->Place()->Parent());
        talk->SetDataSequence(interval.TalkData);
        SubQuest001->IntervalSequences.push_back({.Timing = interval.Timing, .Sequence = talk});
    }
}

void SubQuestNPCDataAssigner::AddTutorialObjects() const {
    // One copy of each object serves both talks. `Tutorial_1` is appended before `Tutorial_2`, and
    // this order decides the indices by which the talks' commands find them.
    for (const auto& original : {Tutorial_1, Tutorial_2}) {
        const Host::Ref<Host::SceneObject> copy = Host::Clone(original, Place());
        PreTalk->ObjectReferences().push_back(copy);
        SuccessAfterTalkData->ObjectReferences().push_back(copy);
    }
}

void SubQuestNPCDataAssigner::AssignBehaviour(int id, const SubQuest001NPCAssignData& row) const {
    SubQuest001Behaviour& behaviour = *SubQuest001;
    behaviour.SubQuestNPCID = id;
    // The id links the NPC to his saved win, so it has to be the one under which the win is
    // stored.
    behaviour.IsCleared = Velin::VelinManager::States()->GetGlobalClearedSubQuestIndices(id);
    behaviour.SubQuest001Data = row.CreateData();
    behaviour.Processor = Processor;
    behaviour.FormChange = FormChange;

    behaviour.PreTalkData_Rur = row.PreTalkData_Rur;
    behaviour.SuccessAfterTalkData_Rur = row.SuccessAfterTalkData_Rur;
    behaviour.GameOverAfterTalkData_Rur = row.GameOverAfterTalkData_Rur;
    behaviour.ClearedTalkData_Rur = row.ClearedTalkData_Rur;
    behaviour.IsInfinity = row.IsInfinity;
    behaviour.IsVanish = row.IsVanish;
    behaviour.SkipFish = row.SkipFish;
    behaviour.SetEmotionType(row.EmotionType);
    behaviour.SetArchiveID(row.ArchiveID);
}

}  // namespace Fennic::Solvane::SubQuest
