#include "engine/core/CoreTypes.h"

#include "engine/core/BaseDataGameStates.h"
#include "engine/core/BaseDataSelectionSet.h"
#include "engine/core/BaseVelinBehaviour.h"
#include "engine/core/DataCharacters.h"
#include "engine/core/DataLibraEffectSet.h"
#include "engine/core/DataSceneConfig.h"
#include "engine/core/DataSequence.h"
#include "engine/core/DataVelin.h"
#include "engine/core/EventStatusParamData.h"
#include "engine/core/ParamConditions.h"
#include "engine/core/ParamStartGame.h"
#include "engine/core/ParamVelinValueTarget.h"
#include "engine/core/StateAccessorValue.h"
#include "engine/core/StateConditionTrigger.h"
#include "engine/core/StateWatcher.h"
#include "engine/core/VelinManager.h"
#include "engine/core/VelinPrefabs.h"
#include "engine/core/contracts/ILocomotionController.h"
#include "engine/core/contracts/ISequenceProcessorSource.h"
#include "host/objects/SceneObject.h"
#include "host/objects/TypeRegistry.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin {

void RegisterCoreTypes(Host::TypeRegistry& types) {
    types.Add<DataVelin, DataCharacters, DataGameSwitches, DataGameVariables>();
    types.Add<VelinManager, DataSceneConfig, VelinPrefabs>();
    types.Add<DataSequence, DataSequenceMinimal, DataInsertToSequence>();
    types.Add<ParamStartGame>();
    types.Add<DataLibraEffectSet, EventStatusParamData, BaseDataSelectionSet>();
    types.Add<ParamVelinValueTarget, ParamVelinValueWriteTarget>();
    types.Add<ParamConditionComparison, ParamConditions, ParamConditionsNestable>();
    types.Add<StateWatcherCondition, StateWatcherValue, StateAccessorValue, StateConditionTrigger>();
}

}  // namespace Fennic::Velin
