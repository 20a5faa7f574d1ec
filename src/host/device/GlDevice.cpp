#include "host/device/GlDevice.h"

#include "host/base/Errors.h"
#include "host/base/Log.h"
#include "host/device/GlTexture.h"

#include <fmt/format.h>

#include <mutex>
#include <set>

namespace Host {
namespace {

int s_openNumber = 0;
int s_lastNumber = 0;

/// The place of whatever covers the whole target.
const std::array Nowhere{glm::mat4(1)};

Geometry WholeScreen() {
    Geometry screen;
    const std::uint32_t white = ToBytes({1, 1, 1});
    screen.AddQuad({{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}}, {{0, 0}, {0, 1}, {1, 1}, {1, 0}},
                   {white, white, white, white});
    return screen;
}

/// Shaders ask which side they draw, so also a draw that shows both needs to know the front.
void SetSides(GlState& state, const DrawCall& call) {
    const bool isCulled = call.geometry && !call.shader->IsTwoSided();
    state.Set(GL_CULL_FACE, isCulled);
    state.SetFront(IsMirrored(call.places[0]) ? GL_CCW : GL_CW);
    if (isCulled) {
        state.SetHiddenSide(call.isOutline ? GL_FRONT : GL_BACK);
    }
}

void SetMixing(GlState& state, const DrawCall& call) {
    state.Set(GL_BLEND, call.isBlended);
    state.Set(GL_DEPTH_TEST, call.geometry && !call.isInFront);
    state.SetWritesDepth(!call.isBlended && call.mask != MaskUse::Leave);
}

/// Beside its depth each pixel has two bits: whether it is inside of a mask, and whether it shows a hand.
void SetMasks(GlState& state, const DrawCall& call) {
    constexpr GLuint Mask = 1;
    constexpr GLuint Hand = 2;
    const bool isMask = call.mask == MaskUse::Leave;
    const bool isMasked = call.mask == MaskUse::Inside || call.mask == MaskUse::Outside;
    const bool isHand = call.hands == HandPixels::Mark;
    const bool sparesHands = call.hands == HandPixels::Spare;
    const GLuint value = (isMask || call.mask == MaskUse::Inside ? Mask : 0) | (isHand ? Hand : 0);
    const GlState::Stencil stencil{.value = static_cast<GLint>(value),
                                   .tested = (isMasked ? Mask : 0) | (sparesHands ? Hand : 0),
                                   .written = (isMask ? Mask : 0) | (isHand ? Hand : 0)};
    state.SetWritesColor(!isMask);
    state.Set(GL_STENCIL_TEST, stencil.tested || stencil.written);
    if (stencil.tested || stencil.written) {
        state.SetStencil(stencil);
    }
}

/// Drivers call this from any thread, and perhaps for the same mistake in each frame.
void GLAPIENTRY LogIfNew(GLenum, GLenum, GLuint, GLenum, GLsizei, const GLchar* text, const void*) {
    static std::mutex mutex;
    static std::set<std::string> logged;
    std::unique_lock lock(mutex);
    const bool isNew = logged.insert(text).second;
    lock.unlock();  // a listener of the log may cause the next one
    if (isNew) {
        Log::Error(fmt::format("The graphics driver has refused something: {}", text));
    }
}

/// Most drivers work on a thread of their own. To ask for errors would be to wait for that thread, so they report them.
void ListenForErrors() {
    glDebugMessageControl(GL_DONT_CARE, GL_DONT_CARE, GL_DONT_CARE, 0, nullptr, GL_FALSE);
    glDebugMessageControl(GL_DEBUG_SOURCE_API, GL_DEBUG_TYPE_ERROR, GL_DONT_CARE, 0, nullptr, GL_TRUE);
    glDebugMessageCallback(LogIfNew, nullptr);
    glEnable(GL_DEBUG_OUTPUT);
}

}  // namespace

int OpenGlNumber() {
    return s_openNumber;
}

std::uint32_t& OpenGlDeletions() {
    static std::uint32_t deletions = 0;
    return deletions;
}

GlDevice::GlDevice() : m_number(s_openNumber = ++s_lastNumber), m_screen(WholeScreen()) {
    ListenForErrors();
    glGetIntegerv(GL_MAX_SAMPLES, &m_mostSamples);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDepthFunc(GL_LEQUAL);
    glNamedBufferStorage(m_scene, sizeof(SceneValues), nullptr, GL_DYNAMIC_STORAGE_BIT);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, m_scene);
    UseScene({});
}

// The context may go before the members do, so they are told not to look for it.
GlDevice::~GlDevice() {
    s_openNumber = 0;
}

void GlDevice::BeginFrame(glm::ivec2 size, int samples) {
    m_state.Forget();
    m_looks.ForgetUnused();
    m_size = size;
    m_samples = std::clamp(samples, 1, std::max(m_mostSamples, 1));
    m_latest = 0;
    m_picture.Resize(ShownSize(), 1, GL_RGBA8);
}

