// What the objects of a scene stand for: some only show where an entity will be loaded, or point to another object.
#pragma once

#include "host/objects/Ref.h"

namespace Host {
class SceneObject;
}

namespace Fennic::Velin {

class BaseEntity;

class IEntityReferences {
public:
    virtual ~IEntityReferences() = default;

    /// The object itself when it stands for no other.
    virtual Host::Ref<Host::SceneObject> ResolveVelinGameObjectReference(
        const Host::Ref<Host::SceneObject>& object) const = 0;

    /// Empty when no entity is behind the object.
    virtual Host::Ref<BaseEntity> GetVelinEntity(const Host::Ref<Host::SceneObject>& object) const = 0;
};

}  // namespace Fennic::Velin
