/*
 * Turns the successive poses of a hand's attach point into a velocity for each frame, and averages
 * these for a throw. Begin sets the first pose, and Add must then follow in each frame. A missed
 * frame or a jump of the hand discards the record, since the distance between the two poses says
 * nothing about its swing. A teleport of the rig adjusts the record instead, so it goes on.
 */
#include "host/interaction/ThrowRecord.h"

#include "host/animation/clips/Curve.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/interaction/Interactor.h"
#include "host/interaction/RigTeleport.h"
#include "host/interaction/TouchInteractor.h"
#include "host/objects/SceneObject.h"

namespace Host {

void ThrowRecord::Begin(const Ref<Interactor>& hand, const Transform& attach) {
    // What goes from one hand straight into the other keeps its swing: in a throw with both, one opens a little
    // earlier.
    if (HasGap() || !m_hand.As<ITouchableInteractor>()) {
        // Also reached when the previous holder was no ITouchableInteractor, such as a socket.
        m_frames.clear();
    }
    m_hand = hand;
    m_jumpCount = hand->JumpCount();
    m_last = attach.GetPose();
    m_lastTime = Clock::Time();
    // Listeners from an earlier Begin must go first, or one teleport could be applied twice.
    m_listening.Clear();
    if (const Ref<RigTeleport> teleport = hand->Self()->GetAbove<RigTeleport>(Inactive::Include)) {
        const Ref<Transform> origin = teleport->Origin();
        teleport->BegunAsObservable().Subscribe([this, origin] { BeginTeleport(*origin); }).AddTo(m_listening);
        teleport->EndedAsObservable().Subscribe([this, origin] { EndTeleport(*origin); }).AddTo(m_listening);
    }
}

bool ThrowRecord::HasGap() const {
    // With frames of 0.02 s, a last pose from 0.02 s ago is no gap, but one from 0.04 s ago is.
    return Clock::Time() - m_lastTime > Clock::FrameTime() + Clock::Tolerance;
}

void ThrowRecord::Add(const Transform& attach, float duration) {
    const Pose now = attach.GetPose();
    if (HasGap()) {
        m_frames.clear();
    } else if (m_hand && m_hand->JumpCount() != m_jumpCount) {
        m_jumpCount = m_hand->JumpCount();
        m_frames.clear();
    } else if (Clock::Time() > m_lastTime) {
        const float seconds = Clock::FrameTime();
        const glm::vec3 turn = EulerAngles(now.rotation * glm::inverse(m_last.rotation));
        // Takes the short way round: 350 degrees counts as -10, or a slight turn would look like a
        // very fast spin.
        const glm::vec3 shortest(AngleDifference(0, turn.x), AngleDifference(0, turn.y), AngleDifference(0, turn.z));
        const double end = Clock::Time() - duration + Clock::Tolerance;
        std::erase_if(m_frames, [&](const Frame& frame) { return frame.time <= end; });
        m_frames.push_back(
            {Clock::Time(), {(now.position - m_last.position) / seconds, glm::radians(shortest) / seconds}});
    }
    // Renewed even when the record was just cleared, so that the next frame has a pose to measure
    // from.
    m_last = now;
    m_lastTime = Clock::Time();
}

ThrowRecord::Speed ThrowRecord::Mean(float duration, const Curve& curve) const {
    if (HasGap()) {
        return {};
    }
    Speed sum;
    float weights = 0;
    for (const Frame& frame : m_frames) {
        const auto age = static_cast<float>(Clock::Time() - frame.time);
        // The newest frame reads the curve at 1. With a duration of 0.2 s, a frame 0.05 s old
        // reads it at 0.75.
        const float weight = curve.Evaluate(1 - InverseLerp(0, duration, age));
        sum.velocity += frame.speed.velocity * weight;
        sum.angularVelocity += frame.speed.angularVelocity * weight;
        weights += weight;
    }
    // An empty record, or a curve that gives no weight, yields zero speed instead of a division by
    // zero.
    return weights > 0 ? Speed{sum.velocity / weights, sum.angularVelocity / weights} : Speed();
}

void ThrowRecord::BeginTeleport(const Transform& origin) {
    m_origin = origin.GetPose();
}

// Takes what was recorded along with the rig.
void ThrowRecord::EndTeleport(const Transform& origin) {
    const glm::quat turn = origin.Rotation() * glm::inverse(m_origin.rotation);
    for (Frame& frame : m_frames) {
        frame.speed.velocity = turn * frame.speed.velocity;
    }
    // Keeps the hand's offset from the rig, so the next Add sees only the hand's own movement: if
    // the rig goes from x = 0 to 5 without turning, a last position of 1 becomes 6.
    m_last.position = origin.Position() + turn * (m_last.position - m_origin.position);
    m_last.rotation = turn * m_last.rotation;
}

}  // namespace Host
