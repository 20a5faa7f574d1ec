// Draws with OpenGL 4.5 into an off-screen image. An OpenGL context must be current when it is created.
//
// All colours are linear while drawing. The last step converts them to sRGB for the screen.
#pragma once

#include "host/device/GlCanvas.h"
#include "host/device/GlLooks.h"
#include "host/device/GlState.h"
#include "host/device/GlStream.h"
#include "host/device/GlVertices.h"
#include "host/picture/DrawDevice.h"

namespace Host {

class GlDevice : public DrawDevice {
public:
    GlDevice();
    ~GlDevice() override;

    void BeginFrame(glm::ivec2 size, int samples) override;
    void BeginCamera(ClearKind clear, const Color& color, const SceneValues& scene) override;
    void Draw(const DrawCall& call) override;
    void SetLayer(DrawLayer layer) override;
    void SetTarget(TargetTexture* target) override;
    void EndCamera(const ShaderValues* finalValues) override;
    void Show() override;
    Image Capture() override;
    bool PrepareProgram() override;
    int UnpreparedCount() const override { return m_looks.UnpreparedCount(); }
    glm::mat4 TextureProjection(const glm::mat4& projection) const override;

protected:
    /// Whether a camera has drawn in this frame.
    bool HasPicture() const { return m_latest != 0; }

    /// The finished picture, ready to be copied to a window.
    const GlCanvas& Picture() const { return m_picture; }

    /// Fills `canvas` by a shader program that has the current picture as its input. Returns false, and leaves the
    /// canvas as it is, if the driver refuses the program.
    bool DrawOver(const GlCanvas& canvas, std::string_view program, const ShaderValues* values);

private:
    void UseScene(const SceneValues& scene);
    void DrawWith(const GlLooks::Look& look, const DrawCall& call);
    void BindLayer() const;

    const int m_number;  // see `OpenGlNumber`
    int m_mostSamples = 1;
    int m_samples = 1;     // in this frame
    glm::ivec2 m_size{0};  // of the cameras' images in this frame, which the first camera makes
    GlCanvas m_image;      // the image of the current camera
    GlCanvas m_overlay;    // its objects on the layer "Overlay"
    GlCanvas m_finished;   // the image with its screen effects
    GlCanvas m_picture;    // the picture as it is shown
    GLuint m_latest = 0;   // the texture that holds the picture so far; 0 before the first camera
    DrawLayer m_layer = DrawLayer::Image;
    TargetTexture* m_target = nullptr;
    GlState m_state;  // forgotten by everything that uses OpenGL directly
    GlLooks m_looks;
    GlBuffer m_scene = GlBuffer::Make();  // the values of the current camera
    GlStream m_stream;                    // the instances of all draws
    GlVertices m_vertices{m_stream.Name()};
    Geometry m_screen;
};

}  // namespace Host
