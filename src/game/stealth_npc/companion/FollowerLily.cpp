/*
 * Builds the companion's parts, ties them to engine events and runs them in each frame. The states
 * share one mover and one idle talk with this class, so a change of target here takes effect in
 * the state that runs. States and content only reserve clips by name, and the end of the frame
 * plays them. Following the player always means three things together: his standpoint as target,
 * no exact adjusting, and the `Follow` state.
 */
#include "game/stealth_npc/companion/FollowerLily.h"

#include "engine/characters/CharaAnimController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/state/VelinStateController.h"
#include "foundation/core/Required.h"
#include "game/stealth_npc/companion/CompanionStory.h"
#include "game/stealth_npc/companion/GuidanceState.h"
#include "game/stealth_npc/companion/patting/FollowerLilySequenceManager.h"
#include "game/stealth_npc/companion/patting/LilyEarBender.h"
#include "game/stealth_npc/companion/patting/LilyNadenadeManager.h"
#include "game/stealth_npc/companion/patting/StrokableObject.h"
#include "host/navigation/PathWalker.h"

#include <utility>

namespace Fennic::Solvane::Lily {
namespace {

using Velin::VelinManager;

/// Returns nothing after the engine has closed. Her scene may still be there then.
Host::Ref<Host::Transform> PlayersPlace() {
    const auto& objects = VelinManager::Objects();
    return objects && objects->Player() ? objects->Player()->Standpoint() : nullptr;
}

}  // namespace

// ---- Setting up ----

void FollowerLily::OnCreated() {
    // Comes first, so that `Instance` does not name her if the setup ends in an exception.
    Setup();
    s_instance = this;
}

void FollowerLily::Setup() {
    Required(*this, m_agent);
    m_character = Self()->Get<Velin::EntityCharacter>();
    m_lookAt.emplace(m_anim);
    m_mover.emplace(m_moverParameter, m_agent);
    m_gazeChecker.emplace(m_gazeSetting);
    m_idleTalk.emplace(m_idleTalkSetting);
    // The states take references to the mover and the idle talk, so both must exist by now.
    // `FollowPlayer` in turn needs the `Follow` state to be there.
    AddStates();
    FollowPlayer();
    FollowEngine();
    m_headStroke->OnStrokingEvent.Add([this](float strokingLR) { m_lilyEarBender->BendByStroke(strokingLR); })
        .AddTo(this);
}

void FollowerLily::AddStates() {
    using enum LilyStateID;
    // Guidance borrows the clips of `Follow`, so she looks the same on the way.
    const GuidanceState::Parameter guidance{m_followSetting.facial, m_followSetting.idleMotion,
                                            m_followSetting.moveMotion};
    m_stateManager.AddState(None, std::make_unique<NoneState>(*this));
    m_stateManager.AddState(Follow, std::make_unique<FollowState>(*this, *m_mover, m_followSetting, *m_idleTalk));
    m_stateManager.AddState(WaitPatted, std::make_unique<WaitPattedState>(*this, m_waitPattedSetting));
    m_stateManager.AddState(BeingPatted, std::make_unique<BeingPattedState>(*this, m_beingPattedSetting));
    m_stateManager.AddState(Guidance, std::make_unique<GuidanceState>(*this, *m_mover, guidance));
}

void FollowerLily::FollowEngine() {
    const auto& scenes = VelinManager::Scenes();
    scenes->OnSceneLoadCompletedAsObservable().Subscribe([this] { OnSceneLoadCompoletedAsObserveable(); }).AddTo(this);
    scenes->IsExtendDream().Subscribe([this](bool isExtendDream) { OnSwitchExtendDream(isExtendDream); }).AddTo(this);
    Story::Player()
        .PlayerTransformInitializedAsObservable()
        .Subscribe([this] { OnPlayerTransformInitializedAsObservable(); })
        .AddTo(this);
    VelinManager::Locomotion()
        ->OnTeleportCompletedAsObservable()
        .Subscribe([this](const Host::Ref<Velin::ITeleportTarget>& target) {
            m_stateManager.OnPlayerTeleportCompleted(target);
        })
        .AddTo(this);
}

// ---- Each frame ----

void FollowerLily::OnFrame() {
    // Runs before the stop switch is tested, so the end of a sequence is noticed even while she is
    // stopped.
    WatchSequences();
    const bool isStopped = IsEnabledAIStopper();
    m_agent->SetEnabled(!isStopped);
    if (isStopped) {
        return;
    }
    // The state goes first and the clips last, so a clip that it requests starts in the same
    // frame. The gaze that it reads is therefore the one found in the frame before.
    m_stateManager.Update();
    m_gazeChecker->Update(!IsSequencePlaying());
    m_lookAt->Update(IsPlayerFollowing());
    ApplyReservedClips();
}

void FollowerLily::WatchSequences() {
    const bool isPlaying = Story::IsAnySequencePlaying();
    // The exchange must stand first in the condition, since it also stores the new value. The body
    // runs once, in the frame where playing turns from true to false.
    if (std::exchange(m_prevVelinPlaying, isPlaying) && !isPlaying) {
        m_lookAt->OnFinishSequence();
        m_stateManager.OnFinishSequence();
    }
}

void FollowerLily::ApplyReservedClips() {
    using Velin::MotionConst::MotionType;
    // Taking the name out leaves the request empty, so a clip is not started again in the next
    // frame.
    if (!m_reservedFacial.empty()) {
        m_anim->BlendNextMotion(MotionType::Facial, std::exchange(m_reservedFacial, {}));
    }
    if (!m_reservedMotion.empty()) {
        m_anim->BlendNextMotion(MotionType::Motion, std::exchange(m_reservedMotion, {}));
    }
}

const std::string& FollowerLily::Motion() const {
    return m_anim->Motion();
}

// ---- What the engine tells her ----

void FollowerLily::OnSceneLoadCompoletedAsObserveable() {
    if (IsEnabledAIStopper()) {
        return;
    }
    m_isFinishPatted = false;
    // The target must be set before she is placed, because placing falls back on it where there is
    // no ground.
    FollowPlayer();
    PlaceBesidePlayer();
    // While she is switched off, all objects below her count as inactive, so the inactive ones are searched too.
    const auto inactive = Self()->IsActiveInHierarchy() ? Host::Inactive::Skip : Host::Inactive::Include;
    m_sequenceManager = Self()->GetBelow<Velin::FollowerLilySequenceManager>(inactive);
    m_idleTalk->SetSequenceManager(m_sequenceManager);
}

void FollowerLily::OnPlayerTransformInitializedAsObservable() {
    // Catches the case where the player had no place yet when she was told to follow. A target
    // that she already has is left alone.
    if (!IsEnabledAIStopper() && !Mover().Target()) {
        FollowPlayer();
        PlaceBesidePlayer();
    }
}

void FollowerLily::OnSwitchExtendDream(bool isExtendDream) {
    // The default masks 0b0011 and 0b1010 share bit 1, so ground of area 1 carries her in both.
    // This is not held back by the stop switch.
    const int mask = isExtendDream ? m_navMeshSetting.extendedDreamAreaMask : m_navMeshSetting.nomalAreaMask;
    Mover().ChangeNavMeshLayer(static_cast<std::uint32_t>(mask));
}

void FollowerLily::OnWakeEntityChara() {
    // She may be woken before the setup, when `Mover` would throw.
    if (m_mover && !m_mover->Target()) {
        FollowPlayer();
    }
}

// ---- Following and guiding ----

// A sequence names the player by the root of his body. She is his companion only while she follows his standpoint.
void FollowerLily::SetFollowTarget(const Host::Ref<Host::Transform>& target) {
    Mover().SetTarget(target == Story::Player().Place() ? PlayersPlace() : target);
}

void FollowerLily::SetIsAdjustTarget(bool isAdjustTarget) {
    Mover().SetIsAdjustTarget(isAdjustTarget);
}

void FollowerLily::FollowPlayer() {
    Mover().SetTarget(PlayersPlace());
    // Otherwise she would still walk onto the target's exact spot after a guidance, which here is
    // where the player stands.
    Mover().SetIsAdjustTarget(false);
    ChangeFollowState();
}

void FollowerLily::GiveUpPat() {
    // A local object that is passed by pointer, so the state must not keep that pointer after the
    // change.
    const FollowState::PatGivenUp givenUp;
    m_stateManager.ChangeState(LilyStateID::Follow, &givenUp);
}

void FollowerLily::PlaceBesidePlayer() {
    Mover().CheckValidPosition(Story::Player().Standpoint());
}

void FollowerLily::StartGuidance(const Host::Ref<Host::Transform>& guidancePoint, const std::string& arrivalFacial,
                                 const std::string& arrivalMotion, GuidanceMode mode) {
    if (IsEnabledAIStopper()) {
        return;
    }
    Mover().SetTarget(guidancePoint);
    Mover().SetIsAdjustTarget(true);
    // A pat under way is not broken off. During `Guidance` a second call moves the target, but the
    // arrival clips and the mode stay those of the first.
    if (StateID() == LilyStateID::Follow) {
        const GuidanceState::StateInParameter guidance(guidancePoint, arrivalFacial, arrivalMotion, mode);
        m_stateManager.ChangeState(LilyStateID::Guidance, &guidance);
    }
}

void FollowerLily::EndGuidance() {
    if (!IsEnabledAIStopper()) {
        FollowPlayer();
    }
}

// ---- How things stand ----

bool FollowerLily::IsPlayerFollowing() const {
    // Without the first test, an empty target would equal an empty place, and she would count as
    // following a player who is not there.
    return Mover().Target() && Mover().Target() == PlayersPlace();
}

bool FollowerLily::IsPatted() const {
    return m_nade->IsNadenade();
}

bool FollowerLily::IsSequencePlaying() const {
    return m_sequenceManager && m_sequenceManager->IsPlaying();
}

bool FollowerLily::IsSeriousMode() const {
    return VelinManager::States()->GetFileSwitch(Story::SeriousModeFileSwitch);
}

bool FollowerLily::IsEnabledAIStopper() const {
    return VelinManager::States()->GetFileSwitch(Story::AIStopperFileSwitch);
}

bool FollowerLily::IsEnabledTalkUI() const {
    // While she is stopped the states do not run, so the moving flag may be left over from her
    // last step. It is therefore ignored then.
    return (StateID() == LilyStateID::Follow || StateID() == LilyStateID::Guidance) && !IsSequencePlaying() &&
           (IsEnabledAIStopper() || !Mover().IsMoving());
}

float FollowerLily::ToPlayerDistance() const {
    return Mover().ToDistance(*Story::Player().Standpoint());
}

}  // namespace Fennic::Solvane::Lily
