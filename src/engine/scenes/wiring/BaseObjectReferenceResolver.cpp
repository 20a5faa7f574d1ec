/*
 * Finds an object at run time and remembers it for later callers. A request for an entity first
 * obtains the object, from memory or by a new search, and then turns it into an entity. The
 * derived classes contribute only the search. A search that finds nothing leaves the memory empty,
 * so the next request searches again, which is how an object that is loaded late is still found.
 */
#include "engine/scenes/wiring/BaseObjectReferenceResolver.h"

#include "engine/characters/AvatarController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/scenes/placed/LoadPropComponents.h"
#include "engine/scenes/placed/TemplatePrefabLoader.h"

namespace Fennic::Velin {

bool BaseObjectReferenceResolver::TryGetReferencedObject(Host::Ref<Host::Object>& object) {
    object = m_referencedObject ? m_referencedObject : GetReferencedObjectWithCache();
    return static_cast<bool>(object);
}

Host::Ref<Host::Object> BaseObjectReferenceResolver::GetReferencedObjectWithCache() {
    // Searches even if an object is remembered, and overwrites it, also with nothing. This is the
    // way to drop an object that still exists but is no longer the wanted one. The check protects
    // the searches, which use the manager without testing for it.
    m_referencedObject = VelinManager::HasInstance() ? InternalGetObject() : nullptr;
    return m_referencedObject;
}

Host::Ref<BaseEntity> BaseObjectReferenceResolver::GetEntity() {
    Host::Ref<Host::Object> object;
    if (!TryGetReferencedObject(object)) {
        return nullptr;
    }
    if (const auto entity = object.As<BaseEntity>()) {
        return entity;
    }
    // A component is represented by the scene object it sits on. Anything else is tried as a scene
    // object itself.
    const auto component = object.As<Host::Component>();
    return ParamEntityTargetHelper::GetVelinEntity(component ? component->Self() : object.As<Host::SceneObject>());
}

bool BaseObjectReferenceResolver::TryGetEntity(Host::Ref<BaseEntity>& entity) {
    entity = GetEntity();
    return static_cast<bool>(entity);
}

// ---- The kinds ----

Host::Ref<Host::Object> ObjectReferenceResolverAvatar::InternalGetObject() const {
    const auto& avatars = VelinManager::Objects()->Avatars();
    return avatars ? avatars->CurrentAvatar() : nullptr;
}

Host::Ref<Host::Object> ObjectReferenceResolverCharacter::InternalGetObject() const {
    return VelinManager::Objects()->GetCharacter(m_targetIndex);
}

Host::Ref<Host::Object> ObjectReferenceResolverSceneProp::InternalGetObject() const {
    return LoadScenePropComponent::FindEntity(m_targetBackground, m_targetIndex);
}

Host::Ref<Host::Object> ObjectReferenceResolverTemplatePrefab::InternalGetObject() const {
    const auto* const objects = m_targetLoader ? m_targetLoader->ObjectReferences() : nullptr;
    // With three listed objects the indices 0 to 2 are valid, while -1 and 3 find nothing. The
    // size is compared as a signed number, and the index is cast only after it is known not to be
    // negative.
    if (!objects || m_targetReferenceIndex < 0 || m_targetReferenceIndex >= std::ssize(*objects)) {
        return nullptr;
    }
    return (*objects)[static_cast<std::size_t>(m_targetReferenceIndex)];
}

}  // namespace Fennic::Velin
