// Turns lasers, the primary hand's trigger button and colliders that enter into the signals of an interaction. Its
// collider is on only while the trigger is in focus and interactable, and its entity is active.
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

    /// Follows the controller's mode, and listens as the parameter says. Set the parameter first.
    void SubscribeGeneralObservables(const BaseInteractionController& controller);

    /// Works without a controller: the trigger is in focus, and listens in this way.
    void CreateTrigger(InteractionColliderType colliderType);

    /// Lets another collider count like the trigger's own, and switches it along with that. Needs the parameter.
    void AddSecondaryCollider(const Host::Ref<Host::Collider>& collider);

    /// Takes the focus and the parameter, lets the interactor exit, and stops listening. Destruction does so too.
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

    /// Each `ForceInteract`, and each click while there is a parameter that does not ask for custom clicks.
    Moment InteractRequestedAsObservable() const { return m_streams.interactRequested; }

    // ---- State ----

    /// Whether the controller holds the sequence up, and whether it waits for the player.
    bool IsControllerInCommand() const { return m_isControllerInCommand; }
    bool IsControllerInFocus() const { return m_isControllerInFocus; }

    bool IsInteractable() const { return m_isInteractable; }
    void SetInteractable(bool flag);

    bool IsColliderActive() const { return m_isColliderActive; }

    /// Whether an interactor is on the trigger, and which: the primary hand's tracker stands for any laser.
    bool IsPointered() const { return m_isPointered; }
    const Interactor& CurrentInteractObject() const { return m_currentInteractObject; }

    // ---- The steps that input takes. Code may take them too ----

    void OnModeChanged(InteractionProcessMode mode);

    /// Switches the collider as focus, interactability and the entity ask, and returns whether it is on.
    bool CheckColliderActive();

    void OnInteractorEnter(const Interactor& interactor);
    void OnInteractorExit();

    /// An interactor that is on the trigger already stays the current one.
    void OnInteractorClick(const Interactor& interactor);

    void ForceInteract() { m_streams.interactRequested.Publish(); }
    void DebugInteract() { OnInteractorClick(nullptr); }

    // ---- Where it is ----

    /// The collider on its own object. May be empty.
    const Host::Ref<Host::Collider>& MyCollider() const { return m_myCollider; }
    Host::Bounds ColliderBounds() const;

    /// Where popups belong: `LocalOffset()` metres from the pivot, in its space. The default pivot is the object.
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
