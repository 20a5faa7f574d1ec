/*
 * Turns the sun to the camera late in the frame and writes the flare's colour and size, dimmed by
 * the share of the sun that is visible. That share comes from a batch of rays from the camera to
 * points around the sun, and is shown one frame after it was measured.
 */
#include "effects/flare/LensFlare.h"

#include "host/base/Math.h"
#include "host/base/Random.h"
#include "host/objects/Transform.h"
#include "host/picture/Camera.h"
#include "host/picture/ScreenEffects.h"

#include <algorithm>
#include <numbers>

namespace Fennic {

void LensFlare::OnEnabled() {
    Host::ScreenLensFlare::Current().transform = Place();
}

void LensFlare::OnDisabled() {
    Host::ScreenLensFlare::Current().transform = nullptr;
}

void LensFlare::OnLateFrame() {
    const auto camera = Host::Camera::Main();
    if (!m_Settings || !camera) {
        return;
    }
    const glm::vec3 eye = camera->Place()->Position();
    // Turns the disc of sample points, which is flat in local z, to face the camera. It has to
    // precede the measurement, which puts the points into the world.
    Place()->LookAt(eye);
    if (!m_Settings->IsOcclusion()) {
        return WriteFlare(1);
    }
    if (m_visibility) {
        WriteFlare(*m_visibility);
    }
    RefreshSamplePoints();
    m_visibility = MeasureVisibility(eye);
}

void LensFlare::WriteFlare(float visibility) const {
    Host::ScreenLensFlare& flare = Host::ScreenLensFlare::Current();
    flare.color = m_Settings->SunColor() * visibility;
    flare.radius = m_Settings->SunRadius();
}

/// The points go once round the sun, at uneven distances, so that an edge which passes hides them one by one.
void LensFlare::RefreshSamplePoints() {
    const float radius = m_Settings->OcclusionRadius();
    const int count = m_Settings->RaycastCount();
    // The points are partly random, so they are kept while the settings stay the same. New ones in
    // each frame would make a half-hidden sun flicker.
    if (count == std::ssize(m_LocalPoints) && Host::NearlyEqual(radius, m_LatestOcclusionRadius)) {
        return;
    }
    m_LatestOcclusionRadius = radius;
    m_LocalPoints.clear();
    for (int i = 0; i < count; ++i) {
        // Five points lie at 0, 90, 180, 270 and 360 degrees, so the last shares its direction
        // with the first. A count of 1 would divide by 0, which the minimum in `RaycastCount`
        // rules out.
        const float angle = static_cast<float>(i) / static_cast<float>(count - 1) * 2 * std::numbers::pi_v<float>;
        const glm::vec3 direction(std::cos(angle), std::sin(angle), 0);
        const float noise = Host::Noise(direction.x * radius, direction.y * radius);
        m_LocalPoints.push_back(direction * Host::Lerp(Host::Random::Float(0, radius), noise * radius, 0.5f));
    }
}

/// Returns the share of the points that can be seen from `eye`.
float LensFlare::MeasureVisibility(const glm::vec3& eye) {
    constexpr float NearestHit = 0.0001f;
    m_RaycastCommands.clear();
    for (const glm::vec3& point : m_LocalPoints) {
        m_RaycastCommands.push_back({eye, Place()->PointToWorld(point) - eye});
    }
    m_RaycastHits.resize(m_RaycastCommands.size());
    Host::Physics::CastBatch(m_RaycastCommands, m_RaycastHits, {m_Settings->OcclusionLayer()});
    // A distance near 0 is taken to mean that the ray met nothing. With 10 rays and 3 hits, the
    // share is 0.7.
    const auto free = std::ranges::count_if(m_RaycastHits, [](const auto& hit) { return hit.distance < NearestHit; });
    return static_cast<float>(free) / static_cast<float>(m_RaycastHits.size());
}

}  // namespace Fennic
