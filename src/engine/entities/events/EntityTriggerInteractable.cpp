/*
 * Joins a collider, lasers and the primary hand's button to streams that report an interactor
 * entering, leaving and clicking. A registration takes the focus from a mode and wires the input
 * for one collider type. Input then runs through `OnInteractorEnter`, `OnInteractorExit` and
 * `OnInteractorClick`, which update the current interactor before they publish. Focus, the
 * interactable flag and the parent entity's state meet in `CheckColliderActive`, which switches
 * the collider. A reset ends the listeners of the registration, so the next one has to wire its
 * input again.
 */
#include "engine/entities/events/EntityTriggerInteractable.h"

#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/entities/BaseEntity.h"
#include "engine/player/interaction/BaseInteractionController.h"
#include "host/physics/Collider.h"
#include "host/streams/TimeStreams.h"
#include "platform/VRPlatformManager.h"
#include "platform/laser/LaserPointerEventData.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Velin {

using ColliderRef = Host::Ref<Host::Collider>;
using enum InteractionColliderType;

namespace {

/// The seconds after a click by proximity in which no other one counts.
constexpr double ProximityPause = 1;

}  // namespace

// ---- Life ----

void EntityTriggerInteractable::OnCreated() {
    m_myCollider = Self()->Get<Host::Collider>();
    // Starts from the collider's real state. With the default of false, a first check that wants
    // the collider off would see no change and leave it on.
    m_isColliderActive = m_myCollider && m_myCollider->IsEnabled();
}

void EntityTriggerInteractable::OnTriggerDestroy() {
    // The reset leaves fresh streams behind. They are completed below as well, so a listener that
    // subscribed during the reset also ends.
    ResetToInitial();
    m_subjectOnReset.Complete();
    m_streams.Complete();
}

void EntityTriggerInteractable::ResetToInitial() {
    const Host::Pin pin = Host::PinOf(*this);  // a listener may destroy the trigger
    m_isControllerInCommand = false;
    m_isControllerInFocus = false;
    // The focus is already cleared, so this disables the collider. It must come before
    // `m_subjectOnReset` publishes, while the secondary colliders still listen and can be switched
    // off too.
    CheckColliderActive();
    if (m_isPointered) {
        OnInteractorExit();
    }
    m_currentInteractObject = nullptr;  // a click by proximity sets it, and no exit clears it
    m_parameter = nullptr;
    m_subjectOnReset.Publish();
    // Fresh streams are in place before the old ones complete, so a listener that subscribes again
    // on completion gets a live stream.
    std::exchange(m_streams, {}).Complete();
}

void EntityTriggerInteractable::GeneralStreams::Complete() {
    for (auto* const stream : {&registerCompleted, &startInteract, &stopInteract, &interactorEnter, &interactorExit,
                               &interactorClick, &interactRequested}) {
        stream->Complete();
    }
    colliderActiveChanged.Complete();
}

// ---- Registration ----

template <class T, class Listener>
void EntityTriggerInteractable::ListenUntilReset(const Host::Observable<T>& stream, Listener listener) {
    stream.TakeUntil(m_subjectOnReset).Subscribe(std::move(listener)).AddTo(this);
}

void EntityTriggerInteractable::SubscribeGeneralObservables(const BaseInteractionController& controller) {
    OnModeChanged(controller.Mode());
    ListenUntilReset(controller.ModeChangedAsObservable(),
                     [this](InteractionProcessMode mode) { OnModeChanged(mode); });
    Wire(ParameterType());
    // Comes last, so that listeners find the present mode applied and the input wired.
    m_streams.registerCompleted.Publish();
}

void EntityTriggerInteractable::CreateTrigger(InteractionColliderType colliderType) {
    OnModeChanged(InteractionProcessMode::Focused);
    Wire(colliderType);
}

void EntityTriggerInteractable::AddSecondaryCollider(const ColliderRef& collider) {
    WireContacts(*collider, ParameterType());
    // `StartWith` gives the new collider the present state at once. Otherwise it would keep its
    // own until the next change.
    ListenUntilReset(ColliderActiveChangedAsObservable().StartWith(m_isColliderActive).TakeUntilDestroyed(&*collider),
                     [collider](bool isActive) { collider->SetEnabled(isActive); });
    if (ParameterType() == Laser) {
        ForwardLasers(collider);
    }
}

InteractionColliderType EntityTriggerInteractable::ParameterType() const {
    return m_parameter ? m_parameter->ColliderType : None;
}

void EntityTriggerInteractable::Wire(InteractionColliderType type) {
    if (!m_myCollider) {
        return;
    }
    // The check touches the collider only when the wanted state changes, so this call makes the
    // two agree when it does not.
    m_myCollider->SetEnabled(CheckColliderActive());
    WireInput(type);
    WireContacts(*m_myCollider, type);
    if (m_parentEntity) {
        // A change of mode or of the interactable flag runs the check itself. The entity's state
        // changes elsewhere, so it is watched.
        ListenUntilReset(Host::Watch([entity = m_parentEntity] { return entity && entity->TargetFlagObjectActive(); }),
                         [this] { CheckColliderActive(); });
    }
}

