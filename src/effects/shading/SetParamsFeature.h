// Offers two noise textures to every shader, as the globals "_FennicNoiseTex" and "_FennicRandomNoiseVerticalTex". The
// picture settings list it for each renderer:
//
//     { "m_Event": "BeforeSurfaces", "m_PerlinNoiseTex": "Graphics/Noise", "m_RandomNoiseVerticalTex": "Graphics/Rows" }
#pragma once

#include "host/picture/PictureFeature.h"

#include <memory>

namespace Fennic {

class SetParamsPass final : public Host::PicturePass {
public:
    using PicturePass::PicturePass;

    void Setup(Host::Ref<Host::Texture> perlinNoiseTex, Host::Ref<Host::Texture> randomNoiseVerticaltex);
    void Execute(Host::DrawCommands& commands) override;

private:
    int m_PropNameNoiseTex = Host::PropertyId("_FennicNoiseTex");
    int m_PropNameRandomNoiseVertTex = Host::PropertyId("_FennicRandomNoiseVerticalTex");
    Host::Ref<Host::Texture> m_PerlinNoiseTex;
    Host::Ref<Host::Texture> m_RandomNoiseVerticalTex;
};

class SetParamsFeature final : public Host::PictureFeature {
    HOST_TYPE(SetParamsFeature, Host::PictureFeature, HOST_FIELD(m_Event), HOST_FIELD(m_PerlinNoiseTex),
              HOST_FIELD(m_RandomNoiseVerticalTex))

public:
    void OnCreate() override;
    void AddPasses(const Host::Ref<Host::Camera>& camera) override;

private:
    Host::PassMoment m_Event = Host::PassMoment::BeforeSurfaces;
    Host::Ref<Host::Texture> m_PerlinNoiseTex;          // soft clouds
    Host::Ref<Host::Texture> m_RandomNoiseVerticalTex;  // one random value for each row
    std::shared_ptr<SetParamsPass> m_Pass;
};

}  // namespace Fennic
