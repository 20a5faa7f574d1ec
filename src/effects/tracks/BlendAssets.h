// The textures and materials that a timeline mixer creates while it blends. They are reused in every frame, so that a
// long blend needs no more of them than a short one:
//
//     m_assets.BeginFrame();
//     overrides.SetTexture("_MainTex", m_assets.BlendTextures(day, m_assets.PlainTexture(black), 0.25f));
//
// Each result is valid until the next `BeginFrame`.
#pragma once

#include "host/picture/materials/Material.h"
#include "host/picture/materials/Texture.h"

#include <vector>

namespace MaterialTracks {

class BlendAssets {
public:
    void BeginFrame();

    /// Returns a texture of one pixel in this colour.
    Host::Ref<Host::Texture> PlainTexture(const glm::vec4& color);

    /// Returns a blend between `a` (0) and `b` (1), which has the size of the larger texture and the wrap mode of `a`.
    Host::Ref<Host::Texture> BlendTextures(const Host::Ref<Host::Texture>& a, const Host::Ref<Host::Texture>& b,
                                           float t);

    /// Returns a material with the current values of `source`.
    Host::Ref<Host::Material> CopyOf(const Host::Material& source);

    /// Destroys all textures and materials.
    void Release();

private:
    Host::Ref<Host::TargetTexture> NextTarget(int width, int height);
    Host::Material& BlendMaterial();

    std::vector<std::pair<glm::vec4, Host::Ref<Host::Texture>>> m_plainTextures;
    std::vector<Host::Ref<Host::TargetTexture>> m_targets;
    std::vector<Host::Ref<Host::Material>> m_copies;
    std::size_t m_usedTargets = 0;  // how many are in use in this frame
    std::size_t m_usedCopies = 0;
    std::shared_ptr<Host::Material> m_blendMaterial;
};

}  // namespace MaterialTracks
