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
    m_moveNode->SetPosition(Host::Lerp(m_moveNode->Position(), target, m_lerpSpeed));
}

glm::vec3 PopupIconMover::HoveringPosition() const {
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
    return Place()->Position() + way * (1 - Ramp(0, rangeSquared, distanceSquared)) * amount;
}

// ---- At the edge ----

void PopupIconSwitcher::OnFrame() {
    if (!m_anchorTransform) {
        return;
    }
    const glm::vec2 place(m_anchorTransform->LocalPosition() + m_anchorTransform->PointToLocal(Place()->Position()));
    const glm::vec2 overshoot = glm::max(m_minPos - place, place - m_maxPos);
    const float gone = Host::Clamp(std::max({0.0f, overshoot.x, overshoot.y}) * m_rate, 0, 1);
    m_particleImage->SetLocalScale(glm::vec3(gone));
    m_iconRoot->SetLocalScale(glm::vec3(1 - gone));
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
    const float eased = share < 1 ? EaseFunction::Evaluate(EaseFunction::Types::OutExpo, share) : 1;
    Place()->SetLocalRotation(Host::AxisRotation(m_frameRotateAngle * eased, Host::Axis::Forward) * m_stepStart);
    if (share >= 1) {
        Move();
    }
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
