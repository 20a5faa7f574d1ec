// Helpers for transforms, matrices, and rectangles on panels:
//
//     TransformExtension::ResetLocal(*cup->Place());
//     const auto handle = TransformExtension::FindDeep(*door->Self(), "Handle", true);
#pragma once

#include "host/objects/SceneObject.h"

#include <glm/mat4x4.hpp>

#include <span>
#include <string_view>
#include <vector>

namespace Host {
class PanelRect;
}

namespace Fennic::TransformExtension {

/// Returns the first object with this name: `self`, then everything below it, depth-first. Empty if there is none.
Host::Ref<Host::Transform> FindDeep(const Host::SceneObject& self, std::string_view name, bool isIncludeInactive);

/// Resets the local position, rotation and scale.
void ResetLocal(Host::Transform& transform, bool isResetPosition = true, bool isResetRotation = true,
                bool isResetScale = true);

/// Resets the position and rotation in world space. The scale stays.
void ResetWorld(Host::Transform& transform, bool isResetPosition = true, bool isResetRotation = true);

/// Move the object along its own axes.
void TranslateX(Host::Transform& self, float x);
void TranslateY(Host::Transform& self, float y);
void TranslateZ(Host::Transform& self, float z);

/// Makes these objects children of `self`. They stay where they are in the world.
void AddChildren(Host::Transform& self, std::span<const Host::Ref<Host::SceneObject>> children);

glm::vec3 CreateUp(const Host::Transform& self);
glm::vec3 CreateRight(const Host::Transform& self);
glm::vec3 CreateForward(const Host::Transform& self);

std::vector<Host::Ref<Host::Transform>> GetEnumerableChildrens(const Host::Transform& self);

/// Returns `self`, then everything below it, depth-first.
std::vector<Host::Ref<Host::Transform>> FindAllTransforms(Host::Transform& self);

}  // namespace Fennic::TransformExtension

namespace Fennic::Matrix4x4Extension {

/// Transforms a point: rotates, scales and moves it.
glm::vec3 MultiplyPoint3x4(const glm::mat4& self, const glm::vec3& point);

/// Transforms a vector: rotates and scales it.
glm::vec3 MultiplyVector(const glm::mat4& self, const glm::vec3& vector);

}  // namespace Fennic::Matrix4x4Extension

namespace Fennic::RectTransformExtension {

float GetWidth(const Host::PanelRect& self);
float GetHeight(const Host::PanelRect& self);
void SetWidth(Host::PanelRect& self, float width);
void SetHeight(Host::PanelRect& self, float height);
void SetSize(Host::PanelRect& self, float width, float height);

}  // namespace Fennic::RectTransformExtension
