/*
 * Enters the types of the stealth section in a type registry, in groups that follow the run,
 * senses, ways and guards folders, and leaves the stages to a function of their own. The function
 * keeps no state: its whole result is in the registry that the caller passes in. The abstract
 * BaseTaskComponent has no entry, while the three task components derived from it do.
 */
#include "game/stealth_npc/stealth/StealthTypes.h"

#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/stealth_npc/stealth/guards/BodyAdjusters.h"
#include "game/stealth_npc/stealth/guards/EnemyTasks.h"
#include "game/stealth_npc/stealth/guards/StealthEnemy.h"
#include "game/stealth_npc/stealth/run/PlayerDamageEffects.h"
#include "game/stealth_npc/stealth/run/StealthGameManager.h"
#include "game/stealth_npc/stealth/run/StealthPlayer.h"
#include "game/stealth_npc/stealth/run/StealthStartCrouchWaiter.h"
#include "game/stealth_npc/stealth/run/StealthThrowable.h"
#include "game/stealth_npc/stealth/run/StealthTimeManager.h"
#include "game/stealth_npc/stealth/senses/EnemyAttack.h"
#include "game/stealth_npc/stealth/senses/SightCalculator.h"
#include "game/stealth_npc/stealth/senses/StealthSound.h"
#include "game/stealth_npc/stealth/stages/StageTypes.h"
#include "game/stealth_npc/stealth/ways/EnemyMovement.h"
#include "game/stealth_npc/stealth/ways/StealthPathFinder.h"
#include "game/stealth_npc/stealth/ways/StealthPathPointContainer.h"
#include "host/animation/states/StateAnimator.h"
#include "host/navigation/PathObstacle.h"
#include "host/navigation/PathWalker.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/physics/Body.h"
#include "host/physics/Collider.h"
#include "host/picture/visuals/SkinVisual.h"
#include "host/sound/SoundClip.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane {

void RegisterStealthTypes(Host::TypeRegistry& types) {
    using namespace Stealth;
    types.Add<StealthTimeManager, StealthGameManager, Installer::StealthGameManagerInstaller, EndStealthEvent>();
    types.Add<StealthPlayer, StealthCollider, StealthPlayerCollider, PlayerEventEmitter, AreaEventEmitter>();
    types.Add<PlayerDamageEffect, StealthPlayerVignette, StealthStartCrouchWaiter>();
    types.Add<StealthThrowable, StealthThrowAccepter, StealthThrowableChecker>();

    types.Add<SightCalculator, StealthSound, StealthSoundListener, AnimationFootSoundReciever>();
    // HitZone is nested in EnemyDestructTarget, yet has an entry of its own beside it.
    types.Add<EnemyAttack, EnemyProjectile, EnemyDestructTarget, EnemyDestructTarget::HitZone>();

    types.Add<StealthNode, StealthPath, StealthSavedPath, StealthPathFinder, BasementStealthPathFinder>();
    types.Add<StealthPathPointContainer, EnemyMovement>();

    // The task components are listed, but not the tasks that they make: EnemyTaskPatrol and its
    // like are plain objects without a HOST_TYPE, created in CreateTask.
    types.Add<StealthEnemy, SightController, PatrolTaskComponent, LookLoopTaskComponent, DestructTaskComponent>();
    // MoveSecondCalculator lives in Fennic itself, so its name is found through the enclosing
    // namespace and not through the using directive.
    types.Add<EnemyWalkSpeedAdjuster, EnemyDirectionAdjuster, StealthMotionBlendChanger, PositionSync,
              MoveSecondCalculator>();

    // Gets the same registry, so one call of RegisterStealthTypes covers the stages too.
    RegisterStageTypes(types);
}

}  // namespace Fennic::Solvane
