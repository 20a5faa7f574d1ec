// Stand-ins for objects that exist only at run time. A command that targets the object of a resolver reaches the entity
// that the resolver finds:
//
//     { "$name": "Guide", "$components": [ { "$type": "ObjectReferenceResolverCharacter", "m_targetIndex": 1 } ] }
//
// A resolver looks again until it finds something, and then keeps that answer for as long as the object lives: after a
// change of avatars it still names the earlier one.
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

    /// Looks the object up anew, and keeps that answer. Empty when there is none.
    Host::Ref<Host::Object> GetReferencedObjectWithCache();

    /// The entity that the object is, carries or stands for. Empty when there is none.
    Host::Ref<BaseEntity> GetEntity();
    bool TryGetEntity(Host::Ref<BaseEntity>& entity) final;

protected:
    /// The look-up of the kind. Called only while the engine's hub exists.
    virtual Host::Ref<Host::Object> InternalGetObject() const = 0;

private:
    Host::Ref<Host::Object> m_referencedObject;
};

/// Stands for the avatar that the player wears.
class ObjectReferenceResolverAvatar final : public BaseObjectReferenceResolver {
    HOST_TYPE(ObjectReferenceResolverAvatar, BaseObjectReferenceResolver)

    Host::Ref<Host::Object> InternalGetObject() const override;
};

/// Stands for a character, once somebody else has loaded it.
class ObjectReferenceResolverCharacter final : public BaseObjectReferenceResolver {
    HOST_TYPE(ObjectReferenceResolverCharacter, BaseObjectReferenceResolver, HOST_FIELD(m_targetIndex))

    Host::Ref<Host::Object> InternalGetObject() const override;

    int m_targetIndex = 0;
};

/// Stands for a prop of another loaded scene.
class ObjectReferenceResolverSceneProp final : public BaseObjectReferenceResolver {
    HOST_TYPE(ObjectReferenceResolverSceneProp, BaseObjectReferenceResolver, HOST_FIELD(m_targetBackground),
              HOST_FIELD(m_targetIndex))

    Host::Ref<Host::Object> InternalGetObject() const override;

    std::string m_targetBackground;  // the name of the scene
    int m_targetIndex = 0;           // among its scene entities
};

/// Stands for one of the objects that a loaded template lists.
class ObjectReferenceResolverTemplatePrefab final : public BaseObjectReferenceResolver {
    HOST_TYPE(ObjectReferenceResolverTemplatePrefab, BaseObjectReferenceResolver, HOST_FIELD(m_targetLoader),
              HOST_FIELD(m_targetReferenceIndex))

    Host::Ref<Host::Object> InternalGetObject() const override;

    Host::Ref<Components::TemplatePrefabLoader> m_targetLoader;
    int m_targetReferenceIndex = 0;
};

}  // namespace Fennic::Velin
