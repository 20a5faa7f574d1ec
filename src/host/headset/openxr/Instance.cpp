#include "host/headset/openxr/Instance.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <iostream>
#include <sstream>

namespace Host::OpenXr {
namespace {

constexpr const char* OpenGl = "XR_KHR_opengl_enable";
constexpr const char* PerformanceSettings = "XR_EXT_performance_settings";

/// Returns why there is no runtime, from what the loader has written about it. Its first entry tells the cause:
///
///     Error [GENERAL |  | OpenXR-Loader] : failed to open /etc/xdg/openxr/1/active_runtime.json.  Does it exist?
std::string WhyThereIsNone(const std::string& entries) {
    constexpr std::string_view Head = "] : ";
    const auto head = entries.find(Head);
    if (head == entries.npos || entries.contains("failed to determine active runtime")) {
        return "There is no OpenXR runtime.";
    }
    const auto begin = head + Head.size();
    std::string cause = entries.substr(begin, entries.find("\nError [", begin) - begin);
    std::ranges::replace(cause, '\n', ' ');
    return fmt::format("The OpenXR runtime cannot be used: \"{}\".", cause);
}

/// Throws if the loader finds no runtime that works. The loader writes several lines about that to `std::cerr`. Most
/// players have no headset, so these lines are caught here, and the exception names the cause in one sentence.
void CheckRuntime() {
    std::ostringstream entries;
    std::streambuf* const terminal = std::cerr.rdbuf(entries.rdbuf());
    std::uint32_t count = 0;
    const XrResult result = xrEnumerateInstanceExtensionProperties(nullptr, 0, &count, nullptr);
    std::cerr.rdbuf(terminal);
    if (XR_SUCCEEDED(result) || std::getenv("XR_LOADER_DEBUG")) {
        std::cerr << entries.str();
    }
    if (XR_FAILED(result)) {
        throw RuntimeException(WhyThereIsNone(entries.str()));
    }
}

/// Returns those of the two that the runtime has. Throws without OpenGL.
std::vector<const char*> FindExtensions() {
    const auto enumerate = [](auto... list) { return xrEnumerateInstanceExtensionProperties(nullptr, list...); };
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
    CheckRuntime();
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
