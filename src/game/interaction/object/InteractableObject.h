// Makes a prop respond to the player's hands. Flags switch on its modules, which let it be taken and thrown, start
// sequences, return home, glow, guide the hand, show up in the search wave, or hold a memory:
//
//     {"$type": "InteractableObject", "m_Behaviours": "Grab", "m_EntityRenderer": "#cup",
//      "m_CanPickupSequence": true, "m_PickupReactionModule": {"m_Sequence": {"m_FixedSequence": "#remark"}}}
//
// Start from the template "Objects/Prop". The scene object needs a `Host::Body`, and has the prop as a child. A prop
// that is moved by commands may be on the same scene object instead. The prop's renderer addon has to copy its
// materials, or nothing glows. Destroying the object or the prop destroys the other as well.
//
// The modules respond only to the player's hands. A socket holds and moves the object, and triggers nothing else.
#pragma once

#include "engine/entities/IEntityTargetable.h"
#include "foundation/core/ReserveContainer.h"
#include "game/interaction/guide/HandGuideModule.h"
#include "game/interaction/hands/IReachHint.h"
#include "game/interaction/indication/IndicationModule.h"
#include "game/interaction/indication/InformationModule.h"
#include "game/interaction/indication/SearchWaveModule.h"
#include "game/interaction/memory/PsychometryModule.h"
#include "game/interaction/object/GrabFlagModule.h"
#include "game/interaction/object/GrabModule.h"
#include "game/interaction/object/InventoryModule.h"
#include "game/interaction/object/RespawnModule.h"
#include "game/interaction/object/SequenceModules.h"
#include "game/interaction/object/SoundModule.h"
#include "host/interaction/HandViewState.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/SocketInteractor.h"
#include "platform/VRDefine.h"

#include <optional>

namespace Fennic::Velin {
class BaseEntityProp;
}