void GlDevice::BeginCamera(ClearKind clear, const Color& color, const SceneValues& scene) {
    UseScene(scene);
    m_state.Forget();
    m_image.Resize(m_size, m_samples, GL_RGBA16F);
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

/// The driver writes them in the order of the draws: those of the last camera may still wait for the graphics card.
void GlDevice::UseScene(const SceneValues& scene) {
    glNamedBufferSubData(m_scene, 0, sizeof(scene), &scene);
}

void GlDevice::SetLayer(DrawLayer layer) {
    m_state.Forget();
    if (layer == DrawLayer::Overlay) {
        m_overlay.Resize(m_size, m_samples, GL_RGBA16F);  // most scenes have none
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
    m_state.Forget();
    if (m_target) {
        FinishTarget(m_state, *m_target);
    }
    m_target = target;
    if (target) {
        glBindFramebuffer(GL_FRAMEBUFFER, FramebufferOf(m_state, *target));
        glViewport(0, 0, target->Width(), target->Height());
    } else {
        BindLayer();
    }
}

void GlDevice::Draw(const DrawCall& call) {
    if (call.places.empty()) {
        return;
    }
    if (const GlLooks::Look* const look = m_looks.Find(*call.shader, call.pass, call.values)) {
        DrawWith(*look, call);
    }
}

void GlDevice::DrawWith(const GlLooks::Look& look, const DrawCall& call) {
    static const int CameraImage = PropertyId("CameraImage");
    static const int OverlayImage = PropertyId("OverlayImage");
    constexpr std::size_t MostAtOnce = GlStream::Most / sizeof(GlInstance);
    const Geometry::Part part = call.geometry ? call.part : m_screen.parts[0];
    m_state.ForgetDeleted();
    m_state.UseVertices(m_vertices.Name());
    look.program->Use(m_state, look.inputs);
    look.program->SetImage(m_state, CameraImage, m_latest);
    look.program->SetImage(m_state, OverlayImage, m_overlay.Texture());
    SetSides(m_state, call);
    SetMixing(m_state, call);
    SetMasks(m_state, call);
    const GlVertices::Place place = m_vertices.Send(call.geometry ? *call.geometry : m_screen);
    for (std::size_t first = 0; first < call.places.size(); first += MostAtOnce) {
        const std::size_t count = std::min(call.places.size() - first, MostAtOnce);
        const GlStream::Piece piece = m_stream.Take(count * sizeof(GlInstance), sizeof(GlInstance));
        look.program->WriteInstances(call, look.inputs, first, {reinterpret_cast<GlInstance*>(piece.memory), count});
        glDrawElementsInstancedBaseVertexBaseInstance(
            GL_TRIANGLES, static_cast<GLsizei>(part.count), GL_UNSIGNED_INT,
            reinterpret_cast<const void*>((place.firstIndex + part.first) * sizeof(std::uint32_t)),
            static_cast<GLsizei>(count), place.firstVertex,
            static_cast<GLuint>(static_cast<std::size_t>(piece.offset) / sizeof(GlInstance)));
    }
}

bool GlDevice::DrawOver(const GlCanvas& canvas, std::string_view program, const ShaderValues* values) {
    const DrawCall call{.shader = Shader::Find(program).Get(), .values = {nullptr, nullptr, values}, .places = Nowhere};
    const GlLooks::Look* const look = m_looks.Find(*call.shader, call.pass, call.values);
    if (look) {
        canvas.Bind();
        DrawWith(*look, call);
    }
    return look;
}

void GlDevice::EndCamera(const ShaderValues* finalValues) {
    m_state.Forget();
    m_image.Resolve();
    m_latest = m_image.Texture();
    if (finalValues && DrawOver(m_finished, "Final", finalValues)) {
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
    glGetError();  // forgets an earlier one, which was reported
    glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    if (const GLenum error = glGetError(); error != GL_NO_ERROR) {
        throw InvalidOperationException(fmt::format("The picture could not be drawn (OpenGL error {:#x}).", error));
    }
    return image;
}

// The part that drivers leave to the first draw needs no pixels: all vertices lie at one point.
bool GlDevice::PrepareProgram() {
    static const std::array Point{glm::mat4(0)};
    m_state.Forget();
    if (m_image.Size() == glm::ivec2(0)) {
        m_image.Resize({1, 1}, 1, GL_RGBA16F);  // before the first frame
    }
    return m_looks.PrepareNext([this](const GlLooks::Look& look) {
        DrawCall call;
        call.geometry = &m_screen;
        call.part = m_screen.parts[0];
        call.shader = Shader::Find("Copy").Get();
        call.places = Point;
        BindLayer();
        for (const bool isBlended : {false, true}) {
            call.isBlended = isBlended;
            DrawWith(look, call);
        }
    });
}

glm::mat4 GlDevice::TextureProjection(const glm::mat4& projection) const {
    return projection;  // OpenGL's textures start at the lower left, as its screen does
}

}  // namespace Host
