/*
 * Orients a reticle and particles by the head position that `Viewer` reports, which may be absent.
 * The reticle spins by itself, but it is placed, turned and coloured only on a call from outside,
 * so it keeps facing a moving player only if `SetPosition` is called repeatedly. The particles are
 * updated in each frame without a caller.
 */
#include "game/devices/props/holo_viewer/HoloReticle.h"

#include "game/devices/props/holo_viewer/Viewer.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"
#include "host/picture/particles/Particles.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::SphereHoloViewer {

// ---- The reticle ----

void HoloReticle::OnFrame() {
    m_outerCircle->Place()->Turn({0, 0, Host::Clock::FrameTime() * m_outerCircleRotateSpeed});
    m_innerCircle->Place()->Turn({0, 0, Host::Clock::FrameTime() * m_innerCircleRotateSpeed});
}

void HoloReticle::SetPosition(const glm::vec3& position) {
    const auto head = Viewer::HeadPosition();
    if (!head) {
        return;
    }
    // With the point at the origin, the head at (0, 0, 2) and an offset of 0.1, the reticle lands
    // at (0, 0, 0.1).
    Place()->SetPosition(position + Host::Normalised(*head - position) * m_offsetLength);
    Place()->LookAt(*head);
    if (m_searchTargetParticle) {
        m_searchTargetParticle->Place()->SetPosition(position);  // last, because it may hang below the reticle
    }
}

void HoloReticle::SetReadFlag(bool isRead, bool isInstant) {
    const Host::Color to = isRead ? m_alreadyReadColor : m_unreadColor;
    const Host::Color from = isRead ? m_unreadColor : m_alreadyReadColor;
    // A fade that is still running would go on writing its own colours over the new ones.
    m_recolouring.Kill();
    if (isInstant || m_changeColorTime <= 0) {
        return SetColor(to);
    }
    SetColor(from);
    // The fade starts from the full opposite colour, even if an earlier one was interrupted half
    // way.
    m_recolouring = Host::Tween::To([from] { return from; }, [this](const Host::Color& color) { SetColor(color); }, to,
                                    m_changeColorTime)
                        .LinkTo(this);
}

void HoloReticle::SetColor(const Host::Color& color) const {
    for (const auto& sprite : {m_outerCircle, m_innerCircle, m_cross}) {
        sprite->SetColor(color);
    }
}

// ---- Particles ----

float ParticleRotation::LookAtTarget::DegreesAt(float angle) const {
    const float difference = LookRotationOffset - angle;
    if (LookRotationLock <= 0) {
        return difference;
    }
    // Snaps to the middle of a step: with steps of 45 degrees, a difference of 100 gives 2 whole
    // steps and 45 * 2.5 = 112.5. Differences below one step in either direction give 0.
    const float steps = std::trunc(difference / LookRotationLock);
    return LookRotationLock * (steps + 0.5f * glm::sign(steps));
}

void ParticleRotation::OnFrame() {
    const auto head = Viewer::HeadPosition();
    const glm::vec3 toHead = Host::ProjectOnPlane(head.value_or(glm::vec3(0)) - Place()->Position(), Host::Axis::Up);
    // With the head straight above or below there is no level direction, so the last rotation
    // stays. Without a head the loop must still run to stop the particles.
    if (head && glm::length(toHead) < 0.001f) {
        return;
    }
    const float angle = Host::SignedAngle(toHead, Place()->Forward(), Host::Axis::Up);
    for (const LookAtTarget& target : m_targets) {
        for (const auto& particles : target.Particles) {
            if (!head) {
                particles->Stop();
            } else if (particles->IsStopped()) {
                particles->Play();
            }
            particles->SetStartRotation(glm::radians(target.DegreesAt(angle)));
        }
    }
}

}  // namespace Fennic::Solvane::SphereHoloViewer
