// A component that refers to an entity or another object. A command that targets the component reaches that object.
#pragma once

#include "host/objects/Ref.h"

namespace Fennic::Velin {

class BaseEntity;

class IEntityTargetable {
public:
    virtual ~IEntityTargetable() = default;

    /// Gets the scene object or component that this component refers to. Returns false if there is none.
    virtual bool TryGetReferencedObject(Host::Ref<Host::Object>& object) = 0;

    /// Gets the entity that this component refers to. Returns false if there is none.
    virtual bool TryGetEntity(Host::Ref<BaseEntity>& entity) = 0;
};

}  // namespace Fennic::Velin
