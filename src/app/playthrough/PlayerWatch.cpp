/*
 * Measures after each frame how long a nuisance has gone on, and throws once it exceeds its limit.
 * Check samples the game's state and passes each condition to a counter, which grows by the
 * unscaled frame time and returns to 0 in the first frame without it. It has to run once per
 * frame, because the step of the feet is the difference from the position kept by the previous
 * call.
 */
#include "app/playthrough/PlayerWatch.h"

#include "app/playthrough/SimulatedPlayer.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/locomotion/CharacterMovement.h"
#include "engine/rendering/VignetteContainer.h"
#include "foundation/math/Flat.h"
#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/Layers.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"

#include <fmt/format.h>

namespace Fennic::Solvane {
namespace {

using Velin::VelinManager;

/// Whether a fade covers the whole picture. Unlike the picture itself, this is also known in a run without a window.
/// The loading sign is drawn without fades.
bool IsFadedOut() {
    return !SimulatedPlayer::SeesLoadingSign() && VelinManager::Screen()->IsCovered();
}

bool IsShown(const std::shared_ptr<Host::Vignette>& vignette, const Host::Ref<Host::ScreenVolume>& volume) {
    constexpr float Faintest = 0.05f;
    return vignette && vignette->intensity.value > Faintest && volume->IsActiveAndEnabled() && volume->Weight() > 0;
}

bool IsNarrowed() {
    const auto& vignettes = VelinManager::VignetteContainer();
    return vignettes && (IsShown(vignettes->LocomotionVignette(), vignettes->LocomotionVignetteVolume()) ||
                         IsShown(vignettes->InGameVignette(), vignettes->InGameVignetteVolume()));
}

/// Returns the place with what is wrong there: "(1.0, 0.0, 2.5), inside Table".
std::string DescribeFoothold(const glm::vec3& feet) {
    // The sphere reaches from 0.3 to 0.9 m above his feet, so the floor he stands on does not
    // count as something he is inside.
    constexpr float Waist = 0.6f;  // metres above his feet
    constexpr float Width = 0.3f;
    const Host::Physics::Filter solids{Host::Layers::Mask({"Default", "Environment"}), Host::Physics::Triggers::Ignore};
    const glm::vec3 waist = feet + Host::Axis::Up * Waist;
    std::array<Host::Ref<Host::Collider>, 1> around;
    const bool isInside = Host::Physics::OverlapSphere(waist, Width, around, solids) > 0;
    const bool hasFloor = Host::Physics::Cast({waist, -Host::Axis::Up}, 100, solids).has_value();
    return fmt::format("({:.1f}, {:.1f}, {:.1f}){}", feet.x, feet.y, feet.z,
                       isInside   ? ", inside " + around[0]->ObjectName()
                       : hasFloor ? ""
                                  : ", where nothing solid is below");
}

bool IsStanding() {
    const auto& player = VelinManager::Objects()->Player();
    // Without a player, nobody can fall, so that counts as standing.
    return !player || player->CharaMove()->IsGrounded();
}

}  // namespace

void PlayerWatch::Check() {
    constexpr float Moves = 0.001f;  // metres in a frame
    const bool isReady = VelinManager::IsExistAndInitialized();
    const glm::vec3 step = StepOfFeet();
    const bool isStill = glm::length(Flat(step)) < Moves;
    // SeesOneColour stands first so that it runs in each frame, as it also advances the timer
    // between looks. The fade is asked for only once the engine is ready.
    Note(m_oneColour, SeesOneColour() || (isReady && IsFadedOut()), 4, "sees a single colour");
    Note(m_narrowed, isReady && isStill && IsNarrowed(), 10, "stands still and sees dark edges");
    Note(m_loading, SimulatedPlayer::SeesLoadingSign(), 120, "sees the loading sign");
    NoteFall(step);
}

void PlayerWatch::NoteFall(const glm::vec3& step) {
    constexpr float Sinks = 0.001f;  // metres in a frame
    const bool isFalling = step.y < -Sinks && !IsStanding();
    // Needs the old m_falling, so it comes before the sum. The edge follows his feet until a fall
    // begins, then stays at the place after the first falling frame, since StepOfFeet has already
    // updated m_feet.
    m_edge = isFalling && m_falling > 0 ? m_edge : m_feet;
    m_falling = isFalling ? m_falling + Host::Clock::UnscaledFrameTime() : 0;
    // With frames of 0.25 s, the fourth falling frame makes exactly 1 and passes; the fifth
    // throws.
    if (m_falling > 1) {
        throw Host::TimeoutException(fmt::format("He falls from {}.", DescribeFoothold(m_edge)));
    }
}

void PlayerWatch::Note(double& seconds, bool isSo, double longest, const char* what) {
    seconds = isSo ? seconds + Host::Clock::UnscaledFrameTime() : 0;
    if (seconds > longest) {
        throw Host::TimeoutException(fmt::format("He {} for {:.0f} s.", what, seconds));
    }
}

// Fetching the picture takes a while, so he does not do it in every frame.
bool PlayerWatch::SeesOneColour() {
    constexpr double Interval = 0.2;  // seconds
    m_sinceLook += Host::Clock::UnscaledFrameTime();
    // Between looks the last answer stands, and goes on feeding the counter in Check. With frames
    // of 0.125 s, he looks in every second one.
    if (m_sinceLook >= Interval) {
        m_sinceLook = 0;
        m_hasSeenOneColour = m_game.ShowsOneColour();
    }
    return m_hasSeenOneColour;
}

glm::vec3 PlayerWatch::StepOfFeet() {
    const auto& player = VelinManager::IsExistAndInitialized() ? VelinManager::Objects()->Player() : nullptr;
    // While there is no player, the old position is kept, so the step is zero.
    const glm::vec3 feet = player ? player->Place()->Position() : m_feet;
    return feet - std::exchange(m_feet, feet);
}

}  // namespace Fennic::Solvane
