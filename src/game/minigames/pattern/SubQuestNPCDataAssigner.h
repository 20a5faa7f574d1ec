// Turns a copy of the template "PatternGame/Player" into the NPC of one row: sets his props, his talks and the settings
// of his game. This component is on the template's root. Invalid settings are only reported when the game is about to
// start.
#pragma once

#include "game/stealth_npc/npc/NPCDataAssigner.h"

namespace Fennic::Solvane::SubQuest {

class SubQuest001Behaviour;
struct SubQuest001NPCAssignData;

class SubQuestNPCDataAssigner final : public NPC::NPCDataAssigner {
    HOST_TYPE(SubQuestNPCDataAssigner, NPC::NPCDataAssigner, HOST_FIELD(IdleGlobalPropComponent),
              HOST_FIELD(TalkingGlobalPropComponent), HOST_FIELD(PreTalk), HOST_FIELD(SuccessAfterTalkData),
              HOST_FIELD(GameOverAfterTalkData), HOST_FIELD(ClearedTalkData), HOST_FIELD(IntervalTalkPrefab),
              HOST_FIELD(SubQuest001), HOST_FIELD(Tutorial_1), HOST_FIELD(Tutorial_2))

    using Talk = Host::Ref<Velin::SequenceComponentScriptable>;

public:
    void Assign(int id, const NPC::NPCAssignData* data) override;

    Host::Ref<Velin::LoadGlobalPropComponent> IdleGlobalPropComponent;
    Host::Ref<Velin::LoadGlobalPropComponent> TalkingGlobalPropComponent;
    Talk PreTalk;
    Talk SuccessAfterTalkData;
    Talk GameOverAfterTalkData;
    Talk ClearedTalkData;

    /// Must be on an object of its own. That object is copied for each talk between patterns, except for the last one.
    Talk IntervalTalkPrefab;
    Host::Ref<SubQuest001Behaviour> SubQuest001;

    /// If the row has `IsTutorial`, copies of both objects are appended to the object references of `PreTalk` and
    /// `SuccessAfterTalkData`. The commands of those talks refer to them by their index.
    Host::Ref<Host::SceneObject> Tutorial_1;
    Host::Ref<Host::SceneObject> Tutorial_2;

private:
    void AssignTalks(const SubQuest001NPCAssignData& row) const;
    void AddTutorialObjects() const;
    void AssignBehaviour(int id, const SubQuest001NPCAssignData& row) const;
};

}  // namespace Fennic::Solvane::SubQuest
