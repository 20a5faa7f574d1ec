// Makes the copy of an NPC template into one person, by a row of his list: his props, his lines and his flags. An
// assigner stands on the template's root, and `NPCSpawner` calls it once, before the copy's first frame.
#pragma once

#include "game/stealth_npc/npc/NPCPropLookupList.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <string_view>
#include <vector>

namespace Fennic::Velin {
class BaseDataSequence;
class LoadGlobalPropComponent;
class SequenceComponentScriptable;
}  // namespace Fennic::Velin

namespace Fennic::Solvane::NPC {

struct NPCAssignData;
class NPCFormChange;
class NPCTalkPanelController;
class NPCTalkProcessor;
struct TalkNPCAssignData;

class NPCDataAssigner : public Host::Component {
    HOST_TYPE(NPCDataAssigner, Host::Component)

public:
    /// `data` is null when the list has no row `id`. Then, and for a row of another kind, the template's values stay.
    virtual void Assign(int /*id*/, const NPCAssignData* /*data*/) {}

    // Found at creation: the first two on this object, the talk mark also below it. Each may be empty.
    Host::Ref<NPCTalkProcessor> Processor;
    Host::Ref<NPCFormChange> FormChange;
    Host::Ref<NPCTalkPanelController> TalkPanel;

protected:
    void OnCreated() override;

    /// Sets the props of his two figures, and for skinned ones their clips.
    void AssignFigures(const NPCPropLookupList::PropHolder& figures, Velin::LoadGlobalPropComponent& idle,
                       Velin::LoadGlobalPropComponent& talking) const;

    /// Switches the talk mark off for good.
    void HideTalkPanel() const;
};

class TalkNPCDataAssigner final : public NPCDataAssigner {
    HOST_TYPE(TalkNPCDataAssigner, NPCDataAssigner, HOST_FIELD(IdleGlobalPropComponent),
              HOST_FIELD(TalkingGlobalPropComponent), HOST_FIELD(FarGlobalPropComponent), HOST_FIELD(Talk),
              HOST_FIELD(TalkInstances), HOST_FIELD(TalkInstancesNotJP), HOST_FIELD(RandomTalk), HOST_FIELD(IsAROffice),
              HOST_FIELD(IsFunding), HOST_FIELD(IsNotTalkable), HOST_FIELD(IsNotFishable))

public:
    using Line = Host::Ref<Velin::SequenceComponentScriptable>;

    /// Throws `ArgumentException` for a row without an idle prop, and changes nothing then.
    void Assign(int id, const NPCAssignData* data) override;

    Host::Ref<Velin::LoadGlobalPropComponent> IdleGlobalPropComponent;
    Host::Ref<Velin::LoadGlobalPropComponent> TalkingGlobalPropComponent;
    Host::Ref<Velin::LoadGlobalPropComponent> FarGlobalPropComponent;  // no row changes it

    /// Needs an object of its own, which is copied for each line but the last of `TalkData`.
    Line Talk;

    /// The lines of the row, in its order.
    std::vector<Line> TalkInstances;
    std::vector<Line> TalkInstancesNotJP;

    bool RandomTalk = false;  // each talk draws a line; otherwise the first one plays
    bool IsAROffice = false;  // he is always a figure, in the material `AROffice`
    bool IsFunding = false;   // he is always a sleeping fish, with his own text skin and lines for other languages
    bool IsNotTalkable = false;
    bool IsNotFishable = false;

private:
    void ApplyRow(const TalkNPCAssignData& row);
    void ApplyFlags() const;
    Line MakeLine(const Host::Ref<Velin::BaseDataSequence>& sequence, std::string_view prefix, bool isCopy) const;
};

class DroneNPCDataAssigner final : public NPCDataAssigner {
    HOST_TYPE(DroneNPCDataAssigner, NPCDataAssigner, HOST_FIELD(GlobalPropComponent), HOST_FIELD(Talk),
              HOST_FIELD(IsNotTalkable))

public:
    void Assign(int id, const NPCAssignData* data) override;

    Host::Ref<Velin::LoadGlobalPropComponent> GlobalPropComponent;
    Host::Ref<Velin::SequenceComponentScriptable> Talk;  // the talk processor names it as its talk sequence
    bool IsNotTalkable = false;
};

}  // namespace Fennic::Solvane::NPC
