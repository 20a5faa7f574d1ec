// Lets the player point at a collider and click it with a laser, or touch it with a hand:
//
//     { "$type": "InteractionTrigger", "m_enableLaser": true, "m_enableTouch": false,
//       "m_eventOnClick": [ { "to": "#bell", "call": "Play" } ] }
//
// At first a trigger works standalone, as its own switches say. Once a command has registered it with an interaction
// controller, it accepts input only while that controller is focused, and can also be clicked in the way that its
// parameter names. After its first reset a trigger works only while it is registered.
//
// Lasers hit colliders only on the layer "Prop". Touch is on by default, so that a hand that is in the thing, from
// where its laser cannot hit it, clicks it as well. Turn it off where only pointing shall count. Until its first reset,
// a registered trigger reports each click twice if its own switches and its parameter name the same way to click.
#pragma once

#include "engine/player/interaction/EventArgsInteract.h"
#include "engine/player/interaction/ParamEntityInteraction.h"
#include "host/base/Bounds.h"
#include "host/base/Scratch.h"
#include "host/streams/Stream.h"

#include <memory>
#include <vector>

namespace Host {
class Collider;
}

namespace Fennic::Velin {

class BaseEntity;
class BaseInteractionController;

class InteractionTrigger final : public Host::Component {
    HOST_TYPE(InteractionTrigger, Host::Component, HOST_FIELD(m_pivotOverride), HOST_FIELD(m_localOffset),
              HOST_FIELD(m_enableLaser), HOST_FIELD(m_enableTouch), HOST_FIELD(m_touchInstantClick),
              HOST_FIELD(m_eventOnEnter), HOST_FIELD(m_eventOnExit), HOST_FIELD(m_eventOnClick),
              HOST_FIELD(m_myCollider), HOST_OPERATION(SetInteractable), HOST_OPERATION(ForceInteract),
              HOST_OPERATION(ResetToInitial), HOST_OPERATION(DebugInteract))

    using Moment = Host::Observable<Host::Unit>;
    using Interactor = Host::Ref<Host::Component>;

public:
    // ---- What the player does. All streams complete when the component is destroyed ----

    /// Each enter is followed by an exit, even if the trigger stops accepting input or its collider is switched off.
    Host::Observable<EventArgsInteract> OnInteractorEnteredAsObservable() { return StreamOf(m_eventOnEnter); }
    Host::Observable<EventArgsInteract> OnInteractorExitAsObservable() { return StreamOf(m_eventOnExit); }
    Host::Observable<EventArgsInteract> OnInteractorClickAsObservable() { return StreamOf(m_eventOnClick); }

    /// Whether a laser or a hand is on the trigger now.
    bool IsPointered() const { return !m_componentsInStay.empty(); }
    bool IsPointeredBy(Platform::VRDefine::HandType hand) const;

    /// The requests that controllers answer: each click, unless `IsCustomClickTrigger` is set, and each
    /// `ForceInteract`.
    Moment InteractRequestedAsObservable() const { return m_subjectInteractRequested; }
    void ForceInteract() { m_subjectInteractRequested.Publish(); }

    /// Simulates a click of the right hand, even while the trigger accepts no input.
    void DebugInteract();

    // ---- When it accepts input ----

    /// Whether the trigger accepts enters and clicks now: it is interactable and in focus, the engine is ready, not
    /// busy and allows interaction, and the owning entity is not hidden. Hands also need all menus to be closed.
    bool IsAcceptableEnterEvent() const;

    /// The trigger's own switch. In the first frame it is set to whether the collider is enabled.
    bool IsInteractable() const { return m_isInteractable; }
    void SetInteractable(bool isInteractable) { m_isInteractable = isInteractable; }

    /// Makes the player's clicks do nothing, whereas enters and `ForceInteract` still count.
    void SetIsIgnoringClicks(bool isIgnoring) { m_isIgnoringClicks = isIgnoring; }

    /// Whether the trigger's controller waits for the player. A standalone trigger is in focus once the engine is
    /// ready.
    bool IsControllerInFocus() const { return m_isControllerInFocus; }

    /// Fire when the trigger gains and loses the focus. They do not fire when a reset takes the focus.
    Moment OnStartInteractionAsObservable() const { return m_subjectStartInteraction; }
    Moment OnStopInteractionAsObservable() const { return m_subjectStopInteraction; }

    /// The entity that owns the trigger; may be empty. The first one that is set stays.
    const Host::Ref<BaseEntity>& ParentEntity() const { return m_parentEntity; }
    void SetParentEntity(const Host::Ref<BaseEntity>& entity);

