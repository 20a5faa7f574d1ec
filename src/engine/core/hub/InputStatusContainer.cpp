/*
 * Records a button's state and the frame in which it went down.
 */
#include "engine/core/hub/InputStatusContainer.h"

#include "host/frame/Clock.h"

namespace Fennic::Velin::UInput {

void ButtonStatusContainer::SetIsActive(bool isActive) {
    // A repeated press keeps the first frame. The frame is stored before subscribers hear of the
    // press.
    if (isActive && !IsActive()) {
        m_frameOfPress = Host::Clock::FrameCount();
    }
    m_reactiveActive.Set(isActive);
}

Host::Observable<Host::Unit> ButtonStatusContainer::ChangesTo(bool isActive) const {
    return m_reactiveActive.SkipCurrent().Where([=](bool value) { return value == isActive; }).AsUnit();
}

}  // namespace Fennic::Velin::UInput
