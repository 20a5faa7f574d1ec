/*
 * Writes one row of an NPC list into a freshly copied template. A townsperson gets his figures,
 * one sequence component per line of talk, and flags that are turned into requests to his form
 * change. A drone gets one sequence and a height. The row is applied before the flags are
 * evaluated, because it may overwrite them, and the flags take effect even without a fitting row.
 */
#include "game/stealth_npc/npc/NPCDataAssigner.h"

#include "engine/scenes/placed/LoadPropComponents.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "game/stealth_npc/npc/NPCFormChange.h"
#include "game/stealth_npc/npc/NPCList.h"
#include "game/stealth_npc/npc/NPCTalkPanelController.h"
#include "game/stealth_npc/npc/NPCTalkProcessor.h"
#include "host/base/Errors.h"
#include "host/objects/Clone.h"

#include <fmt/format.h>

namespace Fennic::Solvane::NPC {

void NPCDataAssigner::OnCreated() {
    Processor = Self()->Get<NPCTalkProcessor>();
    FormChange = Self()->Get<NPCFormChange>();
    TalkPanel = Self()->GetBelow<NPCTalkPanelController>();
}

void NPCDataAssigner::AssignFigures(const NPCPropLookupList::PropHolder& figures, Velin::LoadGlobalPropComponent& idle,
                                    Velin::LoadGlobalPropComponent& talking) const {
    idle.SetReferenceProp(figures.IdleGlobalProp);
    talking.SetReferenceProp(figures.TalkingGlobalProp);
    if (figures.Type == NPCPropLookupList::PropType::Skinned) {
        FormChange->SetIdleAnimationIndex(figures.IdleMotionIndex);
        FormChange->SetTalkingAnimationIndex(figures.TalkingMotionIndex);
    }
}

void NPCDataAssigner::HideTalkPanel() const {
    if (TalkPanel) {
        TalkPanel->Self()->SetActive(false);
    }
}

// ---- Townspeople ----

void TalkNPCDataAssigner::Assign(int, const NPCAssignData* data) {
    // The cast gives null both for missing data and for a row of another kind, so one test covers
    // the two.
    if (const auto* const row = dynamic_cast<const TalkNPCAssignData*>(data)) {
        ApplyRow(*row);
    }
    ApplyFlags();
}

void TalkNPCDataAssigner::ApplyRow(const TalkNPCAssignData& row) {
    if (row.Holder.IdleGlobalProp.IsEmpty()) {
        throw Host::ArgumentException("The row names no idle prop.");
    }
    AssignFigures(row.Holder, *IdleGlobalPropComponent, *TalkingGlobalPropComponent);
    for (const auto& sequence : row.TalkData) {
        // Compares addresses, so `sequence` must stay a reference. Three entries give two copies
        // and then `Talk` itself, which leaves no unused template behind.
        TalkInstances.push_back(MakeLine(sequence, "JP:", &sequence != &row.TalkData.back()));
    }
    for (const auto& sequence : row.TalkDataNotJP) {
        // These are always copies, since `Talk` may already carry the last line of `TalkData`.
        TalkInstancesNotJP.push_back(MakeLine(sequence, "notJP:", true));
    }
    FormChange->RotateLock = row.RotateLock;
    // Replaces the template's value, so a false in the row clears a true there. `IsAROffice` and
    // `IsFunding` are not taken from the row.
    IsNotTalkable = row.IsNotTalkable;
    IsNotFishable = row.IsNotFishable;
}

TalkNPCDataAssigner::Line TalkNPCDataAssigner::MakeLine(const Host::Ref<Velin::BaseDataSequence>& sequence,
                                                        std::string_view prefix, bool isCopy) const {
    const Line line = isCopy ? Host::Clone(Talk, Talk->Place()->Parent()) : Talk;
    line->SetObjectName(fmt::format("{}{}", prefix, sequence->ObjectName()));
    line->SetDataSequence(sequence);
    return line;
}

void TalkNPCDataAssigner::ApplyFlags() const {
    if (IsNotTalkable) {
        HideTalkPanel();
    }
    if (IsAROffice) {
        FormChange->RequestMaterialChange(MaterialType::AROffice);
    }
    if (IsFunding) {
        // Funding wins over the two other flags: with all three set he stays a fish, though the
        // material is still requested.
        FormChange->RequestFormChangeType(NPCFormChange::FormChangeType::ForceSleep);
    } else if (IsNotFishable || IsAROffice) {
        FormChange->RequestFormChangeType(NPCFormChange::FormChangeType::ForceHuman);
    }
}

// ---- Drones ----

void DroneNPCDataAssigner::Assign(int, const NPCAssignData* data) {
    if (const auto* const row = dynamic_cast<const DroneNPCAssignData*>(data)) {
        Talk->SetDataSequence(row->TalkData);
        IsNotTalkable = row->IsNotTalkable;
        // Also sets x and z to 0, whatever the template had.
        GlobalPropComponent->Place()->SetLocalPosition({0, row->Height, 0});
    }
    if (IsNotTalkable) {
        HideTalkPanel();
    }
}

}  // namespace Fennic::Solvane::NPC
