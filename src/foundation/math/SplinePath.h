// Paths through a scene, and components that move along them:
//
//     { "$type": "SplinePath", "m_points": [[0, 0, 0], [2, 0, 1], [4, 0, 0]], "m_loop": true }
//     { "$type": "SplinePathRunner", "ReferencePath": "#path", "Speed": 0.5, "Loop": true, "LookToForward": true }
#pragma once

#include "foundation/math/SplineCurve.h"
#include "host/base/Color.h"
#include "host/frame/PlayTime.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <optional>

namespace Fennic {

/// A path through authored points. Its curve is built once, when the component is created, unless one was stored with
/// it.
class SplinePath final : public Host::Component {
    HOST_TYPE(SplinePath, Host::Component, HOST_FIELD(m_points), HOST_FIELD(m_runtimeEditable),
              HOST_FIELD(m_localPosition), HOST_FIELD(m_loop), HOST_FIELD(m_vectorLength), HOST_FIELD(m_partition),
              HOST_FIELD(m_debugDistance), HOST_FIELD(m_debugDetails), HOST_FIELD(m_pathColor),
              HOST_FIELD(m_sphereColor), HOST_FIELD(m_splineCurve))

public:
    const std::vector<glm::vec3>& Points() const { return m_points; }

    /// The first and last point as authored; the origin when there is none.
    glm::vec3 StartPosition() const;
    glm::vec3 EndPosition() const;

    /// The length of the path; 0 if it has fewer than two points.
    float Length() const { return m_splineCurve ? m_splineCurve->Length : 0; }

    /// Returns the point at the distance `len` along the path, in world space.
    glm::vec3 GetPosition(float len) const;

    /// Returns the point at a share of the path, from 0 (start) to 1 (end), in world space.
    glm::vec3 GetPositionFromRate(float rate) const;

protected:
    void OnCreated() override;

private:
    bool IsCreationTarget() const;
    SplineCurve CreateSplineCurve() const;

    std::vector<glm::vec3> m_points;
    bool m_localPosition = false;  // the points are in this object's space
    bool m_loop = false;
    float m_vectorLength = 0.5f;
    int m_partition = 5;
    std::optional<SplineCurve> m_splineCurve;
    glm::vec3 m_createdPosition{0};  // where the object stood when its curve was built
    glm::vec3 m_createdRotation{0};

    // How authors see it; without effect in the game.
    bool m_runtimeEditable = false;
    float m_debugDistance = 0;
    float m_debugDetails = 0;
    Host::Color m_pathColor{1, 0, 0};
    Host::Color m_sphereColor{1, 0.92156863f, 0.015686275f};
};

/// Moves its object along a path at an even speed.
class SplinePathRunner final : public Host::Component {
    HOST_TYPE(SplinePathRunner, Host::Component, HOST_FIELD(ReferencePath), HOST_FIELD(FirstPosition),
              HOST_FIELD(Speed), HOST_FIELD(Loop), HOST_FIELD(LocalPositionUpdate), HOST_FIELD(LookToForward),
              HOST_FIELD(ForwardFlip), HOST_FIELD(OnStart), HOST_FIELD(OnFinish))

public:
    Host::Ref<SplinePath> ReferencePath;
    float FirstPosition = 0;
    float Speed = 0;
    bool Loop = false;
    bool LocalPositionUpdate = false;
    bool LookToForward = false;
    bool ForwardFlip = false;  // backwards
    Host::AuthoredEvent<> OnStart;
    Host::AuthoredEvent<> OnFinish;  // once, at the end of a path without loop

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    void Advance();
    void MoveTo(const glm::vec3& position);

    float m_position = 0;
    bool m_finished = false;
    Host::PlayTime m_playTime;
};

/// Places its object on a path, at an animated number from 0 (start) to 1 (end).
class SplinePathSetter final : public Host::Component {
    HOST_TYPE(SplinePathSetter, Host::Component, HOST_FIELD(m_position), HOST_FIELD(m_delay), HOST_FIELD(m_path))

public:
    /// Returns the share of the path for the animated number: 0 up to the delay, and from there evenly up to 1.
    float CalculateRate(float position) const { return CalculateRate(m_delay, position); }
    static float CalculateRate(float delay, float position);

protected:
    void OnFrame() override;

private:
    float m_position = 0;
    float m_delay = 0;
    Host::Ref<SplinePath> m_path;
};

}  // namespace Fennic