void EntityTriggerInteractable::WireInput(InteractionColliderType type) {
    const auto isInFocus = [this] { return m_isControllerInFocus; };
    const auto click = [this] { OnInteractorClick(nullptr); };
    if (type == Laser) {
        ListenUntilReset(LaserEnterAnyAsObservable().Where(isInFocus), [this] {
            OnInteractorEnter(Platform::VRPlatformManager::Instance()->PrimaryHandObject()->Self());
        });
        // Exits are not filtered by focus, so a laser that leaves during a pause does not stay
        // recorded as the interactor.
        ListenUntilReset(LaserExitAllAsObservable(), [this] { OnInteractorExit(); });
        ListenUntilReset(LaserClickAsObservable().Where(isInFocus), click);
    } else if (type == TouchAndClick || type == Release) {
        const auto& button =
            VelinManager::Inputs()->ButtonStatus(UInput::TargetHandType::Primary, UInput::ButtonType::Trigger);
        // With `Release`, a press begun off the trigger still clicks if the hand is on it when the
        // button goes up. With `TouchAndClick`, the hand must be there when it goes down.
        const Moment changes = type == Release ? button.DeactivatedAsObservable() : button.ActivatedAsObservable();
        const auto isTouched = [this] { return m_isControllerInFocus && m_isPointered; };
        ListenUntilReset(VelinEventHelper::WhereViewInGameCompletely(changes).Where(isTouched), click);
    }
}

void EntityTriggerInteractable::WireContacts(const Host::Collider& collider, InteractionColliderType type) {
    const auto entries = collider.EnteredAsObservable().Where([this] { return m_isControllerInFocus; });
    if (type == Proximity) {
        // Entries at 0, 0.4 and 1.2 seconds click at 0 and 1.2. The focus filter comes first, so
        // an entry out of focus does not start the pause.
        ListenUntilReset(entries.ThrottleFirst(ProximityPause),
                         [this](const ColliderRef& other) { OnInteractorClick(other->Self()); });
    } else if (type == TouchAndClick || type == Release) {
        ListenUntilReset(entries, [this](const ColliderRef& other) { OnInteractorEnter(other->Self()); });
        ListenUntilReset(collider.LeftAsObservable(), [this] { OnInteractorExit(); });
    }
}

void EntityTriggerInteractable::ForwardLasers(const ColliderRef& collider) {
    using namespace LaserTriggerHelper;
    const auto forward = [&](const Host::Observable<LaserEvent>& events, auto handler) {
        ListenUntilReset(events.TakeUntilDestroyed(&*collider),
                         [this, handler](const LaserEvent& event) { (this->*handler)(*event); });
    };
    forward(OnLaserTriggerEnterAsObservable(collider), &BaseLaserTrigger::OnPointerEnter);
    forward(OnLaserTriggerExitAsObservable(collider), &BaseLaserTrigger::OnPointerExit);
    forward(OnLaserTriggerClickAsObservable(collider), &BaseLaserTrigger::OnPointerClick);
}

// ---- Focus and the collider ----

void EntityTriggerInteractable::OnModeChanged(InteractionProcessMode mode) {
    const bool isInFocus = mode == InteractionProcessMode::Focused;
    // `PausedInInteraction` keeps the command but not the focus: the stop is published and the
    // collider goes off while the command still waits.
    m_isControllerInCommand = isInFocus || mode == InteractionProcessMode::PausedInInteraction;
    if (std::exchange(m_isControllerInFocus, isInFocus) != isInFocus) {
        (isInFocus ? m_streams.startInteract : m_streams.stopInteract).Publish();
        CheckColliderActive();
    }
}

void EntityTriggerInteractable::SetInteractable(bool flag) {
    if (std::exchange(m_isInteractable, flag) != flag) {
        CheckColliderActive();
    }
}

bool EntityTriggerInteractable::CheckColliderActive() {
    const bool isWanted =
        m_isControllerInFocus && m_isInteractable && (!m_parentEntity || m_parentEntity->TargetFlagObjectActive());
    // The state is stored and published even without a collider of its own, and stored first, so
    // listeners already read the new value.
    if (std::exchange(m_isColliderActive, isWanted) != isWanted) {
        if (m_myCollider) {
            m_myCollider->SetEnabled(isWanted);
        }
        m_streams.colliderActiveChanged.Publish(isWanted);
    }
    return isWanted;
}

// ---- Interactors ----

void EntityTriggerInteractable::OnInteractorEnter(const Interactor& interactor) {
    m_currentInteractObject = interactor;
    m_isPointered = true;
    m_streams.interactorEnter.Publish();
}

void EntityTriggerInteractable::OnInteractorExit() {
    m_currentInteractObject = nullptr;
    m_isPointered = false;
    m_streams.interactorExit.Publish();
}

void EntityTriggerInteractable::OnInteractorClick(const Interactor& interactor) {
    // A listener may destroy or reset the trigger. The pin keeps the members readable below, and
    // after a reset the parameter is null, so no request follows.
    const Host::Pin pin = Host::PinOf(*this);
    if (!m_currentInteractObject) {
        m_currentInteractObject = interactor;
    }
    m_streams.interactorClick.Publish();
    if (m_parameter && !m_parameter->IsCustomClickTrigger) {
        ForceInteract();
    }
}

// ---- Where it is ----

Host::Bounds EntityTriggerInteractable::ColliderBounds() const {
    return m_myCollider ? m_myCollider->WorldBounds() : Host::Bounds();
}

Host::Ref<Host::Transform> EntityTriggerInteractable::Pivot() const {
    return m_pivotOverride ? m_pivotOverride : Place();
}

glm::vec3 EntityTriggerInteractable::GlobalPosition() const {
    // With the default offset, an unrotated pivot of scale 1 at (1, 1, 1) gives (1, 1.2, 0.8).
    return Pivot()->PointToWorld(m_localOffset);
}

}  // namespace Fennic::Velin
