// Connects the OpenXR runtime with OpenGL and the X window system. Only GlBinding.cpp includes the headers of X11.
#pragma once

#include "host/headset/openxr/OpenXr.h"

namespace Host::OpenXr {

class Instance;

/// The OpenGL context of the window. Runtimes draw, too, and some leave another context behind when a call returns:
///
///     Check(context.After(xrWaitFrame(...)), "wait for a frame");
///
/// It is also made current again at the end of this object.
class GlContext {
public:
    /// Remembers the current context.
    GlContext();
    GlContext(const GlContext&) = delete;
    GlContext& operator=(const GlContext&) = delete;
    ~GlContext() { MakeCurrent(); }

    void MakeCurrent() const;

    /// Makes the context current again after a call, and returns the call's result.
    XrResult After(XrResult result) const {
        MakeCurrent();
        return result;
    }

private:
    void* m_display;
    void* m_context;
    unsigned long m_drawable;
};

/// Creates a session that draws with the current OpenGL context, which must belong to an X11 window.
XrSession CreateGlSession(const Instance& instance);

/// Returns the names of a swapchain's OpenGL textures, in the order of their indices.
std::vector<std::uint32_t> TexturesOf(XrSwapchain swapchain);

}  // namespace Host::OpenXr
