/*
 * Initializes the animation controller, if there is one, once the base prop has done its start.
 */
#include "engine/entities/BaseEntityPropAnimatable.h"

#include "engine/characters/PropStateAnimController.h"

namespace Fennic::Velin {

void BaseEntityPropAnimatable::OnEntityPropAwake() {
    if (m_propAnimController) {
        m_propAnimController->InitialiedCharaAnimcontroller();
    }
}

}  // namespace Fennic::Velin
