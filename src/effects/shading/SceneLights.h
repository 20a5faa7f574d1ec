// Light that a scene adds to all lit surfaces while the component is enabled:
//
//     { "$type": "AppAmbientLight", "m_Color": "#604020", "m_Intensity": 0.5 }
//     { "$type": "SceneRimLight", "m_Color": "#80C0FF" }
//
// Each kind writes one set of shader globals, so a scene has at most one of each enabled.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <string_view>

namespace Host {
class Texture;
class Visual;
}  // namespace Host

namespace Fennic {

/// Ambient light on top of the scene's own. Changes show after the frame's updates.
class AppAmbientLight final : public Host::Component {
    HOST_TYPE(AppAmbientLight, Host::Component, HOST_FIELD(m_Color), HOST_FIELD(m_Intensity), HOST_OPERATION(SetColor),
              HOST_OPERATION(SetIntensity))

public:
    const Host::Color& GetColor() const { return m_Color; }
    void SetColor(const Host::Color& color);

    /// The exposure in stops: 1 doubles the colour, -1 halves it.
    float Intensity() const { return m_Intensity; }
    void SetIntensity(float intensity);

private:
    void OnEnabled() override { Write(); }
    void OnLateFrame() override;
    void OnDisabled() override;
    void Write();

    Host::Color m_Color{1, 1, 1};
    float m_Intensity = 0;
    bool m_IsDirty = false;
};

/// When it starts, gives the target visual the same place in the light maps as the source visual.
class LightMapCopier final : public Host::Component {
    HOST_TYPE(LightMapCopier, Host::Component, HOST_FIELD(m_sourceRenderer), HOST_FIELD(m_targetRenderer))

private:
    void OnStarted() override;

    Host::Ref<Host::Visual> m_sourceRenderer;
    Host::Ref<Host::Visual> m_targetRenderer;
};

namespace Graphics {

/// A texture of light that falls straight down. The object's world position is the centre of the lit area, and its
/// world scale in x and z is the size in metres; its rotation does not count.
class ProjectionLight final : public Host::Component {
    HOST_TYPE(ProjectionLight, Host::Component, HOST_FIELD(m_LightTexture), HOST_FIELD(m_Power))

public:
    static constexpr std::string_view KEYWORD_ENABLE_GLOBAL_PROJECTION_LIGHT = "_ENABLE_GLOBAL_PROJECTION_LIGHT";

private:
    void OnCreated() override { TryEnable(); }
    void OnEnabled() override { TryEnable(); }
    void OnLateFrame() override;
    void OnDisabled() override;
    void TryEnable() const;

    Host::Ref<Host::Texture> m_LightTexture;  // without it the component does nothing
    float m_Power = 1;                        // multiplies the texture's light
};

/// Light on the outlines of things, where their surface turns away from the eye.
class SceneRimLight final : public Host::Component {
    HOST_TYPE(SceneRimLight, Host::Component, HOST_FIELD(m_Color))

private:
    void OnEnabled() override;
    void OnDisabled() override;

    Host::Color m_Color{1, 1, 1};
};

}  // namespace Graphics
}  // namespace Fennic
