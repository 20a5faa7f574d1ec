#include "host/device/GlDevice.h"

#include "host/base/Errors.h"
#include "host/device/GlGeometry.h"
#include "host/device/GlTexture.h"

#include <fmt/format.h>
#include <glm/matrix.hpp>

namespace Host {
namespace {

int s_openNumber = 0;
int s_lastNumber = 0;

Geometry WholeScreen() {
    Geometry screen;
    const std::uint32_t white = ToBytes({1, 1, 1});
    screen.AddQuad({{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}}, {{0, 0}, {0, 1}, {1, 1}, {1, 0}},
                   {white, white, white, white});
    return screen;
}

/// A mirrored shape shows its triangles the other way round.
bool IsMirrored(const glm::mat4& place) {
    return glm::determinant(glm::mat3(place)) < 0;
}

void SetSides(const DrawCall& call) {
    glFrontFace(IsMirrored(call.places[0]) ? GL_CCW : GL_CW);
    if (!call.geometry || call.shader->IsTwoSided()) {
        glDisable(GL_CULL_FACE);
    } else {
        glEnable(GL_CULL_FACE);
        glCullFace(call.isOutline ? GL_FRONT : GL_BACK);
    }
}

void SetMixing(const DrawCall& call) {
    call.isBlended ? glEnable(GL_BLEND) : glDisable(GL_BLEND);
    call.geometry && !call.isInFront ? glEnable(GL_DEPTH_TEST) : glDisable(GL_DEPTH_TEST);
    glDepthMask(!call.isBlended && call.mask != MaskUse::Leave);
}

/// Masks are numbers beside the depth: 1 inside, 0 outside.
void SetMask(MaskUse use) {
    const bool isLeft = use == MaskUse::Leave;
    glColorMask(!isLeft, !isLeft, !isLeft, !isLeft);
    if (use == MaskUse::None) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(isLeft ? GL_ALWAYS : GL_EQUAL, use == MaskUse::Outside ? 0 : 1, 1);
    glStencilOp(GL_KEEP, GL_KEEP, isLeft ? GL_REPLACE : GL_KEEP);
}

}  // namespace

int OpenGlNumber() {
    return s_openNumber;
}

GlDevice::GlDevice() : m_screen(WholeScreen()) {
    s_openNumber = ++s_lastNumber;
    glGetIntegerv(GL_MAX_SAMPLES, &m_mostSamples);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDepthFunc(GL_LEQUAL);
}

// The context may go before the members do, so they are told not to look for it.
GlDevice::~GlDevice() {
    s_openNumber = 0;
}

void GlDevice::BeginFrame(glm::ivec2 size, int samples) {
    m_size = size;
    m_samples = std::clamp(samples, 1, std::max(m_mostSamples, 1));
    m_picture.Resize(ShownSize(), 1, GL_RGBA8);
    m_latest = 0;
}

void GlDevice::BeginCamera(ClearKind clear, const Color& color, const ShaderValues& scene) {
    m_scene = scene;
    ++m_sceneNumber;
    m_image.Resize(m_size, m_samples, GL_RGBA16F);
    m_overlay.Resize(m_size, m_samples, GL_RGBA16F);
    m_finished.Resize(m_size, 1, GL_RGBA16F);
    if (clear == ClearKind::Color || m_latest == 0) {
        m_image.Clear(clear == ClearKind::Color ? ToLinear(color) : Color(0, 0, 0));
    } else if (m_latest == m_finished.Texture()) {
        DrawOver(m_image, "Copy", nullptr);  // this camera draws on top of what the last one has finished
    }
    if (clear == ClearKind::Depth) {
        m_image.ClearDepth();
    }
    SetLayer(DrawLayer::Image);
}

void GlDevice::SetLayer(DrawLayer layer) {
    if (layer == DrawLayer::Overlay) {
        m_overlay.Clear({});
    } else if (m_layer == DrawLayer::Overlay) {
        m_overlay.Resolve();
    }
    m_layer = layer;
    BindLayer();
}

void GlDevice::BindLayer() const {
    (m_layer == DrawLayer::Overlay ? m_overlay : m_image).Bind();
}

void GlDevice::SetTarget(TargetTexture* target) {
    if (m_target) {
        FinishTarget(*m_target);
    }
    m_target = target;
    if (target) {
        glBindFramebuffer(GL_FRAMEBUFFER, FramebufferOf(*target));
        glViewport(0, 0, target->Width(), target->Height());
    } else {
        BindLayer();
    }
}

GlProgram& GlDevice::Program(std::string_view shaderFile, const ValueSources& values) {
    auto found = m_shaders.find(shaderFile);
    if (found == m_shaders.end()) {
        found = m_shaders.emplace(shaderFile, GlShader(shaderFile)).first;
    }
    return found->second.ProgramFor(values);
}

void GlDevice::Draw(const DrawCall& call) {
    if (!call.places.empty()) {
        DrawWith(Program(call.shader->Programs()[static_cast<std::size_t>(call.pass)], call.values), call);
    }
}

void GlDevice::DrawWith(GlProgram& program, const DrawCall& call) {
    const Geometry::Part part = call.geometry ? call.part : m_screen.parts[0];
    BindGeometry(call.geometry ? *call.geometry : m_screen);
    program.Use(call, m_scene, m_sceneNumber);
    program.SetImage("CameraImage", m_latest);
    program.SetImage("OverlayImage", m_overlay.Texture());
    SetSides(call);
    SetMixing(call);
    SetMask(call.mask);
    glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(part.count), GL_UNSIGNED_INT,
                            reinterpret_cast<const void*>(part.first * sizeof(std::uint32_t)),
                            static_cast<GLsizei>(call.places.size()));
}

void GlDevice::DrawOver(const GlCanvas& canvas, std::string_view program, const ShaderValues* values) {
    static const glm::mat4 nowhere(1);
    DrawCall call;
    call.values = {nullptr, nullptr, values};
    call.places = std::span(&nowhere, 1);
    canvas.Bind();
    DrawWith(Program(program, call.values), call);
}

void GlDevice::EndCamera(const ShaderValues* finalValues) {
    m_image.Resolve();
    m_latest = m_image.Texture();
    if (finalValues) {
        DrawOver(m_finished, "Final", finalValues);
        m_latest = m_finished.Texture();
    }
}

void GlDevice::Show() {
    if (m_latest == 0) {
        m_picture.Clear({0, 0, 0});  // nobody has looked
    } else {
        DrawOver(m_picture, "Show", nullptr);
    }
}

Image GlDevice::Capture() {
    const glm::ivec2 size = m_picture.Size();
    Image image(size.x, size.y);
    m_picture.Bind();
    glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    if (const GLenum error = glGetError(); error != GL_NO_ERROR) {
        throw InvalidOperationException(fmt::format("The picture could not be drawn (OpenGL error {:#x}).", error));
    }
    return image;
}

glm::mat4 GlDevice::TextureProjection(const glm::mat4& projection) const {
    return projection;  // OpenGL's textures start at the lower left, as its screen does
}

}  // namespace Host
