/*
 * Finds where a teleport arc strikes something, and draws the arc as a line that fades out.
 * `CastArc` follows the parabola in short straight steps and stores the arc and the flight time of
 * the strike; `OnLateFrame` later draws from these stored values without casting again. While a
 * moved reticle position is set, a Bezier curve to that point replaces the parabola, until the
 * next cast clears it. `OnCreated` has to build the line before the first late frame.
 */
#include "engine/player/teleport/ArcCaster.h"

#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/teleport/ITeleportTarget.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "host/picture/visuals/LineVisual.h"

namespace Fennic::Velin {
namespace {

using Host::Physics::Triggers;

glm::vec3 Bezier(const std::array<glm::vec3, 4>& points, float t) {
    const glm::vec3 first = Host::Lerp(points[0], points[1], t);
    const glm::vec3 middle = Host::Lerp(points[1], points[2], t);
    const glm::vec3 last = Host::Lerp(points[2], points[3], t);
    return Host::Lerp(Host::Lerp(first, middle, t), Host::Lerp(middle, last, t), t);
}

}  // namespace

void ArcCaster::OnCreated() {
    const auto line = Host::SceneObject::Create("ArcCasterLineRenderer", Place());
    line->SetActive(false);
    line->SetLayer(Self()->Layer());
    m_arcRenderer = line->Add<Host::LineVisual>();
    // The drawing methods write world positions, which the transform of the parent must not move
    // again.
    m_arcRenderer->SetIsInWorld(true);
    m_arcRenderer->SetPointCount(std::max(m_arcSegments, 0));
    m_arcRenderer->SetStartWidth(m_arcWidth * m_arcScale);
    m_arcRenderer->SetEndWidth(m_arcWidth * m_arcScale);
    if (m_materialLine) {
        m_arcRenderer->SetSharedMaterial(m_materialLine);
    }
}

float ArcCaster::GetTimeUnit() const {
    // A line of n points has n - 1 gaps: 51 points give 0.02. The lower bound prevents a division
    // by zero.
    return 1.0f / static_cast<float>(std::max(m_arcSegments - 1, 1));
}

float ArcCaster::GetTime(int index) const {
    return static_cast<float>(index) * GetTimeUnit();
}

// ---- Casting ----

glm::vec3 ArcCaster::GetArcPositionPredict(const CastArcArguments& arc, float time) const {
    // The scale enlarges the path but not the start or the time: at scale 2 every point is twice
    // as far from the hand after the same flight time.
    return arc.ArcPositionStart + m_arcScale * (arc.ArcVelocity * time + 0.5f * arc.ArcGravity * time * time);
}

float ArcCaster::CalculateCastStep() const {
    return m_arcPredictMaxTime / static_cast<float>(std::max(m_arcSegments, 1));
}

std::optional<Host::RayHit> ArcCaster::CastByPosition(const glm::vec3& start, const glm::vec3& end,
                                                      Host::LayerMask layers) {
    return Host::Physics::Cast({start, Host::Normalised(end - start)}, glm::distance(start, end),
                               {layers, Triggers::Ignore});
}

std::optional<ArcCaster::Strike> ArcCaster::CastArc(const CastArcArguments& arc) {
    auto strike = FindStrike(arc);
    // Both arcs begin equal, so `DrawCurve` shifts nothing until the newer one differs.
    m_lastArc = m_lastNewArc = arc;
    m_lastCollision = strike.transform([](const Strike& each) { return each.timeCollision; });
    m_movedReticlePosition.reset();
    return strike;
}

std::optional<ArcCaster::Strike> ArcCaster::FindStrike(const CastArcArguments& arc) {
    constexpr int MostSteps = 1000;
    constexpr float DeepestFall = 2;
    const float lowest = TrackingSpace::Root().Position().y - DeepestFall;
    // `DrawCurve` spaces its points by the same product, so they lie on the ends of these steps.
    const float step = GetTimeUnit() * m_arcCastOffsetRate;
    glm::vec3 from = arc.ArcPositionStart;
    // The cast takes at least `m_arcSegments` steps, then goes on until the arc is 2 below the
    // tracking space, so that lower ground is found too. The limit ends the search for an arc that
    // never falls.
    for (int i = 0; i < MostSteps && (i < m_arcSegments || from.y > lowest); ++i) {
        const float time = static_cast<float>(i) * step;
        const glm::vec3 to = GetArcPositionPredict(arc, time + step);
        if (auto hit = CastStep(from, to - from, arc.LayerMaskRaycast)) {
            // Turns the place of the hit within the step into a time. A hit halfway through a step
            // of 0.04 that begins at 0.4 gives 0.42. The length is not zero here, because
            // `CastStep` finds nothing on an empty way.
            const float share = hit->distance / glm::distance(from, to);
            return Strike{std::move(*hit), time + step * share};
        }
        from = to;
    }
    return std::nullopt;
}

std::optional<Host::RayHit> ArcCaster::CastStep(const glm::vec3& from, const glm::vec3& way, Host::LayerMask layers) {
    const glm::vec3 direction = Host::Normalised(way);
    if (direction == glm::vec3(0)) {
        return std::nullopt;
    }
    const int count =
        Host::Physics::CastAll({from, direction}, glm::length(way), m_raycastHits, {layers, Triggers::Include});
    // The buffer is reused, so entries after `count` may come from earlier steps.
    for (const Host::RayHit& hit : std::span(m_raycastHits).first(static_cast<std::size_t>(count))) {
        // Triggers are included in the cast for the sake of teleport targets. Other triggers let
        // the arc pass.
        if (!hit.collider->IsTrigger() || hit.collider->Self()->GetAbove<ITeleportTarget>()) {
            return hit;
        }
    }
    return std::nullopt;
}

// ---- Drawing ----

void ArcCaster::SetVisible(bool isVisible) {
    if (m_arcRenderer) {
        m_arcRenderer->Self()->SetActive(isVisible);
    }
}

void ArcCaster::SetColor(const Host::Color& color) {
    // The line takes this colour when `SetFadeOut` next runs, in a late frame in which it is
    // visible.
    m_color = color;
}

void ArcCaster::OnLateFrame() {
    if (!m_arcRenderer->Self()->IsActiveSelf()) {
        return;
    }
    if (!m_lastArc.ValidArc) {
        DrawCurve(std::nullopt);
    } else if (m_movedReticlePosition) {
        DrawSnappedCurve(*m_movedReticlePosition);
    } else {
        DrawCurve(m_lastCollision);
    }
}

void ArcCaster::DrawCurve(std::optional<float> timeCollision) {
    // The arc starts where the hand is now, and bends back to the arc of the cast over the first second of flight.
    const glm::vec3 shift = m_lastNewArc.ArcPositionStart - m_lastArc.ArcPositionStart;
    for (int i = 0; i < m_arcRenderer->PointCount(); ++i) {
        const float time = GetTime(i) * m_arcCastOffsetRate;
        m_arcRenderer->SetPoint(i, GetArcPositionPredict(m_lastArc, time) + shift * (1 - Host::Clamp(time, 0, 1)));
    }

    // The line fades out before the hit. Its places run from 0 to 1, and the seconds of flight are used as such places
    // without a conversion. Without a hit only a short piece is drawn.
    const float unit = GetTimeUnit();
    // With a unit of 0.02, a hit at 1 fades the line from 0.6 to 0.7. Without a hit the lower
    // bounds apply, and it fades from 0.02 to 0.04.
    const float end = timeCollision.value_or(0);
    SetFadeOut(std::max(unit, end - 20 * unit), std::max(2 * unit, end - 15 * unit));
}

void ArcCaster::DrawSnappedCurve(const glm::vec3& target) {
    const glm::vec3 start = m_lastNewArc.ArcPositionStart;
    const glm::vec3 half = (target - start) / 2.0f;
    const glm::vec3 launch = Host::Normalised(m_lastNewArc.ArcVelocity);
    const float run = glm::length(PlayerMath::Flat(launch));
    // Continues the slope of the launch over half the way: a launch at 45 degrees to a level
    // target 4 metres away gives 2. A downward or vertical launch gives 0, which makes the curve a
    // straight line.
    const float lift = run > 1e-5f ? std::max(launch.y, 0.0f) * glm::length(half) / run : 0;
    const glm::vec3 top = start + half + Host::Axis::Up * lift;
    for (int i = 0; i < m_arcRenderer->PointCount(); ++i) {
        // The two inner points only attract the curve. Halfway it rises by three quarters of the
        // lift, 1.5 for a lift of 2.
        m_arcRenderer->SetPoint(i, Bezier({start, top - 0.3f * half, top + 0.3f * half, target}, GetTime(i)));
    }
    SetFadeOut(0.8f, 1);
}

void ArcCaster::SetFadeOut(float from, float to) {
    const std::array<Host::Gradient::ColorKey, 1> colors{{{0, m_color}}};
    // The line is clear at the hand, full from one hundredth of its length up to `from`, and gone
    // at `to`.
    const std::array<Host::Gradient::AlphaKey, 4> alphas{{{0, 0}, {0.01f, 1}, {from, 1}, {to, 0}}};
    m_arcRenderer->RewriteColors(colors, alphas);
}

}  // namespace Fennic::Velin
