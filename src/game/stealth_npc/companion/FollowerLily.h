// The companion's main component. It belongs on her character's object, and updates her states, her gaze and her clips
// in every frame. "Velin/Characters/Cat" shows all that it needs, and any scene can place her:
//
//     {"$template": "Companion/Seat"}                 // loads character 3, and clears the switch that stops her
//     {"$template": "Companion/StillSeat"}            // sets that switch instead: she stays where the seat is
//
// | state         | she                                         | leaves it                                           |
// |---------------|---------------------------------------------|-----------------------------------------------------|
// | `Follow`      | walks after her target, and talks idly      | for a gaze or a hand, or for a `LilyGuidance`       |
// | `WaitPatted`  | asks for a pat, and waits                   | when the hand comes, he walks off, or time runs out |
// | `BeingPatted` | is patted                                   | when the hand has gone                              |
// | `Guidance`    | leads the way to a point, and waits there   | when he leaves the zone                             |
//
// Whenever a scene has loaded, she appears beside the player and follows him. File switch 180000 stops all that she
// does by herself, so that a sequence can direct her. While it is on she also ignores a scene's load, and so never
// finds her sequences: set it once the scene is ready, never in a preset. Her ground is a `WalkableGround`; that of a
// dream twin also needs a `GroundArea` of the dream's mask.
#pragma once

#include "engine/characters/FollowUpCharacter.h"
#include "game/stealth_npc/companion/FollowState.h"
#include "game/stealth_npc/companion/FollowUpMover.h"
#include "game/stealth_npc/companion/GuidanceMode.h"
#include "game/stealth_npc/companion/IdleTalk.h"
#include "game/stealth_npc/companion/LillyLookAtManager.h"
#include "game/stealth_npc/companion/LilyGazeChecker.h"
#include "game/stealth_npc/companion/PattedStates.h"

#include <optional>
#include <string>

namespace Fennic::Velin {
class EntityCharacter;
}

namespace Fennic::Solvane::Lily {

class StrokableObject;

namespace NadeNade {
class LilyEarBender;
class LilyNadenadeManager;
}  // namespace NadeNade

class FollowerLily final : public Velin::FollowUpCharacter {
    HOST_TYPE(FollowerLily, Velin::FollowUpCharacter, HOST_FIELD(m_anim), HOST_FIELD(m_nade),
              HOST_FIELD(m_idleTalkSetting), HOST_FIELD(m_agent), HOST_FIELD(m_navMeshSetting),
              HOST_FIELD(m_gazeSetting), HOST_FIELD(m_moverParameter), HOST_FIELD(m_followSetting),
              HOST_FIELD(m_waitPattedSetting), HOST_FIELD(m_beingPattedSetting), HOST_FIELD(m_headStroke),
              HOST_FIELD(m_lilyEarBender), HOST_OPERATION(ChangeFacial), HOST_OPERATION(ChangeMotion),
              HOST_OPERATION(SetLookAtMode), HOST_OPERATION(FinishPatted), HOST_OPERATION(SetIsFinishPatted),
              HOST_OPERATION(ChangeFollowState), HOST_OPERATION(ChangeWaitPattedState),
              HOST_OPERATION(ChangeBeingPattedState), HOST_OPERATION(EndGuidance))

public:
    /// The ground areas on which she walks, one bit for each.
    struct NavMeshSetting {
        HOST_TYPE(NavMeshSetting, void, HOST_FIELD(nomalAreaMask), HOST_FIELD(extendedDreamAreaMask))

        int nomalAreaMask = 0b0011;          // the areas 0 and 1
        int extendedDreamAreaMask = 0b1010;  // the areas 1 and 3
    };

    /// The companion that was created last. Empty when there is none.
    static const Host::Ref<FollowerLily>& Instance() { return s_instance; }
    static bool HasInstance() { return static_cast<bool>(s_instance); }

    const Host::Ref<Velin::EntityCharacter>& Character() const { return m_character; }

    /// Empty before the first scene has loaded. Without one she neither talks nor asks for a pat.
    const Host::Ref<Velin::FollowerLilySequenceManager>& SequenceManager() const { return m_sequenceManager; }

    // ---- Her situation ----

    LilyStateID StateID() const { return m_stateManager.NowID(); }

    bool IsPlayerFollowing() const;
    bool IsGazedFromPlayer() const { return m_gazeChecker->IsGazed(); }

    /// Whether a hand pats her head now.
    bool IsPatted() const;

