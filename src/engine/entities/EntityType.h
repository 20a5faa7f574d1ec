// The kinds of entities, and the kinds of things that a command can address.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Velin {

/// The kinds of entities. `VelinObjectController::GetEntity` finds those from `Player` to `SceneProp` by index.
HOST_ENUM(EntityType, Entity, Player, Avatar, Character, GlobalProp, SceneProp, WindowImage, WindowText)

/// What a `ParamEntityTarget` addresses.
HOST_ENUM(EntityTargetType,
          Invalid,      // nothing
          None,         // nothing, on purpose
          World,        // world space, which has no transform
          Self,         // the entity that the command works on
          Player,       // the player's rig
          Avatar,       // the current avatar, or one of its parts
          Character,    // by character index
          PropGlobal,   // by its place in the current sequence's list of global props
          PropScene,    // by its place in the `m_sceneEntities` of the active scene's descriptor
          Processor,    // by its place among the object references of the running command list
          Direct = 99)  // a transform of the scene

}  // namespace Fennic::Velin
