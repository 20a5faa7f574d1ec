// Makes its object a sun with a lens flare. The flare fades as far as other objects hide the sun:
//
//     { "$name": "Sun", "$position": [0, 30, 80], "$components": [ { "$type": "LensFlare", "m_Settings": "Sky/Sun" } ] }
//
// Colliders hide it, not visuals. Leave the layers of hands and trigger zones out of `m_OcclusionLayer`. There is one
// flare: the sun that was enabled last has it, and disabling any sun takes it away.
#pragma once

#include "host/base/Bounds.h"
#include "host/base/Color.h"
#include "host/objects/Component.h"
#include "host/objects/Layers.h"
#include "host/physics/Queries.h"

#include <optional>
#include <vector>

namespace Fennic {

class LensFlareSettings final : public Host::Object {
    HOST_TYPE(LensFlareSettings, Host::Object, HOST_FIELD(m_SunColor), HOST_FIELD(m_SunRadius), HOST_FIELD(m_Stretch),
              HOST_FIELD(m_IsOcclusion), HOST_FIELD(m_OcclusionRadius), HOST_FIELD(m_RaycastCount),
              HOST_FIELD(m_OcclusionLayer))

public:
    /// The colour and the size of the flare while nothing hides the sun.
    const Host::Color& SunColor() const { return m_SunColor; }
    float SunRadius() const { return m_SunRadius; }

    /// Has no effect on the flare.
    float Stretch() const { return m_Stretch; }

    /// Whether raycasts measure how much of the sun is hidden.
    bool IsOcclusion() const { return m_IsOcclusion; }

    /// The radius of the disc that the rays aim at, in the sun's own units.
    float OcclusionRadius() const { return m_OcclusionRadius; }

    /// The number of rays, at least 2.
    int RaycastCount() const { return std::max(m_RaycastCount, 2); }

    Host::LayerMask OcclusionLayer() const { return m_OcclusionLayer; }

private:
    Host::Color m_SunColor;
    float m_SunRadius = 1;
    float m_Stretch = 1;
    bool m_IsOcclusion = false;
    float m_OcclusionRadius = 1;
    int m_RaycastCount = 10;
    Host::LayerMask m_OcclusionLayer{0x7FFFFFFF};
};

class LensFlare final : public Host::Component {
    HOST_TYPE(LensFlare, Host::Component, HOST_FIELD(m_Settings))

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame() override;

    void WriteFlare(float visibility) const;
    void RefreshSamplePoints();
    float MeasureVisibility(const glm::vec3& eye);

    Host::Ref<LensFlareSettings> m_Settings;

    float m_LatestOcclusionRadius = 0;     // the radius for which the points were made
    std::vector<glm::vec3> m_LocalPoints;  // the points at which the rays aim, in the sun's own space
    std::vector<Host::Ray> m_RaycastCommands;
    std::vector<Host::RayHit> m_RaycastHits;
    std::optional<float> m_visibility;  // from 0 to 1, as measured in the frame before
};

}  // namespace Fennic
