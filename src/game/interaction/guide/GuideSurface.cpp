/*
 * Finds the pose in which a hand rests on a simple shape. `CalculateNearestPose` builds the
 * surface's frame, takes the hand's position into it, and lets one function per shape return the
 * nearest point and perhaps a normal. The result goes back to the world, where the hand is turned
 * so that its back follows the normal. Two outcomes must be kept apart: no contact gives no pose
 * at all, while a contact without a normal moves the hand but leaves its rotation.
 */
#include "game/interaction/guide/GuideSurface.h"

#include "host/base/Math.h"
#include "host/interaction/SimpleInteractable.h"

namespace Fennic::Solvane::Interaction::Guide {
namespace {

using Host::Normalised;
using Host::Axis::Forward;
using Host::Axis::Up;

constexpr float Tiny = 0.001f;     // metres within which a direction is not trusted
constexpr float Tinier = 0.0001f;  // the same for lines and spheres

constexpr auto NearestOnSegment = Host::SimpleInteractable::CalculateNearestPoint;

/// A point of a surface. Like `hand` in the functions below, it is in the surface's own frame.
struct Contact {
    glm::vec3 point{0};
    std::optional<glm::vec3> normal{};  // without one, the hand keeps its rotation
};

Contact OnLine(const GuideSurfaceSetting& line, const glm::vec3& hand) {
    const glm::vec3 span = line.Line_PositionB - line.Line_PositionA;
    // Two ends that coincide give no direction. Forward stands in for it, so the normal is then
    // simply up.
    const glm::vec3 direction = glm::length(span) < Tinier ? Forward : span;
    // The normal is up without its part along the line. For a line towards (0, 1, 1) it is (0,
    // 0.5, -0.5), which is not of unit length.
    return {NearestOnSegment(line.Line_PositionA, line.Line_PositionB, hand), Host::ProjectOnPlane(Up, direction)};
}

Contact OnDisc(const GuideSurfaceSetting& disc, const glm::vec3& hand) {
    const glm::vec3 spoke{hand.x, 0, hand.z};
    const float distance = glm::length(spoke);
    // The height of the hand does not count. On a disc of 0.1, a hand at (0.3, 0.2, 0.4) has a
    // spoke of 0.5 and lands on (0.06, 0, 0.08). Over the very centre there is no spoke to divide
    // by.
    return distance < Tiny ? Contact() : Contact{spoke / distance * std::min(distance, disc.Plane_Radius), Up};
}

Contact OnRectangle(const GuideSurfaceSetting& rectangle, const glm::vec3& hand) {
    // Half the size on each side, without its sign, because the clamp needs a lower bound that is
    // not above the upper one. The zero height flattens the hand onto the plane.
    const glm::vec3 corner = glm::abs(glm::vec3(rectangle.Plane_Quad.x, 0, rectangle.Plane_Quad.y)) / 2.0f;
    return {glm::clamp(hand, -corner, corner), Up};
}

std::optional<Contact> OnArc(const GuideSurfaceSetting& arc, const glm::vec3& hand) {
    if (glm::length(hand) < Tiny) {
        return {};
    }
    const glm::vec3 middle = Host::AxisRotation(arc.Arc_CenterDegree, Up) * Forward;
    const float toHand = Host::SignedAngle(middle, {hand.x, 0, hand.z}, Up);
    // The angle is measured from the arc's middle, so half the arc lies on each side: on an arc of
    // 60 degrees, a hand 50 degrees off is held at 30.
    const float degrees = Host::Clamp(toHand, -arc.Arc_Degree / 2, arc.Arc_Degree / 2);
    const glm::vec3 outwards = Host::AxisRotation(degrees, Up) * middle;
    return Contact{outwards * arc.Arc_Radius, outwards};
}

std::optional<Contact> OnCylinder(const GuideSurfaceSetting& cylinder, const glm::vec3& hand) {
    const glm::vec3 centreA = Up * cylinder.Cylinder_HeightA;
    const glm::vec3 centreB = Up * cylinder.Cylinder_HeightB;
    // Without a height there is no side to rest on, and for a hand on the axis no direction is
    // nearer than another.
    if (glm::distance(centreA, centreB) < Tiny ||
        glm::distance(NearestOnSegment(centreA, centreB, hand), hand) < Tiny) {
        return {};
    }
    // The nearest point lies on the straight line of the side that faces the hand.
    const glm::vec3 outwards = Normalised(glm::vec3(hand.x, 0, hand.z));
    const glm::vec3 rimA = centreA + outwards * cylinder.Cylinder_RadiusA;
    const glm::vec3 rimB = centreB + outwards * cylinder.Cylinder_RadiusB;
    // The tangent runs around the ring. Its cross product with the slope points away from the axis
    // whichever ring is higher, and on a cone it leans towards the narrow end.
    const glm::vec3 tangent = glm::cross(centreB - centreA, outwards);
    return Contact{NearestOnSegment(rimA, rimB, hand), glm::cross(Normalised(tangent), Normalised(rimB - rimA))};
}

std::optional<Contact> OnSphere(const GuideSurfaceSetting& sphere, const glm::vec3& hand) {
    // A sphere without a size acts as a point that draws the hand in and leaves its rotation
    // alone.
    if (sphere.Sphere_Radius < Tinier) {
        return Contact();
    }
    if (glm::length(hand) < Tinier) {
        return {};
    }
    // The normal keeps the length of the hand's distance; only its direction matters.
    return Contact{Normalised(hand) * sphere.Sphere_Radius, hand};
}

std::optional<Contact> NearestContact(const GuideSurfaceSetting& setting, const glm::vec3& hand) {
    switch (setting.SurfaceType) {
        case GuideSurfaceType::Line:
            return OnLine(setting, hand);
        case GuideSurfaceType::PlaneCircle:
            return OnDisc(setting, hand);
        case GuideSurfaceType::PlaneQuad:
            return OnRectangle(setting, hand);
        case GuideSurfaceType::Arc:
            return OnArc(setting, hand);
        case GuideSurfaceType::Cylinder:
            return OnCylinder(setting, hand);
        case GuideSurfaceType::Sphere:
            return OnSphere(setting, hand);
    }
    // Reached only for a value outside the enumeration, which then guides nothing.
    return {};
}

}  // namespace

glm::vec3 GuidedHand::BackAxis() const {
    // The two hands are mirrored, so the same local axis points out of the back of one and out of
    // the palm of the other.
    return pose.rotation * (isLeft ? -Host::Axis::Right : Host::Axis::Right);
}

Host::Pose CalculateTransform(const Host::Pose& target, const glm::vec3& offsetPos, const glm::vec3& offsetRot) {
    const glm::quat rotation = target.rotation * Host::EulerRotation(offsetRot);
    // The offset is turned by the rotation offset as well, so a change of `offsetRot` also swings
    // the origin around the target.
    return {target.position + rotation * offsetPos, rotation};
}

glm::quat CalculateSurfaceQuaternion(const GuidedHand& hand, const glm::vec3& forward, const glm::vec3& normal,
                                     float fuzzyAngle) {
    // The turn is between world directions, so it has to stand to the left of the hand's rotation.
    const glm::quat onSurface = Host::RotationBetween(hand.BackAxis(), normal) * hand.pose.rotation;
    if (!hand.isSecondAxisLocked) {
        return onSurface;
    }
    const glm::vec3 handForward = onSurface * Forward;
    const float off = Host::Angle(handForward, forward);
    // With a fuzzy angle of 10, a hand 30 degrees off turns by 20 and stays 10 off, while one 6
    // degrees off turns by the full 6.
    const float turn = off < std::abs(fuzzyAngle) ? off : off - std::abs(fuzzyAngle);
    return Host::AxisRotation(turn, glm::cross(handForward, forward)) * onSurface;
}

std::optional<Host::Pose> CalculateNearestPose(const GuideSurfaceSetting& setting, const Host::Pose& target,
                                               const GuidedHand& hand) {
    const auto [origin, axes] = CalculateTransform(target, setting.PositionOffset, setting.RotationOffset);
    const std::optional<Contact> contact = NearestContact(setting, glm::inverse(axes) * (hand.pose.position - origin));
    if (!contact) {
        return {};
    }
    Host::Pose pose{origin + axes * contact->point, hand.pose.rotation};
    if (contact->normal) {
        // The contact is in the surface's frame but the hand is in the world, so both directions
        // are turned by `axes` first.
        pose.rotation =
            CalculateSurfaceQuaternion(hand, axes * Forward, axes * *contact->normal, setting.SecondAxisFuzzyAngle);
    }
    return pose;
}

}  // namespace Fennic::Solvane::Interaction::Guide
