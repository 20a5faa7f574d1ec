#include "game/interaction/hands/LongArm.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/events/EntityAddonPickup.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "engine/text/windows/TextMessageController.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"
#include "platform/CameraStateController.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "platform/laser/LaserController.h"
#include "platform/laser/LaserInputModule.h"
#include "platform/tracking/HandTracker.h"
#include "platform/tracking/TrackerController.h"

namespace Fennic::Solvane::Interaction {
namespace {

using Platform::VRPlatformManager;
using Platform::VRDefine::Buttons;
using Platform::VRDefine::HandType;

// All as seen from the tracker, which sits in the eye.
constexpr glm::vec3 RestingPlace{0.26f, -0.27f, 0.55f};  // in the corner of the view, where it covers no text
constexpr glm::vec3 CarryingPlace{0.15f, -0.2f, 0.55f};
constexpr glm::vec3 BeamStart{0.04f, -0.08f, 0.05f};  // beside the eye, or the beam would only be a dot

constexpr float SocketReach = 15;         // metres
constexpr float FingertipRadius = 0.01f;  // metres
constexpr float HoverGap = 0.015f;        // metres between the palm and a button's face
constexpr float StrokeSpeed = 0.5f;       // metres per second
constexpr int StepsDown = 4;              // physics steps for which even a short click stays down
constexpr float MostTurn = 20;            // degrees in a frame
constexpr float NearAxis = 0.008f;        // metres from an axis within which no angle is taken

bool IsClicked() {
    return VRPlatformManager::Platform()->GetButtonPressed(HandType::Right, Buttons::TriggerAction);
}

bool IsGripped() {
    return VRPlatformManager::Platform()->GetButtonPressed(HandType::Right, Buttons::GripAction);
}

/// False while he sees nothing of the world, and where the story gives him nothing to do, as in the credits.
bool CanPointAtThings() {
    const auto lasers = Platform::LaserInputModule::Instance();
    return !VRPlatformManager::CameraState()->IsWorldHidden() &&
           !(lasers && lasers->CurrentLayerMode() == Platform::VRDefine::LaserLayerMode::Nothing);
}

/// 1 is opaque. Called in every frame, since the player may have changed his avatar.
void SetHandAlpha(float alpha) {
    if (const auto avatar = PlayerHands::CurrentAvatar()) {
        avatar->SetHandMaxAlpha(Velin::AlphaType::Type_Guide, HandType::Right, alpha, false);
    }
}

/// The hand would cover what he points at. In a menu it would cover the texts beside that, too.
float AlphaOfPointingHand() {
    return Velin::IsLogOrBoxOpen() ? 0 : 0.35f;
}

void Hide(const Host::Ref<Host::SceneObject>& sign) {
    if (sign) {
        sign->SetActive(false);
    }
}

std::int64_t PhysicsSteps() {
    return Host::Clock::FixedSteps().count;
}

glm::vec3 MiddleOf(const Host::Interactable& thing) {
    const auto colliders = thing.Colliders();
    return colliders.empty() ? thing.Place()->Position() : colliders.front()->WorldBounds().Centre();
}

/// Moves a point that lies on the axis upwards, so that a turn has an angle to start from.
glm::vec3 OffAxis(const glm::vec3& point, const Reach& reach) {
    const glm::vec3 spoke = Host::ProjectOnPlane(point - reach.centre, reach.axis);
    if (glm::length(spoke) >= NearAxis) {
        return point;
    }
    return point - spoke + Host::LookRotation(reach.axis) * Host::Axis::Up * NearAxis;
}

}  // namespace

void LongArm::OnEnabled() {
    m_moving = Host::FrameLoop::Running().AddBefore(Host::FrameSlot::UpdateHooks, [this] { Move(); });
}

void LongArm::OnDisabled() {
    m_moving.End();
    SetIsLaserKept(false);
    if (m_palm && m_ownHand) {
        StartAfresh();
    }
}

bool LongArm::IsNeeded() {
    const auto& hub = VRPlatformManager::Instance();
    return hub && hub->IsInitialized() && VRPlatformManager::Platform()->IsHandInEye();
}

bool LongArm::IsPaused() const {
    const auto manager = m_palm->Manager();
    return !manager || !manager->IsActiveAndEnabled() || !m_palm->IsActiveAndEnabled() ||
           !m_palm->Self()->Get<Host::Collider>()->IsEnabled();
}

// ---- Pointing ----

bool LongArm::IsAt(const Host::Interactable& button) const {
    return m_button && m_button->Self()->GetAbove<IReachHint>() == button.Self()->GetAbove<IReachHint>();
}

Platform::LaserController& LongArm::Laser() const {
    return *Self()->Get<Platform::HandTracker>()->Laser();
}

Host::Ray LongArm::LaserRay() const {
    const Host::Transform& laser = *Laser().Place();
    return {laser.Position(), laser.Forward()};
}

std::optional<ReachAim> LongArm::FindAim() const {
    const std::optional<ReachAim> aim = ReachSearch{LaserRay(), m_reach}.FindThing(*m_palm, m_layers);
    Laser().SetReachedPoint(aim ? std::optional(aim->mark) : std::nullopt);
    return aim;
}

std::optional<ReachAim> LongArm::FindSocket(const Host::Ref<Host::Interactable>& held) const {
    if (const auto pointed = ReachSearch{LaserRay(), SocketReach}.FindSocket(held)) {
        return pointed;
    }
    // It may be at a socket now. What counts is where he sees it when it hangs before him.
    const Host::Transform& eye = *Place();
    const glm::vec3 seen =
        eye.PointToWorld(CarryingPlace) + m_palm->GetAttachTransform(held)->DirectionToWorld(m_heldMiddle);
    return ReachSearch{{eye.Position(), Host::Normalised(seen - eye.Position())}, SocketReach}.FindSocket(held);
}

void LongArm::NoteArrival(const std::optional<ReachAim>& aim, const std::optional<Host::Ray>& lastRay) {
    const auto thing = aim ? aim->interactable : nullptr;
    const bool isPressed = IsClicked() || IsGripped();
    m_isMeant = m_isMeant || isPressed;
    if (std::exchange(m_pointed, thing) == thing) {
        return;
    }
    const auto wasAlreadyThere = [&] {
        const auto found = ReachSearch{*lastRay, m_reach}.FindThing(*m_palm, m_layers);
        return found && found->interactable == thing;
    };
    const bool hasOpenedThere = thing && lastRay && wasAlreadyThere();
    m_frameOfArrival = hasOpenedThere ? -1 : Host::Clock::FrameCount();
    // A mere touch works only what stays in place, such as a panel for his hand.
    m_isMeant = isPressed || !hasOpenedThere || aim->reach.kind != ReachKind::Stay;
}

void LongArm::TellWhetherTooFar(const std::optional<ReachAim>& aim) {
    constexpr float FarthestThing = 12;  // metres
    constexpr float NearIt = 0.3f;       // metres
    constexpr float Kindness = 0.35f;    // metres; he may point at the sign beside the thing
    Hide(m_handFullSign);
    const auto& texts = Velin::VelinManager::TextMessage();
    const bool isForText = texts && texts->WaitingForInput();
    ShowSign(m_tooFarSign, (IsClicked() && !isForText) || IsGripped(), [&] {
        const Host::Ray ray = LaserRay();
        const std::optional<ReachAim> far =
            aim ? std::nullopt : ReachSearch{ray, FarthestThing, Kindness}.FindThing(*m_palm, Host::LayerMask{0});
        const float distance = far ? glm::distance(ray.origin, far->mark) : 0;
        // What the laser itself hits in front of the thing, or right beside it, takes the click.
        const auto isTaken = [&] {
            constexpr float Beside = 0.01f;  // metres
            return Laser().IsPointing() && (far->miss > Beside || Laser().CurrentLength() < distance - NearIt);
        };
        return distance > m_reach && !isTaken();
    });
}

void LongArm::TellWhetherHandIsFull(const Host::Ref<Host::Interactable>& held) {
    Hide(m_tooFarSign);
    ShowSign(m_handFullSign, IsClicked() && ReachOf(held).kind == ReachKind::Carry, [&] {
        using enum ReachKind;
        const std::optional<ReachAim> aim = ReachSearch{LaserRay(), m_reach}.FindThing(*m_palm, Host::LayerMask{0});
        return aim && aim->interactable != held && (aim->reach.kind == Push || aim->reach.kind == Stay);
    });
}

template <class IsTrue>
void LongArm::ShowSign(const Host::Ref<Host::SceneObject>& sign, bool isAsking, IsTrue isTrue) {
    constexpr float LongEnough = 2.5f;              // seconds
    constexpr glm::vec3 SignPlace{0, -0.1f, 0.5f};  // before all that he can point at, and below it
    if (!sign || !(sign->IsActiveSelf() || isAsking)) {
        return;
    }
    m_secondsOfSign = isAsking ? 0 : m_secondsOfSign + Host::Clock::UnscaledFrameTime();
    const bool isShown = m_secondsOfSign < LongEnough && isTrue();
    if (isShown) {
        sign->Place()->SetPose({Place()->PointToWorld(SignPlace), Place()->Rotation()});
    }
    sign->SetActive(isShown);
}

// ---- Each frame ----

void LongArm::Move() {
    if (!IsNeeded()) {
        return GiveBackHand();
    }
    TakeHand();
    KeepPalmInPlace();  // the tracker has turned with the head since the last frame
    const std::optional<Host::Ray> lastRay = std::exchange(m_lastRay, std::nullopt);
    if (IsPaused()) {
        SetIsLaserKept(false);
        return StartAfresh();
    }
    const auto held = m_palm->FirstSelected();
    const bool isHolding = held && !m_stroke;
    const bool hasPickup = Velin::EntityAddonPickup::IsAnyHeldBy(HandType::Right);
    SetIsLaserKept(isHolding || hasPickup);
    if (isHolding) {
        TellWhetherHandIsFull(held);
        return Hold(held);
    }
    m_held = nullptr;
    if (hasPickup) {
        StartAfresh();
        return PutPalmBeforePlayer(CarryingPlace);  // the pickup follows it there
    }
    if (m_stroke && !(m_button && m_button->IsActiveAndEnabled())) {
        Rest();
    }
    Laser().SetIsPointerKept(CanPointAtThings());
    const std::optional<ReachAim> aim = FindAim();
    m_lastRay = LaserRay();
    NoteArrival(aim, lastRay);
    TellWhetherTooFar(aim);
    NoteClick(aim);
    if (!m_stroke && !GoToClicked()) {
        Point(m_isMeant ? aim : std::nullopt);
    }
    if (m_button) {
        Push();
    }
}

void LongArm::TakeHand() {
    if (m_ownHand) {
        return;
    }
    const auto collider = m_palm->Self()->Get<Host::Collider>();
    const glm::vec3 laser = Laser().Place()->LocalPosition();
    m_ownHand = {m_palm->Place()->LocalPosition(), laser, collider ? collider->Radius() : 0};
    Laser().Place()->SetLocalPosition({0, 0, 0});
    Laser().SetBeamStart(BeamStart);
}

void LongArm::GiveBackHand() {
    if (const auto own = std::exchange(m_ownHand, std::nullopt)) {
        SetIsLaserKept(false);
        StartAfresh();
        Laser().Place()->SetLocalPosition(own->laser);
        Laser().SetBeamStart({0, 0, 0});
        m_palm->Place()->SetLocalPosition(own->palm);
        if (const auto collider = m_palm->Self()->Get<Host::Collider>()) {
            collider->SetRadius(own->radius);
        }
    }
}

void LongArm::StartAfresh() {
    m_clicks.clear();
    Laser().SetIsPointerKept(false);
    Hide(m_tooFarSign);
    Hide(m_handFullSign);
    Rest();
}

void LongArm::Rest() {
    m_button = nullptr;
    m_stroke.reset();
    m_isClickWaiting = false;
    m_held = nullptr;
    PutPalmBeforePlayer(RestingPlace);
    SetIsTouching(false);
    SetHandAlpha(1);
    Laser().SetReachedPoint({});
}

void LongArm::Point(const std::optional<ReachAim>& aim) {
    if (!aim) {
        return Rest();
    }
    SetIsTouching(true);
    SetHandAlpha(AlphaOfPointingHand());
    if (aim->reach.kind == ReachKind::Push) {
        // The zones of a touch button are one goal.
        GoTo(aim->interactable->Self()->GetAbove<IReachHint>().HostObject());
        m_button = aim->interactable;
        return;
    }
    m_button = nullptr;
    m_isClickWaiting = false;
    GoTo(aim->interactable ? aim->interactable.HostObject() : aim->collider.HostObject());
    PutPalm(aim->reach.kind == ReachKind::Turn ? OffAxis(aim->point, aim->reach) : aim->point, aim->collider->Place());
}

// ---- Buttons ----

void LongArm::NoteClick(const std::optional<ReachAim>& aim) {
    constexpr float Patience = 0.3f;  // seconds
    constexpr float SameAim = 0.5f;   // degrees
    if (!IsClicked() || (aim && aim->reach.kind != ReachKind::Push)) {
        return;
    }
    const Click click{aim ? aim->interactable : nullptr, LaserRay(), Patience};
    const auto isSame = [&](const Click& last) {
        return last.button == click.button &&
               (click.button || Host::Angle(last.laser.direction, click.laser.direction) <= SameAim);
    };
    if (!m_clicks.empty() && isSame(m_clicks.back())) {
        m_clicks.pop_back();
    }
    m_clicks.push_back(click);
}

bool LongArm::GoToClicked() {
    constexpr float LongestStep = 0.1f;  // seconds; in long frames, a click waits for three of them
    m_isClickWaiting = m_isClickWaiting && m_button && m_button->IsActiveAndEnabled();
    while (!m_isClickWaiting && !m_clicks.empty()) {
        Click& click = m_clicks.front();
        if (const auto button = FindButton(click)) {
            m_button = button;
            m_isClickWaiting = true;
        } else if ((click.patience -= std::min(Host::Clock::UnscaledFrameTime(), LongestStep)) > 0) {
            return false;
        }
        m_clicks.erase(m_clicks.begin());
    }
    if (m_isClickWaiting) {
        SetIsTouching(true);
        SetHandAlpha(AlphaOfPointingHand());
        GoTo(m_button->Self()->GetAbove<IReachHint>().HostObject());
    }
    return m_isClickWaiting;
}

// The keys of some devices are switched off while a finger is on their neighbour, and a frame or two longer.
Host::Ref<Host::Interactable> LongArm::FindButton(const Click& click) const {
    if (click.button && click.button->IsActiveAndEnabled()) {
        return click.button;
    }
    const auto aim = ReachSearch{click.laser, m_reach}.FindThing(*m_palm, m_layers);
    return aim && aim->reach.kind == ReachKind::Push ? aim->interactable : nullptr;
}

void LongArm::Push() {
    // A button has to feel the palm hover before it is pushed.
    if (m_isClickWaiting && !m_stroke && PhysicsSteps() > m_arrivedAt) {
        m_isClickWaiting = false;
        m_stroke = Stroke();
    }
    const Reach reach = ReachOf(m_button);
    if (m_stroke) {
        AdvanceStroke(HoverGap + reach.depth);
    }
    PutPalm(reach.centre + reach.axis * ((m_stroke ? m_stroke->travel : 0) - HoverGap), m_button->Place());
}

void LongArm::AdvanceStroke(float fullTravel) {
    using enum Stroke::Phase;
    auto& [phase, travel] = *m_stroke;
    if (phase == Down) {
        const bool isHeld = VRPlatformManager::Platform()->GetButton(HandType::Right, Buttons::TriggerAction);
        phase = isHeld || PhysicsSteps() < m_arrivedAt + StepsDown ? Down : Out;
        return;
    }
    const float end = phase == In ? fullTravel : 0;
    const float next = Host::MoveTowards(travel, end, StrokeSpeed * Host::Clock::FrameTime());
    // However long the frame, the fingertip does not skip the face, where it touches two zones at once.
    const auto [low, high] = std::minmax(travel, next);
    const bool skipsFace = low < HoverGap - FingertipRadius && high > HoverGap + FingertipRadius;
    travel = skipsFace ? HoverGap : next;
    if (travel != end) {
        return;
    }
    m_arrivedAt = PhysicsSteps();
    if (phase == In) {
        phase = Down;
    } else {
        m_stroke.reset();
    }
}

// ---- Holding ----

void LongArm::Hold(const Host::Ref<Host::Interactable>& held) {
    const Host::Ray laser = LaserRay();
    if (std::exchange(m_held, held) != held) {
        m_holdDistance = glm::distance(laser.origin, m_palm->Place()->Position());
        m_button = nullptr;
        m_isClickWaiting = false;
        m_clicks.clear();
        SetIsTouching(true);
        const Host::Transform& grip = *held->GetAttachTransform(m_palm);
        m_heldMiddle = grip.DirectionToLocal(MiddleOf(*held) - grip.Position());
    }
    SetHandAlpha(1);
    const Reach reach = ReachOf(held);
    if (reach.kind == ReachKind::Carry) {
        return Carry(held);
    }
    if (reach.kind == ReachKind::Turn) {
        Turn(reach);
    } else if (reach.kind != ReachKind::Rest) {
        PutPalm(laser.At(m_holdDistance));
    }
    Laser().SetReachedPoint(m_palm->Place()->Position());
}

void LongArm::Carry(const Host::Ref<Host::Interactable>& held) {
    const std::optional<ReachAim> socket = FindSocket(held);
    Laser().SetReachedPoint(socket ? std::optional(socket->mark) : std::nullopt);
    if (socket) {
        GoTo(socket->collider);
        PutPalm(socket->point, socket->collider->Place());
    } else {
        PutPalmBeforePlayer(CarryingPlace);
    }
}

void LongArm::Turn(const Reach& reach) {
    const glm::vec3 palm = m_palm->Place()->Position();
    const glm::vec3 from = Host::ProjectOnPlane(palm - reach.centre, reach.axis);
    const glm::vec3 hub = palm - from;
    const std::optional<glm::vec3> pointed = LaserRay().MeetPlane(hub, reach.axis);
    const float radius = pointed ? glm::distance(*pointed, hub) : 0;
    if (radius < NearAxis || radius > m_reach) {
        return PutPalm(palm);
    }
    const float degrees = std::clamp(Host::SignedAngle(from, *pointed - hub, reach.axis), -MostTurn, MostTurn);
    PutPalm(hub + Host::AxisRotation(degrees, reach.axis) * Host::Normalised(from) * radius);
}

// ---- The palm ----

void LongArm::GoTo(const Host::Ref<Host::Object>& goal) {
    if (std::exchange(m_goal, goal) != goal) {
        m_palm->NoteJump();
        m_arrivedAt = PhysicsSteps();
    }
}

void LongArm::PutPalm(const glm::vec3& position, const Host::Ref<Host::Transform>& frame) {
    m_anchor = {frame, frame ? frame->DirectionToLocal(position - frame->Position()) : position};
    m_palm->Place()->SetPosition(position);
}

void LongArm::PutPalmBeforePlayer(const glm::vec3& place) {
    GoTo(nullptr);
    m_anchor.reset();
    m_palm->Place()->SetLocalPosition(place);
}

void LongArm::KeepPalmInPlace() const {
    if (!m_anchor) {
        return;
    }
    const auto& [frame, offset] = *m_anchor;
    if (frame) {
        m_palm->Place()->SetPosition(frame->Position() + frame->DirectionToWorld(offset));
    } else if (!frame.Key()) {  // the offset from a frame that was destroyed says nothing
        m_palm->Place()->SetPosition(offset);
    }
}

// A collider of no size touches nothing. Its switch belongs to the pause system.
void LongArm::SetIsTouching(bool isTouching) const {
    const auto collider = m_palm->Self()->Get<Host::Collider>();
    if (const float radius = isTouching ? FingertipRadius : 0; collider && collider->Radius() != radius) {
        collider->SetRadius(radius);
    }
}

void LongArm::SetIsLaserKept(bool isKept) {
    if (std::exchange(m_isLaserKept, isKept) == isKept) {
        return;
    }
    const auto trackers = VRPlatformManager::Trackers();
    if (isKept) {
        trackers->ReserveLaserVisibleState(Platform::VRDefine::LaserVisibleState::AlwaysShow, this);
    } else if (trackers) {
        trackers->DisposeLaserVisibleState(this);
    }
}

}  // namespace Fennic::Solvane::Interaction
