// How fast the headset's processors run for the game, on runtimes that let it say so.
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

    /// Tells the runtime of each level that has changed.
    void Apply(const HeadsetPicture& wanted);

private:
    void Apply(XrPerfSettingsDomainEXT processor, int wanted, std::optional<int>& applied);

    const Session& m_session;
    PFN_xrPerfSettingsSetPerformanceLevelEXT m_set = nullptr;  // null when the runtime chooses the levels itself
    std::optional<int> m_cpuLevel;
    std::optional<int> m_gpuLevel;
};

}  // namespace Host::OpenXr
