// Components that replace the materials of a scene's visuals, or switch the shader keywords of these materials:
//
//     { "$type": "ChangeMaterialBySequence", "m_meshRenderers": ["#poster"], "m_materials": [
//         { "m_maxSequenceID": 1200, "m_material": ["Street/PosterNew"] },
//         { "m_maxSequenceID": 1300, "m_material": ["Street/PosterTorn"] } ] }
//
// Keywords are switched on the shared materials, so every visual that uses them changes. Put a
// `SharedMaterialInstantiater` before such a component to limit the change to one object.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"

#include <string>
#include <vector>

namespace Host {
class Material;
class MeshVisual;
class Visual;
}  // namespace Host

namespace Fennic {

/// Gives its visuals copies of their materials when it is created. Visuals that share a material also share its copy.
/// Empty slots move to the end.
class SharedMaterialInstantiater final : public Host::Component {
    HOST_TYPE(SharedMaterialInstantiater, Host::Component, HOST_FIELD(m_targets), HOST_FIELD(m_isSearchChildRenderer))

private:
    void OnCreated() override;

    std::vector<Host::Ref<Host::Visual>> m_targets;
    bool m_isSearchChildRenderer = true;  // takes all visuals at and below its object instead, as an empty list does
};

namespace Solvane::Materials {

/// Chooses materials by how far the story has come, once, when the engine is ready.
class ChangeMaterialBySequence final : public Host::Component {
    HOST_TYPE(ChangeMaterialBySequence, Host::Component, HOST_FIELD(m_meshRenderers), HOST_FIELD(m_materials))

public:
    class Param {
        HOST_TYPE(Param, void, HOST_FIELD(m_maxSequenceID), HOST_FIELD(m_material))

    public:
        /// The entry applies to sequences below this number. If several entries apply, the one with the lowest number
        /// is used.
        int MaxSequenceID() const { return m_maxSequenceID; }

        /// One material for each of the visuals, in their order.
        const std::vector<Host::Ref<Host::Material>>& Material() const { return m_material; }

    private:
        int m_maxSequenceID = 0;
        std::vector<Host::Ref<Host::Material>> m_material;
    };

private:
    void OnStarted() override;
    void ChangeMaterials() const;

    std::vector<Host::Ref<Host::MeshVisual>> m_meshRenderers;
    std::vector<Param> m_materials;
};

/// Makes a visual's materials fade by leaving out pixels, while the component is enabled.
class DitherActivator final : public Host::Component {
    HOST_TYPE(DitherActivator, Host::Component, HOST_FIELD(m_renderer))

private:
    void OnEnabled() override;
    void OnDisabled() override;

    Host::Ref<Host::Visual> m_renderer;
};

class MaterialKeywordActivator final : public Host::Component {
    HOST_TYPE(MaterialKeywordActivator, Host::Component, HOST_FIELD(m_renderer), HOST_FIELD(m_keyword),
              HOST_OPERATION(EnableKeyword), HOST_OPERATION(DisableKeyword))

public:
    void EnableKeyword();
    void DisableKeyword();

private:
    Host::Ref<Host::Visual> m_renderer;
    std::string m_keyword;
};

}  // namespace Solvane::Materials
}  // namespace Fennic
