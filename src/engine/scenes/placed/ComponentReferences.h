// Fields that name a template with an entity of a certain kind, without loading it.
#pragma once

#include "platform/media/ComponentReference.h"

namespace Fennic::Velin {

class BaseEntity;
class BaseEntityProp;
class EntityAvatarParent;
class EntityCharacter;

using ComponentReferenceBaseEntity = ComponentReference<BaseEntity>;
using ComponentReferenceAvatar = ComponentReference<EntityAvatarParent>;
using ComponentReferenceCharacter = ComponentReference<EntityCharacter>;
using ComponentReferenceProp = ComponentReference<BaseEntityProp>;

}  // namespace Fennic::Velin
