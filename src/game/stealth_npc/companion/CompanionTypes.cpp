/*
 * Registers the companion's classes with the type registry in three groups: the companion with her
 * guidance and sequences, the patting classes, and the props. `FollowState` is not among them. A
 * class added to a group needs its header above, because `Add` takes the types themselves as
 * template arguments.
 */
#include "game/stealth_npc/companion/CompanionTypes.h"

#include "engine/characters/CharaAnimController.h"
#include "engine/entities/addons/EntityAddonInteractionResultIndex.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/stealth_npc/companion/FollowerLily.h"
#include "game/stealth_npc/companion/LilyGuidance.h"
#include "game/stealth_npc/companion/patting/FollowerLilySequenceManager.h"
#include "game/stealth_npc/companion/patting/LilyEarBender.h"
#include "game/stealth_npc/companion/patting/LilyNadenadeManager.h"
#include "game/stealth_npc/companion/patting/NadenadeProp.h"
#include "game/stealth_npc/companion/patting/StrokableObject.h"
#include "game/stealth_npc/companion/patting/StrokingInteractionProp.h"
#include "host/navigation/PathWalker.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/physics/Collider.h"

namespace Fennic::Solvane {

void RegisterCompanionTypes(Host::TypeRegistry& types) {
    using namespace Lily;
    types.Add<FollowerLily, LilyGuidance, Velin::FollowerLilySequenceManager>();
    types.Add<NadeNade::LilyNadenadeManager, StrokableObject, NadeNade::LilyEarBender>();
    types.Add<NadeNade::NadenadeProp, Velin::StrokingInteractionProp>();
}

}  // namespace Fennic::Solvane
