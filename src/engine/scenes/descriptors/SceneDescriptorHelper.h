// Tells whether a descriptor describes an event scene or a background scene, by its class or by its mode. Both
// functions return false for an empty reference.
#pragma once

#include "host/objects/Ref.h"

namespace Fennic::Velin {

class BaseSceneDescriptor;

namespace SceneDescriptorHelper {

bool IsTypeEvent(const Host::Ref<BaseSceneDescriptor>& descriptor);
bool IsTypeBackground(const Host::Ref<BaseSceneDescriptor>& descriptor);

}  // namespace SceneDescriptorHelper
}  // namespace Fennic::Velin
