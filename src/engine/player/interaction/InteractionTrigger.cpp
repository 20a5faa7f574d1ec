/*
 * Turns laser events and hand contacts on colliders into enters, exits, clicks and interaction
 * requests. The wiring methods subscribe to a collider's streams until a given end, and pass what
 * arrives to `Enter`, `Exit` and `Click`. Wired enters and clicks are filtered by whether input is
 * accepted at that moment, exits are not, and `m_componentsInStay` pairs enters with exits. Focus
 * comes from a controller or, without a parameter, from the engine's start. A reset empties the
 * list and ends the wiring through `m_subjectReset`.
 */
#include "engine/player/interaction/InteractionTrigger.h"

#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/entities/BaseEntity.h"
#include "engine/player/interaction/BaseInteractionController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/text/interface/LaserTrigger.h"
#include "host/physics/Collider.h"
#include "host/streams/TimeStreams.h"
#include "platform/VRPlatformManager.h"
#include "platform/laser/LaserController.h"
#include "platform/laser/LaserInputModule.h"
#include "platform/laser/LaserPointerEventData.h"
#include "platform/tracking/HandObjectCollider.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Velin {

using Platform::HandObjectCollider;
using Platform::VRDefine::HandType;

namespace {

auto LasersOf(const Host::Observable<LaserEvent>& events) {
    return events.Select([](const LaserEvent& event) { return event->LaserController; });
}

/// Keeps the contacts that are made by a hand, and gives that hand.
auto HandsOf(const Host::Observable<Host::Ref<Host::Collider>>& contacts) {
    const auto handOf = [](const Host::Ref<Host::Collider>& other) {
        return other ? other->Self()->Get<HandObjectCollider>() : nullptr;
    };
    return contacts.Select(handOf).Where([](const Host::Ref<HandObjectCollider>& hand) { return hand != nullptr; });
}

}  // namespace

// ---- Life ----

void InteractionTrigger::OnCreated() {
    m_myCollider = MyCollider();
    m_eventOnClick
        .Add([this] {
            if (!m_parameter || !m_parameter->IsCustomClickTrigger) {
                ForceInteract();
            }
        })
        .AddTo(this);
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { BeginStandalone(); }).AddTo(this);
}

void InteractionTrigger::BeginStandalone() {
    if (!m_parameter) {  // a trigger with a parameter gets its focus from its controller
        SetFocus(true);
    }
    if (m_myCollider && m_enableLaser) {
        WireLaser(m_myCollider, m_subjectReset);
    }
    if (m_myCollider && m_enableTouch) {
        WireTouch(m_myCollider, m_touchInstantClick, m_subjectReset);
    }
}

void InteractionTrigger::OnStarted() {
    m_isInteractable = m_myCollider && m_myCollider->IsEnabled();
}

// The physics does not tell when an interactor is destroyed.
void InteractionTrigger::OnFrame() {
    // A reference to a destroyed interactor tests false. The exit event passes on that dead
    // reference, so listeners must not count on a living interactor.
    if (std::ranges::any_of(m_componentsInStay, std::logical_not())) {
        for (const Interactor& interactor : InteractorsInside()) {
            if (!interactor) {
                Exit(interactor);
            }
        }
    }
}

void InteractionTrigger::OnDestroyed() {
    // The reset comes first because it still reports exits and publishes on `m_subjectReset`,
    // which a completed subject would no longer pass on.
    ResetToInitial();
    m_subjectReset.Complete();
    m_subjectStartInteraction.Complete();
    m_subjectStopInteraction.Complete();
    m_subjectInteractRequested.Complete();
}

Host::Observable<EventArgsInteract> InteractionTrigger::StreamOf(InteractorEvent& event) const {
    return event.AsObservable().TakeUntilDestroyed(this);
}

// ---- Registration ----

void InteractionTrigger::SubscribeGeneralObservables(const BaseInteractionController& controller) {
    // `SetParameter` has to come before this call, since `WireByParameter` reads the collider type
    // here and wires nothing without a parameter.
    SetFocus(controller.IsInFocus());
    controller.ModeChangedAsObservable()
        .TakeUntil(m_subjectReset)
        .Subscribe([this, source = Host::Ref(&controller)] { SetFocus(source->IsInFocus()); })
        .AddTo(this);
    if (const auto collider = MyCollider()) {
        WireByParameter(collider, m_subjectReset);
    }
}

void InteractionTrigger::AddSecondaryCollider(const Host::Ref<Host::Collider>& collider, const Moment& removed) {
    WireByParameter(collider, removed.Merge(m_subjectReset));
    // The list does not record which collider an interactor is on, so removing this one reports
    // exits for all that are inside, also those on the main collider.
    removed.TakeUntil(m_subjectReset).Take(1).Subscribe([this] { ExitAll(); }).AddTo(this);
}