    // ---- Standalone switches. They are read once, when both the trigger and the engine are ready ----

    bool IsEnableLaser() const { return m_enableLaser; }
    void SetIsEnableLaser(bool isEnabled) { m_enableLaser = isEnabled; }
    bool IsEnableTouch() const { return m_enableTouch; }
    void SetIsEnableTouch(bool isEnabled) { m_enableTouch = isEnabled; }

    /// Whether a touch alone is a click. Otherwise the player clicks by releasing that hand's trigger button during the
    /// touch.
    bool IsTouchInstantClick() const { return m_touchInstantClick; }
    void SetIsTouchInstantClick(bool isInstant) { m_touchInstantClick = isInstant; }

    // ---- Registered ----

    /// Empty unless the trigger is registered.
    const std::shared_ptr<BaseParamEntityInteraction>& Parameter() const { return m_parameter; }
    void SetParameter(std::shared_ptr<BaseParamEntityInteraction> parameter) { m_parameter = std::move(parameter); }

    /// Follows the controller's focus, and accepts the input that the parameter names, until the next reset.
    void SubscribeGeneralObservables(const BaseInteractionController& controller);

    /// Accepts input on another collider too, until the next reset or the first item of `removed`.
    void AddSecondaryCollider(const Host::Ref<Host::Collider>& collider, const Moment& removed = {});

    /// Removes the focus and the parameter, reports an exit for each laser and hand on the trigger, and stops accepting
    /// input. Called on destruction too.
    void ResetToInitial();
    Moment OnResetAsObservable() const { return m_subjectReset; }

    // ---- Where it is ----

    /// The authored collider, or else the one on the same object. May be empty.
    Host::Ref<Host::Collider> MyCollider() const;

    /// The world bounds of `MyCollider()`, even while it is disabled. Empty without a collider, and on an inactive
    /// object.
    Host::Bounds ForceGetColliderBounds() const;

    /// The place for popups: `GlobalPosition()` lies `LocalOffset()` from the pivot, in the pivot's space. The default
    /// pivot is the object itself.
    Host::Ref<Host::Transform> Pivot() const;
    const glm::vec3& LocalOffset() const { return m_localOffset; }
    glm::vec3 GlobalPosition() const;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

    Host::Observable<EventArgsInteract> StreamOf(InteractorEvent& event) const;
    void BeginStandalone();
    void SetFocus(bool isInFocus);

    // Each of these subscriptions lasts until the first item of `end`.
    void WireByParameter(const Host::Ref<Host::Collider>& collider, const Moment& end);
    void WireLaser(const Host::Ref<Host::Collider>& collider, const Moment& end);
    void WireTouch(const Host::Ref<Host::Collider>& collider, bool isInstantClick, const Moment& end);
    void EnterLasersOn(const Host::Ref<Host::Collider>& collider);
    void ExitAllWhenOff(const Host::Ref<Host::Collider>& collider, const Moment& end);
    template <class T>
    void Wire(const Host::Observable<T>& interactors, void (InteractionTrigger::*action)(const Interactor&),
              const Moment& end);

    bool IsAcceptableTouch() const;
    void Enter(const Interactor& interactor);
    void Exit(const Interactor& interactor);
    void Click(const Interactor& interactor);
    void ClickWithHandInside(Platform::VRDefine::HandType type);
    void ExitAll();
    Host::ScratchList<Interactor> InteractorsInside() const;

    Host::Ref<Host::Transform> m_pivotOverride;
    glm::vec3 m_localOffset{0, 0.2f, -0.2f};
    bool m_enableLaser = false;
    bool m_enableTouch = true;
    bool m_touchInstantClick = false;
    InteractorEvent m_eventOnEnter;
    InteractorEvent m_eventOnExit;
    InteractorEvent m_eventOnClick;
    Host::Ref<Host::Collider> m_myCollider;

    bool m_isInteractable = true;
    bool m_isControllerInFocus = false;
    bool m_isIgnoringClicks = false;
    Host::Ref<BaseEntity> m_parentEntity;
    std::shared_ptr<BaseParamEntityInteraction> m_parameter;
    std::vector<Interactor> m_componentsInStay;  // lasers and hands on the trigger, oldest first

    Host::Subject<Host::Unit> m_subjectReset;
    Host::Subject<Host::Unit> m_subjectStartInteraction;
    Host::Subject<Host::Unit> m_subjectStopInteraction;
    Host::Subject<Host::Unit> m_subjectInteractRequested;
};

}  // namespace Fennic::Velin
