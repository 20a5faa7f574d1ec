/*
 * Gives a camera's view of the world, and converts between world, viewport and pixels. `View`
 * gives the window by two opposite corners at a depth of 1, and `ViewPose` says where it stands.
 * The conversions and matrices build on these two, so they agree for the eyes of a headset too.
 */
#include "host/picture/Camera.h"

#include "host/objects/SceneObject.h"
#include "host/picture/Picture.h"
#include "host/picture/PictureModule.h"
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

EyeView Camera::View() const {
    if (const auto& eye = PictureModule::Running().eye) {
        return *eye;
    }
    const glm::vec2 size(Picture::Size());
    // At a depth of 1, half the height is the tangent of half the angle: 60 degrees in a picture
    // twice as wide as high give 0.577, and 1.155 for the width.
    const glm::vec2 half = glm::vec2(size.x / size.y, 1) * std::tan(glm::radians(m_fieldOfView) / 2);
    return {.pose = {}, .low = -half, .high = half};
}

// The scale of its object does not change what a camera sees, but for the distance between the eyes.
Pose Camera::ViewPose() const {
    const auto& eye = PictureModule::Running().eye;
    return eye ? Pose{Place()->PointToWorld(eye->pose.position), Place()->Rotation() * eye->pose.rotation}
               : Place()->GetPose();
}

glm::vec2 Camera::ViewCentre() const {
    return View().Centre();
}

float Camera::ViewAspect() const {
    return View().Aspect();
}

glm::vec3 Camera::ToViewport(const glm::vec3& point) const {
    const EyeView view = View();
    const glm::vec3 seen(ViewMatrix() * glm::vec4(point, 1));
    // A point level with the camera cannot be divided by its depth, and counts as straight ahead.
    const glm::vec2 place = seen.z == 0 ? glm::vec2(0) : glm::vec2(seen) / seen.z;
    return {(place - view.low) / (view.high - view.low), seen.z};
}

glm::vec3 Camera::ScreenToWorld(const glm::vec2& pixel, float depth) const {
    const EyeView view = View();
    const Pose from = ViewPose();
    const glm::vec2 place = glm::mix(view.low, view.high, pixel / glm::vec2(Picture::Size()));
    return from.position + from.rotation * glm::vec3(place * depth, depth);
}

glm::mat4 Camera::ViewMatrix() const {
    const Pose from = ViewPose();
    return glm::mat4_cast(glm::inverse(from.rotation)) * glm::translate(glm::mat4(1), -from.position);
}

glm::mat4 Camera::ProjectionMatrix() const {
    const EyeView view = View();
    const float halfHeight = (view.high.y - view.low.y) / 2;
    glm::mat4 projection = glm::perspectiveLH_NO(2 * std::atan(halfHeight), view.Aspect(), m_near, m_far);
    const glm::vec2 shift = 2.0f * ViewCentre() - 1.0f;
    // This column is multiplied by the depth, which the division by w cancels, so it shifts the
    // whole image evenly: a centre of 0.6 by 0.2, one of 0.5 not at all.
    projection[2].x = shift.x;
    projection[2].y = shift.y;
    return projection;
}

}  // namespace Host
