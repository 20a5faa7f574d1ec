// Sets the speed of the headset's processors, on runtimes that let the game choose it.
#pragma once

#include "host/headset/openxr/OpenXr.h"

#include <optional>

namespace Host {
struct HeadsetPicture;
}

namespace Host::OpenXr {

class Instance;
class Session;

class PerformanceLevels {
public:
    PerformanceLevels(const Instance& instance, const Session& session);

    /// Sends each level that has changed to the runtime.
    void Apply(const HeadsetPicture& wanted);

private:
    void Apply(XrPerfSettingsDomainEXT processor, int wanted, std::optional<int>& applied);

    const Session& m_session;
    PFN_xrPerfSettingsSetPerformanceLevelEXT m_set = nullptr;  // null if the runtime chooses the levels itself
    std::optional<int> m_cpuLevel;
    std::optional<int> m_gpuLevel;
};

}  // namespace Host::OpenXr
