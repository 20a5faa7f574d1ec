// The case's life, and its work in each frame: the sockets, the gauge, and what follows the hands.
#include "game/minigames/steps/AttacheCase100100.h"

#include "engine/entities/addons/EntityPropAnimationAddon.h"
#include "engine/player/interaction/EventArgsInteract.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/interaction/object/InteractableObject.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/Destruction.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/particles/Particles.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/HandTracker.h"
#include "sound/placed/FNSSource.h"

#include <fmt/ranges.h>

namespace Fennic::Solvane::StateSequence {
namespace {

using Platform::VRPlatformManager;

constexpr float SocketDelay = 0.2f;  // seconds before a socket comes or goes
constexpr float DrainRate = 5;       // how many times as fast the gauge falls as it rises
constexpr float WindowPace = 0.2f;   // the share of its way that a window goes in a sixtieth of a second

/// Returns the names of the required references that are not set, joined by commas.
std::string MissingIn(CaseReferences& references) {
    std::vector<std::string_view> missing;
    // Walks the record's fields by reflection, so a field added later is required unless it is
    // exempted here. Each field is treated as a reference, so the record can't hold fields of
    // another kind.
    Host::TypeOf<CaseReferences>().ForEachField(&references, [&](const Host::Field& field, void* record) {
        const auto& type = field.type->As<Host::ReferenceType>();
        // Every sound source is optional by its type, the other exceptions by their name. Renaming
        // one of those fields without changing its string here would make it required.
        const bool isOptional = type.Target() == typeid(FNSound::FNSSource) || field.name == "ActivationGauge" ||
                                field.name == "LeftSocket" || field.name == "RightSocket";
        if (!isOptional && !type.Reference(field.address(record)).HostObject()) {
            missing.push_back(field.name);
        }
    });
    return fmt::format("{}", fmt::join(missing, ", "));
}

Host::Pose Beside(const Host::Transform& origin, const glm::vec3& position, const glm::vec3& degrees) {
    // The offset follows the origin's rotation but not its scale. For an unrotated origin at (1,
    // 0, 0), an offset of (0, 0, 0.1) gives (1, 0, 0.1).
    return {origin.Position() + origin.Rotation() * position, origin.Rotation() * Host::EulerRotation(degrees)};
}

/// The socket hangs below the hand that brings the bracelet, so that the bracelet still counts as held by that hand
/// while it sits there.
void PlaceSocket(const Host::Ref<Host::SocketInteractor>& socket, const Host::Pose& onWrist,
                 Host::Transform& otherHand) {
    if (!socket) {
        return;
    }
    // This runs in every late frame, so the parent is set only when it differs.
    if (socket->Place()->Parent() != &otherHand) {
        socket->Place()->SetParent(&otherHand);
    }
    // The pose is that of the wrist which will wear the bracelet. It must be set anew each frame,
    // because the parent is the other hand and would carry the socket away with it.
    socket->Place()->SetPose(onWrist);
}

}  // namespace

// ---- Life ----

void AttacheCase100100::OnCreated() {
    m_missingReferences = MissingIn(m_references);
    // The component is disabled before the exception leaves this method. The steps below use
    // required references without checking them, so they must come after the throw.
    SetEnabled(IsEnabled() && m_missingReferences.empty());
    ThrowIfIncomplete();

    Initialize();
    HangOnJoints();
    m_actiovationGaugeMaterial = m_references.ActivationGaugeRenderer->OwnMaterial();
}

/// Not at creation, because particles may begin to play when they are enabled, which comes after that.
void AttacheCase100100::OnStarted() {
    m_references.InfoParticle_L->Stop();
    m_references.InfoParticle_R->Stop();
}

// Relies on the names gathered at creation and does not look at the references again.
void AttacheCase100100::ThrowIfIncomplete() const {
    if (!m_missingReferences.empty()) {
        throw Host::InvalidOperationException(
            fmt::format("The case {} lacks these references: {}.", ObjectName(), m_missingReferences));
    }
}

void AttacheCase100100::HangOnJoints() const {
    const References& parts = m_references;
    // Expands to one step per argument and skips those that are not set, as the optional sounds
    // may be. The joint itself is used unchecked, since it is a required reference.
    const auto hang = [](const ObjectRef& joint, const auto&... things) {
        ((things ? things->Place()->SetParent(joint->Place()) : void()), ...);
    };
    hang(parts.CenterJoint, parts.Barrier, parts.Rur_Pin_memoryDive, parts.Rur_Pin_after, parts.Rur_Pin_inventory);
    hang(parts.LeftJoint, parts.LeftUdewa, parts.TutPanelOpenSE_L, parts.TutPanelCloseSE_L, parts.TutPanelOpenSE_R,
         parts.TutPanelCloseSE_R);
    hang(parts.RightJoint, parts.RightUdewa);
    hang(parts.CoverJoint, parts.CautionPanel, parts.EnableUdewaPanel, parts.MemoryDiveTutorialPanel,
         parts.MemoryDivePermissionCautionPanel, parts.InventoryTutorialPanel, parts.LockPanel);
}

void AttacheCase100100::OnDestroyed() {
    // The switch is static and not part of this case, so a case destroyed in the middle of an
    // opening would otherwise leave the effects off.
    AllowIndications(true);
    for (const auto& socket : {m_references.LeftSocket, m_references.RightSocket}) {
        if (socket) {  // it hangs on a hand, which outlives the scene
            Host::Destroy(socket->Self());
        }
    }
}

// ---- What the player does ----

void AttacheCase100100::LockOpen(const Host::HoverEnterArgs& args) {
    // A further touch overwrites the hand, so the latest one counts.
    m_unlockHandType = Interaction::PlayerHands::SideOf(args.interactor);
    m_unlock = true;
}

void AttacheCase100100::PushConfirm(const Velin::EventArgsInteract& eventArgs) {
    // An event for both hands causes no vibration. `None` passes this test, but then matches
    // neither hand in `Vibrate`.
    if (eventArgs.HandType() != HandType::Both) {
        Vibrate(eventArgs.HandType(), {.intensity = 0.2f, .duration = 0.1f});
    }
}

void AttacheCase100100::Vibrate(HandType hands, const Host::HapticImpulse& impulse) {
    const auto& hub = VRPlatformManager::Instance();
    // Two separate tests instead of an else, so that `Both` reaches each hand. Without a platform
    // manager nothing happens.
    if (hub && (hands == HandType::Left || hands == HandType::Both)) {
        Interaction::PlayerHands::Vibrate(hub->LeftHandGrabInteractor(), impulse);
    }
    if (hub && (hands == HandType::Right || hands == HandType::Both)) {
        Interaction::PlayerHands::Vibrate(hub->RightHandGrabInteractor(), impulse);
    }
}

// ---- Each frame ----

void AttacheCase100100::OnFrame() {
    // Both steps dereference the platform manager without a check of their own, so this test must
    // stay in front of them.
    if (VRPlatformManager::HasInstance()) {
        UpdateFittings();
        UpdateGauge();
    }
}

void AttacheCase100100::UpdateFittings() {
    const References& parts = m_references;
    const auto holder = [](const Host::Ref<Host::Interactable>& thing) {
        return VRPlatformManager::Instance()->CheckInteractorHandType(thing);
    };
    // A bracelet counts as held only in the opposite hand, the one that can put it on. While it is
    // not equipable it counts as released, so its socket goes after the usual delay unless the
    // bracelet sits in it.
    m_left.Update(m_left.isEquipable && holder(parts.LeftUdewa) == HandType::Right, parts.LeftUdewa, parts.LeftSocket);
    m_right.Update(m_right.isEquipable && holder(parts.RightUdewa) == HandType::Left, parts.RightUdewa,
                   parts.RightSocket);

    // Either hand will do for the pin. Without a socket, `Update` only keeps the times. The lines
    // below then switch the centre socket off at once, without the delay and even if the pin is in
    // it.
    m_pin.Update(holder(parts.Rur_Pin_after) != HandType::None, parts.Rur_Pin_after,
                 m_pin.isEquipable ? parts.CenterSocket : nullptr);
    if (!m_pin.isEquipable) {
        parts.CenterSocket->Self()->SetActive(false);
    }
    // Once true, this stays true when the pin is taken out again. The pin is polled here, whereas
    // the bracelets are reported through `OnSocketLeftUdewa` and `OnSocketRightUdewa`.
    m_pin.isSet |= parts.CenterSocket->IsSelecting(parts.Rur_Pin_after);
}

void AttacheCase100100::Fitting::Update(bool isHeld, const Thing& thing,
                                        const Host::Ref<Host::SocketInteractor>& socket) {
    // One of the two times is always 0, so each grab or release starts its wait afresh. A grab of
    // 0.15 seconds, for example, is too short to bring the socket up.
    holdTime = isHeld ? holdTime + Host::Clock::FrameTime() : 0;
    releaseTime = isHeld ? 0 : releaseTime + Host::Clock::FrameTime();
    if (socket && holdTime > SocketDelay) {
        socket->Self()->SetActive(true);
    } else if (socket && releaseTime > SocketDelay && !socket->IsSelecting(thing)) {
        socket->Self()->SetActive(false);
    }
}

void AttacheCase100100::UpdateGauge() {
    const VRPlatformManager& hub = *VRPlatformManager::Instance();
    // Both panels must be hovered at the same time, by whichever hands. This call comes first
    // because it sets `m_playingGaugeSE`, which decides below whether the gauge rises or falls.
    SetCharging(!m_lockActivateGauge && hub.CheckInteractorHoverHandType(m_references.LeftPanel) != HandType::None &&
                hub.CheckInteractorHoverHandType(m_references.RightPanel) != HandType::None);
    if (m_playingGaugeSE) {
        m_activateGauge = std::min(m_activateGauge + m_playTime.FrameTime(), m_params.ActivationTime);
        // The impulse is renewed in each frame of charging. At 60 frames a second its 0.03 seconds
        // outlast the frame of about 0.017, which leaves no gap.
        Vibrate(HandType::Both, {.intensity = 0.1f, .duration = 0.03f});
    } else if (!m_lockActivateGauge) {
        // A gauge filled for 2 seconds is empty again after 0.4. A locked gauge takes neither
        // branch and keeps its value.
        m_activateGauge = std::max(m_activateGauge - DrainRate * m_playTime.FrameTime(), 0.0f);
    }
    if (m_references.ActivationGauge && m_actiovationGaugeMaterial) {
        static const int fillAmount = Host::PropertyId("_FillAmount");
        // A time of 0 or less would make the division meaningless, so the gauge is then shown as
        // full. Otherwise 1.5 of 3 seconds gives 0.5. The easing changes only what is shown, not
        // the gauge's own value.
        const float fill = m_params.ActivationTime > 0 ? m_activateGauge / m_params.ActivationTime : 1;
        m_actiovationGaugeMaterial->SetFloat(fillAmount, Host::EaseValue(m_params.EaseType, fill));
    }
}

void AttacheCase100100::SetCharging(bool isCharging) {
    // Stores the new state and compares the old one with it. As this is called in every frame, the
    // sound and particles would otherwise be started over and over.
    if (std::exchange(m_playingGaugeSE, isCharging) == isCharging) {
        return;
    }
    for (const auto& particles : {m_references.InfoParticle_L, m_references.InfoParticle_R}) {
        isCharging ? particles->Play() : particles->Stop();
    }
    // Locking the gauge while it charges also counts as an end, and so plays the stopping sound.
    PlayIfSet(isCharging ? m_references.ActivationStartSE : m_references.ActivationStartStopSE);
}

// ---- What follows the hands ----

void AttacheCase100100::OnLateFrame() {
    const auto& hub = VRPlatformManager::Instance();
    if (!hub) {
        return;
    }
    Host::Transform& left = *hub->LeftHandObject()->Place();
    Host::Transform& right = *hub->RightHandObject()->Place();
    const References& parts = m_references;
    const Params& at = m_params;

    PlaceSocket(parts.LeftSocket, Beside(left, at.LeftUdewaSocketPositionOffset, at.LeftUdewaSocketRotationOffset),
                right);
    PlaceSocket(parts.RightSocket, Beside(right, at.RightUdewaSocketPositionOffset, at.RightUdewaSocketRotationOffset),
                left);

    // Each window gets two candidate places, one beside a hand and one relative to the case, and
    // `FloatWindow` picks between them.
    FloatWindow(parts.TUT_PutLeftUdewa, Beside(left, at.LeftTutorialPositionOffset, at.LeftTutorialRotationOffset),
                at.LeftFloatTutorialDefaultPosition, at.LeftFloatTutorialDefaultRotation);
    FloatWindow(parts.TUT_PutRightUdewa, Beside(right, at.RightTutorialPositionOffset, at.RightTutorialRotationOffset),
                at.RightFloatTutorialDefaultPosition, at.RightFloatTutorialDefaultRotation);
    FloatWindow(parts.TUT_InfoTag, Beside(right, at.RightTagPositionOffset, at.RightTagRotationOffset),
                at.RightFloatTagTutorialDefaultPosition, at.RightFloatTagTutorialDefaultRotation);

    // Unlike the windows, the seal effects are put straight at their place by the hand, without
    // any smoothing.
    parts.SealEffect_L->Place()->SetPose(
        Beside(left, at.LeftSealEffectPositionOffset, at.LeftSealEffectRotationOffset));
    parts.SealEffect_R->Place()->SetPose(
        Beside(right, at.RightSealEffectPositionOffset, at.RightSealEffectRotationOffset));
}

void AttacheCase100100::FloatWindow(const Window& window, const Host::Pose& byHand, const glm::vec3& homePosition,
                                    const glm::vec3& homeRotation) const {
    const Host::Pose home = Beside(*Place(), homePosition, homeRotation);
    // The distance is measured from the place by the hand to the home place, not from the window.
    // With a limit of 0.5, a window goes home when the hand's place is 0.6 away and to the hand
    // when it is 0.4 away.
    const Host::Pose& goal = glm::distance(home.position, byHand.position) > m_params.ToDefaultDistance ? home : byHand;
    // The window covers a share of the remaining way, so it slows down as it nears its goal. With
    // a goal at rest, about 0.8 to the power of 10, or 11 percent, of the way is left after ten
    // sixtieths of a second.
    const float share = Host::Clock::FrameShare(WindowPace);
    Host::Transform& place = *window->Place();
    place.SetPose(
        {Host::Lerp(place.Position(), goal.position, share), Host::Slerp(place.Rotation(), goal.rotation, share)});
}

}  // namespace Fennic::Solvane::StateSequence
