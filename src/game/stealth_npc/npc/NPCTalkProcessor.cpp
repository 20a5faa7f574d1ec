/*
 * Runs a talk as a chain of coroutines that hand over through `m_stage`. OnFrame works out whether
 * a talk can be offered, and RequestTalk starts one: HoldPlayer takes the holds, TalkAsync runs
 * the opening steps and the chosen line, and EndTalk starts the closing steps. Requests can arrive
 * while a step is waiting, so the opening looks at `m_stage` again after its waits. ReleasePlayer
 * is the counterpart of HoldPlayer: it sets the stage back to Idle and gives up the holds, both at
 * the end of a talk and on destruction.
 */
#include "game/stealth_npc/npc/NPCTalkProcessor.h"

#include "engine/characters/SubQuestManager.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/scenes/placed/LoadPropComponents.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "engine/state/StateConfig.h"
#include "engine/state/VelinStateController.h"
#include "engine/text/interface/VelinInterface.h"
#include "engine/text/windows/UITextController.h"
#include "game/stealth_npc/npc/NPCDataAssigner.h"
#include "game/stealth_npc/npc/NPCFormChange.h"
#include "game/stealth_npc/npc/NPCTalkPanelController.h"
#include "host/base/Random.h"
#include "host/frame/Clock.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::NPC {
namespace {

using SubQuest::SubQuestManager;
using Velin::VelinManager;

// A half turn takes 180 / 60 = 3 seconds, and WaitStartTalk waits for the turn to the player
// before it goes on.
constexpr float DroneTurnSpeed = 60;  // degrees a second
constexpr int UsualTextSkin = 0;
constexpr int FundingTextSkin = 2;

// Does nothing while the manager or its interface is missing, since PlayTalk also calls this
// during its clean-up.
void SetTextSkin(int index) {
    if (VelinManager::HasInstance() && VelinManager::Interface()) {
        VelinManager::Interface()->TextWindows()->SetTextBodySkinIndex(index);
    }
}

}  // namespace

// ---- Being talkable ----

void NPCTalkProcessor::OnCreated() {
    if (m_panel) {
        m_panel->SetTalkableRange(m_setting.TalkableRangeDegree);
    }
    // Each of these may be missing. Without a form change there is no talking pose, without a
    // drone no turn, and without a talk assigner ChooseLine falls back to `m_talkSequence`.
    m_formChange = Self()->Get<NPCFormChange>();
    m_drone = Self()->Get<DroneNPCDataAssigner>();
    m_talk = Self()->Get<TalkNPCDataAssigner>();
}

void NPCTalkProcessor::OnFrame() {
    if (!m_panel || !VelinManager::IsExistAndInitialized()) {
        return;
    }
    const bool isBusy = Talking() || VelinManager::Sequence()->IsNormalPlaying();
    // Each busy frame puts the full wait back, so the countdown starts with the first idle frame.
    // With 1.2 seconds and frames of 0.1 it is over after about 12 idle frames. It then goes on
    // falling below zero, which still counts as over.
    m_panelRecast = isBusy ? m_setting.ReTalkableWaitSecond : m_panelRecast - Host::Clock::FrameTime();
    if (m_setting.LoadCheckTarget) {
        m_panel->TalkTargetLoaded = m_setting.LoadCheckTarget->IsLoaded();
    }
    const auto& player = VelinManager::Objects()->Player();
    m_isPlayerNear =
        player && glm::distance(player->Standpoint()->Position(), Place()->Position()) < m_setting.TalkableAreaDistance;
    SetTalkable(!isBusy && m_panelRecast <= 0 && m_isPlayerNear);
}

void NPCTalkProcessor::SetTalkable(bool flag) {
    m_talkable = flag;
    if (m_panel) {
        m_panel->IndicaterTalkable = flag;
    }
}

void NPCTalkProcessor::ChangeTalkPanelSkin(TalkPanelRequest request) {
    if (m_panel) {
        m_panel->SetTalkPanelSkin(request);
    }
}

// ---- The talk ----

void NPCTalkProcessor::RequestTalk() {
    // `m_talkable` is not asked here, so a request made during the wait after a talk starts a new
    // one. The ending stage still counts as talking.
    if (!Talking()) {
        StartTalk();
    } else if (m_panel) {
        m_panel->ResetIndicator();
    }
}

