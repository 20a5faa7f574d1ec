// The render settings: resolution, anti-aliasing, sort layers and camera features. Content defines them in the asset
// "PictureSettings".
#pragma once

#include "host/objects/Object.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <string>
#include <vector>

namespace Host {

class PictureFeature;

/// The features for all cameras with the same renderer index.
struct PictureRenderer {
    HOST_TYPE(PictureRenderer, void, HOST_FIELD(m_features))

    std::vector<Ref<PictureFeature>> m_features;
};

class PictureSettings : public Object {
    HOST_TYPE(PictureSettings, Object, HOST_FIELD(m_renderScale), HOST_FIELD(m_samples), HOST_FIELD(m_sortLayers),
              HOST_FIELD(m_renderers))

public:
    /// The settings of the running world.
    static PictureSettings& Current();

    /// The size of the drawn image relative to the shown one, along each edge. 1 by default; 2 draws four times the
    /// pixels.
    float RenderScale() const { return m_renderScale; }
    void SetRenderScale(float scale) { m_renderScale = scale; }

    /// The samples per pixel for anti-aliasing. 4 by default; limited to what the device supports.
    int Samples() const { return m_samples; }
    void SetSamples(int count) { m_samples = count; }

    /// The names of the sort layers, in drawing order: later ones cover earlier ones.
    const std::vector<std::string>& SortLayers() const { return m_sortLayers; }
    void SetSortLayers(std::vector<std::string> names) { m_sortLayers = std::move(names); }

    /// Returns the index of a sort layer. An unknown name gives that of "Default".
    int SortLayerIndex(const std::string& name) const;

    /// The feature lists, by `CameraOptions::RendererIndex`.
    std::vector<PictureRenderer>& Renderers() { return m_renderers; }

private:
    float m_renderScale = 1;
    int m_samples = 4;
    std::vector<std::string> m_sortLayers{"Default"};
    std::vector<PictureRenderer> m_renderers;
};

}  // namespace Host