void InteractionTrigger::ResetToInitial() {
    const Host::Pin pin = Host::PinOf(*this);  // a listener may destroy the trigger
    // The focus goes first, so that the wiring lets nothing enter while exit listeners run. It is
    // cleared without `SetFocus`, which would publish a stop. The wiring ends last, with the
    // publish.
    m_isControllerInFocus = false;
    ExitAll();
    m_parameter = nullptr;
    m_subjectReset.Publish();
}

void InteractionTrigger::SetFocus(bool isInFocus) {
    // The flag is already new when the listeners run. `WireLaser` relies on that: its filter on
    // the start stream reads the flag, and would refuse the lasers that are already there if it
    // were still old.
    if (std::exchange(m_isControllerInFocus, isInFocus) != isInFocus) {
        (isInFocus ? m_subjectStartInteraction : m_subjectStopInteraction).Publish();
    }
}

void InteractionTrigger::SetParentEntity(const Host::Ref<BaseEntity>& entity) {
    if (!m_parentEntity) {
        m_parentEntity = entity;
    }
}

// ---- Listening to lasers and hands ----

template <class T>
void InteractionTrigger::Wire(const Host::Observable<T>& interactors,
                              void (InteractionTrigger::*action)(const Interactor&), const Moment& end) {
    interactors.TakeUntil(end).Subscribe([this, action](const T& each) { (this->*action)(each); }).AddTo(this);
}

void InteractionTrigger::WireByParameter(const Host::Ref<Host::Collider>& collider, const Moment& end) {
    using enum InteractionColliderType;
    const InteractionColliderType type = m_parameter ? m_parameter->ColliderType : None;
    if (type == Laser) {
        WireLaser(collider, end);
    } else if (type == Proximity || type == TouchAndClick) {
        WireTouch(collider, type == Proximity, end);
    }
}

void InteractionTrigger::WireLaser(const Host::Ref<Host::Collider>& collider, const Moment& end) {
    using namespace LaserTriggerHelper;
    const auto isAccepted = [this] { return IsAcceptableEnterEvent(); };
    Wire(LasersOf(OnLaserTriggerEnterAsObservable(collider)).Where(isAccepted), &InteractionTrigger::Enter, end);
    // Exits pass unfiltered. Otherwise a laser that leaves after the focus is lost would stay in
    // the list.
    Wire(LasersOf(OnLaserTriggerExitAsObservable(collider)), &InteractionTrigger::Exit, end);
    Wire(LasersOf(OnLaserTriggerClickAsObservable(collider)).Where(isAccepted), &InteractionTrigger::Click, end);
    // A laser may have come before the focus, while a text still stood.
    m_subjectStartInteraction.Where(isAccepted)
        .TakeUntil(end)
        .Subscribe([this, collider] { EnterLasersOn(collider); })
        .AddTo(this);
    ExitAllWhenOff(collider, end);
}

void InteractionTrigger::EnterLasersOn(const Host::Ref<Host::Collider>& collider) {
    const auto& module = Platform::LaserInputModule::Instance();
    if (module && collider) {
        std::ranges::for_each(module->LasersOn(collider->Self()), [this](const auto& laser) { Enter(laser); });
    }
}

void InteractionTrigger::WireTouch(const Host::Ref<Host::Collider>& collider, bool isInstantClick, const Moment& end) {
    const auto isAccepted = [this] { return IsAcceptableTouch(); };
    const auto touches = HandsOf(collider->EnteredAsObservable()).Where(isAccepted);
    // The enter is wired before the click, so that an instant click follows its enter.
    Wire(touches, &InteractionTrigger::Enter, end);
    // A hand, too, may have come before the focus.
    Wire(HandsOf(collider->InsideAsObservable()).Where(isAccepted), &InteractionTrigger::Enter, end);
    Wire(HandsOf(collider->LeftAsObservable()), &InteractionTrigger::Exit, end);
    if (isInstantClick) {
        // Taken from the start of a contact, not from the inside stream: a hand that was there
        // before the focus enters, but has to touch again to click.
        Wire(touches, &InteractionTrigger::Click, end);
    } else {
        // Both buttons are wired, because the hand that will touch is not known yet. On a release
        // `ClickWithHandInside` picks the interactors of that hand.
        for (const auto& [hand, button] : {std::pair(HandType::Left, UInput::TargetHandType::Left),
                                           {HandType::Right, UInput::TargetHandType::Right}}) {
            VelinManager::Inputs()
                ->ButtonStatus(button, UInput::ButtonType::Trigger)
                .DeactivatedAsObservable()
                .Where(isAccepted)
                .TakeUntil(end)
                .Subscribe([this, hand] { ClickWithHandInside(hand); })
                .AddTo(this);
        }
    }
    ExitAllWhenOff(collider, end);
}

