/*
 * Moves and animates three kinds of scene animals through helpers that do nothing when the
 * animator is missing. In each frame the jellyfish turns a little towards a target heading and
 * swims along its up axis, while casts in some of the frames choose a new target. The gull passes
 * a sine of the clock to its animator, and the crab switches a parameter when it is picked up or
 * let go.
 */
#include "effects/boids/Creatures.h"

#include "engine/characters/graph/AnimatorPause.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Math.h"
#include "host/base/Random.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"
#include "host/physics/Queries.h"

namespace Fennic::Solvane::Boids {
namespace {

using AnimatorRef = Host::Ref<Host::StateAnimator>;

constexpr std::string_view SwimState = "Take 001";
constexpr std::string_view FlyState = "idle";

/// Lets the animator stand still whenever the game is paused.
void HoldInPause(Host::Component& creature, const AnimatorRef& animator) {
    if (animator) {
        Velin::AnimatorPause::Hold(animator).AddTo(&creature);
    }
}

/// Starts a looping state somewhere in its cycle, so that no two creatures move in step.
void PlayFromAnywhere(const AnimatorRef& animator, std::string_view state) {
    if (animator) {
        animator->Play(state, 0, static_cast<float>(Host::Random::Int(0, 1000)) / 1000);
    }
}

void SetParameter(const AnimatorRef& animator, std::string_view name, auto value) {
    if (animator) {
        animator->Set(name, value);
    }
}

}  // namespace

// ---- The jellyfish ----

void JellyFish::OnSelectEnter() {
    SetEnabled(false);
    SetParameter(Animator, "Speed", FleezeSelect ? 0.1f : 3.0f);
}

void JellyFish::OnSelectExit() {
    SetEnabled(true);
    SetParameter(Animator, "Speed", 1.0f);
}

void JellyFish::OnEnabled() {
    PlayFromAnywhere(Animator, SwimState);
}

void JellyFish::OnStarted() {
    m_randomTime = Host::Random::Float(0, 10);
    // A random start spreads the casts of several jellyfish over different frames.
    m_frameCount = Host::Random::Int(0, 32);
    m_targetForward = Place()->Up();
    m_defaultPosition = Place()->Position();
    HoldInPause(*this, Animator);
    PlayFromAnywhere(Animator, SwimState);
}

void JellyFish::OnFrame() {
    constexpr std::int64_t LooksUntilHome = 1000;
    ++m_frameCount;
    // Only the fraction of the animator's time counts: 3.25 reads the curve at 0.25.
    const float pulse = SpeedCurve.Evaluate(Animator ? glm::fract(Animator->Current().time) : 0);
    TurnToTarget();
    Place()->Translate(Place()->Up() * Speed * m_playTime.FrameTime() * pulse, Host::Space::World);
    // The test for 0 must come first, since a remainder by 0 is undefined.
    if (RaycastInterval == 0 || m_frameCount % RaycastInterval != 0) {
        return;
    }
    LookAround();
    // At an interval of 30 this holds in every 30000th frame. It follows the look, so that the way
    // home replaces the heading chosen there.
    if (m_frameCount % (RaycastInterval * LooksUntilHome) == 0) {
        m_targetForward = Host::Normalised(m_defaultPosition - Place()->Position());
    }
}

void JellyFish::TurnToTarget() {
    constexpr float EasingAngle = 30;
    const glm::vec3 up = Place()->Up();
    const float agreement = glm::dot(up, m_targetForward);
    // Nearly opposite directions have a cross product close to zero, so beyond about 162 degrees a
    // fixed axis takes its place.
    const glm::vec3 axis = agreement > -0.95f ? Host::Normalised(glm::cross(up, m_targetForward)) : Host::Axis::Forward;
    if (agreement >= 0.999f || axis == glm::vec3(0)) {
        return;
    }
    const float angle = Host::SignedAngle(up, m_targetForward, axis);
    // The turn slows down near the target: at 15 degrees the rate is 0.105, which makes 6.3
    // degrees per second of a `SteeringPower` of 60. The clamp below keeps it from turning too
    // far.
    const float rate = std::abs(angle) < EasingAngle ? Host::Lerp(0.01f, 0.2f, std::abs(angle) / EasingAngle) : 1;
    const float limit = SteeringPower * m_playTime.FrameTime() * rate;
    Place()->SetRotation(Host::AxisRotation(Host::Clamp(angle, -limit, limit), axis) * Place()->Rotation());
}

void JellyFish::LookAround() {
    constexpr float Clearance = 0.3f;
    const glm::vec3 position = Place()->Position();
    const auto ground = Host::Physics::Cast({position, -Host::Axis::Up}, MaxHeight, {.layers = TargetLayer});
    if (!ground) {
        m_targetForward.y = -std::abs(m_targetForward.y);
        return;
    }
    // With nothing ahead this is the present up axis, which ends a turn that is still under way.
    m_targetForward = WayPastObstacles();
    if (position.y + m_targetForward.y * RayLength < ground->point.y + Clearance) {
        m_targetForward = Host::Axis::Up;
        return;
    }
    // Only one frame's time is taken off per look: at 60 frames per second and an interval of 30,
    // ten seconds last 600 looks, or five minutes.
    m_randomTime -= m_playTime.FrameTime();
    if (m_randomTime < 0) {
        m_randomTime = 10;
        m_targetForward = Host::Random::Direction();
    }
}

/// Follows its heading through up to three bounces, each looking half as far as the one before.
glm::vec3 JellyFish::WayPastObstacles() const {
    Host::Ray ray{Place()->Position(), Place()->Up()};
    for (const float share : {1.0f, 0.5f, 0.25f}) {
        const auto hit = Host::Physics::Cast(ray, RayLength * share, {.layers = TargetLayer});
        if (!hit) {
            break;
        }
        // Halfway between the reflection and the normal, it leaves the wall more steeply: a hit at
        // 45 degrees leaves at 22.5 degrees from the normal.
        ray.direction = Host::Normalised(glm::mix(glm::reflect(ray.direction, hit->normal), hit->normal, 0.5f));
        // Stays a little short of the hit, so that the next cast starts in front of the surface.
        ray.origin = glm::mix(ray.origin, hit->point, 0.95f);
    }
    return ray.direction;
}

// ---- The gull ----

float Kamome::CalcMotionSpeed() const {
    const double phase = BaseOffset + (Period == 0 ? 0 : Host::Clock::Time() / Period);
    return MotionSpeed + static_cast<float>(std::sin(phase)) * Amplitude;
}

void Kamome::OnEnabled() {
    PlayFromAnywhere(Animator, FlyState);
}

void Kamome::OnStarted() {
    HoldInPause(*this, Animator);
    PlayFromAnywhere(Animator, FlyState);
    // Replaces any authored offset. A period of 10 draws up to 10 radians, more than a full swing
    // of about 6.28.
    BaseOffset = Host::Random::Float(0, 1) * Period;
}

void Kamome::OnFrame() {
    SetParameter(Animator, "MotionSpeed", CalcMotionSpeed());
}

// ---- The crab ----

void Kani::OnStarted() {
    HoldInPause(*this, Animator);
}

void Kani::OnSelectEnter() {
    SetParameter(Animator, "Grab", true);
}

void Kani::OnSelectExit() {
    SetParameter(Animator, "Grab", false);
}

}  // namespace Fennic::Solvane::Boids
