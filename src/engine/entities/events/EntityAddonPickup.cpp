/*
 * Lets a hand pick up an entity, use it and let go of it. The target trigger feeds a list of the
 * interactors now on the object; a grab button looks there for its own hand and makes that entry
 * the holder, whose trigger button then works as the use button. A grab sets `m_grabSourceArgs`
 * and a release clears it. Each frame either moves the object with the hand or counts down to a
 * respawn.
 */
#include "engine/entities/events/EntityAddonPickup.h"

#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/player/interaction/InteractionTrigger.h"
#include "foundation/math/MotionSamples.h"
#include "foundation/math/VelocityEstimatorAdvanced.h"
#include "host/frame/Clock.h"
#include "host/physics/Body.h"

namespace Fennic::Velin {

using Platform::VRDefine::HandType;

namespace {

/// All hands but the left one use the buttons of the right one.
UInput::ButtonStatusContainer& ButtonOf(HandType hand, UInput::ButtonType button) {
    using enum UInput::TargetHandType;
    return VelinManager::Inputs()->ButtonStatus(hand == HandType::Left ? Left : Right, button);
}

}  // namespace

// ---- Listening ----

void EntityAddonPickup::OnAwake() {
    m_rigidBody = Self()->Get<Host::Body>();
    // An estimator set beforehand keeps its own time setting; only one added here is made to
    // ignore the time scale.
    if (!m_estimator) {
        m_estimator = Self()->Add<VelocityEstimatorAdvanced>();
        m_estimator->IgnoreTimeScale = true;
    }
    m_initialPose = Place()->GetPose();
    // These subscriptions belong to `m_useButton`, not to the addon, and their callbacks use
    // `this`, so they have to be cleared separately.
    WhenDestroyed([this] { m_useButton.Clear(); });
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { OnVelinReady(); }).AddTo(this);
}

void EntityAddonPickup::OnVelinReady() {
    if (m_targetTrigger) {
        FollowTrigger();
    }
    Entity()->OnRespawnedAsObservable().Subscribe([this] { StopBody(); }).AddTo(this);
    for (const HandType hand : {HandType::Right, HandType::Left}) {
        const auto& grab = ButtonOf(hand, UInput::ButtonType::Grab);
        grab.ActivatedAsObservable().Subscribe([this, hand] { CheckGrab(hand); }).AddTo(this);
        grab.DeactivatedAsObservable().Subscribe([this, hand] { CheckUngrab(hand); }).AddTo(this);
    }
}

void EntityAddonPickup::FollowTrigger() {
    const auto add = [this](const EventArgsInteract& args) {
        // An interactor that enters twice keeps its first entry.
        if (args.Interactor() &&
            std::ranges::count(m_componentsPointing, args.Interactor(), &EventArgsInteract::Interactor) == 0) {
            m_componentsPointing.push_back(args);
        }
    };
    const auto remove = [this](const EventArgsInteract& args) {
        std::erase_if(m_componentsPointing, [&](const EventArgsInteract& each) {
            // Entries whose interactor is gone are dropped too, as no exit may ever come for them.
            return !each.Interactor() || each.Interactor() == args.Interactor();
        });
    };
    m_targetTrigger->OnInteractorEnteredAsObservable().Subscribe(add).AddTo(this);
    m_targetTrigger->OnInteractorExitAsObservable().Subscribe(remove).AddTo(this);
}

// ---- Grabbing and using ----

Host::Ref<Host::Component> EntityAddonPickup::GrabSource() const {
    return m_grabSourceArgs ? m_grabSourceArgs->Interactor() : nullptr;
}

bool EntityAddonPickup::IsAnyHeldBy(HandType hand) {
    // An addon destroyed while held may leave an empty entry until the next release clears it out,
    // hence the first test.
    return std::ranges::any_of(s_held, [hand](const auto& each) { return each && each->m_grabSourceHandType == hand; });
}

bool EntityAddonPickup::TryGetGrabHand(HandType hand, EventArgsInteract& args) const {
    // If a hand has several interactors here, the one that entered first wins. `args` stays
    // unchanged when none is found.
    for (const EventArgsInteract& each : m_componentsPointing) {
        if (each.Interactor() && each.HandType() == hand) {
            args = each;
            return true;
        }
    }
    return false;
}

void EntityAddonPickup::CheckGrab(HandType hand) {
    if (EventArgsInteract args; TryGetGrabHand(hand, args)) {
        SetGrab(hand, args);
    }
}

void EntityAddonPickup::SetGrab(HandType hand, EventArgsInteract args) {
    const Host::Pin pin = Host::PinOf(*this);  // a listener may destroy the addon
    const Host::Ref<EntityAddonPickup> self(this);
    // An earlier holder is released first, with all its events, so passing the thing from hand to
    // hand is a release followed by a grab.
    SetUngrab();
    m_grabSourceArgs = args;
    m_grabSourcePivot = args.GetGrabPivotTransformFromComponent();
    m_grabSourceHandType = hand;
    s_held.push_back(self);
    if (HasEntity()) {
        Entity()->StopMoving();
    }
    m_eventOnPickupGrab.Invoke(args);
    // A listener may have destroyed the addon, let go, or passed the thing to the other hand. The
    // hand is therefore read from the member, not from the parameter.
    if (self && IsGrabbed()) {
        FollowUseButton(m_grabSourceHandType);
    }
}

