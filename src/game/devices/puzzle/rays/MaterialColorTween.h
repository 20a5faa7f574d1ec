// Fades one colour of a material, for example to make a solved part glow:
//
//     {"$type": "MaterialColorTween", "m_renderer": "#gem", "m_property": "_EmissionColor", "m_color": "#FFB040"}
//     "m_successEvent": [{"to": "#gem", "call": "Run"}]
//
// The original colour is restored when the component is destroyed.
#pragma once

#include "foundation/core/IRunner.h"
#include "host/base/Color.h"
#include "host/objects/Component.h"
#include "host/tweens/Tween.h"

namespace Host {
class Material;
class Visual;
}  // namespace Host

namespace Fennic::Solvane::Puzzle {

class MaterialColorTween final : public Host::Component, public Fennic::Module::Generic::IRunner<> {
    HOST_TYPE(MaterialColorTween, Host::Component, HOST_FIELD(m_renderer), HOST_FIELD(m_property),
              HOST_FIELD(m_useSharedMaterial), HOST_FIELD(m_useHdrColor), HOST_FIELD(m_color), HOST_FIELD(m_colorHdr),
              HOST_FIELD(m_ease), HOST_FIELD(m_duration), HOST_OPERATION(Run), HOST_OPERATION(Cancel))

public:
    /// Starts to fade from the current colour. Replaces a fade that is still running.
    void Run() override;
    /// Stops the fade at its current colour.
    void Cancel() { m_tween.Kill(); }

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void SetUp();

    Host::Ref<Host::Visual> m_renderer;
    std::string m_property = "_BaseColor";
    bool m_useSharedMaterial = true;  // true changes every user of the material; false gives the renderer its own copy
    bool m_useHdrColor = false;       // whether to fade to `m_colorHdr` instead of `m_color`
    Host::Color m_color{0.5f, 0.5f, 0.5f};
    Host::Color m_colorHdr{0.5f, 0.5f, 0.5f};
    Host::Ease m_ease = Host::Ease::InOutCubic;
    float m_duration = 1;  // seconds

    int m_propertyId = 0;
    Host::Ref<Host::Material> m_materialCache;
    Host::Color m_revertColor;
    Host::Tween m_tween;
};

}  // namespace Fennic::Solvane::Puzzle
