#include "engine/core/hub/InputStatusContainer.h"

namespace Fennic::Velin::UInput {

Host::Observable<Host::Unit> ButtonStatusContainer::ChangesTo(bool isActive) const {
    return m_reactiveActive.SkipCurrent().Where([=](bool value) { return value == isActive; }).AsUnit();
}

}  // namespace Fennic::Velin::UInput
