// What pictures look like on this machine, and what every camera adds to them. Content gives them as the asset
// "PictureSettings".
#pragma once

#include "host/objects/Object.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <string>
#include <vector>

namespace Host {

class PictureFeature;

/// The features of the cameras with one renderer index.
struct PictureRenderer {
    HOST_TYPE(PictureRenderer, void, HOST_FIELD(m_features))

    std::vector<Ref<PictureFeature>> m_features;
};

class PictureSettings : public Object {
    HOST_TYPE(PictureSettings, Object, HOST_FIELD(m_renderScale), HOST_FIELD(m_samples), HOST_FIELD(m_sortLayers),
              HOST_FIELD(m_renderers))

public:
    /// Those of the running world.
    static PictureSettings& Current();

    /// How many pixels are drawn along each edge for one that is shown.
    float RenderScale() const { return m_renderScale; }
    void SetRenderScale(float scale) { m_renderScale = scale; }

    /// Colours taken for each pixel, for smooth edges. The device takes as many as it can.
    int Samples() const { return m_samples; }
    void SetSamples(int count) { m_samples = count; }

    /// From the farthest to the nearest.
    const std::vector<std::string>& SortLayers() const { return m_sortLayers; }
    void SetSortLayers(std::vector<std::string> names) { m_sortLayers = std::move(names); }

    /// The place in that list; an unknown name means "Default".
    int SortLayerIndex(const std::string& name) const;

    std::vector<PictureRenderer>& Renderers() { return m_renderers; }

private:
    float m_renderScale = 1;
    int m_samples = 4;
    std::vector<std::string> m_sortLayers{"Default"};
    std::vector<PictureRenderer> m_renderers;
};

}  // namespace Host