void NPCTalkProcessor::StartTalk() {
    if (m_panel) {
        m_panel->DisableIndicator();
    }
    m_panelRecast = m_setting.ReTalkableWaitSecond;
    // Set before the holds are taken, because ReleasePlayer gives up nothing while the stage is
    // Idle. From here on a second request resets the mark instead of starting another talk.
    m_stage = Stage::Waiting;
    HoldPlayer();
    TalkAsync(m_talks.Start()).Forget();
}

Host::Task<> NPCTalkProcessor::TalkAsync(Host::RunSlot::Run talk) {
    try {
        co_await WaitStartTalk();
        // After RequestEndTalk the stage is WaitingToEnd. The line is then skipped, and control
        // falls through to EndTalk below.
        if (m_stage == Stage::Waiting && !Lifetime().IsCancelled()) {
            m_stage = Stage::Talk;
            const Sequence line = ChooseLine();
            // Returning here passes over EndTalk, so the stage stays at Talk until RequestEndTalk
            // is called.
            if (!line) {
                co_return;
            }
            co_await PlayTalk(line);
        }
    } catch (const Host::CancelledException&) {  // a line that was stopped ends the talk like one that is over
    } catch (...) {
        Host::Log::Exception(std::current_exception(), this);
    }
    // If a new talk has begun meanwhile, this one must not end it.
    if (talk.IsNewest() && !Lifetime().IsCancelled()) {
        EndTalk();
    }
}

Host::Task<> NPCTalkProcessor::WaitStartTalk() {
    // Asked again after each wait, because the stage may have changed or this component may have
    // been destroyed meanwhile.
    const auto goesOn = [this] { return m_stage == Stage::Waiting && !Lifetime().IsCancelled(); };
    Host::Task<> opening = PlayToEndAsync(m_startSequence);
    if (m_drone && Platform::VRPlatformManager::HasInstance()) {
        co_await TurnDroneAsync(Velin::TrackingSpace::Head().Position() - Place()->Position());
    }
    co_await Velin::CommandUtility::WaitOrLetRun(std::move(opening), goesOn());
    if (goesOn() && ChangesPose()) {
        co_await m_formChange->RequestStyleChangeToTalking(Lifetime());
    }
    if (goesOn()) {
        m_onTalk.Invoke();
    }
}

Host::Task<> NPCTalkProcessor::PlayTalk(Sequence line) {
    const bool isFunding = m_talk && m_talk->IsFunding;
    if (isFunding) {
        SetTextSkin(FundingTextSkin);
    }
    // Restores the skin on each way out of the coroutine, also when the line throws or is
    // cancelled.
    const Host::Finally restored([isFunding] {
        if (isFunding) {
            SetTextSkin(UsualTextSkin);
        }
    });
    co_await line->PlayAsync(Lifetime());
}

NPCTalkProcessor::Sequence NPCTalkProcessor::ChooseLine() {
    if (!m_talk) {
        return m_talkSequence;
    }
    const bool isJapanese = VelinManager::States()->Config()->LanguageText == Velin::Language::Japanese;
    // The second list serves just one case: a funding talk whose text language is not Japanese.
    const auto& lines = m_talk->IsFunding && !isJapanese ? m_talk->TalkInstancesNotJP : m_talk->TalkInstances;
    const int count = static_cast<int>(lines.size());
    const int index = m_talk->RandomTalk ? ChooseRandomIndex(count) : 0;
    // An empty list gives a count of 0, so the test fails for index 0 and `m_talkSequence` is used
    // instead.
    return index < count ? Sequence(lines[index]) : m_talkSequence;
}

/// Draws up to three times to avoid the line that was drawn last.
int NPCTalkProcessor::ChooseRandomIndex(int count) {
    int index = Host::Random::Int(0, count);
    // If 2 was drawn last, the draws 2, 2, 0 give 0, but 2, 2, 2 give 2 again. The limit also ends
    // the loop for a list with a single line, where a repeat can't be avoided. The initial -1
    // matches no index.
    for (int draws = 1; draws < 3 && index == m_prevRandomIndex; ++draws) {
        index = Host::Random::Int(0, count);
    }
    return m_prevRandomIndex = index;
}

// ---- Its end ----

void NPCTalkProcessor::RequestEndTalk() {
    // While waiting, this just leaves a note in the stage for TalkAsync to find. A request in one
    // of the other stages, such as Ending, changes nothing.
    if (m_stage == Stage::Waiting) {
        m_stage = Stage::WaitingToEnd;
    } else if (m_stage == Stage::Talk) {
        EndTalk();
    }
}

