/*
 * Reduces a hand's spheres to the one point that pushes a face deepest. Each centre is taken into
 * the target's space, turned into a pushing point and compared along the axis. The search starts
 * at zero, so a point behind the target's origin never wins.
 */
#include "game/interaction/controls/PushInteractionShape.h"

namespace Fennic::Solvane::Interaction {
namespace {

/// Where a sphere pushes the face: with its front when it is over the face, or else where it meets the rim.
glm::vec3 PushingPoint(const glm::vec3& centre, float radius, float faceRadius, const glm::vec3& axis) {
    constexpr float Least = 0.001f;
    const glm::vec3 across = Host::ProjectOnPlane(centre, axis);
    const float fromAxis = glm::length(across);
    // Past this test `fromAxis` is above 0.001, so the division below cannot be by zero.
    if (faceRadius < Least || fromAxis <= faceRadius) {
        return centre + axis * radius;
    }
    const glm::vec3 fromRim = centre - across * (faceRadius / fromAxis);
    // With a face of 0.02, a sphere of 0.01 whose centre is 0.024 off the axis and 0.003 before
    // the face is 0.005 from the rim, and pushes 0.003 deep.
    const bool meetsRimFromFront = glm::length(fromRim) <= radius && glm::dot(fromRim, axis) < 0;
    return meetsRimFromFront ? centre - Host::Normalised(fromRim) * radius : glm::vec3(0);
}

}  // namespace

void PushInteractionShape::OnCreated() {
    if (m_elements.empty()) {
        m_elements.push_back({Place(), 0});
    }
}

glm::vec3 PushInteractionShape::GetNearestInteractableLocalPosition(const Host::Transform& target,
                                                                    float baseTriggerRadius,
                                                                    const glm::vec3& axis) const {
    glm::vec3 deepest(0);
    for (const Element& element : m_elements) {
        const glm::vec3 centre = target.PointToLocal(element.BaseTransform->Position());
        const glm::vec3 point = PushingPoint(centre, element.Radius, baseTriggerRadius, axis);
        deepest = glm::dot(point - deepest, axis) >= 0 ? point : deepest;
    }
    return deepest;
}

}  // namespace Fennic::Solvane::Interaction
