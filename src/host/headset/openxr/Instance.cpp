#include "host/headset/openxr/Instance.h"

#include <algorithm>
#include <cstdlib>

namespace Host::OpenXr {
namespace {

constexpr const char* OpenGl = "XR_KHR_opengl_enable";
constexpr const char* PerformanceSettings = "XR_EXT_performance_settings";

/// Returns those of the two that the runtime has. Throws without a runtime, and without OpenGL.
std::vector<const char*> FindExtensions() {
    const auto enumerate = [](auto... list) { return xrEnumerateInstanceExtensionProperties(nullptr, list...); };
    std::uint32_t count = 0;
    if (XR_FAILED(enumerate(0u, &count, nullptr))) {
        throw RuntimeException("There is no OpenXR runtime.");
    }
    const auto offered =
        ListOf(enumerate, "list its extensions", Tagged<XrExtensionProperties>(XR_TYPE_EXTENSION_PROPERTIES));
    std::vector<const char*> found{OpenGl, PerformanceSettings};
    std::erase_if(found, [&](std::string_view name) {
        return std::ranges::none_of(offered, [name](const auto& each) { return each.extensionName == name; });
    });
    if (found.empty() || found.front() != OpenGl) {
        throw RuntimeException("The OpenXR runtime cannot draw with OpenGL.");
    }
    return found;
}

}  // namespace

Instance::Instance(const std::string& programName) {
    setenv("XR_LOADER_DEBUG", "none", 0);  // or the loader tells a player without a runtime so in a dozen lines
    const std::vector<const char*> extensions = FindExtensions();
    m_hasPerformanceLevels = extensions.back() == PerformanceSettings;

    auto wish = Tagged<XrInstanceCreateInfo>(XR_TYPE_INSTANCE_CREATE_INFO);
    programName.copy(wish.applicationInfo.applicationName, XR_MAX_APPLICATION_NAME_SIZE - 1);
    wish.applicationInfo.apiVersion = XR_MAKE_VERSION(1, 0, 0);
    wish.enabledExtensionCount = static_cast<std::uint32_t>(extensions.size());
    wish.enabledExtensionNames = extensions.data();
    XrInstance instance = XR_NULL_HANDLE;
    Check(xrCreateInstance(&wish, &instance), "start");
    m_instance.reset(instance);

    auto kind = Tagged<XrSystemGetInfo>(XR_TYPE_SYSTEM_GET_INFO);
    kind.formFactor = XR_FORM_FACTOR_HEAD_MOUNTED_DISPLAY;
    Check(xrGetSystem(instance, &kind, &m_system), "find a headset");
}

std::string Instance::HeadsetName() const {
    auto properties = Tagged<XrSystemProperties>(XR_TYPE_SYSTEM_PROPERTIES);
    Check(xrGetSystemProperties(Handle(), m_system, &properties), "describe the headset");
    return properties.systemName;
}

XrPath Instance::PathOf(const std::string& path) const {
    XrPath number = XR_NULL_PATH;
    Check(xrStringToPath(Handle(), path.c_str(), &number), "read a path");
    return number;
}

}  // namespace Host::OpenXr
