#include "host/navigation/PathWalker.h"

#include "host/base/Log.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/navigation/GroundPath.h"
#include "host/navigation/NavigationWorld.h"
#include "host/navigation/WalkableGround.h"
#include "host/objects/Transform.h"

namespace Host {
namespace {

/// The highest speed from which a walker can still come to rest on the way that is left to it.
float BrakingSpeed(float way, float acceleration, float seconds) {
    // It aims a little further than it has to. If it came to rest at exactly the stopping distance, rounding could
    // leave it just outside: too near to walk on, and too far to have arrived.
    constexpr float Further = 0.001f;
    way = std::max(way + Further, 0.0f);
    const float speedOfAStep = acceleration * seconds / 2;
    return std::min(std::sqrt(2 * acceleration * way + speedOfAStep * speedOfAStep) - speedOfAStep, way / seconds);
}

}  // namespace

PathWalker::PathWalker() = default;

PathWalker::~PathWalker() = default;

void PathWalker::OnEnabled() {
    NavigationWorld::Running().Add(*this);
}

void PathWalker::OnDisabled() {
    NavigationWorld::Running().Remove(*this);
    ResetPath();
    m_path.reset();
    m_knownGrounds = 0;
}

// ---- Its way ----

/// Sits down on the ground at a place, and finds its way from there if it has somewhere to go.
void PathWalker::Seat(const glm::vec3& position) {
    const glm::vec3 reach(1, 2, 1);
    NavigationWorld& navigation = NavigationWorld::Running();
    const auto spot = navigation.Nearest(position, reach, m_areaMask);
    if (spot && m_path) {
        m_path->Restart(*spot->mesh, spot->spot, m_areaMask);
    } else {
        m_path = spot ? std::make_unique<GroundPath>(*spot->mesh, spot->spot, m_areaMask) : nullptr;
    }
    m_ground = spot ? spot->ground : nullptr;
    m_mayBeMisplaced = m_mayBeMisplaced && !spot;
    const GroundVersion version = navigation.Update();
    m_knownGrounds = version.grounds;
    m_knownHoles = version.holes;
    m_searchTime = Clock::Time();
    m_knownPosition = Place()->Position();
    m_isInvalid = m_destination && !(m_path && m_path->LeadTo(*m_destination));
}

/// Takes notice of changes of the ground, and of others who have moved its object. Turning it changes nothing.
void PathWalker::Refresh() {
    const GroundVersion version = NavigationWorld::Running().Update();
    if (version.grounds != m_knownGrounds || m_knownPosition != Place()->Position() ||
        (version.holes != m_knownHoles && IsPathOutdated())) {
        Seat(Place()->Position());
    }
}

/// Whether to search again after holes were cut or closed. A path that none of them touches is still good, though a
/// shorter one may have opened: it looks for that now and then.
bool PathWalker::IsPathOutdated() const {
    constexpr double Patience = 0.5;  // in seconds
    return !m_path || m_isInvalid || m_path->IsBlocked() || !m_path->IsIntact() ||
           (HasPath() && Clock::Time() > m_searchTime + Patience);
}

void PathWalker::SetDestination(const glm::vec3& destination) {
    if (!IsActiveAndEnabled()) {
        return;
    }
    Refresh();
    m_destination = destination;
    m_isInvalid = !m_path || !m_path->LeadTo(destination);
    if (!m_path && std::exchange(m_mayBeMisplaced, false)) {
        Log::Warning("It is sent somewhere, but stands on no collider below a WalkableGround.", this);
    }
}

void PathWalker::ResetPath() {
    m_destination.reset();
    m_isInvalid = false;
    m_velocity = m_desiredVelocity = glm::vec3(0);
    if (m_path) {
        m_path->Clear();
    }
}

void PathWalker::SetAreaMask(std::uint32_t mask) {
    if (mask != m_areaMask) {
        m_areaMask = mask;
        m_knownGrounds = 0;
    }
}

bool PathWalker::HasPath() const {
    return m_path && !m_path->IsEmpty();
}

glm::vec3 PathWalker::PathEnd() const {
    return HasPath() ? OnSurface(m_path->End()) : NextPosition();
}

glm::vec3 PathWalker::SteeringTarget() const {
    return HasPath() ? OnSurface(m_path->NextCorner()) : NextPosition();
}

float PathWalker::RemainingDistance() const {
    if (m_isInvalid) {
        return std::numeric_limits<float>::infinity();
    }
    return HasPath() ? m_path->Length() : 0;
}

// ---- Its movement ----

bool PathWalker::Warp(const glm::vec3& position) {
    ResetPath();
    Seat(position);
    if (m_path) {
        Place()->SetPosition(NextPosition());
        m_knownPosition = Place()->Position();
    }
    return IsOnGround();
}

glm::vec3 PathWalker::OnSurface(const glm::vec3& point) const {
    return m_ground ? NavigationWorld::OnSurface(point, *m_ground) : point;
}

glm::vec3 PathWalker::NextPosition() const {
    return m_path ? OnSurface(m_path->Position()) : Place()->Position();
}

void PathWalker::SetNextPosition(const glm::vec3& position) {
    constexpr float Noticeable = 0.001f;
    if (IsActiveAndEnabled() && glm::distance(position, NextPosition()) > Noticeable) {
        Seat(position);
    }
}

void PathWalker::Walk(float seconds) {
    Refresh();
    if (seconds <= 0) {
        return;
    }
    if (!HasPath()) {
        m_velocity = m_desiredVelocity = glm::vec3(0);
        m_aside = 0;
        return;
    }
    const glm::vec3 ahead = Normalised(m_path->NextCorner() - m_path->Position());
    const float brakingSpeed = BrakingSpeed(RemainingDistance() - m_stoppingDistance, m_acceleration, seconds);
    m_desiredVelocity = ahead * std::min(m_speed, brakingSpeed);
    const float wantedSpeed = m_isStopped ? 0 : glm::length(m_desiredVelocity);
    const float speed = MoveTowards(glm::length(m_velocity), wantedSpeed, m_acceleration * seconds);

    constexpr float Swerve = 2;  // how fast `m_aside` may change, per second
    m_aside = MoveTowards(m_aside, NavigationWorld::Running().StepAside(*this, ahead), Swerve * seconds);
    const glm::vec3 aside = Normalised(glm::cross(Axis::Up, ahead)) * m_aside;
    const float speedAhead = speed / std::hypot(1.0f, m_aside);
    m_velocity = (ahead + aside) * speedAhead;
    if (speed > 0) {
        m_path->Advance(speedAhead * seconds, aside * speedAhead * seconds);
        Place()->SetPosition(NextPosition());
        if (m_turnsItself) {
            const glm::quat wanted = LookRotation((ahead + aside) * glm::vec3(1, 0, 1));
            Place()->SetRotation(RotateTowards(Place()->Rotation(), wanted, m_turnSpeed * seconds));
        }
    }
    m_knownPosition = Place()->Position();
}

}  // namespace Host
