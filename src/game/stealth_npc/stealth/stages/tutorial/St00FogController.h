// Fades the height fog of a background scene from one setting to another, once.
#pragma once

#include "engine/rendering/FogSettings.h"
#include "host/objects/Component.h"
#include "host/tweens/Ease.h"

namespace Fennic::Velin {
class SceneDescriptorBackground;
}

namespace Fennic::Solvane::Stealth {

class St00FogController final : public Host::Component {
    HOST_TYPE(St00FogController, Host::Component, HOST_FIELD(m_targetBackground), HOST_FIELD(m_startHeightFogSetting),
              HOST_FIELD(m_hightFogSetting), HOST_FIELD(m_duration), HOST_FIELD(m_ease), HOST_OPERATION(Play))

public:
    /// Starts the fade, or continues it from its current state. Nothing is shown until a completed scene load has found
    /// the background.
    void Play();

private:
    void OnCreated() override;
    void FindBackground();
    void Show(float rate);

    std::string m_targetBackground;  // the name of the scene
    Graphics::HightFogSetting m_startHeightFogSetting;
    Graphics::HightFogSetting m_hightFogSetting;
    float m_duration = 0;  // in seconds
    Host::Ease m_ease = Host::Ease::Unset;

    Host::Ref<Velin::SceneDescriptorBackground> m_descripter;
    float m_rate = 0;
};

}  // namespace Fennic::Solvane::Stealth
