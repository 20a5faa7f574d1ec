// Shows a townsperson as a drifting fish until the player can talk to him, and as a figure until he leaves. For a talk
// the figure changes to a second one, in a talking pose. It stands beside the `NPCTalkProcessor` that it asks:
//
//     form->RequestFormChangeType(NPCFormChange::FormChangeType::ForceHuman);     // never a fish
//     co_await form->RequestStyleChangeToEscape(token);                           // dissolves into a fleeing fish
//
// Four placeholders load the props, which must not spawn on load. Nothing shows until the fish and the idle figure are
// there. Without a talking figure, the idle one stays for the talk. "Townspeople/Person" is the template to copy.
#pragma once

#include "game/stealth_npc/npc/PropRendererState.h"
#include "host/objects/Component.h"

namespace FNSound {
class FNSSource;
}

namespace Host {
class Particles;
class Visual;
}  // namespace Host

namespace Fennic::Solvane::NPC {

class NPCTalkProcessor;

class NPCFormChange final : public Host::Component {
    HOST_TYPE(NPCFormChange, Host::Component, HOST_FIELD(FishParent), HOST_FIELD(FarWakeProp), HOST_FIELD(FarSleepProp),
              HOST_FIELD(HumanParent), HOST_FIELD(IdleProp), HOST_FIELD(TalkingProp), HOST_FIELD(EscapeFish),
              HOST_FIELD(EscapeSound1), HOST_FIELD(EscapeSound2), HOST_FIELD(EscapeFishRenderer), HOST_FIELD(Particle),
              HOST_FIELD(Heart), HOST_FIELD(NormalMaterial), HOST_FIELD(BugMaterial), HOST_FIELD(AROfficeMaterial),
              HOST_FIELD(ModeChangeable), HOST_FIELD(RotateLock), HOST_OPERATION(RequestFormChangeType),
              HOST_OPERATION(RequestMaterialChange), HOST_OPERATION(RequestEscape))

    using Token = Host::CancellationToken;
    using ObjectRef = Host::Ref<Host::SceneObject>;

public:
    HOST_INNER_ENUM(State, None, Fish, FishToHuman, Human, HumanToFish)
    HOST_INNER_ENUM(FormChangeType, Normal, ForceSleep, ForceHuman)
    using MaterialType = NPC::MaterialType;

    /// The form that was asked for last. Its fades run after those of the forms before it.
    State CurrentState() const { return m_state; }

    /// `ForceSleep` makes him a sleeping fish, and `ForceHuman` a figure. The parent of the other form is switched off.
    /// During a talk he keeps his form to its end.
    void RequestFormChangeType(FormChangeType type);

    /// The figures get the material as soon as they are loaded.
    void RequestMaterialChange(MaterialType type) { m_reqestedMaterialType = type; }

    /// Set the clips that the figures play. They have no effect once the figures are loaded.
    void SetIdleAnimationIndex(int index) { m_idlePropState.SetupEntityAnimationState(index); }
    void SetTalkingAnimationIndex(int index) { m_talkingPropState.SetupEntityAnimationState(index); }

    // ---- Changes of style. The first two wait for a running change of form, and do nothing to a fish ----

    /// Changes from the idle figure to the talking one, which is turned to the player as far as `RotateLock` allows,
    /// and back. The one fades in before the other fades out, so that he is there all the time.
    Host::Task<> RequestStyleChangeToTalking(Token token = {});
    Host::Task<> RequestStyleChangeToIdle(Token token = {});

    /// Fades the figure out, and lets the escape fish dart off. Takes 2.5 seconds. A talk that ends meanwhile does not
    /// bring the idle figure back.
    Host::Task<> RequestStyleChangeToEscape(Token token = {});

    /// Starts the escape without waiting for it, so that content can call it.
    void RequestEscape() { RequestStyleChangeToEscape().Forget(); }

    /// Whether a talk changes to the talking figure and back.
    bool ModeChangeable = false;

    /// The full width in degrees within which the talking figure turns to the player. Negative means no limit.
    float RotateLock = -1;

    /// Stands at the fish origin of the figure that shows, and fades with it. May be empty.
    ObjectRef Heart;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void SwitchParents();
    PropRendererState& GetTargetFish();
    PropRendererState& OtherFish();
    Host::Task<> HideFishAsync(float time);

    void UpdateMaterial();
    void UpdateFishPosition();
    void SetHeartAlpha(float alpha);

    void UpdateState();
    State NextState(bool isTalking) const;
    bool IsWrongFish();
    void ChangeState(State state);
    Host::Task<> OnChangeState(State state, Host::Task<> previous);
    Host::Task<> SwitchFormAsync(bool isHuman);
    Host::Task<> FishToHumanAsync();
    Host::Task<> HumanToFishAsync();
    Host::Task<> SparkleAsync();

    Host::Task<bool> WaitForFigureAsync(Token token);
    void TurnTalkingPropToPlayer();

    ObjectRef FishParent;
    ObjectRef FarWakeProp;  // this and the other three props are objects with a `LoadGlobalPropComponent`
    ObjectRef FarSleepProp;
    ObjectRef HumanParent;
    ObjectRef IdleProp;
    ObjectRef TalkingProp;
    ObjectRef EscapeFish;                        // inactive; its animator has the states "scatter0" and "scatter1"
    Host::Ref<FNSound::FNSSource> EscapeSound1;  // played when the escape begins
    Host::Ref<FNSound::FNSSource> EscapeSound2;  // played when the fish has gone
    Host::Ref<Host::Visual> EscapeFishRenderer;
    Host::Ref<Host::Particles> Particle;  // plays between the two forms
    Host::Ref<Host::Material> NormalMaterial;
    Host::Ref<Host::Material> BugMaterial;
    Host::Ref<Host::Material> AROfficeMaterial;

    Host::Ref<NPCTalkProcessor> m_talkProcessor;
    Host::Ref<Host::Visual> m_heartRenderer;
    PropRendererState m_farSleepPropState{*this};
    PropRendererState m_farWakePropState{*this};
    PropRendererState m_idlePropState{*this};
    PropRendererState m_talkingPropState{*this};

    State m_state = State::None;
    Host::Task<> m_curentTask;  // the last change of form that was asked for
    FormChangeType m_formChangeType = FormChangeType::Normal;
    FormChangeType m_switchedType = FormChangeType::Normal;  // the one for which the two parents are switched
    MaterialType m_reqestedMaterialType = MaterialType::Normal;
    bool m_humanChanging = false;     // a change of form is switching the props
    bool m_toTalkRequesting = false;  // the talking figure is on its way, so the idle one need not show
};

}  // namespace Fennic::Solvane::NPC
