// Lets any interactable pulse and show up in the search wave, as an `InteractableObject` does:
//
//     {"$type": "EntityInteractIndicator", "m_Interactable": "#lever", "m_EntityRenderer": "#lever"}
//
// Every interactor counts as a touch here, even a socket.
#pragma once

#include "game/interaction/indication/IndicationModule.h"
#include "game/interaction/indication/SearchWaveModule.h"
#include "host/objects/Component.h"

namespace Host {
class Interactable;
}

namespace Fennic::InteractableObject {

class EntityInteractIndicator final : public Host::Component {
    HOST_TYPE(EntityInteractIndicator, Host::Component, HOST_FIELD(m_Interactable), HOST_FIELD(m_EntityRenderer),
              HOST_FIELD(m_CanRecvSearchWave), HOST_FIELD(m_SearchWaveModule), HOST_FIELD(m_CanIndicateInteraction),
              HOST_FIELD(m_IndicationModule), HOST_FIELD(m_HandGuide), HOST_OPERATION(OnTouchEnter),
              HOST_OPERATION(OnTouchExit), HOST_OPERATION(OnSelectEnter), HOST_OPERATION(OnSelectExit))

public:
    /// Whether the interactable and the renderer are set. Without them the component does nothing.
    bool IsValid() const { return m_Interactable && m_EntityRenderer; }

    void OnTouchEnter() { Tell(&IndicationModule::OnTouchEnter); }
    void OnTouchExit() { Tell(&IndicationModule::OnTouchExit); }
    void OnSelectEnter() { Tell(&IndicationModule::OnSelectEntering); }
    void OnSelectExit() { Tell(&IndicationModule::OnSelectExiting); }

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    void Tell(void (IndicationModule::*step)());

    Host::Ref<Host::Interactable> m_Interactable;
    Host::Ref<Velin::BaseEntityAddonRenderer> m_EntityRenderer;
    bool m_CanRecvSearchWave = true;
    SearchWaveModule m_SearchWaveModule;
    bool m_CanIndicateInteraction = true;
    IndicationModule m_IndicationModule;
    Host::Ref<Solvane::Interaction::Guide::HandGuideProcessor> m_HandGuide;  // hides the icon while a hand hovers it
};

}  // namespace Fennic::InteractableObject
