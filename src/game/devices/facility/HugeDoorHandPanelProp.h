// The panel of a large door. The player keeps a hand on it until its gauge is full, which ends the general interaction
// with index 0. Without a hand the gauge drains as fast as it fills. The sequence has to open the door.
//
//     {"$type": "HugeDoorHandPanelProp", "m_touchPanelCollider": "#zone", "m_touchGage": "#ring",
//      "m_canvasGroup": "#display", "m_fillTouchDuration": 1.5, "m_touchGageCount": 3}
#pragma once

#include "game/devices/props/BaseHandProp.h"
#include "host/tweens/Tween.h"

namespace Host {
class PanelGroup;
class PanelImage;
}  // namespace Host

namespace Fennic::Solvane::UI {

class HugeDoorHandPanelProp final : public Velin::BaseHandProp {
    HOST_TYPE(HugeDoorHandPanelProp, Velin::BaseHandProp, HOST_FIELD(m_touchPanelCollider), HOST_FIELD(m_touchGage),
              HOST_FIELD(m_canvasGroup), HOST_FIELD(m_fillTouchDuration), HOST_FIELD(m_touchGageCount))

protected:
    void OnSpawnBegun() override;

private:
    struct Look {
        glm::vec3 scale;
        float alpha;
    };

    void StartOver();
    Host::Task<> ShowAsync(Host::CancellationToken token);
    void SetupTouchCollider();
    void AdvanceGauge();
    void Hide();

    ColliderRef m_touchPanelCollider;
    Host::Ref<Host::PanelImage> m_touchGage;
    Host::Ref<Host::PanelGroup> m_canvasGroup;  // the display, which grows and fades out at the end
    float m_fillTouchDuration = 0;              // seconds; with 0 the first touch fills the gauge
    int m_touchGageCount = 0;                   // number of steps in which the gauge fills; at least 1 is used

    std::vector<Platform::VRDefine::HandType> m_touchingHands;
    float m_currentDuration = 0;  // seconds
    std::optional<Look> m_authoredLook;
    Host::Tween m_hiding;
};

}  // namespace Fennic::Solvane::UI
