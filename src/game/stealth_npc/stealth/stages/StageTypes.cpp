/*
 * Adds the types from which stealth stages are built to the host's type registry, all in one
 * function.
 */
#include "game/stealth_npc/stealth/stages/StageTypes.h"

#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/scenes/wiring/BaseObjectReferenceResolver.h"
#include "engine/scenes/wiring/ComponentActions.h"
#include "foundation/math/SplinePath.h"
#include "game/devices/scene/gauges/TweenFillableIndicator.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/interaction/object/InteractableObject.h"
#include "game/stealth_npc/stealth/guards/StealthEnemy.h"
#include "game/stealth_npc/stealth/run/StealthPlayer.h"
#include "game/stealth_npc/stealth/senses/EnemyAttack.h"
#include "game/stealth_npc/stealth/senses/StealthSound.h"
#include "game/stealth_npc/stealth/stages/DroneMovement.h"
#include "game/stealth_npc/stealth/stages/StealthCyllinder.h"
#include "game/stealth_npc/stealth/stages/StealthTimerEvent.h"
#include "game/stealth_npc/stealth/stages/guarded/St01BGMManager.h"
#include "game/stealth_npc/stealth/stages/guarded/St01Emitters.h"
#include "game/stealth_npc/stealth/stages/tutorial/St00Crouching.h"
#include "game/stealth_npc/stealth/stages/tutorial/St00Drones.h"
#include "game/stealth_npc/stealth/stages/tutorial/St00FogController.h"
#include "game/stealth_npc/stealth/stages/tutorial/St00LilyMovement.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/physics/Collider.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "sound/placed/FNSMusicSource.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::Stealth {

// A new stage type has to join one of these lists to be registered here. Some headers above are
// included although none of their names appears below: the headers of the registered types only
// forward-declare many of the classes that their `Host::Ref` fields point to, such as
// `EnemyAttack` or `FNSMusicSource`.
void RegisterStageTypes(Host::TypeRegistry& types) {
    types.Add<StealthEmotionIcon, EnemyStatusUIEmotionIcon, EnemyStatusUIAnimation, EnemyStatusUITextMessage>();
    // `StealthCyllinderAnimationSettings` is a `Host::Object` and no component, yet it is listed
    // as well, because the cylinder refers to it through its authored field `m_settings`.
    types.Add<DroneMovement, StealthTimerEvent, StealthCyllinder, StealthCyllinderAnimationSettings,
              StealthCyllinderButton>();
    types.Add<St00CrouchAreaTrigger, St00CrouchDetector, St00CrouchEvent, St00FogController, St00LilyMovement>();
    types.Add<St00Drone01Area, St00Drone03Area, St00Drone03Movement, St00Drone03SoundListener>();
    types.Add<St01BGMManager, St01EnemyEventEmitter, St01ExitPanel, St01ItemEventEmitter>();
}

}  // namespace Fennic::Solvane::Stealth