    /// Whether one of her own sequences plays.
    bool IsSequencePlaying() const;

    bool IsSeriousMode() const;
    bool IsEnabledAIStopper() const;

    /// Whether her talk mark may show: she stands, says nothing, and is not busy with a pat.
    bool IsEnabledTalkUI() const;

    /// The distance between her feet and the player's, in metres.
    float ToPlayerDistance() const;

    /// True from the end of a pat until the next scene load. While it is true, a gaze alone does not start another pat.
    bool IsFinishPatted() const { return m_isFinishPatted; }
    void SetIsFinishPatted(bool isFinishPatted) { m_isFinishPatted = isFinishPatted; }
    void FinishPatted() { SetIsFinishPatted(true); }

    // ---- Whom she follows. These do not change her state ----

    void SetFollowTarget(const Host::Ref<Host::Transform>& target) override;
    void SetIsAdjustTarget(bool isAdjustTarget) override;

    /// Puts her on the ground beside the player at once.
    void PlaceBesidePlayer();

    // ---- Her states ----

    void ChangeFollowState() { m_stateManager.ChangeState(LilyStateID::Follow); }
    /// Lets her follow after a request for a pat that could not play. She asks again once the gaze or the hand has gone
    /// and come back.
    void GiveUpPat();

    void ChangeWaitPattedState() { m_stateManager.ChangeState(LilyStateID::WaitPatted); }
    void ChangeBeingPattedState() { m_stateManager.ChangeState(LilyStateID::BeingPatted); }

    /// Sends her ahead to the guidance point. In any other state than `Follow`, the point only becomes her target. Both
    /// functions do nothing while file switch 180000 stops her.
    void StartGuidance(const Host::Ref<Host::Transform>& guidancePoint, const std::string& arrivalFacial,
                       const std::string& arrivalMotion, GuidanceMode mode);
    void EndGuidance();

    /// Makes her follow the player if she follows nothing.
    void OnWakeEntityChara() override;

    // ---- Her looks ----

    /// These two request a clip. The last request of each kind starts at the end of her next update.
    void ChangeFacial(const std::string& id) { m_reservedFacial = id; }
    void ChangeMotion(const std::string& id) { m_reservedMotion = id; }

    /// Starts the requested clips now.
    void ApplyReservedClips();

    /// Her body clip, which a sequence may have changed.
    const std::string& Motion() const;

    void SetLookAtMode(LillyLookAtManager::Mode mode) { m_lookAt->SetMode(mode); }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    /// Throws if she could not be set up, because she has no walker. Content may call her all the same.
    auto& Mover(this auto& self) { return self.m_mover.value(); }

    void Setup();
    void FollowEngine();
    void AddStates();
    void FollowPlayer();
    void WatchSequences();

    void OnSceneLoadCompoletedAsObserveable();
    void OnPlayerTransformInitializedAsObservable();
    void OnSwitchExtendDream(bool isExtendDream);

    static inline Host::Ref<FollowerLily> s_instance;

    // ---- Authored. All references are needed ----

    Host::Ref<Velin::CharaAnimController> m_anim;
    Host::Ref<Host::PathWalker> m_agent;
    Host::Ref<NadeNade::LilyNadenadeManager> m_nade;
    Host::Ref<StrokableObject> m_headStroke;
    Host::Ref<NadeNade::LilyEarBender> m_lilyEarBender;
    NavMeshSetting m_navMeshSetting;
    FollowUpMover::Parameter m_moverParameter;
    LilyGazeChecker::Setting m_gazeSetting;
    IdleTalk::Setting m_idleTalkSetting;
    FollowState::Setting m_followSetting;
    WaitPattedState::Setting m_waitPattedSetting;
    BeingPattedState::Setting m_beingPattedSetting;

    // ---- Set when she is created ----

    Host::Ref<Velin::EntityCharacter> m_character;
    Host::Ref<Velin::FollowerLilySequenceManager> m_sequenceManager;
    std::optional<FollowUpMover> m_mover;
    std::optional<IdleTalk> m_idleTalk;
    std::optional<LillyLookAtManager> m_lookAt;
    std::optional<LilyGazeChecker> m_gazeChecker;
    LilyStateManager m_stateManager;
    bool m_prevVelinPlaying = false;  // whether a sequence played in the last frame
    bool m_isFinishPatted = false;
    std::string m_reservedFacial;
    std::string m_reservedMotion;
};

}  // namespace Fennic::Solvane::Lily
