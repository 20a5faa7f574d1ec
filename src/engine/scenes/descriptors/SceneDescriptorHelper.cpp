/*
 * Classifies a descriptor first by its dedicated class and then by the mode of the general
 * descriptor, so callers need not know which of the two a scene uses.
 */
#include "engine/scenes/descriptors/SceneDescriptorHelper.h"

#include "engine/scenes/descriptors/SceneDescriptorBackground.h"
#include "engine/scenes/descriptors/SceneDescriptorEvent.h"
#include "engine/scenes/descriptors/VelinSceneDescriptor.h"

namespace Fennic::Velin::SceneDescriptorHelper {
namespace {

using Mode = VelinSceneDescriptor::DescriptorModeType;

bool HasMode(const Host::Ref<BaseSceneDescriptor>& descriptor, Mode mode) {
    // The cast is empty for other classes, which then have no mode. `EventSceneAdditional` counts
    // as neither event nor background.
    const auto general = descriptor.As<VelinSceneDescriptor>();
    return general && general->Mode() == mode;
}

}  // namespace

bool IsTypeEvent(const Host::Ref<BaseSceneDescriptor>& descriptor) {
    return descriptor.As<SceneDescriptorEvent>() || HasMode(descriptor, Mode::EventScene);
}

bool IsTypeBackground(const Host::Ref<BaseSceneDescriptor>& descriptor) {
    return descriptor.As<SceneDescriptorBackground>() || HasMode(descriptor, Mode::Background);
}

}  // namespace Fennic::Velin::SceneDescriptorHelper
