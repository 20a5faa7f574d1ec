/*
 * Connects an OpenXR session to the OpenGL context that is current on an X11 display.
 * CreateGlSession checks the driver's version, describes the current context to the runtime and
 * opens the session; TexturesOf lists the texture names of a swapchain; GlContext remembers the
 * context it was constructed under and can restore it. CreateGlSession and the GlContext
 * constructor both have to run while the game's context is current.
 */
#include "host/headset/openxr/GlBinding.h"

#include "host/headset/openxr/Instance.h"

#include <epoxy/glx.h>

#define XR_USE_PLATFORM_XLIB
#define XR_USE_GRAPHICS_API_OPENGL
#include <openxr/openxr_platform.h>

namespace Host::OpenXr {
namespace {

/// A runtime gives no session to a program that has not asked this.
void CheckGlVersion(const Instance& instance) {
    // The loader does not export extension functions, so the address is looked up by name.
    PFN_xrVoidFunction function = nullptr;
    Check(xrGetInstanceProcAddr(instance.Handle(), "xrGetOpenGLGraphicsRequirementsKHR", &function), "offer OpenGL");
    const auto askForRequirements = reinterpret_cast<PFN_xrGetOpenGLGraphicsRequirementsKHR>(function);
    auto needs = Tagged<XrGraphicsRequirementsOpenGLKHR>(XR_TYPE_GRAPHICS_REQUIREMENTS_OPENGL_KHR);
    Check(askForRequirements(instance.Handle(), instance.System(), &needs), "say which OpenGL it needs");

    const auto version = static_cast<XrVersion>(epoxy_gl_version());  // 46 for 4.6
    // 46 becomes major 4 and minor 6. XrVersion keeps the major number in the highest bits, so a
    // plain comparison orders versions.
    if (XR_MAKE_VERSION(version / 10, version % 10, XrVersion{0}) < needs.minApiVersionSupported) {
        throw RuntimeException("The OpenXR runtime needs a newer OpenGL than the graphics driver has.");
    }
}

XrGraphicsBindingOpenGLXlibKHR CurrentBinding() {
    auto binding = Tagged<XrGraphicsBindingOpenGLXlibKHR>(XR_TYPE_GRAPHICS_BINDING_OPENGL_XLIB_KHR);
    binding.glxContext = glXGetCurrentContext();
    if (!binding.glxContext) {
        throw RuntimeException("The OpenXR runtime needs an X11 window.");
    }
    binding.xDisplay = glXGetCurrentDisplay();
    binding.glxDrawable = glXGetCurrentDrawable();

    int screen = 0;
    int wanted[] = {GLX_FBCONFIG_ID, 0, None};
    glXQueryContext(binding.xDisplay, binding.glxContext, GLX_SCREEN, &screen);
    // Writes the ID of the context's configuration between the attribute's name and None, so that
    // the list asks for just that configuration.
    glXQueryContext(binding.xDisplay, binding.glxContext, GLX_FBCONFIG_ID, &wanted[1]);
    int count = 0;
    const std::unique_ptr<GLXFBConfig[], int (*)(void*)> configs(
        glXChooseFBConfig(binding.xDisplay, screen, wanted, &count), XFree);
    if (count > 0) {
        int visual = 0;
        binding.glxFBConfig = configs[0];
        glXGetFBConfigAttrib(binding.xDisplay, binding.glxFBConfig, GLX_VISUAL_ID, &visual);
        binding.visualid = static_cast<std::uint32_t>(visual);
    }
    return binding;
}

}  // namespace

GlContext::GlContext()
    : m_display(glXGetCurrentDisplay()), m_context(glXGetCurrentContext()), m_drawable(glXGetCurrentDrawable()) {}

void GlContext::MakeCurrent() const {
    // glXMakeCurrent flushes the context that it replaces, so the call is left out when nothing
    // has changed.
    if (glXGetCurrentContext() != m_context || glXGetCurrentDrawable() != m_drawable) {
        glXMakeCurrent(static_cast<Display*>(m_display), m_drawable, static_cast<GLXContext>(m_context));
    }
}

XrSession CreateGlSession(const Instance& instance) {
    CheckGlVersion(instance);
    const auto binding = CurrentBinding();
    auto wish = Tagged<XrSessionCreateInfo>(XR_TYPE_SESSION_CREATE_INFO);
    // The runtime reads the binding through this pointer, so it has to live until xrCreateSession
    // returns.
    wish.next = &binding;
    wish.systemId = instance.System();
    XrSession session = XR_NULL_HANDLE;
    Check(xrCreateSession(instance.Handle(), &wish, &session), "open a session");
    return session;
}

std::vector<std::uint32_t> TexturesOf(XrSwapchain swapchain) {
    const auto enumerate = [&](std::uint32_t capacity, std::uint32_t* count, XrSwapchainImageOpenGLKHR* images) {
        return xrEnumerateSwapchainImages(swapchain, capacity, count,
                                          reinterpret_cast<XrSwapchainImageBaseHeader*>(images));
    };
    std::vector<std::uint32_t> textures;
    // OpenXR requires the type tag in each element that it fills, so ListOf gets a tagged one to
    // start from.
    for (const auto& each : ListOf(enumerate, "hand out its images",
                                   Tagged<XrSwapchainImageOpenGLKHR>(XR_TYPE_SWAPCHAIN_IMAGE_OPENGL_KHR))) {
        textures.push_back(each.image);
    }
    return textures;
}

}  // namespace Host::OpenXr
