/*
 * Hands the scene types to the type registry in one function, grouped by family. It keeps no state
 * of its own and only passes type lists to the registry it is given.
 */
#include "engine/scenes/SceneTypes.h"

#include "engine/characters/ZivaduArmController.h"
#include "engine/scenes/BackgroundAddonChangeColor.h"
#include "engine/scenes/BackgroundAddonInteraction.h"
#include "engine/scenes/BackgroundAddonTimeline.h"
#include "engine/scenes/ObjBackground.h"
#include "engine/scenes/descriptors/SceneDescriptorBackground.h"
#include "engine/scenes/descriptors/SceneDescriptorEvent.h"
#include "engine/scenes/descriptors/SceneDescriptorTemplate.h"
#include "engine/scenes/descriptors/VelinSceneDescriptor.h"
#include "engine/scenes/placed/LoadAvatarComponent.h"
#include "engine/scenes/placed/LoadCharacterComponent.h"
#include "engine/scenes/placed/LoadPropComponents.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "engine/scenes/placed/SequenceWidget.h"
#include "engine/scenes/placed/TemplatePrefabBulkLoader.h"
#include "engine/scenes/placed/TemplatePrefabObject.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/visuals/Visual.h"
#include "platform/media/VideoSceneManager.h"

namespace Fennic::Velin {

// A new background addon, descriptor or placed component needs an entry in these lists before
// content can name it. The function-wide using directive lets the lists name types of Components
// without a prefix, and keeps those names out of the rest of the namespace.
void RegisterSceneTypes(Host::TypeRegistry& types) {
    using namespace Components;
    // The addons' base class is not listed: its OnAwake is pure virtual, so no object of it can be
    // created.
    types.Add<ObjBackground, BackgroundAddonTimeline, BackgroundAddonChangeColor, BackgroundAddonInteraction>();
    types.Add<VelinSceneDescriptor, SceneDescriptorEvent, SceneDescriptorBackground, SceneDescriptorTemplate>();
    // The nested Param is listed beside its outer type, because a type list covers just the types
    // it names.
    types.Add<ParamSceneCameraView, ParamSceneSequenceOnLoad, ParamSceneSequenceOnLoad::Param>();
    types.Add<SequenceComponentEmbed, SequenceComponentScriptable, SequenceComponentAddressable, SequenceWidget>();
    types.Add<LoadCharacterComponent, LoadAvatarComponent, LoadScenePropComponent, LoadGlobalPropComponent>();
    types.Add<TemplatePrefabLoader, TemplatePrefabBulkLoader, TemplatePrefabObject>();
    types.Add<DataTemplatePrefabSet, ParamTemplatePrefabLoad>();
}

}  // namespace Fennic::Velin