namespace Fennic::InteractableObject {

class InteractableObject : public Host::Interactable,
                           public Velin::IEntityTargetable,
                           public Host::IHandStateProvider,
                           public Host::IUseSocketPivot,
                           public Solvane::Interaction::IReachHint {
    HOST_TYPE(InteractableObject, Host::Interactable, HOST_FIELD(m_PropObject), HOST_FIELD(m_EntityRenderer),
              HOST_FIELD(m_EntityProp), HOST_FIELD(m_IsOverrideSpawnOnLoad), HOST_FIELD(m_SpawnOnLoadCondition),
              HOST_FIELD(m_FixBugOverrideSpawnOnLoad), HOST_FIELD(m_HasFollowEntityParent),
              HOST_FIELD(m_LinkedDestroyProp), HOST_FIELD(m_LinkedChangeEnableProp), HOST_FIELD(m_handType),
              HOST_FIELD(m_IsInteractableByDistance), HOST_FIELD(m_InteractableDistance),
              HOST_FIELD(m_IsSuppressInteractWhenPlayingVelinSequence), HOST_FIELD(m_IsEvaluateCanHaptics),
              HOST_FIELD(m_HasPazzleElement), HOST_FIELD(m_HasSocketInteraction), HOST_FIELD(m_Behaviours),
              HOST_FIELD(m_GrabModule), HOST_FIELD(m_HasTouch), HOST_FIELD(m_TouchModule),
              HOST_FIELD(m_CanPickupSequence), HOST_FIELD(m_PickupReactionModule), HOST_FIELD(m_HasReleaseSequence),
              HOST_FIELD(m_ReleaseSequenceModule), HOST_FIELD(m_HasGrabbedFlag), HOST_FIELD(m_GrabbedFlag),
              HOST_FIELD(m_IsRespawanable), HOST_FIELD(m_IsRespawnLastSelectPosition),
              HOST_FIELD(m_isForceSelectCancellableFromDistance), HOST_FIELD(m_Respawn), HOST_FIELD(m_CanInventory),
              HOST_FIELD(m_Inventory), HOST_FIELD(m_HasGuideInteraction), HOST_FIELD(m_HandGuide),
              HOST_FIELD(m_CanIndicate), HOST_FIELD(m_Indication), HOST_FIELD(m_CanRecvSearchWave),
              HOST_FIELD(m_SearchWave), HOST_FIELD(m_CanInformation), HOST_FIELD(m_Information),
              HOST_FIELD(m_CanMemoryDive), HOST_FIELD(m_PsychometryModule), HOST_FIELD(m_SoundModule),
              HOST_OPERATION(Initialize), HOST_OPERATION(ForceSelectCancel), HOST_OPERATION(ResetRespawnPosition),
              HOST_OPERATION(ForceSkipNextAttachEase), HOST_OPERATION(SetAllowInteractable),
              HOST_OPERATION(SetHandType), HOST_OPERATION(SetHasInformation), HOST_OPERATION(SetHasInventory),
              HOST_OPERATION(SetHasGuideInteraction))

    using Hand = Platform::VRDefine::HandType;
    using InteractorRef = Host::Ref<Host::Interactor>;

public:
    /// Only `Grab` makes the object follow the hand. With `None` and `Touch` it can be touched and held, but stays in
    /// place.
    HOST_INNER_ENUM(Behaviours, None, Touch, Grab)

    /// Finds the body and the prop, and sets up the modules that are switched on. Runs only once, at the latest when
    /// the component starts. An object that lacks a component it needs logs an error and disables itself.
    void Initialize();

    // ---- Who may use it ----

    /// The hands that may use the object. `None` refuses every interactor; `Left` and `Right` also refuse sockets. It
    /// is `None` for as long as anybody cancels the interaction, whatever was set.
    Hand HandType() const { return m_cancellers.IsEmpty() ? m_handType : Hand::None; }
    void SetHandType(Hand handType) { m_handType = handType; }
    ReserveContainer& Cancellers() { return m_cancellers; }

    /// Whether the object accepts hovers and selects at all. Setting this to false also ends those under way.
    bool AllowInteractable() const { return m_allowInteractable; }
    void SetAllowInteractable(bool isAllowed) { m_allowInteractable = isAllowed; }

    /// Whether a hand holds the object. A socket does not count.
    bool IsGrabbed() const { return m_isGrabbed; }
    void SetIsGrabbed(bool isGrabbed) { m_isGrabbed = isGrabbed; }

    /// Takes the object from the hand or socket that holds it.
    void ForceSelectCancel();

    /// Makes the object jump to the next hand or socket that takes it, instead of gliding there.
    void ForceSkipNextAttachEase() { m_GrabModule.SetIsSkipNextAttachEase(true); }

    /// Whether one of the object's own sequences or any normal sequence plays, or a line waits for the player.
    bool IsSequenceProcessing() const;

    // ---- The pose to which a respawnable object returns. Both do nothing for other objects ----

    /// Makes the current pose the respawn pose.
    void ResetRespawnPosition();
    void UpdateRespawnPositionAndRotation(const glm::vec3& position, const glm::quat& rotation, bool isLocal);

    // ---- What it is made of ----

    /// Empty until the object is initialised.
    const Host::Ref<Host::Body>& Rigidbody() const { return m_Rigidbody; }
    const Host::Ref<Host::SceneObject>& PropObject() const { return m_PropObject; }

    /// The modules read the renderer at initialisation. Replacing it later does not affect them.
    const Host::Ref<Velin::BaseEntityAddonRenderer>& EntityRenderer() const { return m_EntityRenderer; }
    void SetEntityRenderer(const Host::Ref<Velin::BaseEntityAddonRenderer>& renderer) { m_EntityRenderer = renderer; }

    bool IsOverrideSpawnOnLoad() const { return m_IsOverrideSpawnOnLoad; }
    const Velin::ParamConditionsNestable& SpawnOnLoadCondition() const { return m_SpawnOnLoadCondition; }

    GrabModule& GetGrabModule() { return m_GrabModule; }
    TouchModule& GetTouchModule() { return m_TouchModule; }
    PickupReactionModule& GetPickupReactionModule() { return m_PickupReactionModule; }
    ReleaseSequenceModule& GetReleaseSequenceModule() { return m_ReleaseSequenceModule; }
    PsychometryModule& GetPsychometryModule() { return m_PsychometryModule; }
    GrabFlagModule& GrabbedFlagModule() { return m_GrabbedFlag; }

    // ---- Which modules are on. A module that is off at initialisation is never set up ----

    Behaviours Behaviour() const { return m_Behaviours; }
    bool IsThorwable() const { return m_GrabModule.m_ThrowOnDetach; }
    bool HasTouch() const { return m_HasTouch; }
    bool CanPickupSequence() const { return m_CanPickupSequence; }
    bool CanReleaseSequence() const { return m_HasReleaseSequence; }
    bool HasGrabbedFlag() const { return m_HasGrabbedFlag; }
    bool IsRespawanable() const { return m_IsRespawanable; }
    bool IsForceSelectCancellableFromDistance() const { return m_isForceSelectCancellableFromDistance; }
    bool HasFollowEntityParent() const { return m_HasFollowEntityParent; }
    bool CanIndicate() const { return m_CanIndicate; }
    bool CanRecvSearchWave() const { return m_CanRecvSearchWave; }
    bool CanMemoryDive() const { return m_CanMemoryDive; }

    bool HasInformation() const { return m_CanInformation; }
    void SetHasInformation(bool isOn) { m_CanInformation = isOn; }
    bool HasInventory() const { return m_CanInventory; }
    void SetHasInventory(bool isOn) { m_CanInventory = isOn; }
    bool HasGuideInteraction() const { return m_HasGuideInteraction; }
    void SetHasGuideInteraction(bool isOn) { m_HasGuideInteraction = isOn; }

    /// Flags that puzzles and sockets read. The object itself ignores them.
    bool HasPazzleElement() const { return m_HasPazzleElement; }
    void SetHasPazzleElement(bool isOn) { m_HasPazzleElement = isOn; }
    bool HasSocketInteraction() const { return m_HasSocketInteraction; }
    void SetHasSocketInteraction(bool isOn) { m_HasSocketInteraction = isOn; }

    /// Whether the module's list names any sequence, whatever its flag and its conditions say.
    bool HasTouchSequence() const { return m_TouchModule.HasSequence(); }
    bool HasPickupSequence() const { return m_PickupReactionModule.HasSequence(); }
    bool HasReleaseSequence() const { return m_ReleaseSequenceModule.HasSequence(); }
    bool HasMemoryDiveSequence() const { return m_PsychometryModule.HasSequence(); }

    /// Whether the information module currently shows its lines on the object.
    bool IsInfomationActive() const { return m_Information.Active(); }

    // ---- Queries by hands, sockets and commands ----

    /// An interactor that already hovers something can hover the object only if it comes first among the interactor's
    /// targets that accept a hover.
    bool IsHoverableBy(const InteractorRef& interactor) const override;
    bool IsSelectableBy(const InteractorRef& interactor) const override;
    bool CanHaptics(HapticsType type, HapticsTiming timing,
                    const Host::Ref<Host::ControllerInteractor>& interactor) const override;
    Host::Ref<Host::Transform> GetAttachTransform(const InteractorRef& interactor) override;
    void ProcessInteractable(Host::UpdatePhase phase) override;

    /// The hand is hidden while it carries an object that has a renderer and no hand guide.
    Host::HandViewState State() const override;
    bool UseSocketPivot() const override { return static_cast<bool>(m_GrabModule.SocketAttachTransform()); }
    Solvane::Interaction::Reach ReachOf(const Host::Interactable& interactable) const override;

    bool TryGetReferencedObject(Host::Ref<Host::Object>& object) override;
    bool TryGetEntity(Host::Ref<Velin::BaseEntity>& entity) override;

    /// Initialisation replaces the authored prop with the first one found on the object or below it.
    Host::Ref<Velin::BaseEntityProp> m_EntityProp;

protected:
    void OnEnabled() override;
    void OnStarted() override { Initialize(); }
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    void OnHoverEntered(const Host::HoverEnterArgs& args) override;
    void OnHoverExited(const Host::HoverExitArgs& args) override;
    void OnSelectEntering(const Host::SelectEnterArgs& args) override;
    void OnSelectExiting(const Host::SelectExitArgs& args) override;

private:
    enum class SetUp { Pending, Done, Failed };

    bool IsGrabbable() const { return m_Behaviours == Behaviours::Grab; }

    /// Initialises the object if need be, and returns whether that has succeeded.
    bool IsReady();
    bool FindComponents();
    bool IsActiveOnLoad() const;
    void BindProp();
    void InitializeModules();
    void FollowProp();

    /// Makes the object solid and usable again, or intangible and still, as `m_IsActive` says.
    void ApplyActive();
    void SetPropActive(bool isActive) const;

    // ---- The gates: InteractableObjectGates.cpp ----

    bool Admits(const InteractorRef& interactor) const;
    bool IsNearEnough(const Host::Interactor& interactor) const;
    bool IsSuppressedFor(const InteractorRef& interactor) const;
    bool FitsHand(const InteractorRef& interactor) const;
    bool IsFirstChoiceOf(const InteractorRef& interactor) const;

    // ---- The modules' turns: InteractableObjectModules.cpp ----

    void UpdateModules();
    void OnTouchEnter(const Host::HoverEnterArgs& args);
    void OnTouchExit(const Host::HoverExitArgs& args);
    void OnTaken(const Host::SelectEnterArgs& args);
    void OnLetGo(const Host::SelectExitArgs& args);

    SetUp m_setUp = SetUp::Pending;
    bool m_IsActive = false;  // follows the prop's show request
    bool m_allowInteractable = true;
    bool m_isGrabbed = false;
    Host::Ref<Host::Body> m_Rigidbody;
    std::optional<Host::SelectEnterArgs> m_heldBackSelect;  // passed to `m_PsychometryModule` once no sequence plays

    // The prop.
    Host::Ref<Host::SceneObject> m_PropObject;  // not used here; other features read it
    Host::Ref<Velin::BaseEntityAddonRenderer> m_EntityRenderer;
    bool m_IsOverrideSpawnOnLoad = false;  // the condition decides at initialisation whether the prop is shown
    Velin::ParamConditionsNestable m_SpawnOnLoadCondition;
    bool m_FixBugOverrideSpawnOnLoad = false;  // the prop's `SpawnOnStart()` decides; without either flag it is shown
    bool m_HasFollowEntityParent = false;      // when the prop gets a new parent, the object is inserted between them
    bool m_LinkedDestroyProp = false;          // has no effect: the prop always ends with the object
    bool m_LinkedChangeEnableProp = false;     // the prop's scene object is active only while the component is enabled

    // The gates.
    Hand m_handType = Hand::Both;
    ReserveContainer m_cancellers;
    bool m_IsInteractableByDistance = false;
    float m_InteractableDistance = 0.3f;                        // metres from the object's origin to the interactor
    bool m_IsSuppressInteractWhenPlayingVelinSequence = false;  // refuses hands then, and everybody in a sub quest
    bool m_IsEvaluateCanHaptics = false;  // the controller vibrates only while a module has a sequence to play

    bool m_HasPazzleElement = false;
    bool m_HasSocketInteraction = false;

    // The modules, each after its flags.
    Behaviours m_Behaviours = Behaviours::None;
    GrabModule m_GrabModule;
    bool m_HasTouch = false;
    TouchModule m_TouchModule;
    bool m_CanPickupSequence = false;
    PickupReactionModule m_PickupReactionModule;
    bool m_HasReleaseSequence = false;
    ReleaseSequenceModule m_ReleaseSequenceModule;
    bool m_HasGrabbedFlag = false;
    GrabFlagModule m_GrabbedFlag;
    bool m_IsRespawanable = false;
    bool m_IsRespawnLastSelectPosition = false;           // it returns to where a hand last took it
    bool m_isForceSelectCancellableFromDistance = false;  // too far from home, it is taken from the hand and returns
    RespawnModule m_Respawn;
    bool m_CanInventory = false;
    InventoryModule m_Inventory;
    bool m_HasGuideInteraction = false;
    HandGuideModule m_HandGuide;
    bool m_CanIndicate = true;
    IndicationModule m_Indication;
    bool m_CanRecvSearchWave = true;
    SearchWaveModule m_SearchWave;
    bool m_CanInformation = false;
    InformationModule m_Information;
    bool m_CanMemoryDive = false;
    PsychometryModule m_PsychometryModule;
    SoundModule m_SoundModule;
};

}  // namespace Fennic::InteractableObject
