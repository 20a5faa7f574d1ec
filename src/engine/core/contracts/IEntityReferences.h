// Finds out what the objects of a scene stand for: some are placeholders for an entity that is loaded later, or refer
// to another object.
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

    /// Returns the object to which `object` refers, or `object` itself if it refers to no other.
    virtual Host::Ref<Host::SceneObject> ResolveVelinGameObjectReference(
        const Host::Ref<Host::SceneObject>& object) const = 0;

    /// Returns the entity that `object` stands for; empty if there is none.
    virtual Host::Ref<BaseEntity> GetVelinEntity(const Host::Ref<Host::SceneObject>& object) const = 0;
};

}  // namespace Fennic::Velin
