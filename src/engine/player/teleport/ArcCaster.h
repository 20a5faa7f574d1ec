// The ballistic arc of a teleport: finds the first thing that it strikes, and draws it as a line.
//
//     const auto strike = m_arcCaster->CastArc({.ArcPositionStart = hand, .ArcVelocity = aim * 5.0f, ...});
//     m_arcCaster->SetColor(strike ? valid : invalid);
//     m_arcCaster->SetVisible(true);
//
// The line shows the last cast, and is drawn after the late hook of the locomotion controller, which decides what is a
// place to land. It is an object below the caster, on the caster's layer.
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
    bool ValidArc = false;  // of one that is not, only a stub is drawn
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

    /// Follows the arc to the first solid collider or trigger with a teleport target. It gives up when the drawn line
    /// has ended and the arc is 2 m below the tracking space, or after 1,000 steps.
    std::optional<Strike> CastArc(const CastArcArguments& arc);

    /// Returns where the arc is after so many seconds of flight.
    glm::vec3 GetArcPositionPredict(const CastArcArguments& arc, float time) const;

    /// Returns the seconds of flight between two probes of a search along the arc.
    float CalculateCastStep() const;

    /// Returns the first solid collider on the straight line between two points.
    static std::optional<Host::RayHit> CastByPosition(const glm::vec3& start, const glm::vec3& end,
                                                      Host::LayerMask layers);

    // ---- Drawing ----

    void SetVisible(bool isVisible);
    void SetColor(const Host::Color& color);

    /// Bends the line to this point, until the next cast.
    void SetMovedReticlePosition(const glm::vec3& position) { m_movedReticlePosition = position; }

    /// Tells where the arc would start by now. The line starts there, and joins the last cast on its way.
    void SetLastNewArc(const CastArcArguments& arc) { m_lastNewArc = arc; }

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    /// Returns the share of the line that lies between two of its points.
    float GetTimeUnit() const;

    /// Returns where a point lies on the line, from 0 to 1.
    float GetTime(int index) const;

    std::optional<Strike> FindStrike(const CastArcArguments& arc);
    std::optional<Host::RayHit> CastStep(const glm::vec3& from, const glm::vec3& way, Host::LayerMask layers);
    void DrawCurve(std::optional<float> timeCollision);
    void DrawSnappedCurve(const glm::vec3& target);

    /// The line fades out between these two places on it.
    void SetFadeOut(float from, float to);

    int m_arcSegments = 60;         // the points of the line
    float m_arcScale = 1;           // of the arc's size and the line's width
    float m_arcWidth = 0.01f;       // in metres
    float m_arcPredictMaxTime = 3;  // these seconds of flight, over the points, are one step of a search
    float m_arcCastOffsetRate = 3;  // the seconds of flight that the whole line covers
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
