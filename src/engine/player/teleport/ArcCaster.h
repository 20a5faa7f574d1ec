// The ballistic arc of a teleport: finds the first thing that it strikes, and draws it as a line.
//
//     const auto strike = m_arcCaster->CastArc({.ArcPositionStart = hand, .ArcVelocity = aim * 5.0f, ...});
//     m_arcCaster->SetColor(strike ? valid : invalid);
//     m_arcCaster->SetVisible(true);
//
// The line shows the last cast. It is updated after the late hook of the locomotion controller, which decides where the
// player can land. The line is a child object of the caster, on the caster's layer.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Component.h"
#include "host/objects/Layers.h"
#include "host/physics/Queries.h"

#include <array>
#include <optional>

namespace Host {
class LineVisual;
class Material;
}  // namespace Host

namespace Fennic::Velin {

struct CastArcArguments {
    glm::vec3 ArcPositionStart{0};
    glm::vec3 ArcVelocity{0};
    glm::vec3 ArcGravity{0};
    Host::LayerMask LayerMaskRaycast{};
    bool ValidArc = false;  // if false, only a short stub of the line is drawn
};

class ArcCaster final : public Host::Component {
    HOST_TYPE(ArcCaster, Host::Component, HOST_FIELD(m_arcSegments), HOST_FIELD(m_arcScale), HOST_FIELD(m_arcWidth),
              HOST_FIELD(m_arcPredictMaxTime), HOST_FIELD(m_arcCastOffsetRate), HOST_FIELD(m_materialLine))

public:
    using CastArcArguments = Velin::CastArcArguments;

    struct Strike {
        Host::RayHit hit;
        float timeCollision = 0;  // seconds of flight
    };

    // ---- Casting ----

    /// Returns the first hit along the arc: a solid collider, or a trigger with a teleport target. The search ends once
    /// it is past the drawn line and 2 m below the tracking space, or after 1,000 steps.
    std::optional<Strike> CastArc(const CastArcArguments& arc);

    /// Returns the point of the arc after `time` seconds of flight.
    glm::vec3 GetArcPositionPredict(const CastArcArguments& arc, float time) const;

    /// Returns the step for a search along the arc, in seconds of flight.
    float CalculateCastStep() const;

    /// Returns the first solid collider on the straight line between two points.
    static std::optional<Host::RayHit> CastByPosition(const glm::vec3& start, const glm::vec3& end,
                                                      Host::LayerMask layers);

    // ---- Drawing ----

    void SetVisible(bool isVisible);
    void SetColor(const Host::Color& color);

    /// Bends the line so that it ends at `position`, until the next cast.
    void SetMovedReticlePosition(const glm::vec3& position) { m_movedReticlePosition = position; }

    /// Sets where the arc would start now. The line begins there and blends into the arc of the last cast.
    void SetLastNewArc(const CastArcArguments& arc) { m_lastNewArc = arc; }

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    /// Returns the distance between two points of the line, where the whole line is 1.
    float GetTimeUnit() const;

    /// Returns the position of a point along the line, from 0 to 1.
    float GetTime(int index) const;

    std::optional<Strike> FindStrike(const CastArcArguments& arc);
    std::optional<Host::RayHit> CastStep(const glm::vec3& from, const glm::vec3& way, Host::LayerMask layers);
    void DrawCurve(std::optional<float> timeCollision);
    void DrawSnappedCurve(const glm::vec3& target);

    /// Fades the line out between two positions along it, from 0 to 1.
    void SetFadeOut(float from, float to);

    int m_arcSegments = 60;         // number of points of the line
    float m_arcScale = 1;           // scales the arc's size and the line's width
    float m_arcWidth = 0.01f;       // width of the line in metres
    float m_arcPredictMaxTime = 3;  // seconds of flight that `m_arcSegments` search steps cover
    float m_arcCastOffsetRate = 3;  // seconds of flight that the whole line covers
    Host::Ref<Host::Material> m_materialLine;

    Host::Ref<Host::LineVisual> m_arcRenderer;
    Host::Color m_color{1, 1, 1};
    std::array<Host::RayHit, 32> m_raycastHits;
    CastArcArguments m_lastArc;
    CastArcArguments m_lastNewArc;
    std::optional<float> m_lastCollision;
    std::optional<glm::vec3> m_movedReticlePosition;
};

}  // namespace Fennic::Velin
