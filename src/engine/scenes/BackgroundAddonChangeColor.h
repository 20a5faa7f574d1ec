// Fades the colour of chosen renderers of a background. It gives them private copies of their materials, whose authored
// colours come back when the background is reset.
//
//     {"$type": "BackgroundAddonChangeColor", "m_targetRenderers": ["#sky", "#sea"]}
#pragma once

#include "engine/entities/looks/MaterialCopies.h"
#include "engine/scenes/BaseBackgroundAddon.h"
#include "host/tweens/Tween.h"

#include <memory>
#include <unordered_map>
#include <vector>

namespace Host {
class Visual;
}

namespace Fennic::Velin {

class BackgroundAddonChangeColor final : public BaseBackgroundAddon {
    HOST_TYPE(BackgroundAddonChangeColor, BaseBackgroundAddon, HOST_FIELD(m_targetRenderers),
              HOST_OPERATION(ResetColor))

public:
    struct MaterialData {
        /// Writes the colour into the record and into its material.
        void SetColor(const Host::Color& color);

        Host::Ref<Host::Material> Material;  // the addon's own copy
        Host::Color Color;
        Host::Color StartColor;
    };

    /// Replaces the renderers' materials by the addon's copies. Called when the addon is created.
    void SetupMaterials();

    /// Returns the record of a material, and creates it together with the copy on the first call. Returns null for an
    /// empty material.
    std::shared_ptr<MaterialData> RegisterMaterial(const Host::Ref<Host::Material>& sourceMaterial);

    /// Fades all copies to the colour over `duration` seconds, or immediately if that is 0 or less. Replaces a fade
    /// that is still running.
    void ChangeColor(const Host::Color& targetColor, float duration);
    /// Restores the authored colours.
    void ResetColor();

protected:
    void OnAwake() override;

private:
    std::vector<Host::Ref<Host::Visual>> m_targetRenderers;
    MaterialCopies m_copies;
    std::unordered_map<Host::Ref<Host::Material>, std::shared_ptr<MaterialData>> m_managedMaterials;  // by source
    Host::Tween m_fade;
};

}  // namespace Fennic::Velin
