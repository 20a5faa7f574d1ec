// Connects the OpenXR runtime with OpenGL and the X window system. Only GlBinding.cpp includes the headers of X11.
#pragma once

#include "host/headset/openxr/OpenXr.h"

namespace Host::OpenXr {

class Instance;

/// The OpenGL context of the window. Some runtimes leave another one current when a call returns.
class GlContext {
public:
    /// Remembers the current context.
    GlContext();
    void MakeCurrent() const;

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
