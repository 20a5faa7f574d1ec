// Small components for fades inside a scene: an image or a surface in a fade colour, and a cover that hides the picture
// until the engine is ready. The `VelinScreenController` fades the whole screen.
//
//     m_curtain->SetFadeColor(ColorDefine::Black.WithAlpha(0.5f));
#pragma once

#include "host/base/Color.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <string>

namespace Host {
class Material;
class Panel;
class PanelImage;
class Visual;
}  // namespace Host

namespace Fennic::Velin {

/// Sets the colour of an image, and hides the image while it is fully transparent.
class FaderImage final : public Host::Component {
    HOST_TYPE(FaderImage, Host::Component, HOST_FIELD(_image), HOST_OPERATION(SetFadeColor))

public:
    Host::Color FadeColor() const;
    void SetFadeColor(const Host::Color& color);

private:
    Host::Ref<Host::PanelImage> _image;
};

/// A cover that deactivates its own object once the engine is ready.
class FaderCanvas final : public Host::Component {
    HOST_TYPE(FaderCanvas, Host::Component, HOST_FIELD(_canvas), HOST_FIELD(_faderScene))

private:
    void OnStarted() override;
    void OnVelinPreloaded();

    Host::Ref<Host::Panel> _canvas;
    Host::Ref<FaderImage> _faderScene;
};

/// Sets the colour of the visual on its object, with a material of its own, and hides it while it is fully transparent.
class FaderMaterial final : public Host::Component {
    HOST_TYPE(FaderMaterial, Host::Component, HOST_FIELD(Color), HOST_FIELD(m_SortingLayerName),
              HOST_FIELD(m_SortingOrder), HOST_OPERATION(SetColor))

public:
    const Host::Color& GetColor() const { return Color; }
    void SetColor(const Host::Color& color);

    Host::Transform* MyTransform() const { return Place(); }

    /// The visual and its own material. Both are empty until the object has been active once.
    const Host::Ref<Host::Visual>& FadeRenderer() const { return m_fadeRenderer; }
    const Host::Ref<Host::Material>& FadeMaterial() const { return m_fadeMaterial; }

private:
    void OnCreated() override;
    void Show();

    Host::Color Color;
    std::string m_SortingLayerName = "Fader";
    int m_SortingOrder = 0;

    Host::Ref<Host::Visual> m_fadeRenderer;
    Host::Ref<Host::Material> m_fadeMaterial;
};

}  // namespace Fennic::Velin
