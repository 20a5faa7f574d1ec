/*
 * Turns objects towards a direction at a limited speed, or blends them to a rotation in a fixed
 * time. The LookToClamp functions derive a step from two given directions, whereas the tasks call
 * TurnOn, which measures from where the object looks at that moment, once per frame until it
 * reports the goal. LookAtBlender stores the start and goal rotations in LookAtTarget, and Update
 * then moves a timer that decides the mix of the two.
 */
#include "foundation/math/MoveHelper.h"

#include "foundation/math/Flat.h"
#include "host/base/Math.h"
#include "host/frame/PlayTime.h"
#include "host/frame/Waits.h"

namespace Fennic {

using Host::Clock;
using Host::SceneObject;

namespace {

constexpr float Shortest = 1e-4f;  // what is shorter has no direction

/// At a right angle to both; upwards when they lie on one line.
glm::vec3 TurningAxis(const glm::vec3& from, const glm::vec3& to) {
    // Directions that are parallel or opposite have a cross product of zero, which gives no axis.
    // With the vertical one, a half turn between horizontal directions still works.
    const glm::vec3 axis = Host::Normalised(glm::cross(from, to));
    return glm::length(axis) < Shortest ? Host::Axis::Up : axis;
}

float SpeedAt(float angle, const MoveHelper::RotateParameterPack& pack) {
    // The first test also prevents a division by zero below. With a speed of 60, a slowdown angle
    // of 7.5 and a rate of 0.1, the speed is 33 at 3.75 degrees and approaches 6 at the goal.
    if (pack.SlowDownDegree <= 0 || angle >= pack.SlowDownDegree) {
        return pack.Degree;
    }
    return pack.Degree * (pack.SlowDownRate + (1 - pack.SlowDownRate) * angle / pack.SlowDownDegree);
}

/// One frame of a turning task: from where the object looks now, never further than to the goal.
bool TurnOn(SceneObject& go, const glm::vec3& direction, bool isFlat, const MoveHelper::RotateParameterPack& pack,
            float seconds) {
    const auto forward = [&] { return isFlat ? Flat(go.Place()->Forward()) : go.Place()->Forward(); };
    const float angle = Host::Angle(forward(), direction);
    // The margin has to be above 0. An angle is never below 0, so the turning tasks would
    // otherwise run until they are cancelled.
    if (angle < pack.Margin) {
        return true;
    }
    const float step = std::min(angle, SpeedAt(angle, pack) * seconds);
    const glm::vec3 axis = TurningAxis(forward(), direction);
    // The step is multiplied from the left because its axis comes from world directions.
    // LookToClamp multiplies from the right, which applies the axis in the object's own space.
    go.Place()->SetRotation(Host::AxisRotation(step, axis) * go.Place()->Rotation());
    return Host::Angle(forward(), direction) < pack.Margin;
}

}  // namespace

void MoveHelper::LookToClamp(SceneObject& go, const glm::vec3& baseDirection, const glm::vec3& direction,
                             float degree) {
    // The two directions alone decide the turn, and the object's own forward direction is not
    // read. Callers that repeat this with the same directions keep turning the object.
    const glm::vec3 axis = TurningAxis(baseDirection, direction);
    const float angle = Host::SignedAngle(baseDirection, direction, axis);
    const float step = Host::Clamp(angle, -degree, degree);
    go.Place()->SetRotation(go.Place()->Rotation() * Host::AxisRotation(step, axis));
}

void MoveHelper::LookToClampDeltaTime(SceneObject& go, const glm::vec3& baseDirection, const glm::vec3& direction,
                                      float degree) {
    LookToClamp(go, baseDirection, direction, degree * Clock::FrameTime());
}

void MoveHelper::LookToClampXZ(SceneObject& go, const glm::vec3& baseDirection, const glm::vec3& direction,
                               float degree) {
    const glm::vec3 from = Flat(baseDirection);
    const glm::vec3 to = Flat(direction);
    // Normalizing a vector of almost no length would give a useless direction or NaN.
    if (glm::length(from) >= Shortest && glm::length(to) >= Shortest) {
        LookToClampDeltaTime(go, glm::normalize(from), glm::normalize(to), degree);
    }
}

void MoveHelper::LookToClampXZDeltaTime(SceneObject& go, const glm::vec3& baseDirection, const glm::vec3& direction,
                                        float degree) {
    // LookToClampXZ already applies the frame time, so multiplying by it here would count it
    // twice.
    LookToClampXZ(go, baseDirection, direction, degree);
}

bool MoveHelper::LookToClampSlowDownableDeltaTime(SceneObject& go, const glm::vec3& baseDirection,
                                                  const glm::vec3& direction, const RotateParameterPack& pack) {
    const float angle = Host::Angle(go.Place()->Forward(), direction);
    if (angle < pack.Margin) {
        return true;
    }
    // The speed follows from the angle that the object still has to turn, but the step itself is
    // measured from baseDirection.
    LookToClampDeltaTime(go, baseDirection, direction, SpeedAt(angle, pack));
    return Host::Angle(go.Place()->Forward(), direction) < pack.Margin;
}

Host::Task<> MoveHelper::LookToAsync(Host::Ref<SceneObject> go, glm::vec3 direction, float degree,
                                     Host::CancellationToken ct, float slowdownDegree, float slowdowRate,
                                     float margin) {
    const Host::PlayTime time;
    // The step comes before the wait, so an object that already faces the goal finishes without
    // waiting for a frame.
    while (!TurnOn(*go, direction, false, {degree, slowdownDegree, slowdowRate, margin}, time.FrameTime())) {
        co_await Host::NextFrame(ct);
    }
}

Host::Task<> MoveHelper::LookToXZAsync(Host::Ref<SceneObject> go, glm::vec3 direction, float degree,
                                       Host::CancellationToken ct, float slowdownDegree, float slowdowRate,
                                       float margin) {
    const glm::vec3 goal = Flat(direction);
    if (glm::length(Flat(go->Place()->Forward())) < Shortest || glm::length(goal) < Shortest) {
        co_return;
    }
    const Host::PlayTime time;
    while (!TurnOn(*go, goal, true, {degree, slowdownDegree, slowdowRate, margin}, time.FrameTime())) {
        co_await Host::NextFrame(ct);
    }
}

void LookAtBlender::LookAtTarget(const Host::Ref<Host::Transform>& target, const glm::vec3& to, float time) {
    // An empty target leaves a turn that is in progress untouched.
    if (!target) {
        return;
    }
    m_targetTransform = target;
    m_lookAtTimer = 0;
    m_lookAtTimerMax = time;
    m_lookAtDefaultQuarternion = target->Rotation();
    m_lookAtTargetQuarternion = Host::LookRotation(to);
    if (time <= Shortest) {
        target->SetRotation(m_lookAtTargetQuarternion);
    }
}

void LookAtBlender::Update() {
    // This stays true after the timer has reached its end, so the goal rotation is written again
    // with each call. After a time of 0 it is false, and LookAtTarget has already set the
    // rotation.
    if (IsUnderWay()) {
        m_lookAtTimer = std::min(m_lookAtTimer + Clock::FrameTime(), m_lookAtTimerMax);
        Show();
    }
}

void LookAtBlender::ForceComplete() {
    if (IsUnderWay()) {
        m_lookAtTimer = m_lookAtTimerMax;
    }
}

void LookAtBlender::ForceFinish() {
    if (IsUnderWay()) {
        m_lookAtTimer = m_lookAtTimerMax;
        Show();
    }
}

bool LookAtBlender::Complete() const {
    return m_lookAtTimerMax == 0 || m_lookAtTimer >= m_lookAtTimerMax || !m_targetTransform;
}

void LookAtBlender::Show() {
    // The division relies on the callers checking IsUnderWay first, which rules out a duration of
    // 0 and an empty target.
    m_targetTransform->SetRotation(
        Host::Slerp(m_lookAtDefaultQuarternion, m_lookAtTargetQuarternion, m_lookAtTimer / m_lookAtTimerMax));
}

}  // namespace Fennic
