// A viewpoint from which the scene is drawn. All enabled cameras draw into the same picture, in the order in which they
// were enabled.
//
//     const auto eye = Host::Camera::Main();
//     const glm::vec3 place = eye->ToViewport(lamp->Place()->Position());
//     const bool isAhead = place.z > 0;
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Layers.h"
#include "host/objects/Ref.h"
#include "host/picture/DrawDevice.h"
#include "host/picture/EyeView.h"

#include <glm/mat4x4.hpp>

namespace Host {

class Camera : public Component {
    HOST_TYPE(Camera, Component, HOST_FIELD(m_clearKind), HOST_FIELD(m_clearColor), HOST_FIELD(m_fieldOfView),
              HOST_FIELD(m_near), HOST_FIELD(m_far), HOST_FIELD(m_mask))

public:
    /// Returns the first enabled camera whose object has the tag "MainCamera". Empty if there is none.
    static Ref<Camera> Main();

    /// What the camera clears before it draws: colour and depth, depth only, or nothing.
    ClearKind GetClearKind() const { return m_clearKind; }
    void SetClearKind(ClearKind kind) { m_clearKind = kind; }
    const Color& ClearColor() const { return m_clearColor; }
    void SetClearColor(const Color& color) { m_clearColor = color; }

    /// The vertical field of view, in degrees.
    void SetFieldOfView(float degrees) { m_fieldOfView = degrees; }

    /// The near and far clipping distances, in metres.
    float Near() const { return m_near; }
    void SetNear(float metres) { m_near = metres; }
    float Far() const { return m_far; }
    void SetFar(float metres) { m_far = metres; }

    /// The layers that the camera draws, as one bit for each layer.
    std::uint32_t Mask() const { return m_mask; }
    void SetMask(std::uint32_t mask) { m_mask.bits = mask; }

    // ---- The view. Also works while the camera is off. While the picture for one eye of a headset is drawn, these
    // functions use that eye's view ----

    /// Converts a point in the world to the viewport: x and y are 0 to 1 from the lower left corner, z is the depth in
    /// metres, negative behind the camera.
    glm::vec3 ToViewport(const glm::vec3& point) const;

    /// Returns the point in the world that is seen at a pixel, `depth` metres ahead. Pixels count from the lower left
    /// corner.
    glm::vec3 ScreenToWorld(const glm::vec2& pixel, float depth) const;

    /// The position and rotation of the view in the world.
    Pose ViewPose() const;

    /// The viewport point straight ahead: (0.5, 0.5), except for the eyes of a headset.
    glm::vec2 ViewCentre() const;

    /// The width of the view divided by its height.
    float ViewAspect() const;

    glm::mat4 ViewMatrix() const;
    glm::mat4 ProjectionMatrix() const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    /// The view of the eye that is being drawn, or the camera's own symmetric view if there is none.
    EyeView View() const;

    ClearKind m_clearKind = ClearKind::Color;
    Color m_clearColor{0.19f, 0.3f, 0.47f};
    float m_fieldOfView = 60;
    float m_near = 0.01f;
    float m_far = 1000;
    LayerMask m_mask;
};

/// Optional settings for a camera. Add it to the camera's object.
class CameraOptions : public Component {
    HOST_TYPE(CameraOptions, Component, HOST_FIELD(m_hasScreenEffects), HOST_FIELD(m_rendererIndex))

public:
    /// Whether screen effects, including fades, are applied to the camera's image. On by default.
    bool HasScreenEffects() const { return m_hasScreenEffects; }
    void SetHasScreenEffects(bool isOn) { m_hasScreenEffects = isOn; }

    /// The index into `PictureSettings::Renderers`, which selects the features of this camera.
    int RendererIndex() const { return m_rendererIndex; }
    void SetRendererIndex(int index) { m_rendererIndex = index; }

private:
    bool m_hasScreenEffects = true;
    int m_rendererIndex = 0;
};

}  // namespace Host
