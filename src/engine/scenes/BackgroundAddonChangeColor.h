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

    /// Replaces the renderers' materials by the addon's copies. Creation does so.
    void SetupMaterials();

    /// Returns the record of a material, which the first request makes together with its copy. Null for an empty one.
    std::shared_ptr<MaterialData> RegisterMaterial(const Host::Ref<Host::Material>& sourceMaterial);

    /// Eases all copies to the colour over `duration` seconds; inside the call when that is 0 or less. It takes
    /// the place of a change that still runs.
    void ChangeColor(const Host::Color& targetColor, float duration);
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