// Neither lasers nor the physics tell a collider that was switched off of their leaving.
void InteractionTrigger::ExitAllWhenOff(const Host::Ref<Host::Collider>& collider, const Moment& end) {
    // An empty reference counts as off, so a destroyed collider ends the stay too. Without
    // `SkipCurrent`, a collider that is off at the wiring would at once report exits for
    // interactors on another collider.
    Host::Watch([collider] { return collider && collider->IsActiveAndEnabled(); })
        .SkipCurrent()
        .Where(std::logical_not<bool>())
        .TakeUntil(end)
        .Subscribe([this] { ExitAll(); })
        .AddTo(this);
}

bool InteractionTrigger::IsAcceptableEnterEvent() const {
    // `IsEngineIdle` has to stand before `Interaction()`, as it checks that the hub exists and is
    // initialized. A trigger without a parent entity passes the last test.
    return m_isInteractable && m_isControllerInFocus && VelinInteractionController::IsEngineIdle() &&
           VelinManager::Interaction()->GlobalInteractable() &&
           (!m_parentEntity || m_parentEntity->TargetFlagObjectActive());
}

bool InteractionTrigger::IsAcceptableTouch() const {
    return IsAcceptableEnterEvent() && VelinEventHelper::IsViewedCompletely(SystemSceneLayerType::InGame);
}

// ---- The three events ----

void InteractionTrigger::Enter(const Interactor& interactor) {
    // One interactor can arrive by several streams, such as the contact and the inside stream of a
    // hand. The first arrival counts. The list changes before the event, so a listener finds
    // `IsPointered()` true.
    if (std::ranges::count(m_componentsInStay, interactor) == 0) {
        m_componentsInStay.push_back(interactor);
        m_eventOnEnter.Invoke(EventArgsInteract(interactor));
    }
}

void InteractionTrigger::Exit(const Interactor& interactor) {
    // An interactor whose enter was refused is not in the list, so its leaving stays silent.
    if (std::erase(m_componentsInStay, interactor) > 0) {
        m_eventOnExit.Invoke(EventArgsInteract(interactor));
    }
}

void InteractionTrigger::Click(const Interactor& interactor) {
    if (!m_isIgnoringClicks) {
        m_eventOnClick.Invoke(EventArgsInteract(interactor));
    }
}

void InteractionTrigger::ClickWithHandInside(HandType type) {
    for (const Interactor& interactor : InteractorsInside()) {
        // Lasers are in the same list; the cast gives nothing for them, so a button release clicks
        // for hands alone.
        if (const auto hand = interactor.As<HandObjectCollider>(); hand && hand->HandType() == type) {
            Click(interactor);
        }
    }
}

void InteractionTrigger::ExitAll() {
    for (const Interactor& interactor : InteractorsInside()) {
        Exit(interactor);
    }
}

// A copy, because listeners may change who is inside.
Host::ScratchList<InteractionTrigger::Interactor> InteractionTrigger::InteractorsInside() const {
    Host::ScratchList<Interactor> inside;
    inside.assign(m_componentsInStay.begin(), m_componentsInStay.end());
    return inside;
}

bool InteractionTrigger::IsPointeredBy(Platform::VRDefine::HandType hand) const {
    return std::ranges::any_of(m_componentsInStay,
                               [hand](const Interactor& each) { return EventArgsInteract(each).HandType() == hand; });
}

void InteractionTrigger::DebugInteract() {
    if (const auto& platform = Platform::VRPlatformManager::Instance()) {
        // This skips the filters of the wiring, but `Click` still drops it while clicks are
        // ignored.
        Click(platform->RightHandObject()->ManagedCollider());
    }
}

// ---- Where it is ----

Host::Ref<Host::Collider> InteractionTrigger::MyCollider() const {
    return m_myCollider ? m_myCollider : Self()->Get<Host::Collider>();
}

Host::Bounds InteractionTrigger::ForceGetColliderBounds() const {
    const auto collider = MyCollider();
    if (!collider) {
        return {};
    }
    const bool wasEnabled = collider->IsEnabled();
    // A disabled collider has no usable bounds, so it is switched on for the reading and then put
    // back as it was.
    collider->SetEnabled(true);
    const Host::Bounds bounds = collider->WorldBounds();
    collider->SetEnabled(wasEnabled);
    return bounds;
}

Host::Ref<Host::Transform> InteractionTrigger::Pivot() const {
    return m_pivotOverride ? m_pivotOverride : Place();
}

glm::vec3 InteractionTrigger::GlobalPosition() const {
    // With the default offset and an unrotated, unscaled pivot at (1, 1, 1), this gives (1, 1.2,
    // 0.8).
    return Pivot()->PointToWorld(m_localOffset);
}

}  // namespace Fennic::Velin
