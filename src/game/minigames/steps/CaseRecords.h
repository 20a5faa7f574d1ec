// The data that content gives the prologue's case: its parts, its sequences and its measures. AttacheCase100100.h
// explains how the case uses them, and content/chapters/prologue/case/case.json is an example of all three.
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"
#include "host/tweens/Ease.h"

#include <glm/vec3.hpp>

namespace Host {
class Interactable;
class Particles;
class SceneObject;
class SocketInteractor;
class StateAnimator;
class Visual;
}  // namespace Host

namespace FNSound {
class FNSSource;
}

namespace Fennic::InteractableObject {
class InteractableObject;
}

namespace Fennic::Velin {
class BaseSequenceComponent;
class EntityPropAnimationAddon;
}  // namespace Fennic::Velin

namespace Fennic::Solvane::StateSequence {

/// All are required, except `ActivationGauge`, the sockets of the wrists and the sounds. An "udewa" is a bracelet.
struct CaseReferences {
    HOST_TYPE(CaseReferences, void, HOST_FIELD(LeftJoint), HOST_FIELD(RightJoint), HOST_FIELD(CenterJoint),
              HOST_FIELD(CoverJoint), HOST_FIELD(CaseAnimation), HOST_FIELD(LeftSocket), HOST_FIELD(RightSocket),
              HOST_FIELD(CenterSocket), HOST_FIELD(LeftUdewa), HOST_FIELD(RightUdewa), HOST_FIELD(Rur_Pin_memoryDive),
              HOST_FIELD(Rur_Pin_after), HOST_FIELD(Rur_Pin_inventory), HOST_FIELD(LockPanel), HOST_FIELD(Barrier),
              HOST_FIELD(LockPanelAnimator), HOST_FIELD(BarrierAnimation), HOST_FIELD(ActivationPanelAnimator),
              HOST_FIELD(LeftPanel), HOST_FIELD(RightPanel), HOST_FIELD(ActivationGauge),
              HOST_FIELD(ActivationGaugeRenderer), HOST_FIELD(InfoParticle_L), HOST_FIELD(InfoParticle_R),
              HOST_FIELD(Registration), HOST_FIELD(PinEffect), HOST_FIELD(RegistrationAnimation),
              HOST_FIELD(CautionPanel), HOST_FIELD(EnableUdewaPanel), HOST_FIELD(MemoryDiveTutorialPanel),
              HOST_FIELD(MemoryDivePermissionCautionPanel), HOST_FIELD(InventoryTutorialPanel),
              HOST_FIELD(TUT_PickRightUdewa), HOST_FIELD(TUT_PutRightUdewa), HOST_FIELD(TUT_PickLeftUdewa),
              HOST_FIELD(TUT_PutLeftUdewa), HOST_FIELD(TUT_InfoTag), HOST_FIELD(SealEffect_L), HOST_FIELD(SealEffect_R),
              HOST_FIELD(KeyActiveSE), HOST_FIELD(KeyUnLockSE), HOST_FIELD(CaseOpenSE), HOST_FIELD(CaseBarrier_LP_SE),
              HOST_FIELD(CaseBarrier_LPE_SE), HOST_FIELD(RightUdewaUnlockSE), HOST_FIELD(RightUdewaAttachSE),
              HOST_FIELD(LeftUdewaUnlockSE), HOST_FIELD(LeftUdewaAttachSE), HOST_FIELD(CenterUnlockUpSE),
              HOST_FIELD(PinTouchableSE), HOST_FIELD(BangleOnSE), HOST_FIELD(CenterBarrierDisableSE),
              HOST_FIELD(ActivationInitializeSE), HOST_FIELD(ActivationStartSE), HOST_FIELD(ActivationStartStopSE),
              HOST_FIELD(ActivationCompleteSE), HOST_FIELD(ActivationCompletePanelOpenSE),
              HOST_FIELD(ActivationCompletePanelCloseSE), HOST_FIELD(PanelOpenSE), HOST_FIELD(TutPanelOpenSE_L),
              HOST_FIELD(TutPanelCloseSE_L), HOST_FIELD(TutPanelOpenSE_R), HOST_FIELD(TutPanelCloseSE_R))

public:
    // The moving parts that carry the rest, and the case's seven clips.
    Host::Ref<Host::SceneObject> LeftJoint, RightJoint, CenterJoint, CoverJoint;
    Host::Ref<Velin::EntityPropAnimationAddon> CaseAnimation;

