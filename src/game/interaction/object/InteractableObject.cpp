/*
 * Connects the host's hover, select and frame events with an object's modules and its prop. Set-up
 * runs once, on the first call that needs it, and its result is final: hand events and frames
 * reach the modules only if it succeeded. After that the prop leads: each frame compares its show
 * request with `m_IsActive`, and a difference switches the colliders, the body and the effects.
 * Events from hands go to the touch and grab handlers, while carrying is processed for sockets
 * too.
 */
#include "game/interaction/object/InteractableObject.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/BaseEntityProp.h"
#include "engine/text/windows/TextMessageController.h"
#include "game/interaction/object/GameState.h"
#include "game/interaction/object/ObjectCompanions.h"
#include "game/inventory/items/InventoryItemStateComponent.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/TouchInteractor.h"
#include "host/objects/Destruction.h"
#include "host/physics/Body.h"

namespace Fennic::InteractableObject {
namespace {

// Judges by the interface the interactor implements, not by a side, so whatever lacks it, such as
// a socket, is left to the base class.
bool IsFromHand(const Host::InteractionArgs& args) {
    return static_cast<bool>(args.interactor.As<Host::ITouchableInteractor>());
}

}  // namespace

// ---- Setting up ----

void InteractableObject::Initialize() {
    if (m_setUp != SetUp::Pending) {
        return;
    }
    if (!FindComponents()) {
        m_setUp = SetUp::Failed;
        // `Failed` stays, so enabling the object again does not repeat the search or the error.
        SetEnabled(false);
        return;
    }
    // Set before the steps below, so that a call to `IsReady` from within them returns true
    // instead of starting the set-up again.
    m_setUp = SetUp::Done;
    m_IsActive = IsActiveOnLoad();
    BindProp();
    InitializeModules();
    // Hiding calls `OnDisable` on modules, so it has to wait until they are initialized.
    if (!m_IsActive) {
        ApplyActive();
    }
}

bool InteractableObject::IsReady() {
    Initialize();
    return m_setUp == SetUp::Done;
}

bool InteractableObject::FindComponents() {
    const auto lacks = [this](std::string_view what) {
        Host::Log::Error(fmt::format("The interactable object \"{}\" needs {}.", ObjectName(), what), this);
        return false;
    };
    m_Rigidbody = Self()->Get<Host::Body>();
    if (!m_Rigidbody) {
        return lacks("a Body");
    }
    if (m_CanInventory && !Self()->Get<Velin::InventoryItemStateComponent>()) {
        return lacks("an InventoryItemStateComponent");
    }
    return true;
}

bool InteractableObject::IsActiveOnLoad() const {
    if (m_IsOverrideSpawnOnLoad) {
        return m_SpawnOnLoadCondition.CalculateConditions(nullptr);
    }
    return !m_FixBugOverrideSpawnOnLoad || (m_EntityProp && m_EntityProp->SpawnOnStart());
}

void InteractableObject::BindProp() {
    // The search includes inactive objects, or a prop that starts switched off would not be found.
    m_EntityProp = Self()->GetBelow<Velin::BaseEntityProp>(Host::Inactive::Include);
    if (!m_EntityProp) {
        return;
    }
    // Brings the prop's start in line with the object's. If the spawn condition gave false and the
    // prop's own flag is true, the prop is told false.
    if (m_IsActive != m_EntityProp->SpawnOnStart()) {
        m_EntityProp->SetInitialSpawnFlag(m_IsActive, true);
    }
    // Object and prop end together: disposing of the prop destroys the object, and `OnDestroyed`
    // destroys the prop. `AddTo` ties the subscription to the object's life.
    m_EntityProp->OnDisposeAsObservable().Subscribe([this] { Host::Destroy(Self()); }).AddTo(this);
    if (m_HasFollowEntityParent) {
        m_EntityProp->Self()->Add<PropParentWatcher>()->KeepBelow(Place());
    }
}

// ---- Its life ----

void InteractableObject::OnEnabled() {
    Interactable::OnEnabled();
    SetPropActive(true);
}

void InteractableObject::OnDisabled() {
    Interactable::OnDisabled();
    SetPropActive(false);
}

void InteractableObject::SetPropActive(bool isActive) const {
    // Before `BindProp` has run there is no prop, so an early enable or disable passes nothing on.
    if (m_LinkedChangeEnableProp && m_EntityProp) {
        m_EntityProp->Self()->SetActive(isActive);
    }
}

void InteractableObject::OnDestroyed() {
    if (m_EntityProp) {
        Host::Destroy(m_EntityProp->Self());
    }
    m_PsychometryModule.OnDestroyModule();
}

void InteractableObject::OnFrame() {
    if (m_setUp != SetUp::Done) {
        return;
    }
    // Comes first, so an object hidden in this frame skips its modules at once, and one shown in
    // this frame already updates them.
    FollowProp();
    if (m_IsActive) {
        UpdateModules();
    }
}

void InteractableObject::FollowProp() {
    if (!m_EntityProp || m_EntityProp->IsShowRequested() == m_IsActive) {
        return;
    }
    // The two values differ here, so flipping this one makes it equal to the prop's request.
    m_IsActive = !m_IsActive;
    ApplyActive();
}

void InteractableObject::ApplyActive() {
    for (const Host::Ref<Host::Collider>& collider : Colliders()) {
        if (collider) {
            collider->SetEnabled(m_IsActive);
        }
    }
    // Without its colliders, a free body would fall through the floor. It also loses the speed of a throw that ended
    // while it was hidden.
    m_Rigidbody->Stop();
    m_Rigidbody->SetEnabled(m_IsActive);
    // Showing needs no counterpart for the memory's particles, which stay stopped only until their
    // module's next update.
    if (!m_IsActive) {
        m_Indication.OnDisable();
        if (m_CanMemoryDive) {
            m_PsychometryModule.OnDisable();
        }
    }
}

void InteractableObject::OnLateFrame() {
    // `m_IsActive` is not asked, so respawning is also processed while the object is hidden.
    if (m_IsRespawanable && m_setUp == SetUp::Done) {
        m_Respawn.LateUpdate();
    }
}

// ---- Hands and sockets ----

void InteractableObject::OnHoverEntered(const Host::HoverEnterArgs& args) {
    // The hand is tested first, so a socket's hover does not start the set-up. The base class gets
    // the event in either case.
    if (IsFromHand(args) && IsReady()) {
        OnTouchEnter(args);
    }
    Interactable::OnHoverEntered(args);
}

void InteractableObject::OnHoverExited(const Host::HoverExitArgs& args) {
    if (IsFromHand(args) && IsReady()) {
        OnTouchExit(args);
    }
    Interactable::OnHoverExited(args);
}

void InteractableObject::OnSelectEntering(const Host::SelectEnterArgs& args) {
    // Unlike in hovering, the base class goes first, so `OnTaken` runs after its handling of the
    // selection.
    Interactable::OnSelectEntering(args);
    if (IsFromHand(args) && IsReady()) {
        OnTaken(args);
    }
}

void InteractableObject::OnSelectExiting(const Host::SelectExitArgs& args) {
    Interactable::OnSelectExiting(args);
    if (IsFromHand(args) && IsReady()) {
        OnLetGo(args);
    }
}

Host::Ref<Host::Transform> InteractableObject::GetAttachTransform(const InteractorRef& interactor) {
    return IsReady() && IsGrabbable() ? m_GrabModule.GetAttachTransform(interactor) : Place();
}

void InteractableObject::ProcessInteractable(Host::UpdatePhase phase) {
    // Holders are not told apart here, because `GrabModule` also has to keep a body at rest in a
    // socket.
    if (IsReady() && IsGrabbable()) {
        m_GrabModule.ProcessInteractable(phase);
    }
}

void InteractableObject::ForceSelectCancel() {
    if (const auto manager = Manager(); manager && IsSelected()) {
        manager->CancelSelection(Host::Ref<Interactable>(this));
    }
}

Host::HandViewState InteractableObject::State() const {
    // The hand disappears only if all three hold; an object without `m_EntityRenderer`, for
    // example, leaves it visible.
    const bool hidesHand = IsGrabbable() && m_EntityRenderer && !m_HasGuideInteraction;
    return hidesHand ? Host::HandViewState::Disable : Host::HandViewState::Enable;
}

// An object that distance takes out of the hand would drop at once if it were drawn to the player.
Solvane::Interaction::Reach InteractableObject::ReachOf(const Host::Interactable& /*interactable*/) const {
    using enum Solvane::Interaction::ReachKind;
    // Both flags are needed: a grabbable object that respawns but is not cancelled by distance
    // still gets `Carry`.
    const bool isTethered = m_IsRespawanable && m_isForceSelectCancellableFromDistance;
    return {IsGrabbable() && !isTethered ? Carry : Stay};
}

// ---- For other features ----

bool InteractableObject::IsSequenceProcessing() const {
    using Velin::VelinManager;
    // Each module is asked only if its feature is on. The last two tests concern the whole game,
    // so a sequence or a waiting text message from elsewhere counts too.
    return (m_CanPickupSequence && m_PickupReactionModule.IsProcessing()) ||
           (m_HasReleaseSequence && m_ReleaseSequenceModule.IsProcessing()) ||
           (m_HasTouch && m_TouchModule.IsProcessing()) || GameState::IsNormalSequencePlaying() ||
           (VelinManager::IsExistAndInitialized() && VelinManager::TextMessage()->WaitingForInput());
}

void InteractableObject::ResetRespawnPosition() {
    if (m_IsRespawanable && IsReady()) {
        m_Respawn.ResetRespawnPosition();
    }
}

void InteractableObject::UpdateRespawnPositionAndRotation(const glm::vec3& position, const glm::quat& rotation,
                                                          bool isLocal) {
    if (m_IsRespawanable && IsReady()) {
        m_Respawn.UpdateInitialPositionAndRotation(position, rotation, isLocal);
    }
}

bool InteractableObject::TryGetReferencedObject(Host::Ref<Host::Object>& object) {
    object = Self();
    return true;
}

bool InteractableObject::TryGetEntity(Host::Ref<Velin::BaseEntity>& entity) {
    // Set-up fills `m_EntityProp`, so it has to run before the copy. Without a prop, `entity` is
    // overwritten with an empty reference.
    Initialize();
    entity = m_EntityProp;
    return static_cast<bool>(entity);
}

}  // namespace Fennic::InteractableObject
