/*
 * Looks up the runtime's function for performance levels once, and then calls it for the CPU or
 * the GPU when the wanted level differs from the last one. Without the extension `m_set` stays
 * null and `Apply` does nothing.
 */
#include "host/headset/openxr/PerformanceLevels.h"

#include "host/base/Log.h"
#include "host/headset/Headset.h"
#include "host/headset/openxr/Instance.h"
#include "host/headset/openxr/Session.h"

#include <algorithm>

namespace Host::OpenXr {
namespace {

/// By the levels of `HeadsetPicture`.
constexpr std::array RuntimeLevels{XR_PERF_SETTINGS_LEVEL_POWER_SAVINGS_EXT, XR_PERF_SETTINGS_LEVEL_SUSTAINED_LOW_EXT,
                                   XR_PERF_SETTINGS_LEVEL_SUSTAINED_HIGH_EXT, XR_PERF_SETTINGS_LEVEL_SUSTAINED_HIGH_EXT,
                                   XR_PERF_SETTINGS_LEVEL_BOOST_EXT};

}  // namespace

PerformanceLevels::PerformanceLevels(const Instance& instance, const Session& session) : m_session(session) {
    if (instance.HasPerformanceLevels()) {
        PFN_xrVoidFunction function = nullptr;
        // A failure here leaves the constructor and makes `OpenXrHeadset::Start` return false,
        // unlike a refused level later on.
        Check(xrGetInstanceProcAddr(instance.Handle(), "xrPerfSettingsSetPerformanceLevelEXT", &function),
              "offer levels of performance");
        m_set = reinterpret_cast<PFN_xrPerfSettingsSetPerformanceLevelEXT>(function);
    }
}

void PerformanceLevels::Apply(const HeadsetPicture& wanted) {
    if (m_set) {
        Apply(XR_PERF_SETTINGS_DOMAIN_CPU_EXT, wanted.cpuLevel, m_cpuLevel);
        Apply(XR_PERF_SETTINGS_DOMAIN_GPU_EXT, wanted.gpuLevel, m_gpuLevel);
    }
}

void PerformanceLevels::Apply(XrPerfSettingsDomainEXT processor, int wanted, std::optional<int>& applied) {
    // An empty `applied` differs from any number, so the first level is sent. The new one is
    // stored before the call, so a refused level is not tried again until the wish changes.
    if (std::exchange(applied, wanted) != wanted) {
        // Keeps the index within the five levels: -1 becomes 0, power savings, and 7 becomes 4,
        // boost.
        const auto place = static_cast<std::size_t>(std::clamp(wanted, 0, static_cast<int>(RuntimeLevels.size()) - 1));
        try {
            Check(m_set(m_session.Handle(), processor, RuntimeLevels[place]), "change the level of performance");
        } catch (const RuntimeException& failure) {  // the game can do without
            Log::Warning(failure.Message());
        }
    }
}

}  // namespace Host::OpenXr
