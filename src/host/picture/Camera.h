// Where the scene is seen from. Every enabled camera draws into the picture, in the order of enabling.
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
    /// The first enabled one whose object has the tag "MainCamera". Empty when there is none.
    static Ref<Camera> Main();

    /// What is wiped away before it draws.
    ClearKind GetClearKind() const { return m_clearKind; }
    void SetClearKind(ClearKind kind) { m_clearKind = kind; }
    const Color& ClearColor() const { return m_clearColor; }
    void SetClearColor(const Color& color) { m_clearColor = color; }

    /// From the lower to the upper edge, in degrees.
    float FieldOfView() const { return m_fieldOfView; }
    void SetFieldOfView(float degrees) { m_fieldOfView = degrees; }

    /// Nothing nearer or farther is drawn.
    float Near() const { return m_near; }
    void SetNear(float metres) { m_near = metres; }
    float Far() const { return m_far; }
    void SetFar(float metres) { m_far = metres; }

    /// The layers that it sees, one bit for each.
    std::uint32_t Mask() const { return m_mask; }
    void SetMask(std::uint32_t mask) { m_mask.bits = mask; }

    // ---- All of these work while the camera is off, too. While an eye's picture is drawn, they are that eye's ----

    /// x and y from 0 to 1, from the lower left corner; z in metres ahead, negative behind.
    glm::vec3 ToViewport(const glm::vec3& point) const;

    /// The point that lies `depth` metres ahead behind a pixel, counted from the lower left corner.
    glm::vec3 ScreenToWorld(const glm::vec2& pixel, float depth) const;

    /// Where it looks from, in the world.
    Pose ViewPose() const;

    /// The viewport point that lies straight ahead: (0.5, 0.5) but for the eyes of a headset.
    glm::vec2 ViewCentre() const;

    glm::mat4 ViewMatrix() const;
    glm::mat4 ProjectionMatrix() const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    /// The eye that is being drawn, or else the camera's own symmetric view.
    EyeView View() const;

    ClearKind m_clearKind = ClearKind::Color;
    Color m_clearColor{0.19f, 0.3f, 0.47f};
    float m_fieldOfView = 60;
    float m_near = 0.01f;
    float m_far = 1000;
    LayerMask m_mask;
};

/// Stands beside a camera that needs other settings than most.
class CameraOptions : public Component {
    HOST_TYPE(CameraOptions, Component, HOST_FIELD(m_hasScreenEffects), HOST_FIELD(m_rendererIndex))

public:
    /// Without them no screen effect shows, fades included.
    bool HasScreenEffects() const { return m_hasScreenEffects; }
    void SetHasScreenEffects(bool isOn) { m_hasScreenEffects = isOn; }

    /// Which list of features the picture settings add to it.
    int RendererIndex() const { return m_rendererIndex; }
    void SetRendererIndex(int index) { m_rendererIndex = index; }

private:
    bool m_hasScreenEffects = true;
    int m_rendererIndex = 0;
};

}  // namespace Host