    // The sockets on the two wrists, and the one for the pin.
    Host::Ref<Host::SocketInteractor> LeftSocket, RightSocket, CenterSocket;

    // The bracelets. The left one needs `m_CanInformation` and an item holder, and the player avatar 100: otherwise
    // its tag never shows, and the first opening waits for ever.
    Host::Ref<InteractableObject::InteractableObject> LeftUdewa, RightUdewa;

    // The pin in its three forms: for the dive, for the centre socket, and as an item. Whatever gives the item to the
    // player must deactivate its object.
    Host::Ref<InteractableObject::InteractableObject> Rur_Pin_memoryDive, Rur_Pin_after, Rur_Pin_inventory;

    // The lock, with the states "DisableToEnable" and "EnableToDecide", and the barrier, with
    // "v0079_Casebarrier_clear".
    Host::Ref<Host::SceneObject> LockPanel, Barrier;
    Host::Ref<Host::StateAnimator> LockPanelAnimator, BarrierAnimation;

    // The activation. Its animator has "Idle_EnableGauge", "DisableToIdle_PreActivae" and "Complete".
    Host::Ref<Host::StateAnimator> ActivationPanelAnimator;
    Host::Ref<Host::Interactable> LeftPanel, RightPanel;
    Host::Ref<Host::SceneObject> ActivationGauge;
    Host::Ref<Host::Visual> ActivationGaugeRenderer;
    Host::Ref<Host::Particles> InfoParticle_L, InfoParticle_R;

    // What follows it. The registration needs the clips 0 and 3.
    Host::Ref<Host::SceneObject> Registration, PinEffect;
    Host::Ref<Velin::EntityPropAnimationAddon> RegistrationAnimation;

    // The instructions on the cover. An animator on one gets the number "State" (1 shown, 2 hidden) and
    // "StateTrigger".
    Host::Ref<Host::SceneObject> CautionPanel, EnableUdewaPanel, MemoryDiveTutorialPanel,
        MemoryDivePermissionCautionPanel, InventoryTutorialPanel;

    // The floating windows, each with four clips, and the seals on the wrists.
    Host::Ref<Velin::EntityPropAnimationAddon> TUT_PickRightUdewa, TUT_PutRightUdewa, TUT_PickLeftUdewa,
        TUT_PutLeftUdewa, TUT_InfoTag;
    Host::Ref<Host::SceneObject> SealEffect_L, SealEffect_R;

    // The sounds.
    Host::Ref<FNSound::FNSSource> KeyActiveSE, KeyUnLockSE, CaseOpenSE, CaseBarrier_LP_SE, CaseBarrier_LPE_SE;
    Host::Ref<FNSound::FNSSource> RightUdewaUnlockSE, RightUdewaAttachSE, LeftUdewaUnlockSE, LeftUdewaAttachSE;
    Host::Ref<FNSound::FNSSource> CenterUnlockUpSE, PinTouchableSE, BangleOnSE, CenterBarrierDisableSE;
    Host::Ref<FNSound::FNSSource> ActivationInitializeSE, ActivationStartSE, ActivationStartStopSE,
        ActivationCompleteSE, ActivationCompletePanelOpenSE, ActivationCompletePanelCloseSE;
    Host::Ref<FNSound::FNSSource> PanelOpenSE, TutPanelOpenSE_L, TutPanelCloseSE_L, TutPanelOpenSE_R, TutPanelCloseSE_R;
};

/// The sequences in the order in which they play. Each may be empty.
struct CaseSequences {
    HOST_TYPE(CaseSequences, void, HOST_FIELD(Sequence_Congraturation), HOST_FIELD(Sequence_BoxInfo),
              HOST_FIELD(Sequence_RightUdewaAttach), HOST_FIELD(Sequence_RightUdewaInfo),
              HOST_FIELD(Sequence_RightUdewaCheckStart), HOST_FIELD(Sequence_RightUdewaCheckComplete),
              HOST_FIELD(Sequence_LeftUdewaAttach), HOST_FIELD(Sequence_LeftUdewaInfo),
              HOST_FIELD(Sequence_UdewaActivePre), HOST_FIELD(Sequence_UdewaActive), HOST_FIELD(Sequence_PinInfo),
              HOST_FIELD(Sequence_ActivationPre), HOST_FIELD(Sequence_Activation), HOST_FIELD(Sequence_RurMonologue1),
              HOST_FIELD(Sequence_RurMonologue2))

public:
    // The first opening.
    Host::Ref<Velin::BaseSequenceComponent> Sequence_Congraturation, Sequence_BoxInfo;
    Host::Ref<Velin::BaseSequenceComponent> Sequence_RightUdewaAttach, Sequence_RightUdewaInfo,
        Sequence_RightUdewaCheckStart, Sequence_RightUdewaCheckComplete;
    Host::Ref<Velin::BaseSequenceComponent> Sequence_LeftUdewaAttach, Sequence_LeftUdewaInfo, Sequence_UdewaActivePre,
        Sequence_UdewaActive;

