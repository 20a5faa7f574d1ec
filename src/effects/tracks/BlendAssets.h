// The textures and materials that one mixer makes while it blends. They are used again in every frame, so that a long
// blend needs no more of them than a short one:
//
//     m_assets.BeginFrame();
//     overrides.SetTexture("_MainTex", m_assets.BlendTextures(day, m_assets.PlainTexture(black), 0.25f));
//
// What a frame was given holds until the next `BeginFrame`.
#pragma once

#include "host/picture/materials/Material.h"
#include "host/picture/materials/Texture.h"

#include <vector>

namespace MaterialTracks {

class BlendAssets {
public:
    void BeginFrame();

    /// A texture of one pixel in this colour.
    Host::Ref<Host::Texture> PlainTexture(const glm::vec4& color);

    /// A texture between `a` (0) and `b` (1), as large as the larger one, and wrapped as `a` is.
    Host::Ref<Host::Texture> BlendTextures(const Host::Ref<Host::Texture>& a, const Host::Ref<Host::Texture>& b,
                                           float t);

    /// A material with the values that `source` has now.
    Host::Ref<Host::Material> CopyOf(const Host::Material& source);

    /// Destroys all that it has made.
    void Release();

private:
    Host::Ref<Host::TargetTexture> NextTarget(int width, int height);
    Host::Material& BlendMaterial();

    std::vector<std::pair<glm::vec4, Host::Ref<Host::Texture>>> m_plainTextures;
    std::vector<Host::Ref<Host::TargetTexture>> m_targets;
    std::vector<Host::Ref<Host::Material>> m_copies;
    std::size_t m_usedTargets = 0;  // in this frame
    std::size_t m_usedCopies = 0;
    std::shared_ptr<Host::Material> m_blendMaterial;
};

}  // namespace MaterialTracks
