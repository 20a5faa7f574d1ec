// The simple shapes on which a guided hand may rest, and the geometry that finds its pose on them:
//
//     {"SurfaceType": "Sphere", "Sphere_Radius": 0.1, "CheckLeft": true, "CheckRight": true}
//
// A surface guides only the hands whose `Check...` flag is set, and a disc needs a radius. Lengths are in metres and
// ignore the object's scale; angles are in degrees.
#pragma once

#include "host/base/Pose.h"
#include "host/objects/types/Type.h"

#include <glm/vec2.hpp>

#include <optional>

namespace Fennic::Solvane::Interaction::Guide {

HOST_ENUM(GuideSurfaceType, Line, PlaneCircle, PlaneQuad, Arc, Cylinder, Sphere)

struct GuideSurfaceSetting {
    HOST_TYPE(GuideSurfaceSetting, void, HOST_FIELD(SurfaceType), HOST_FIELD(ScoreRate),
              HOST_FIELD(SecondAxisFuzzyAngle), HOST_FIELD(PositionOffset), HOST_FIELD(RotationOffset),
              HOST_FIELD(CheckLeft), HOST_FIELD(CheckRight), HOST_FIELD(Line_PositionA), HOST_FIELD(Line_PositionB),
              HOST_FIELD(Plane_Radius), HOST_FIELD(Plane_Quad), HOST_FIELD(Arc_Radius), HOST_FIELD(Arc_CenterDegree),
              HOST_FIELD(Arc_Degree), HOST_FIELD(Cylinder_HeightA), HOST_FIELD(Cylinder_RadiusA),
              HOST_FIELD(Cylinder_HeightB), HOST_FIELD(Cylinder_RadiusB), HOST_FIELD(Sphere_Radius))

    GuideSurfaceType SurfaceType = GuideSurfaceType::Line;
    float ScoreRate = 0;             // the surface's score is multiplied by 1 + this
    float SecondAxisFuzzyAngle = 0;  // how far the hand's forward axis may stay off the frame's, with `LockSecondAxis`

    // The surface's frame, as seen from the guided object.
    glm::vec3 PositionOffset{0};  // along the frame's own axes
    glm::vec3 RotationOffset{0};

    bool CheckLeft = false;
    bool CheckRight = false;

    // A line between two points of the frame. The hand lies on its upper side.
    glm::vec3 Line_PositionA{0};
    glm::vec3 Line_PositionB{0};

    // A disc or a rectangle around the frame's origin, facing up.
    float Plane_Radius = -1;
    glm::vec2 Plane_Quad{0};  // the width along x, and the depth along z

    // An arc around the frame's up axis.
    float Arc_Radius = 0;
    float Arc_CenterDegree = 0;  // from the frame's forward axis to the arc's middle
    float Arc_Degree = 0;        // from end to end

    // The side of a cylinder or cone between two rings around the frame's up axis.
    float Cylinder_HeightA = 0;
    float Cylinder_RadiusA = 0;
    float Cylinder_HeightB = 0;
    float Cylinder_RadiusB = 0;

    float Sphere_Radius = 0;
};

/// A tracked hand for which a pose on a surface is searched. All poses are in the world.
struct GuidedHand {
    Host::Pose pose;
    bool isLeft = false;
    bool isSecondAxisLocked = false;

    /// The axis that points out of the back of the hand. It is aligned with the surface's normal.
    glm::vec3 BackAxis() const;
};

/// Returns the frame of a surface on an object at `target`.
Host::Pose CalculateTransform(const Host::Pose& target, const glm::vec3& offsetPos, const glm::vec3& offsetRot);

/// Returns the hand's rotation, turned as little as possible to lie on a surface with this normal. With its second axis
/// locked, the hand also turns towards `forward`: fully if it is within `fuzzyAngle` degrees of it, and otherwise until
/// it is that close.
glm::quat CalculateSurfaceQuaternion(const GuidedHand& hand, const glm::vec3& forward, const glm::vec3& normal,
                                     float fuzzyAngle);

/// Returns the pose on the surface that is nearest to the hand. Absent if there is no single nearest one, as at a
/// sphere's centre.
std::optional<Host::Pose> CalculateNearestPose(const GuideSurfaceSetting& setting, const Host::Pose& target,
                                               const GuidedHand& hand);

}  // namespace Fennic::Solvane::Interaction::Guide
