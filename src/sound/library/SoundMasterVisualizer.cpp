/*
 * Draws the peak level of each bus and channel as the width of a line. CreateLines builds one line
 * for each pair and stores it with its bus and channel; UpdateLines goes through that list, asks
 * the sound system for the levels and moves the near ends to the listener. The far ends stay where
 * CreateLines put them. Until lines have been created, an update does nothing.
 */
#include "sound/library/SoundMasterVisualizer.h"

#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/LineVisual.h"
#include "host/sound/SoundSystem.h"
#include "sound/library/FNSoundListener.h"
#include "sound/library/SoundManager.h"
#include "sound/library/SoundTracking.h"

#include <fmt/format.h>

namespace FNSound {
namespace {

constexpr std::size_t Channels = 2;

/// The lines end in a row before the world's origin: bus after bus, to the right for channel 0 and to the left for 1.
std::vector<glm::vec3> PointsOf(std::size_t bus, std::size_t channel) {
    // For channel 0, bus 0 runs from 1 to 1.5 and bus 1 from 2 to 2.5. For channel 1, bus 0 runs
    // from 0.5 to 0 and bus 1 from -0.5 to -1. The first point holds until an update finds a
    // listener.
    constexpr float Height = 1;
    constexpr float Distance = 5;
    const auto aside = static_cast<float>(bus);
    const float begin = channel == 0 ? aside + 1 : 0.5f - aside;
    const float end = channel == 0 ? aside + 1.5f : -aside;
    return {{begin, Height, Distance}, {end, Height, Distance}};
}

}  // namespace

void SoundMasterVisualizer::CreateLines() {
    DestroyLines();
    const auto tracking = SoundManager::Tracking();
    const Host::Ref<Host::SceneObject> forward = tracking ? tracking->SoundForwardObject() : nullptr;

    for (std::size_t bus = 0; bus < m_busNames.size(); ++bus) {
        for (std::size_t channel = 0; channel < Channels; ++channel) {
            const auto name = fmt::format("[FNSound] SoundMasterVisualizer{} {}", m_busNames[bus], channel);
            const auto line =
                Host::SceneObject::Create(name, forward ? forward->Place() : Place())->Add<Host::LineVisual>();
            m_lineRenderers.push_back({m_busNames[bus], channel, line});
            line->SetIsInWorld(true);
            line->SetPoints(PointsOf(bus, channel));
            line->SetStartWidth(0);
            line->SetEndWidth(0.02f);
            // The colours must be at least as many as the bus names: `at` throws for a bus without
            // one.
            line->SetColors({{{0, m_colors.at(bus)}}, {{0, 0}, {1, 1}}});
        }
    }
}

void SoundMasterVisualizer::UpdateLines() {
    constexpr float WidthAtFullLevel = 4;
    constexpr glm::vec3 BelowTheEyes{0, -0.5f, 0};  // a line that began at the eye would be seen as a point
    const auto listener = FNSoundListener::CurrentListener();
    for (const auto& [bus, channel, line] : m_lineRenderers) {
        // A line can be destroyed from outside, for example along with its parent object, while
        // its entry remains.
        if (!line) {
            continue;
        }
        if (listener) {
            line->SetPoint(0, listener->Place()->Position() + BelowTheEyes);
        }
        // The width grows in proportion to the peak: 0.5 gives 2, and silence gives 0, which hides
        // the line.
        const float width = WidthAtFullLevel * Host::SoundSystem::Running().BusLevels(bus).peak[channel];
        line->SetStartWidth(width);
        line->SetEndWidth(width);
    }
}

void SoundMasterVisualizer::DestroyLines() {
    // Empties the list first, so a second call finds nothing to destroy.
    for (const Line& line : std::exchange(m_lineRenderers, {})) {
        if (line.visual) {
            Host::Destroy(line.visual->Self());
        }
    }
}

}  // namespace FNSound
