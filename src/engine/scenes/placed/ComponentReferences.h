// The types of fields that refer to a template with a certain kind of entity, without loading the template.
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
