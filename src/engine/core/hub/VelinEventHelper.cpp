/*
 * Asks the hub's screen controller for the layer at each call, so the header's filters judge every
 * item when it arrives.
 */
#include "engine/core/hub/VelinEventHelper.h"

#include "engine/core/hub/VelinScreenController.h"

namespace Fennic::Velin::VelinEventHelper {

bool IsViewed(SystemSceneLayerType layer) {
    return VelinManager::Screen()->IsSystemSceneLayerCurrent(layer);
}

bool IsViewedCompletely(SystemSceneLayerType layer) {
    return VelinManager::Screen()->IsSystemSceneLayerCurrentCompletely(layer);
}

}  // namespace Fennic::Velin::VelinEventHelper
