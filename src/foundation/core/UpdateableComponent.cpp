/*
 * Builds the component's update stream at the first request and keeps it for later ones. An
 * override of the creating method therefore takes effect only through that first request.
 */
#include "foundation/core/UpdateableComponent.h"

#include "foundation/core/GameUpdateManager.h"

namespace Fennic {

Host::Observable<Host::Unit> UpdateableComponent::UpdateAsObservable() {
    if (!m_updateAsObservable) {
        m_updateAsObservable = InternalUpdateAsObservable();
    }
    return *m_updateAsObservable;
}

Host::Observable<Host::Unit> UpdateableComponent::InternalUpdateAsObservable() {
    return GameUpdateManager::BehaviorUpdateAsObservable(this).Share();
}

}  // namespace Fennic
