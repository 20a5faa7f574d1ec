/*
 * Moves the parts of an icon frame by frame, with three components that don't call each other.
 * PopupIconMover eases a node towards a target chosen by its state. PopupIconSwitcher swaps the
 * icon for a particle image as it leaves a rectangle, and can clip a line to that area.
 * IconFrameRotater turns its object in eased steps, one after the other.
 */
#include "game/investigation/probe_log/popup/PopupIconMover.h"

#include "foundation/animation/EaseFunction.h"
#include "foundation/math/Ramp.h"
#include "host/base/Random.h"
#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {

// ---- Floating ----

void PopupIconMover::SyncNodePosition(const Host::Transform& source) {
    m_moveNode->SetLocalPosition(source.LocalPosition());
}

void PopupIconMover::SetState(State state, TransformRef reference) {
    m_state = state;
    m_reference = std::move(reference);
}

void PopupIconMover::SetIsIconShown(bool isShown) {
    m_icon->SetActive(isShown);
    m_particle->SetActive(!isShown);
}

void PopupIconMover::OnFrame() {
    const glm::vec3 target = m_state == State::Stopped     ? Place()->Position()
                             : m_state == State::Attracted ? LeaningPosition(m_attractAmount)
                             : m_state == State::Repulsed  ? LeaningPosition(-m_repulseAmount)
                                                           : HoveringPosition();
    // Each frame covers a share of the way that is left, so a change of state bends the motion and
    // causes no jump.
    m_moveNode->SetPosition(Host::Lerp(m_moveNode->Position(), target, Host::Clock::FrameShare(m_lerpSpeed)));
}

glm::vec3 PopupIconMover::HoveringPosition() const {
    // The node's position is part of the sample point, so icons in different places do not sway in
    // step.
    const glm::vec3 cell = m_moveNode->Position() + static_cast<float>(Host::Clock::Time() * m_moveSpeed);
    const glm::vec3 sway(Host::Noise(cell.x, 0) - 0.5f, Host::Noise(0, cell.y) - 0.5f, 0);
    return Place()->Position() + sway * m_hoverAmount;
}

glm::vec3 PopupIconMover::LeaningPosition(float amount) const {
    if (!m_reference) {
        return HoveringPosition();
    }
    const glm::vec3 way = Host::ProjectOnPlane(m_reference->Position() - Place()->Position(), Place()->Forward());
    const float distanceSquared = glm::dot(way, way);
    const float rangeSquared = m_affectedRange * m_affectedRange;
    if (distanceSquared > rangeSquared) {
        return HoveringPosition();
    }
    // The lean is zero at the reference and again at the edge of the range. With a linear ramp,
    // range 0.1, distance 0.05 and amount 0.5, the ramp gives 0.25 and the lean is 0.05 * 0.75 *
    // 0.5 = 0.01875.
    return Place()->Position() + way * (1 - Ramp(0, rangeSquared, distanceSquared)) * amount;
}

// ---- At the edge ----

void PopupIconSwitcher::OnFrame() {
    if (!m_anchorTransform) {
        return;
    }
    const glm::vec2 place = PlaceOf(Place()->Position());
    const glm::vec2 overshoot = glm::max(m_minPos - place, place - m_maxPos);
    // Inside the rectangle both overshoots are negative and this is 0. At 0.05 beyond an edge with
    // a rate of 10 it is 0.5, so icon and particles both stand at half scale.
    const float gone = Host::Clamp(std::max({0.0f, overshoot.x, overshoot.y}) * m_rate, 0, 1);
    m_particleImage->SetLocalScale(glm::vec3(gone));
    m_iconRoot->SetLocalScale(glm::vec3(1 - gone));
}

glm::vec2 PopupIconSwitcher::PlaceOf(const glm::vec3& position) const {
    // Adding the anchor's own offset makes the result follow a dragged anchor, while the bounds
    // stay put.
    return m_anchorTransform->LocalPosition() + m_anchorTransform->PointToLocal(position);
}

bool PopupIconSwitcher::Clip(glm::vec3& from, glm::vec3& to) const {
    if (!m_anchorTransform) {
        return true;
    }
    const glm::vec2 start = PlaceOf(from);
    const glm::vec2 way = PlaceOf(to) - start;
    // The area is wider by 1 / m_rate, the overshoot at which the icon has shrunk to nothing.
    const glm::vec2 low = m_minPos - 1 / m_rate - start;
    const glm::vec2 high = m_maxPos + 1 / m_rate - start;
    float first = 0;  // both are shares of the way
    float last = 1;
    for (int axis = 0; axis < 2; ++axis) {
        if (way[axis] == 0) {
            // The line runs along this axis's edges, and dividing would fail. Outside them, -1
            // makes the final test false, since first is never below 0.
            last = low[axis] <= 0 && high[axis] >= 0 ? last : -1;
            continue;
        }
        // A negative way swaps the two edges, hence the sorting. With way 4, low -1 and high 2 the
        // shares are -0.25 and 0.5: first stays 0 and the line ends halfway.
        const auto [enter, leave] = std::minmax({low[axis] / way[axis], high[axis] / way[axis]});
        first = std::max(first, enter);
        last = std::min(last, leave);
    }
    const glm::vec3 line = to - from;
    // Has to come before the change to `from`, which it still needs as the old start. Both points
    // are changed even if the result is false.
    to = from + line * last;
    from += line * first;
    return first < last;
}

// ---- Turning ----

void IconFrameRotater::Move() {
    m_isTurning = true;
    m_stepStart = Place()->LocalRotation();
    m_stepTime = 0;
}

void IconFrameRotater::OnFrame() {
    if (!m_isTurning) {
        return;
    }
    m_stepTime += Host::Clock::FrameTime();
    const float share = Ramp(0, m_frameRotateDuration, m_stepTime);
    // Exactly 1 at the end, so that each step closes on the full angle and the next one starts
    // from there.
    const float eased = share < 1 ? EaseFunction::Evaluate(EaseFunction::Types::OutExpo, share) : 1;
    Place()->SetLocalRotation(Host::AxisRotation(m_frameRotateAngle * eased, Host::Axis::Forward) * m_stepStart);
    if (share >= 1) {
        Move();
    }
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
