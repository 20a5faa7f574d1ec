/*
 * Looks up a scene's entities by index, from its descriptor or else its background.
 */
#include "engine/scenes/ManagedScene.h"

#include "engine/entities/BaseEntityProp.h"
#include "engine/scenes/ObjBackground.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"

namespace Fennic::Velin {

Host::Ref<ISceneDescriptor> ManagedScene::RegisteredDescriptor() const {
    return m_descriptor;
}

Host::Ref<BaseEntity> ManagedScene::GetSceneEntity(int index) const {
    // A descriptor rules out the background: with two entities, index 2 gives an empty result even
    // if the background has three props.
    if (m_descriptor) {
        const auto& entities = m_descriptor->SceneEntities();
        return index >= 0 && index < std::ssize(entities) ? entities[index] : nullptr;
    }
    return m_background ? m_background->GetProp(index) : nullptr;
}

}  // namespace Fennic::Velin
