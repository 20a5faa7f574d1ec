/*
 * Turns the player's crossings of a collider into two authored events and a flag, and switches the
 * shine of the floor through one animator parameter.
 */
#include "game/memory_room/chart/ChartArea.h"

#include "engine/player/EntityPlayer.h"
#include "host/animation/states/StateAnimator.h"
#include "host/physics/Collider.h"

namespace Fennic::Solvane::MemoryRoom {

void DezuzadActivationTrigger::OnStarted() {
    using Other = Host::Ref<Host::Collider>;
    m_collider->EnteredAsObservable().Subscribe([this](const Other& other) { OnCrossed(*other, true); }).AddTo(this);
    m_collider->LeftAsObservable().Subscribe([this](const Other& other) { OnCrossed(*other, false); }).AddTo(this);
}

void DezuzadActivationTrigger::OnCrossed(const Host::Collider& other, bool isEntering) {
    if (other.Self()->Get<Velin::EntityPlayer>()) {
        // The reactive value takes this over only in OnFrame, so the authored events fire first,
        // and entering and leaving between two frames does not change it.
        m_isEntered = isEntering;
        (isEntering ? m_enteredEvent : m_exitedEvent).Invoke();
    }
}

void DezuzadActivateVisualizer::Visualize() {
    m_shineFloorAnimator->Set(m_isOnParameterName, true);
}

void DezuzadActivateVisualizer::Hide() {
    m_shineFloorAnimator->Set(m_isOnParameterName, false);
}

}  // namespace Fennic::Solvane::MemoryRoom
