/*
 * Passes on the preset stream of the rig that the hub holds, so the rig must exist before this is
 * called.
 */
#include "engine/text/interface/BaseUIController.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/text/interface/VelinInterface.h"

namespace Fennic::Velin {

Host::Observable<VelinPreset::InterfaceType> BaseUIController::InterfacePresetChangedAsObservable() const {
    return VelinManager::Interface()->InterfacePresetChangedAsObservable();
}

}  // namespace Fennic::Velin
