/*
 * Finds the settings in force through the running module, and the place of a sort layer in the
 * drawing order.
 */
#include "host/picture/PictureSettings.h"

#include "host/picture/PictureFeature.h"
#include "host/picture/PictureModule.h"

#include <algorithm>

namespace Host {

PictureSettings& PictureSettings::Current() {
    return PictureModule::Running().Settings();
}

int PictureSettings::SortLayerIndex(const std::string& name) const {
    const auto indexOf = [this](std::string_view wanted) { return std::ranges::find(m_sortLayers, wanted); };
    auto found = indexOf(name);
    if (found == m_sortLayers.end()) {
        found = indexOf("Default");
    }
    // With the layers "Back", "Default" and "Front", "Front" gives 2 and an unknown name 1.
    // Without a "Default" an unknown name gives 0.
    return found == m_sortLayers.end() ? 0 : static_cast<int>(found - m_sortLayers.begin());
}

}  // namespace Host
