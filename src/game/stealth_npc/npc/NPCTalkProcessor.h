// Decides when somebody can be talked to, and runs the talk. It stands on his root object, beside his form change and
// his data assigner if he has those. A talk has three stages, during which the player can neither move nor interact:
//
//     waiting    a drone turns to the player; the start sequence; the talking pose; `m_onTalk`
//     talk       one of the assigner's lines, or else `m_talkSequence`; with neither, it lasts until `RequestEndTalk`
//     ending     the end sequence; the idle pose
//
// A failure is logged, and leads to the ending. Nobody can be talked to while a normal sequence plays, nor for a moment
// after it or after a talk, so no fish becomes a figure then. A speaker who is no character is heard from a child of
// the root: the drone from the second, any other from the fourth.
#pragma once

#include "game/stealth_npc/npc/NPCTalkPanel.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/AuthoredEvent.h"

#include <glm/vec3.hpp>

namespace Fennic::Velin {
class BaseLoadComponent;
class BaseSequenceComponent;
}  // namespace Fennic::Velin

namespace Fennic::Solvane::NPC {

class DroneNPCDataAssigner;
class NPCFormChange;
class NPCTalkPanelController;
class TalkNPCDataAssigner;

class NPCTalkProcessor final : public Host::Component {
    HOST_TYPE(NPCTalkProcessor, Host::Component, HOST_FIELD(m_panel), HOST_FIELD(m_startSequence),
              HOST_FIELD(m_endSequence), HOST_FIELD(m_talkSequence), HOST_FIELD(m_onTalk), HOST_FIELD(m_setting),
              HOST_OPERATION(RequestTalk), HOST_OPERATION(RequestEndTalk), HOST_OPERATION(ChangeTalkPanelSkin),
              HOST_OPERATION(SetTalkable))

    using Token = Host::CancellationToken;
    using Sequence = Host::Ref<Velin::BaseSequenceComponent>;

public:
    struct DetailSetting {
        HOST_TYPE(DetailSetting, void, HOST_FIELD(LockInteraction), HOST_FIELD(LockLocomotion),
                  HOST_FIELD(LoadCheckTarget), HOST_FIELD(TalkPanelSkin), HOST_FIELD(ReTalkable),
                  HOST_FIELD(ReTalkableWaitSecond), HOST_FIELD(TalkableRangeDegree), HOST_FIELD(TalkableAreaDistance))

        bool LockInteraction = true;
        bool LockLocomotion = true;
        Host::Ref<Velin::BaseLoadComponent> LoadCheckTarget;  // the mark shows only once this placeholder has loaded
        TalkPanelRequest TalkPanelSkin = TalkPanelRequest::Named;
        bool ReTalkable = true;             // he is made talkable when the wait after a talk is over
        float ReTalkableWaitSecond = 1.2f;  // after a talk, and after a normal sequence
        float TalkableRangeDegree = -1;     // the full width of the sector in which the mark follows the player
        float TalkableAreaDistance = 4;     // metres; the player must be nearer than this
    };

    /// Whether he can be talked to. With a talk mark this is updated in every frame; without one, only `SetTalkable`
    /// changes it.
    bool Talkable() const { return m_talkable; }
    void SetTalkable(bool flag);

    /// Whether the player is near enough for a talk, even while somebody else speaks. Always false without a talk mark.
    bool IsPlayerNear() const { return m_isPlayerNear; }

    /// True from the request to the end of the ending stage.
    bool Talking() const { return m_stage != Stage::Idle; }

    /// Starts a talk. During one it only resets the mark's gauge.
    void RequestTalk();

    /// Ends the talk, once. In the waiting stage the running step finishes first, and the talk itself is skipped.
    void RequestEndTalk();

    void ChangeTalkPanelSkin(TalkPanelRequest request);

protected:
    void OnCreated() override;
    void OnStarted() override { ChangeTalkPanelSkin(m_setting.TalkPanelSkin); }
    void OnFrame() override;
    void OnDestroyed() override { ReleasePlayer(); }

private:
    enum class Stage { Idle, Waiting, WaitingToEnd, Talk, Ending };

    void StartTalk();
    Host::Task<> TalkAsync(Host::RunSlot::Run talk);
    Host::Task<> WaitStartTalk();
    Host::Task<> PlayTalk(Sequence line);
    Sequence ChooseLine();
    int ChooseRandomIndex(int count);

    void EndTalk();
    Host::Task<> WaitEndTalk();

    void HoldPlayer();
    void ReleasePlayer();
    Host::Task<> PlayToEndAsync(Sequence sequence);
    Host::Task<> TurnDroneAsync(glm::vec3 direction);
    bool ChangesPose() const;

    Host::Ref<NPCTalkPanelController> m_panel;  // optional, like the three sequences
    Sequence m_startSequence;
    Sequence m_endSequence;
    Sequence m_talkSequence;
    Host::AuthoredEvent<> m_onTalk;
    DetailSetting m_setting;

    Host::Ref<NPCFormChange> m_formChange;
    Host::Ref<DroneNPCDataAssigner> m_drone;
    Host::Ref<TalkNPCDataAssigner> m_talk;
    Stage m_stage = Stage::Idle;
    Host::RunSlot m_talks;
    Host::RunSlot m_droneTurns;
    bool m_talkable = false;
    bool m_isPlayerNear = false;
    float m_panelRecast = 0;  // seconds until he may be talkable again
    int m_prevRandomIndex = -1;
};

}  // namespace Fennic::Solvane::NPC
