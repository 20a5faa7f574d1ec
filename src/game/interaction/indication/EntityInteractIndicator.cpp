/*
 * Turns hover and selection events of one interactable into calls on its pulse module, and updates
 * that module and the search wave once per frame. `Tell` drops the calls while indication is
 * turned off.
 */
#include "game/interaction/indication/EntityInteractIndicator.h"

#include "host/interaction/Interactable.h"

namespace Fennic::InteractableObject {

void EntityInteractIndicator::OnStarted() {
    if (!IsValid()) {
        return;
    }
    m_Interactable->FirstHoverEntered().Add([this] { OnTouchEnter(); }).AddTo(this);
    m_Interactable->LastHoverExited().Add([this] { OnTouchExit(); }).AddTo(this);
    m_Interactable->SelectEntered().Add([this] { OnSelectEnter(); }).AddTo(this);
    // When two interactors hold the thing, the first release still finds it selected and is
    // dropped, so the hold ends with the last one.
    m_Interactable->SelectExited()
        .AsObservable()
        .Where([this] { return !m_Interactable->IsSelected(); })
        .Subscribe([this] { OnSelectExit(); })
        .AddTo(this);
    if (m_CanIndicateInteraction) {
        m_IndicationModule.Initialize(m_EntityRenderer, m_HandGuide);
    }
    // Has to come after the pulse module, whose icon is empty until it is initialised.
    m_SearchWaveModule.Initialize(m_EntityRenderer, m_IndicationModule.Icon(), m_CanRecvSearchWave);
}

void EntityInteractIndicator::OnFrame() {
    if (!IsValid()) {
        return;
    }
    if (m_CanRecvSearchWave) {
        m_SearchWaveModule.Update();
    }
    Tell(&IndicationModule::Update);
}

void EntityInteractIndicator::Tell(void (IndicationModule::*step)()) {
    if (m_CanIndicateInteraction) {
        (m_IndicationModule.*step)();
    }
}

}  // namespace Fennic::InteractableObject
