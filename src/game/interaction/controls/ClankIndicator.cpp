/*
 * Makes a shaft chase the hand that holds its handle. In each frame the signed angle from handle
 * to hand about the shaft's axis is cut to the speed limit and added to the current angle, which
 * is kept within the two limits and written to the shaft and its additional parts. Without a
 * usable angle the crank falls silent and, after a wait, winds back to its default.
 */
#include "game/interaction/controls/ClankIndicator.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "game/interaction/controls/SignedAxis.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/frame/Clock.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::Interaction {
namespace {

using Velin::VelinManager;

glm::vec3 VectorOf(ClankIndicator::Axis axis) {
    // An axis without a direction becomes the zero vector, for which `DirectionAcross` finds
    // nothing, so the crank does not follow.
    return SignedAxis(axis).value_or(glm::vec3(0));
}

/// The direction of `way` in the plane across `axis`; none for a way that is too short or runs along the axis.
std::optional<glm::vec3> DirectionAcross(const glm::vec3& way, const glm::vec3& axis) {
    constexpr float Least = 0.001f;
    // The length is tested first, since a way of no length cannot be normalised. For a unit axis
    // the cross product's length is the sine of the angle between the two, so 0.001 is about 0.06
    // degrees.
    if (glm::length(way) <= Least || glm::length(glm::cross(Host::Normalised(way), axis)) <= Least) {
        return {};
    }
    return Host::Normalised(Host::ProjectOnPlane(way, axis));
}

void VibrateHandOf(const Host::Ref<Host::Interactor>& interactor) {
    using enum PlayerHands::HandType;
    constexpr Host::HapticImpulse Tick{.intensity = 0.03f, .duration = 0.01f};
    if (const auto side = PlayerHands::SideOf(interactor); side != None) {
        const auto& hub = Platform::VRPlatformManager::Instance();
        PlayerHands::Vibrate(side == Left ? hub->LeftHandGrabInteractor() : hub->RightHandGrabInteractor(), Tick);
    }
}

}  // namespace

bool ClankInteractable::IsSelectableBy(const Host::Ref<Host::Interactor>& interactor) const {
    // The sequence is asked for only once the manager is known to exist and to be initialised;
    // until then nothing blocks the handle.
    return SimpleInteractable::IsSelectableBy(interactor) &&
           !(VelinManager::IsExistAndInitialized() && VelinManager::Sequence()->IsNormalPlaying());
}

void ClankIndicator::OnFrame() {
    if (const std::optional<float> degrees = DegreesToHand()) {
        Follow(*degrees);
    } else {
        // This also runs while a hand holds the handle but has no direction about the axis, so the
        // wait can begin before the release.
        WindBack();
        StopSound();
    }
    // `ResetIndicator` changes only the number, so this has to run in each frame, held or not, for
    // a reset to show.
    ApplyRotation();
}

glm::vec3 ClankIndicator::WorldAxis() const {
    return Place()->Rotation() * VectorOf(m_axis);
}

Reach ClankIndicator::ReachOf(const Host::Interactable& /*interactable*/) const {
    return {ReachKind::Turn, Place()->Position(), WorldAxis()};
}

/// From the handle to the hand, about the axis. None without a hand, or while one of the two lies on the axis.
std::optional<float> ClankIndicator::DegreesToHand() const {
    if (!m_interactor) {
        return {};
    }
    const glm::vec3 axis = WorldAxis();
    const auto handle = DirectionAcross(m_handle->Place()->Position() - Place()->Position(), axis);
    const auto hand = DirectionAcross(m_interactor->Place()->Position() - Place()->Position(), axis);
    return handle && hand ? std::optional(Host::SignedAngle(*handle, *hand, axis)) : std::nullopt;
}

void ClankIndicator::Follow(float degreesToHand) {
    const float longestStep = m_rotateMaxSpeed * Host::Clock::FrameTime();
    // At 200 degrees per second a frame of 0.02 s allows 4 degrees, so a hand 30 degrees ahead is
    // caught up with over several frames.
    const float step = Host::Clamp(degreesToHand, -longestStep, longestStep);
    // `std::clamp` needs its bounds in order, and content may have swapped them.
    const auto [lowest, highest] = std::minmax(m_minRotate, m_maxRotate);
    m_currentRotate = std::clamp(m_currentRotate + step, lowest, highest);
    m_releasedTimer = 0;
    constexpr float SixtiethsPerSecond = 60;
    // The threshold grows with the frame as the step does: 2 degrees per sixtieth make 2.4 in a
    // frame of 0.02 s. The step is taken before the limits cut it.
    if (std::abs(step) <= m_rotateSoundMin * SixtiethsPerSecond * Host::Clock::FrameTime()) {
        StopSound();
    } else if (m_clankStartSE) {
        StartSound();
        VibrateHandOf(m_interactor);
    }
}

void ClankIndicator::WindBack() {
    const float seconds = Host::Clock::FrameTime();
    m_releasedTimer += seconds;
    if (m_releasedTimer > m_autoBackInterval) {
        // All turns are unwound, not just the rest of the last one: from 720 to 0 at 90 degrees
        // per second takes 8 seconds. At a speed of 0 the crank stays where it was left.
        m_currentRotate = Host::MoveTowards(m_currentRotate, m_defaultRotate, m_autoBackToDefaultSpeed * seconds);
    }
}

void ClankIndicator::StartSound() {
    // `Follow` calls this in each frame of a fast turn; the flag lets only the first call play.
    if (!std::exchange(m_clankSoundPlaying, true)) {
        m_clankStartSE->PlaySound();
    }
}

// Without an end sound nothing stops the start sound, so it is never started a second time.
void ClankIndicator::StopSound() {
    if (m_clankEndSE && std::exchange(m_clankSoundPlaying, false)) {
        m_clankEndSE->PlaySound();
    }
}

void ClankIndicator::ApplyRotation() const {
    // This replaces the whole local rotation, so any other turn of the shaft has to come from its
    // parent.
    Place()->SetLocalRotation(Host::AxisRotation(m_currentRotate, VectorOf(m_axis)));
    for (const AdditionalHandle& part : m_additionalHandles) {
        if (part.Target) {
            part.Target->Place()->SetLocalRotation(
                Host::AxisRotation(m_currentRotate * part.Rate, VectorOf(part.Axis)));
        }
    }
}

}  // namespace Fennic::Solvane::Interaction
