#include "host/picture/Camera.h"

#include "host/objects/SceneObject.h"
#include "host/picture/Picture.h"
#include "host/picture/Scenery.h"

#include <glm/gtc/matrix_transform.hpp>

namespace Host {

Ref<Camera> Camera::Main() {
    const auto& cameras = Scenery::Running().cameras;
    const auto main = std::ranges::find_if(cameras, [](Camera* each) { return each->Self()->Tag() == "MainCamera"; });
    return main == cameras.end() ? nullptr : *main;
}

void Camera::OnEnabled() {
    Scenery::Running().cameras.push_back(this);
}

void Camera::OnDisabled() {
    std::erase(Scenery::Running().cameras, this);
}

glm::vec2 Camera::HalfView() const {
    const glm::vec2 size(Picture::Size());
    const float half = std::tan(glm::radians(m_fieldOfView) / 2);
    return {half * size.x / size.y, half};
}

glm::vec3 Camera::ToViewport(const glm::vec3& point) const {
    const glm::vec3 seen(ViewMatrix() * glm::vec4(point, 1));
    const glm::vec2 place = seen.z == 0 ? glm::vec2(0) : glm::vec2(seen) / (HalfView() * seen.z);
    return {place * 0.5f + 0.5f, seen.z};
}

glm::vec3 Camera::ScreenToWorld(const glm::vec2& pixel, float depth) const {
    const glm::vec2 place = (pixel / glm::vec2(Picture::Size()) * 2.0f - 1.0f) * HalfView() * depth;
    return Place()->Position() + Place()->Rotation() * glm::vec3(place, depth);
}

glm::mat4 Camera::ViewMatrix() const {
    // The scale of its object does not change what a camera sees.
    return glm::mat4_cast(glm::inverse(Place()->Rotation())) * glm::translate(glm::mat4(1), -Place()->Position());
}

glm::mat4 Camera::ProjectionMatrix() const {
    const glm::vec2 half = HalfView();
    return glm::perspectiveLH_NO(glm::radians(m_fieldOfView), half.x / half.y, m_near, m_far);
}

}  // namespace Host