void NPCTalkProcessor::EndTalk() {
    // Both RequestEndTalk and the finished TalkAsync come here. The first to arrive sets Ending,
    // and the later one is turned away, so the end sequence plays once.
    if (Talking() && m_stage != Stage::Ending) {
        m_stage = Stage::Ending;
        WaitEndTalk().Forget();
    }
}

Host::Task<> NPCTalkProcessor::WaitEndTalk() {
    {
        // The inner block ends before the wait for the next talk, so the player is free as soon as
        // the end sequence and the pose change are over, or have failed.
        const Host::Finally released([this] { ReleasePlayer(); });
        // Not awaited: the drone turns back while the end sequence plays.
        TurnDroneAsync(Place()->Forward()).Forget();
        try {
            co_await PlayToEndAsync(m_endSequence);
        } catch (const Host::CancelledException&) {
            throw;
        } catch (...) {  // he still has to leave his talking pose
            Host::Log::Exception(std::current_exception(), this);
        }
        if (ChangesPose()) {
            co_await m_formChange->RequestStyleChangeToIdle(Lifetime());
        }
    }
    if (m_setting.ReTalkable) {
        co_await Host::Delay(m_setting.ReTalkableWaitSecond, Lifetime());
        // A new talk may have started during the delay, and then he must not be marked talkable.
        // With a mark, OnFrame decides this anew in its next frame.
        SetTalkable(!Talking());
    }
}

// ---- Steps that the stages share ----

void NPCTalkProcessor::HoldPlayer() {
    if (const auto& quests = SubQuestManager::Instance()) {
        quests->SetNPCTalking(Self());
    }
    if (m_setting.LockInteraction) {
        using Mode = Velin::VelinInteractionController::ModeReserveType;
        VelinManager::Interaction()->ReserveInteractionMode(Mode::FalseBySequence, this);
    }
    if (m_setting.LockLocomotion && VelinManager::Locomotion()) {
        using Mode = Velin::LocomotionController::ModeReserveType;
        VelinManager::Locomotion()->ReserveLocomotionMode(Mode::NoMoveBySequence, this);
    }
}

void NPCTalkProcessor::ReleasePlayer() {
    // The exchange makes a second call harmless to the holds: OnDestroyed may follow a talk that
    // has already released them.
    if (std::exchange(m_stage, Stage::Idle) == Stage::Idle) {
        return;
    }
    // Clears the entry just when it still names this speaker, so that another one's talk is not
    // wiped out.
    if (const auto& quests = SubQuestManager::Instance(); quests && quests->TalkingNPC() == Self()) {
        quests->SetNPCTalking(nullptr);
    }
    // Both holds are given up without a look at the settings, so a setting changed during the talk
    // can't leave the player locked.
    if (VelinManager::HasInstance() && VelinManager::Interaction()) {
        VelinManager::Interaction()->DisposeInteractionMode(this);
    }
    if (VelinManager::HasInstance() && VelinManager::Locomotion()) {
        VelinManager::Locomotion()->DisposeLocomotionMode(this);
    }
}

/// Plays the start or end sequence, if there is one. A sequence that somebody stops counts as played.
Host::Task<> NPCTalkProcessor::PlayToEndAsync(Sequence sequence) {
    if (!sequence) {
        co_return;
    }
    try {
        co_await sequence->PlayAsync(Lifetime());
    } catch (const Host::CancelledException&) {
        // Tells the two causes apart: if this component is ending, the exception goes on to the
        // caller; if somebody else stopped the sequence, the talk continues.
        Lifetime().ThrowIfCancelled();
    }
    // The sequence may still be processing after its task has ended or was stopped. The reference
    // is tested each time because the sequence can disappear during the wait.
    co_await Velin::CommandUtility::WaitWhileAsync([sequence] { return sequence && sequence->IsProcessing(); },
                                                   Lifetime());
}

/// A new turn cancels the one before. Otherwise each would undo the steps of the other, and neither would end.
Host::Task<> NPCTalkProcessor::TurnDroneAsync(glm::vec3 direction) {
    if (m_drone && m_drone->GlobalPropComponent && m_drone->GlobalPropComponent->InstanceComponent()) {
        const auto turn = m_droneTurns.Start(Lifetime());
        co_await MoveHelper::LookToXZAsync(m_drone->GlobalPropComponent->InstanceComponent()->Self(), direction,
                                           DroneTurnSpeed, turn.Token());
    }
}

bool NPCTalkProcessor::ChangesPose() const {
    return m_formChange && m_formChange->ModeChangeable;
}

}  // namespace Fennic::Solvane::NPC
