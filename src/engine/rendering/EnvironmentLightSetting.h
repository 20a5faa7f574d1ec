// The settings for the ambient light and the light maps of a scene:
//
//     { "m_Mode": "Trilight", "m_SkyColor": "#8FA3C4", "m_EquatorColor": "#70707C", "m_GroundColor": "#403A36",
//       "m_IsNoLightmapColors": true }
//
// A scene without light maps must set `m_IsNoLightmapColors`. Otherwise its ambient light becomes a flat grey. Each
// visual names its place in the light maps, and those without one have the ambient light:
//
//     { "$type": "MeshVisual", "m_mesh": "Room/Floor",
//       "lightMap": { "index": 0, "scaleAndOffset": [0.5, 0.5, 0, 0.5] } }
#pragma once

#include "host/base/Color.h"
#include "host/objects/types/Type.h"
#include "host/picture/Atmosphere.h"
#include "host/picture/materials/Texture.h"

#include <vector>

namespace Fennic::Solvane::Graphics {

struct EnvironmentLightSetting {
    HOST_TYPE(EnvironmentLightSetting, void, HOST_FIELD(m_Mode), HOST_FIELD(m_SkyColor), HOST_FIELD(m_EquatorColor),
              HOST_FIELD(m_GroundColor), HOST_FIELD(m_IsNoLightmapColors), HOST_FIELD(m_LightmapColors))

    bool IsNoLightmapColors() const { return m_IsNoLightmapColors; }
    const std::vector<Host::Ref<Host::Texture>>& LightmapColors() const { return m_LightmapColors; }

    /// Copies the current ambient light and light maps into this record.
    void CaptureFromScene();

    /// Applies the ambient light and the light maps. A record without light maps does not change the current ones.
    void Apply() const;

    Host::AmbientMode m_Mode = Host::AmbientMode::Skybox;
    Host::Color m_SkyColor{};      // light on surfaces that face up; in the flat mode, on all surfaces
    Host::Color m_EquatorColor{};  // light on vertical surfaces
    Host::Color m_GroundColor{};   // light on surfaces that face down
    bool m_IsNoLightmapColors = false;
    std::vector<Host::Ref<Host::Texture>> m_LightmapColors{};  // in the order of the light maps' numbers
};

}  // namespace Fennic::Solvane::Graphics
