/*
 * Creates an OpenGL 4.5 core context through EGL without any surface, and puts a drawing device of
 * a fixed size on top of it. Each step of the setup needs the one before, and the first that fails
 * throws an exception with the EGL error.
 */
#include "host/device/MemoryDevice.h"
#include "host/base/Errors.h"
#include "host/device/GlDevice.h"

#include <epoxy/egl.h>

#include <fmt/format.h>

namespace Host {
namespace {

/// A place for OpenGL to work without a display.
class MemoryContext {
public:
    MemoryContext() : m_display(eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr)) {
        // A missing display shows here as well, because EGL refuses to initialize it.
        Check(eglInitialize(m_display, nullptr, nullptr), "start");
        // EGL would otherwise create a context for OpenGL ES, its default.
        Check(eglBindAPI(EGL_OPENGL_API), "offer OpenGL");
        constexpr EGLint Wanted[] = {
            EGL_CONTEXT_MAJOR_VERSION,           4,       EGL_CONTEXT_MINOR_VERSION, 5, EGL_CONTEXT_OPENGL_PROFILE_MASK,
            EGL_CONTEXT_OPENGL_CORE_PROFILE_BIT, EGL_NONE};
        m_context = eglCreateContext(m_display, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, Wanted);
        Check(m_context != EGL_NO_CONTEXT, "offer OpenGL 4.5");
        Check(eglMakeCurrent(m_display, EGL_NO_SURFACE, EGL_NO_SURFACE, m_context), "work without a surface");
    }
    MemoryContext(const MemoryContext&) = delete;
    MemoryContext& operator=(const MemoryContext&) = delete;

    /// The display is the whole process's, and stays.
    ~MemoryContext() {
        eglMakeCurrent(m_display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        eglDestroyContext(m_display, m_context);
    }

private:
    static void Check(bool isDone, std::string_view what) {
        if (!isDone) {
            throw InvalidOperationException(
                fmt::format("The graphics driver cannot {} (EGL error {:#x}).", what, eglGetError()));
        }
    }

    EGLDisplay m_display;
    EGLContext m_context = EGL_NO_CONTEXT;
};

// The order of the bases matters: the context is current before GlDevice is constructed, and goes
// only after GlDevice has been destroyed, so both can call OpenGL.
class MemoryDevice : private MemoryContext, public GlDevice {
public:
    explicit MemoryDevice(glm::ivec2 size) : m_size(size) {}
    glm::ivec2 ShownSize() const override { return m_size; }

private:
    glm::ivec2 m_size;
};

}  // namespace

std::unique_ptr<DrawDevice> OpenMemoryDevice(glm::ivec2 size) {
    return std::make_unique<MemoryDevice>(size);
}

}  // namespace Host
