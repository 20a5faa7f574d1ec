/*
 * Registers the data assets, controllers and look-at components of the characters in one call,
 * along with the sub-quest manager.
 */
#include "engine/characters/CharacterTypes.h"

#include "engine/characters/AnimationKey.h"
#include "engine/characters/CharaAnimController.h"
#include "engine/characters/PlayableLookAtTest.h"
#include "engine/characters/PropStateAnimController.h"
#include "engine/characters/SubQuestManager.h"
#include "engine/characters/ZivaduArmController.h"
#include "engine/characters/data/AdditionalMotionDataListManager.h"
#include "engine/characters/data/DataAnimationCharaID.h"
#include "engine/characters/data/DataAnimations.h"
#include "host/animation/graphs/BoneMask.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/visuals/SkinVisual.h"

namespace Fennic::Velin {

// The classes are passed as template arguments, not by name, so a class added to a list also needs
// its header included above. The registry belongs to the caller, and nothing is kept here.
void RegisterCharacterTypes(Host::TypeRegistry& types) {
    types.Add<DataAnimations, DataCharacterMotions, DataAnimationCharaID, MotionDataAsset>();
    types.Add<CharaAnimController, PropStateAnimController, ParamAnimationTarget>();
    types.Add<ZivaduArmController>();
    types.Add<DummyLookAt, PlayableLookAtTest>();
    types.Add<Solvane::SubQuest::SubQuestManager>();
}

}  // namespace Fennic::Velin
