// Turns lasers, the primary hand's trigger button and entering colliders into the signals of an interaction. Its
// collider is enabled only while the trigger is in focus and interactable, and its entity is active.
//
//     trigger->CreateTrigger(InteractionColliderType::Laser);
//     trigger->OnInteractorClickAsObservable().Subscribe([this] { Ring(); }).AddTo(this);
//
// Deprecated. Use 'InteractionTrigger' instead.
#pragma once

#include "engine/player/interaction/ParamEntityInteraction.h"
#include "engine/text/interface/LaserTrigger.h"
#include "host/base/Bounds.h"

#include <memory>

namespace Host {
class Collider;
}

namespace Fennic::Velin {

class BaseEntity;
class BaseInteractionController;
enum class InteractionProcessMode;

class EntityTriggerInteractable final : public BaseLaserTrigger {
    HOST_TYPE(EntityTriggerInteractable, BaseLaserTrigger, HOST_FIELD(m_isActiveOnStart), HOST_FIELD(m_pivotOverride),
              HOST_FIELD(m_localOffset), HOST_OPERATION(SetInteractable), HOST_OPERATION(ForceInteract),
              HOST_OPERATION(DebugInteract), HOST_OPERATION(ResetToInitial))

    using Moment = Host::Observable<Host::Unit>;
    using Interactor = Host::Ref<Host::SceneObject>;

public:
    // ---- Registration, which lasts until the next reset ----

    /// Registers the trigger with an interaction: follows the controller's mode, and listens to the input that
    /// `Parameter()` names. Call `SetParameter` first.
    void SubscribeGeneralObservables(const BaseInteractionController& controller);

    /// Registers the trigger without a controller: it is in focus, and listens to the input that `colliderType` names.
    void CreateTrigger(InteractionColliderType colliderType);

    /// Adds a collider that works like the trigger's own, and is enabled and disabled together with it. Call
    /// `SetParameter` first.
    void AddSecondaryCollider(const Host::Ref<Host::Collider>& collider);

    /// Ends the registration: clears the focus and the parameter, lets the interactor exit, and stops listening.
    /// Destroying the trigger does the same.
    void ResetToInitial();
    Moment OnResetAsObservable() const { return m_subjectOnReset; }

    const std::shared_ptr<BaseParamEntityInteraction>& Parameter() const { return m_parameter; }
    void SetParameter(std::shared_ptr<BaseParamEntityInteraction> parameter) { m_parameter = std::move(parameter); }

    const Host::Ref<BaseEntity>& ParentEntity() const { return m_parentEntity; }
    void SetParentEntity(const Host::Ref<BaseEntity>& entity) { m_parentEntity = entity; }

    // ---- Signals. A reset completes these streams, so subscribe again for each registration ----

    Moment OnRegisterCompletedAsObservable() const { return m_streams.registerCompleted; }
    Moment StartInteractAsObservable() const { return m_streams.startInteract; }
    Moment StopInteractAsObservable() const { return m_streams.stopInteract; }
    Moment OnInteractorEnteredAsObservable() const { return m_streams.interactorEnter; }
    Moment OnInteractorExitAsObservable() const { return m_streams.interactorExit; }
    Moment OnInteractorClickAsObservable() const { return m_streams.interactorClick; }
    Host::Observable<bool> ColliderActiveChangedAsObservable() const { return m_streams.colliderActiveChanged; }

    /// Publishes at each `ForceInteract`, and at each click if there is a parameter without `IsCustomClickTrigger`.
    Moment InteractRequestedAsObservable() const { return m_streams.interactRequested; }

    // ---- State ----

    /// Whether the command that started the interaction is still waiting, and whether the player is being asked now.
    bool IsControllerInCommand() const { return m_isControllerInCommand; }
    bool IsControllerInFocus() const { return m_isControllerInFocus; }

    bool IsInteractable() const { return m_isInteractable; }
    void SetInteractable(bool flag);

    bool IsColliderActive() const { return m_isColliderActive; }

    /// Whether an interactor is on the trigger, and which: the primary hand's tracker stands for any laser.
    bool IsPointered() const { return m_isPointered; }
    const Interactor& CurrentInteractObject() const { return m_currentInteractObject; }

    // ---- The steps that input triggers. Code may call them too ----

    void OnModeChanged(InteractionProcessMode mode);

    /// Enables the collider if the trigger is in focus and interactable and its entity is active, and disables it
    /// otherwise. Returns whether the collider is enabled.
    bool CheckColliderActive();

    void OnInteractorEnter(const Interactor& interactor);
    void OnInteractorExit();

    /// Clicks the trigger. `interactor` becomes the current one unless another is on the trigger already.
    void OnInteractorClick(const Interactor& interactor);

    void ForceInteract() { m_streams.interactRequested.Publish(); }
    void DebugInteract() { OnInteractorClick(nullptr); }

    // ---- Position ----

    /// The collider on its own object. May be empty.
    const Host::Ref<Host::Collider>& MyCollider() const { return m_myCollider; }
    Host::Bounds ColliderBounds() const;

    /// Popups belong at `GlobalPosition()`, which is `LocalOffset()` metres from the pivot, in the pivot's space. The
    /// default pivot is the trigger's own transform.
    Host::Ref<Host::Transform> Pivot() const;
    const glm::vec3& LocalOffset() const { return m_localOffset; }
    glm::vec3 GlobalPosition() const;

private:
    struct GeneralStreams {
        void Complete();

        Host::Subject<Host::Unit> registerCompleted, startInteract, stopInteract;
        Host::Subject<Host::Unit> interactorEnter, interactorExit, interactorClick, interactRequested;
        Host::Subject<bool> colliderActiveChanged;
    };

    void OnCreated() override;
    void OnStarted() override { SetInteractable(m_isActiveOnStart); }
    void OnTriggerDestroy() override;

    InteractionColliderType ParameterType() const;
    void Wire(InteractionColliderType type);
    void WireInput(InteractionColliderType type);
    void WireContacts(const Host::Collider& collider, InteractionColliderType type);
    void ForwardLasers(const Host::Ref<Host::Collider>& collider);
    template <class T, class Listener>
    void ListenUntilReset(const Host::Observable<T>& stream, Listener listener);

    bool m_isActiveOnStart = true;  // what `IsInteractable()` becomes in the first frame
    Host::Ref<Host::Transform> m_pivotOverride;
    glm::vec3 m_localOffset{0, 0.2f, -0.2f};

    Host::Ref<Host::Collider> m_myCollider;
    Host::Ref<BaseEntity> m_parentEntity;
    std::shared_ptr<BaseParamEntityInteraction> m_parameter;
    Interactor m_currentInteractObject;
    bool m_isControllerInCommand = false;
    bool m_isControllerInFocus = false;
    bool m_isColliderActive = false;
    bool m_isInteractable = true;
    bool m_isPointered = false;

    Host::Subject<Host::Unit> m_subjectOnReset;
    GeneralStreams m_streams;
};

}  // namespace Fennic::Velin
