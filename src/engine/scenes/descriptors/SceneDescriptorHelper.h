// Tells the role of a descriptor, whether its class or its mode says it. An empty reference has no role.
#pragma once

#include "host/objects/Ref.h"

namespace Fennic::Velin {

class BaseSceneDescriptor;

namespace SceneDescriptorHelper {

bool IsTypeEvent(const Host::Ref<BaseSceneDescriptor>& descriptor);
bool IsTypeBackground(const Host::Ref<BaseSceneDescriptor>& descriptor);

}  // namespace SceneDescriptorHelper
}  // namespace Fennic::Velin
