// The connection to the computer's OpenXR runtime and its headset. Can be created before there is a window.
#pragma once

#include "host/headset/openxr/OpenXr.h"

#include <string>

namespace Host::OpenXr {

class Instance {
public:
    /// Throws `RuntimeException` when there is no runtime, no headset, or no way to draw with OpenGL.
    explicit Instance(const std::string& programName);

    XrInstance Handle() const { return m_instance.get(); }
    XrSystemId System() const { return m_system; }
    std::string HeadsetName() const;

    /// Whether the runtime lets the game choose the speed of the headset's processors.
    bool HasPerformanceLevels() const { return m_hasPerformanceLevels; }

    /// Returns the runtime's number for a path such as "/user/hand/left".
    XrPath PathOf(const std::string& path) const;

private:
    Owned<XrInstance, xrDestroyInstance> m_instance;
    XrSystemId m_system = XR_NULL_SYSTEM_ID;
    bool m_hasPerformanceLevels = false;
};

}  // namespace Host::OpenXr
