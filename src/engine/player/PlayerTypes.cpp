/*
 * Enters the player's classes in the host's type registry, grouped by body and view, avatar,
 * locomotion and teleport. A new class of these kinds has to join one of the lists.
 */
#include "engine/player/PlayerTypes.h"

#include "engine/characters/CharaAnimController.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerViewAdjuster.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/avatar/HandPoseController.h"
#include "engine/player/locomotion/CharacterMovement.h"
#include "engine/player/locomotion/DataLocomotionParameter.h"
#include "engine/player/locomotion/LocomotionComponents.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/player/teleport/ArcCaster.h"
#include "engine/player/teleport/BaseEntityTeleport.h"
#include "engine/player/teleport/DataVisualTeleport.h"
#include "engine/player/teleport/TeleportColliders.h"
#include "engine/player/teleport/TeleportReticle.h"
#include "engine/player/teleport/VisualTeleportPoint.h"
#include "engine/scenes/wiring/BaseFetcherWithOffset.h"
#include "host/animation/clips/ClipPlayer.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/TextVisual.h"
#include "host/picture/materials/Material.h"
#include "host/picture/visuals/SkinVisual.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Velin {

void RegisterPlayerTypes(Host::TypeRegistry& types) {
    // `BlackOutCollider` marks trigger volumes: `PlayerViewAdjuster` looks for it on the objects
    // that the head touches, and darkens the view there.
    types.Add<EntityPlayer, PlayerViewAdjuster, BlackOutCollider>();
    types.Add<EntityAvatarParent, EntityAvatarPart, HandPoseController>();
    // `CharacterMovement` is also the class of the player's field `m_charaMove`, through which his
    // forced moves go.
    types.Add<LocomotionController, DataLocomotionParameter, CharacterMovement>();
    types.Add<LocomotionModeSetter, LocomotionParameterSetter, LocomotionCanceller>();
    types.Add<ArcCaster, TeleportReticle, DataVisualTeleport, VisualTeleportPoint>();
    types.Add<EntityTeleportArea, EntityTeleportPoint, TeleportableCollider, TeleportBlockCollider>();
}

}  // namespace Fennic::Velin
