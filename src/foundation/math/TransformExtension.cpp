/*
 * Offers short helpers for transforms, matrices and panel rectangles that keep no state of their
 * own. They read or change the object passed in, and the searches hand back references to existing
 * transforms.
 */
#include "foundation/math/TransformExtension.h"

#include "host/base/Math.h"
#include "host/panel/PanelRect.h"

namespace Fennic {

using Host::Ref;
using Host::Transform;

Ref<Transform> TransformExtension::FindDeep(const Host::SceneObject& self, std::string_view name,
                                            bool isIncludeInactive) {
    const auto inactive = isIncludeInactive ? Host::Inactive::Include : Host::Inactive::Skip;
    for (const auto& each : self.GetAllBelow<Transform>(inactive)) {
        // The whole name has to match exactly. Names may occur more than once, and the first in
        // search order wins.
        if (each->ObjectName() == name) {
            return each;
        }
    }
    return {};
}

void TransformExtension::ResetLocal(Transform& transform, bool isResetPosition, bool isResetRotation,
                                    bool isResetScale) {
    if (isResetPosition) {
        transform.SetLocalPosition({0, 0, 0});
    }
    if (isResetRotation) {
        transform.SetLocalRotation(Host::NoRotation);
    }
    if (isResetScale) {
        // The neutral scale is 1; a scale of 0 would collapse the object to a point.
        transform.SetLocalScale({1, 1, 1});
    }
}

void TransformExtension::ResetWorld(Transform& transform, bool isResetPosition, bool isResetRotation) {
    if (isResetPosition) {
        // Under a parent at (5, 0, 0) without rotation or scale, the local position becomes (-5,
        // 0, 0), whereas `ResetLocal` would put the object at its parent.
        transform.SetPosition({0, 0, 0});
    }
    if (isResetRotation) {
        transform.SetRotation(Host::NoRotation);
    }
}

void TransformExtension::TranslateX(Transform& self, float x) {
    self.Translate({x, 0, 0});
}
void TransformExtension::TranslateY(Transform& self, float y) {
    self.Translate({0, y, 0});
}
void TransformExtension::TranslateZ(Transform& self, float z) {
    self.Translate({0, 0, z});
}

void TransformExtension::AddChildren(Transform& self, std::span<const Ref<Host::SceneObject>> children) {
    for (const auto& child : children) {
        // Each reference is followed straight away, so it must point to an object. An empty span
        // changes nothing.
        child->Place()->SetParent(&self);
    }
}

glm::vec3 TransformExtension::CreateUp(const Transform& self) {
    // Only the rotation is used, so position and scale do not affect the direction.
    return self.Rotation() * Host::Axis::Up;
}
glm::vec3 TransformExtension::CreateRight(const Transform& self) {
    return self.Rotation() * Host::Axis::Right;
}
glm::vec3 TransformExtension::CreateForward(const Transform& self) {
    return self.Rotation() * Host::Axis::Forward;
}

std::vector<Ref<Transform>> TransformExtension::GetEnumerableChildrens(const Transform& self) {
    // The list is a copy, so a caller may reparent children while walking through it.
    return {self.Children().begin(), self.Children().end()};
}

std::vector<Ref<Transform>> TransformExtension::FindAllTransforms(Transform& self) {
    return self.Self()->GetAllBelow<Transform>(Host::Inactive::Include);
}

glm::vec3 Matrix4x4Extension::MultiplyPoint3x4(const glm::mat4& self, const glm::vec3& point) {
    // The 1 brings in the translation: a matrix that moves by (1, 2, 3) takes (1, 0, 0) to (2, 2,
    // 3). The resulting w is dropped without a division, so this does not suit a perspective
    // projection.
    return self * glm::vec4(point, 1);
}
glm::vec3 Matrix4x4Extension::MultiplyVector(const glm::mat4& self, const glm::vec3& vector) {
    // Cutting the matrix to 3x3 drops the translation, so a matrix that only moves leaves the
    // vector as it is.
    return glm::mat3(self) * vector;
}

float RectTransformExtension::GetWidth(const Host::PanelRect& self) {
    return self.Size().x;
}
float RectTransformExtension::GetHeight(const Host::PanelRect& self) {
    return self.Size().y;
}
void RectTransformExtension::SetWidth(Host::PanelRect& self, float width) {
    // The size is set as a whole, so the current height is passed back: 200 by 50 with a width of
    // 300 becomes 300 by 50.
    self.SetSize({width, self.Size().y});
}
void RectTransformExtension::SetHeight(Host::PanelRect& self, float height) {
    self.SetSize({self.Size().x, height});
}
void RectTransformExtension::SetSize(Host::PanelRect& self, float width, float height) {
    self.SetSize({width, height});
}

}  // namespace Fennic