    // The second.
    Host::Ref<Velin::BaseSequenceComponent> Sequence_PinInfo, Sequence_ActivationPre, Sequence_Activation,
        Sequence_RurMonologue1, Sequence_RurMonologue2;
};

/// Lengths are in metres, and rotations are Euler angles in degrees.
struct CaseParams {
    HOST_TYPE(CaseParams, void, HOST_FIELD(LeftUdewaSocketPositionOffset), HOST_FIELD(LeftUdewaSocketRotationOffset),
              HOST_FIELD(RightUdewaSocketPositionOffset), HOST_FIELD(RightUdewaSocketRotationOffset),
              HOST_FIELD(LeftTutorialPositionOffset), HOST_FIELD(LeftTutorialRotationOffset),
              HOST_FIELD(RightTutorialPositionOffset), HOST_FIELD(RightTutorialRotationOffset),
              HOST_FIELD(RightTagPositionOffset), HOST_FIELD(RightTagRotationOffset),
              HOST_FIELD(LeftSealEffectPositionOffset), HOST_FIELD(LeftSealEffectRotationOffset),
              HOST_FIELD(RightSealEffectPositionOffset), HOST_FIELD(RightSealEffectRotationOffset),
              HOST_FIELD(ToDefaultDistance), HOST_FIELD(LeftFloatTutorialDefaultPosition),
              HOST_FIELD(LeftFloatTutorialDefaultRotation), HOST_FIELD(RightFloatTutorialDefaultPosition),
              HOST_FIELD(RightFloatTutorialDefaultRotation), HOST_FIELD(RightFloatTagTutorialDefaultPosition),
              HOST_FIELD(RightFloatTagTutorialDefaultRotation), HOST_FIELD(ActivationTime), HOST_FIELD(EaseType))

public:
    // Offsets from the hand of that side to: the bracelet's socket, the window that says where the bracelet belongs,
    // the tag's window, and the seal.
    glm::vec3 LeftUdewaSocketPositionOffset{0}, LeftUdewaSocketRotationOffset{0};
    glm::vec3 RightUdewaSocketPositionOffset{0}, RightUdewaSocketRotationOffset{0};
    glm::vec3 LeftTutorialPositionOffset{0}, LeftTutorialRotationOffset{0};
    glm::vec3 RightTutorialPositionOffset{0}, RightTutorialRotationOffset{0};
    glm::vec3 RightTagPositionOffset{0}, RightTagRotationOffset{0};
    glm::vec3 LeftSealEffectPositionOffset{0}, LeftSealEffectRotationOffset{0};
    glm::vec3 RightSealEffectPositionOffset{0}, RightSealEffectRotationOffset{0};

    // The windows' positions relative to the case. A window is there while its place at the hand is farther than
    // `ToDefaultDistance` from it.
    float ToDefaultDistance = 0;
    glm::vec3 LeftFloatTutorialDefaultPosition{0}, LeftFloatTutorialDefaultRotation{0};
    glm::vec3 RightFloatTutorialDefaultPosition{0}, RightFloatTutorialDefaultRotation{0};
    glm::vec3 RightFloatTagTutorialDefaultPosition{0}, RightFloatTagTutorialDefaultRotation{0};

    // The seconds on both panels that fill the gauge, and how its fill is bent. At 0 it is full from the start.
    float ActivationTime = 5;
    Host::Ease EaseType = Host::Ease::Unset;
};

}  // namespace Fennic::Solvane::StateSequence
