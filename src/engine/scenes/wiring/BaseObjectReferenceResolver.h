// Stand-ins for objects that exist only at run time. A command that targets the object of a resolver reaches the entity
// that the resolver finds:
//
//     { "$name": "Guide", "$components": [ { "$type": "ObjectReferenceResolverCharacter", "m_targetIndex": 1 } ] }
//
// A resolver searches until it has found an object, and then returns that object for as long as it exists. So after a
// change of avatars it still refers to the earlier one.
#pragma once

#include "engine/entities/IEntityTargetable.h"
#include "host/objects/Component.h"

#include <string>

namespace Fennic::Velin {

namespace Components {
class TemplatePrefabLoader;
}

class BaseObjectReferenceResolver : public Host::Component, public IEntityTargetable {
    HOST_TYPE(BaseObjectReferenceResolver, Host::Component)

public:
    bool TryGetReferencedObject(Host::Ref<Host::Object>& object) final;

    /// Searches again, stores the result and returns it. Empty if there is no such object.
    Host::Ref<Host::Object> GetReferencedObjectWithCache();

    /// Returns the referenced object as an entity, or else the entity that belongs to it. Empty if there is none.
    Host::Ref<BaseEntity> GetEntity();
    bool TryGetEntity(Host::Ref<BaseEntity>& entity) final;

protected:
    /// Searches for the object. Called only while `VelinManager` exists.
    virtual Host::Ref<Host::Object> InternalGetObject() const = 0;

private:
    Host::Ref<Host::Object> m_referencedObject;
};

/// Refers to the player's current avatar.
class ObjectReferenceResolverAvatar final : public BaseObjectReferenceResolver {
    HOST_TYPE(ObjectReferenceResolverAvatar, BaseObjectReferenceResolver)

    Host::Ref<Host::Object> InternalGetObject() const override;
};

/// Refers to a character, once other code has loaded it.
class ObjectReferenceResolverCharacter final : public BaseObjectReferenceResolver {
    HOST_TYPE(ObjectReferenceResolverCharacter, BaseObjectReferenceResolver, HOST_FIELD(m_targetIndex))

    Host::Ref<Host::Object> InternalGetObject() const override;

    int m_targetIndex = 0;
};

/// Refers to a prop of another loaded scene.
class ObjectReferenceResolverSceneProp final : public BaseObjectReferenceResolver {
    HOST_TYPE(ObjectReferenceResolverSceneProp, BaseObjectReferenceResolver, HOST_FIELD(m_targetBackground),
              HOST_FIELD(m_targetIndex))

    Host::Ref<Host::Object> InternalGetObject() const override;

    std::string m_targetBackground;  // the name of the scene
    int m_targetIndex = 0;           // among its scene entities
};

/// Refers to one of the objects that a loaded template lists.
class ObjectReferenceResolverTemplatePrefab final : public BaseObjectReferenceResolver {
    HOST_TYPE(ObjectReferenceResolverTemplatePrefab, BaseObjectReferenceResolver, HOST_FIELD(m_targetLoader),
              HOST_FIELD(m_targetReferenceIndex))

    Host::Ref<Host::Object> InternalGetObject() const override;

    Host::Ref<Components::TemplatePrefabLoader> m_targetLoader;
    int m_targetReferenceIndex = 0;
};

}  // namespace Fennic::Velin
