// A component that stands for an entity or another object, so that commands can address that through it.
#pragma once

#include "host/objects/Ref.h"

namespace Fennic::Velin {

class BaseEntity;

class IEntityTargetable {
public:
    virtual ~IEntityTargetable() = default;

    /// Fills in the scene object or component that it stands for. Returns false when there is none.
    virtual bool TryGetReferencedObject(Host::Ref<Host::Object>& object) = 0;

    /// Fills in the entity that it stands for. Returns false when there is none.
    virtual bool TryGetEntity(Host::Ref<BaseEntity>& entity) = 0;
};

}  // namespace Fennic::Velin
