// Draws the projected pattern into a texture for each camera, and tells all surfaces where it falls. The picture
// settings list it for each renderer:
//
//     { "m_Event": "BeforeSurfaces", "m_Material": "Graphics/Projection" }
//
// The material's first pass draws caustics, its second one the galaxy.
#pragma once

#include "host/picture/PictureFeature.h"

#include <memory>
#include <string_view>

namespace Fennic {

class ProjectionMappingPass final : public Host::PicturePass {
public:
    /// The first is a global keyword; the other two are set on the material.
    static constexpr std::string_view KEYWORD_ENABLE_GLOBAL_PROJECTION_MAPPING = "_ENABLE_GLOBAL_PROJECTION_MAPPING";
    static constexpr std::string_view KEYWORD_ENABLE_CHROMATIC_ABERRATION = "_ENABLE_CHROMATIC_ABERRATION";
    static constexpr std::string_view KEYWORD_ENABLE_NOISE = "_ENABLE_NOISE";

    using PicturePass::PicturePass;

    void Setup(Host::Ref<Host::Material> material) { m_Material = std::move(material); }

    /// Without a projector, a pattern or a material it switches the projection off in the shaders.
    void Execute(Host::DrawCommands& commands) override;
    void AfterCamera(Host::DrawCommands& commands) override;

private:
    void DrawCaustics(Host::DrawCommands& commands) const;
    void DrawGalaxy(Host::DrawCommands& commands) const;

    Host::Ref<Host::Material> m_Material;
};

class ProjectionMappingFeature final : public Host::PictureFeature {
    HOST_TYPE(ProjectionMappingFeature, Host::PictureFeature, HOST_FIELD(m_Event), HOST_FIELD(m_Material))

public:
    void OnCreate() override;
    void AddPasses(const Host::Ref<Host::Camera>& camera) override;

private:
    Host::PassMoment m_Event = Host::PassMoment::BeforeSurfaces;
    Host::Ref<Host::Material> m_Material;
    std::shared_ptr<ProjectionMappingPass> m_Pass;
};

}  // namespace Fennic
