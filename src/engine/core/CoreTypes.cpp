/*
 * Adds the core's data, parameter and state types to the registry that it is given. One call of
 * RegisterCoreTypes does this, and it keeps no state of its own.
 */
#include "engine/core/CoreTypes.h"

#include "engine/core/contracts/ISequenceProcessorSource.h"
#include "engine/core/data/BaseDataGameStates.h"
#include "engine/core/data/BaseDataSelectionSet.h"
#include "engine/core/data/DataCharacters.h"
#include "engine/core/data/DataLibraEffectSet.h"
#include "engine/core/data/DataSceneConfig.h"
#include "engine/core/data/VelinPrefabs.h"
#include "engine/core/hub/BaseVelinBehaviour.h"
#include "engine/core/hub/EventStatusParamData.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/core/values/ParamConditions.h"
#include "engine/core/values/ParamVelinValueTarget.h"
#include "engine/core/values/StateAccessorValue.h"
#include "engine/core/values/StateConditionTrigger.h"
#include "engine/core/values/StateWatcher.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Velin {

// A core type to be registered here needs its header above and a place in one of these lists,
// because Add takes the class itself as a template argument. The rows group related types, and all
// of them go to the same registry.
void RegisterCoreTypes(Host::TypeRegistry& types) {
    types.Add<DataCharacters, DataGameSwitches, DataGameVariables>();
    types.Add<DataSceneConfig, VelinPrefabs>();
    types.Add<DataSequence, DataSequenceMinimal, DataInsertToSequence>();
    types.Add<ParamStartGame>();
    types.Add<DataLibraEffectSet, EventStatusParamData, BaseDataSelectionSet>();
    types.Add<ParamVelinValueTarget, ParamVelinValueWriteTarget>();
    types.Add<ParamConditionComparison, ParamConditions, ParamConditionsNestable>();
    types.Add<StateWatcherCondition, StateWatcherValue, StateAccessorValue, StateConditionTrigger>();
}

}  // namespace Fennic::Velin
