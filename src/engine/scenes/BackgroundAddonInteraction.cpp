/*
 * Forwards start and stop calls to the arm controller at an index, after one shared range check.
 */
#include "engine/scenes/BackgroundAddonInteraction.h"

#include "engine/characters/ZivaduArmController.h"
#include "host/base/Errors.h"

namespace Fennic::Velin {

// With one controller, 0 passes, while -1 and 1 throw before the list is read.
ZivaduArmController& BackgroundAddonInteraction::ArmsAt(int index) const {
    if (index < 0 || index >= std::ssize(_zivaduArmControllers)) {
        throw Host::ArgumentOutOfRangeException("index", index);
    }
    return *_zivaduArmControllers[index];
}

void BackgroundAddonInteraction::StartInteraction(int index) {
    ArmsAt(index).StartInteraction();
}

void BackgroundAddonInteraction::StopInteraction(int index) {
    ArmsAt(index).StopInteraction();
}

}  // namespace Fennic::Velin