void EntityAddonPickup::FollowUseButton(HandType hand) {
    const auto& use = ButtonOf(hand, UInput::ButtonType::Trigger);
    m_useButton.Clear();
    use.ActivatedAsObservable().Subscribe([this] { SetUseDown(); }).AddTo(m_useButton);
    use.DeactivatedAsObservable().Subscribe([this] { SetUseUp(); }).AddTo(m_useButton);
    // A button that is already down sends no new activation, so its use starts here.
    if (use.IsActive()) {
        SetUseDown();
    }
}

// Listeners get a copy of the holder's record, because they may release the entity.
void EntityAddonPickup::SetUseDown() {
    if (IsGrabbed() && !std::exchange(m_isUsing, true)) {
        const Host::Pin pin = Host::PinOf(*this);
        m_eventOnPickupUseDown.Invoke(EventArgsInteract(*m_grabSourceArgs));
    }
}

void EntityAddonPickup::SetUseUp() {
    if (std::exchange(m_isUsing, false)) {
        const Host::Pin pin = Host::PinOf(*this);
        m_eventOnPickupUseUp.Invoke(EventArgsInteract(*m_grabSourceArgs));
    }
}

// ---- Letting go ----

void EntityAddonPickup::CheckUngrab(HandType hand) {
    // After a release the stored hand is `None`, so neither hand's button matches.
    if (hand == m_grabSourceHandType) {
        SetUngrab();
    }
}

void EntityAddonPickup::SetUngrab() {
    const Host::Pin pin = Host::PinOf(*this);
    // Use has to end first, because `SetUseUp` reads the holder's record, which the next line
    // clears.
    SetUseUp();
    const auto holder = std::exchange(m_grabSourceArgs, std::nullopt);
    // Either nothing was held, or a use-up listener has already let go in a nested call. No second
    // release is published.
    if (!holder) {
        return;
    }
    m_useButton.Clear();
    m_grabSourcePivot = nullptr;
    m_grabSourceHandType = HandType::None;
    m_respawnDelayTime = m_respawnDelaySeconds;
    // This addon's own entry goes because its holder was cleared above.
    std::erase_if(s_held, [](const auto& each) { return !each || !each->IsGrabbed(); });
    // The state is cleared before the event, so listeners already see the thing as free.
    m_eventOnPickupRelease.Invoke(*holder);
    if (m_releaseMode == ReleaseModeType::Throw) {
        ThrowRigidbody();
    } else if (HasEntity()) {
        Entity()->Respawn();
    }
}

void EntityAddonPickup::ThrowRigidbody() {
    if (!HasFreeBody() || !m_estimator) {
        return;
    }
    const glm::vec3 velocity = m_estimator->GetVelocityEstimate();
    // Squared lengths spare a square root. With a threshold of 2 and a factor of 1.5, a speed of 3
    // becomes 4.5, while a speed of 1 stays 1.
    const bool isFast = glm::dot(velocity, velocity) >= m_throwThreshould * m_throwThreshould;
    m_rigidBody->SetVelocity(isFast ? velocity * m_throwSpeedMultiply : velocity);
    m_rigidBody->SetAngularVelocity(m_estimator->GetAngularVelocityEstimate());
}

void EntityAddonPickup::Respawn() {
    if (m_enableRespawn) {
        Place()->SetPose(m_initialPose);
        // Otherwise the body would carry its old speed on from the restored pose.
        StopBody();
    }
}

// ---- Each frame ----

void EntityAddonPickup::OnFrame() {
    // A pause stops both the following of the hand and the countdown.
    if (m_isPaused) {
        return;
    }
    // Being held is tested before the countdown, so one left from an earlier release stands still
    // during a new grab, and the next release restarts it.
    if (IsGrabbed() && m_grabSourcePivot && GrabSource()) {
        FollowHand();
    } else if (IsGrabbed()) {
        // The hand's pivot or interactor is gone, so the thing is let go without waiting for the
        // button.
        SetUngrab();
    } else if (m_respawnDelayTime && (*m_respawnDelayTime -= m_playTime.FrameTime()) <= 0) {
        // An empty value means that no respawn is due. A delay of 0 runs out in the first unpaused
        // frame after the release.
        m_respawnDelayTime.reset();
        Respawn();
    }
}

void EntityAddonPickup::FollowHand() {
    const Host::Pose hand = m_grabSourcePivot->GetPose();
    const Host::Pose grip = PivotGrip()->GetPose();
    const glm::vec3 move = hand.position - grip.position;
    // The world rotation that takes the grip's onto the hand's. About one axis, a grip at 10° and
    // a hand at 30° give 20°, which turns an object at 50° to 70°.
    const glm::quat turn = hand.rotation * glm::inverse(grip.rotation);
    // Normalizing keeps rounding errors from building up over many frames.
    Place()->SetPose({Place()->Position() + move, glm::normalize(turn * Place()->Rotation())});

    const float seconds = Host::Clock::UnscaledFrameTime();
    // A move of 0.02 m in 0.01 s gives 2 m/s. A frame of no length would divide by zero.
    if (HasFreeBody() && seconds > 0) {
        m_rigidBody->SetVelocity(move / seconds);
        m_rigidBody->SetAngularVelocity(MotionSamples::AngularVelocity(grip.rotation, hand.rotation, seconds));
    }
}

bool EntityAddonPickup::HasFreeBody() const {
    return m_rigidBody && !m_rigidBody->IsKinematic();
}

void EntityAddonPickup::StopBody() {
    if (m_rigidBody) {
        m_rigidBody->Stop();
    }
}

}  // namespace Fennic::Velin
