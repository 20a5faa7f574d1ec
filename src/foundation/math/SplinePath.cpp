/*
 * Builds a curve from authored points when a path is created, and places objects on it every
 * frame. The runner adds speed times frame time to a distance, while the setter turns an animated
 * number into a share of the length. Both ask the path for the position, which is the origin as
 * long as there is no curve.
 */
#include "foundation/math/SplinePath.h"

#include "host/base/Math.h"
#include "host/objects/Transform.h"

namespace Fennic {

// ---- SplinePath ----

void SplinePath::OnCreated() {
    if (IsCreationTarget()) {
        m_splineCurve = CreateSplineCurve();
        m_createdPosition = Place()->Position();
        m_createdRotation = Place()->EulerAngles();
    }
}

bool SplinePath::IsCreationTarget() const {
    constexpr float Shortest = 1e-4f;
    // A stored curve is kept if it has the current version and a length above the minimum. With
    // fewer than two points nothing is built.
    return m_points.size() >= 2 && (!m_splineCurve || m_splineCurve->Version != SplineCurve::CURRENT_VERSION ||
                                    m_splineCurve->Length <= Shortest);
}

SplineCurve SplinePath::CreateSplineCurve() const {
    std::vector<glm::vec3> points = m_points;
    // The points are converted once, so the curve stays where it is when the object moves later.
    if (m_localPosition) {
        for (glm::vec3& point : points) {
            point = Place()->PointToWorld(point);
        }
    }
    // With only two points, `m_loop` leaves the curve open.
    const bool isClosed = m_loop && points.size() >= 3;
    if (isClosed) {
        points.push_back(points.front());
    }
    return {std::move(points), isClosed, m_vectorLength, m_partition};
}

glm::vec3 SplinePath::StartPosition() const {
    return m_points.empty() ? glm::vec3(0) : m_points.front();
}

glm::vec3 SplinePath::EndPosition() const {
    return m_points.empty() ? glm::vec3(0) : m_points.back();
}

glm::vec3 SplinePath::GetPosition(float len) const {
    return m_splineCurve ? m_splineCurve->CalculatePosition(len) : glm::vec3(0);
}

glm::vec3 SplinePath::GetPositionFromRate(float rate) const {
    return GetPosition(Host::Clamp(rate, 0, 1) * Length());
}

// ---- SplinePathRunner ----

void SplinePathRunner::OnStarted() {
    m_position = FirstPosition;
    OnStart.Invoke();
}

void SplinePathRunner::OnFrame() {
    if (ReferencePath) {
        Advance();
        MoveTo(ReferencePath->GetPosition(m_position));
    }
}

void SplinePathRunner::Advance() {
    const float length = ReferencePath->Length();
    m_position += Speed * m_playTime.FrameTime();
    if (m_position < length) {
        return;
    }
    if (Loop) {
        // Subtracting keeps the overshoot, so the speed stays even across the seam: on a length of
        // 10, 10.3 goes on at 0.3.
        m_position -= length;
        return;
    }
    m_position = length;
    // The position arrives here again in each later frame, and the flag lets only the first
    // arrival raise the event.
    if (!std::exchange(m_finished, true)) {
        OnFinish.Invoke();
    }
}

void SplinePathRunner::MoveTo(const glm::vec3& position) {
    const glm::vec3 before = Place()->Position();
    if (LocalPositionUpdate) {
        Place()->SetLocalPosition(position);
    } else {
        Place()->SetPosition(position);
    }
    // Measured in world space, even if the local position was set. A step of zero has no
    // direction, so the last rotation stays.
    const glm::vec3 step = Place()->Position() - before;
    if (LookToForward && step != glm::vec3(0)) {
        Place()->SetRotation(Host::LookRotation(ForwardFlip ? -step : step));
    }
}

// ---- SplinePathSetter ----

float SplinePathSetter::CalculateRate(float delay, float position) {
    // With a delay of 0.2, a position of 0.6 gives 0.4 / 0.8 = 0.5.
    return position <= delay ? 0 : Host::InverseLerp(delay, 1, position);
}

void SplinePathSetter::OnFrame() {
    if (m_path) {
        Place()->SetPosition(m_path->GetPositionFromRate(CalculateRate(m_position)));
    }
}

}  // namespace Fennic
