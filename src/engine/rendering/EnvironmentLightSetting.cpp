/*
 * Copies the ambient light and light maps between this record and the current atmosphere.
 * `CaptureFromScene` leaves `m_IsNoLightmapColors` as it is, so after capturing a scene without
 * light maps, that flag still decides whether `Apply` keeps the captured light or turns it grey.
 */
#include "engine/rendering/EnvironmentLightSetting.h"

namespace Fennic::Solvane::Graphics {

void EnvironmentLightSetting::CaptureFromScene() {
    const Host::Atmosphere& air = Host::Atmosphere::Current();
    m_Mode = air.ambientMode;
    m_SkyColor = air.skyColor;
    m_EquatorColor = air.equatorColor;
    m_GroundColor = air.groundColor;
    m_LightmapColors = air.lightMaps;
}

void EnvironmentLightSetting::Apply() const {
    Host::Atmosphere& air = Host::Atmosphere::Current();
    air.ambientMode = m_Mode;
    air.skyColor = m_SkyColor;
    air.equatorColor = m_EquatorColor;
    air.groundColor = m_GroundColor;
    if (!m_LightmapColors.empty()) {
        air.lightMaps = m_LightmapColors;
    } else if (!m_IsNoLightmapColors) {
        // The scene's light has not been baked yet. Plain grey keeps it visible.
        air.ambientMode = Host::AmbientMode::Flat;
        // In the flat mode this one colour lights all surfaces, so the other two can stay.
        air.skyColor = {0.5f, 0.5f, 0.5f};
    }
}

}  // namespace Fennic::Solvane::Graphics
