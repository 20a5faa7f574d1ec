/*
 * Fills a type registry with the types of the scenario engine. Two types are added directly, and
 * the same registry then passes through one registration function for each engine part.
 * `VelinManager` and `DataVelin` have fields that name classes from across the engine, so they are
 * registered at this level, where headers of all those parts may be included without tying `core/`
 * to its neighbours.
 */
#include "engine/EngineTypes.h"

#include "engine/characters/CharacterTypes.h"
#include "engine/characters/data/DataAnimationCharaID.h"
#include "engine/characters/data/DataAnimations.h"
#include "engine/commands/CommandTypes.h"
#include "engine/core/CoreTypes.h"
#include "engine/core/contracts/ILocomotionController.h"
#include "engine/core/data/DataSceneConfig.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/EntityTypes.h"
#include "engine/entities/events/EntityEventTypes.h"
#include "engine/entities/looks/LookTypes.h"
#include "engine/investigation/InvestigationTypes.h"
#include "engine/player/PlayerTypes.h"
#include "engine/player/examine/ExamineTypes.h"
#include "engine/player/interaction/BaseInteractionSelectionController.h"
#include "engine/player/interaction/InteractionTypes.h"
#include "engine/rendering/RenderingTypes.h"
#include "engine/rendering/VignetteContainer.h"
#include "engine/scenes/SceneTypes.h"
#include "engine/scenes/wiring/WiringTypes.h"
#include "engine/state/StateTypes.h"
#include "engine/text/TextTypes.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "engine/text/interface/VelinInterface.h"
#include "foundation/core/IFactory.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/ScreenVolume.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin {

// The registry is borrowed for the length of the call and handed on by reference, so all parts
// write into the same one. Nothing is caught here: if one part throws, those after it stay
// unregistered. A new engine part needs its own call in this list.
void RegisterEngineTypes(Host::TypeRegistry& types) {
    types.Add<VelinManager, DataVelin>();  // not in `core/`, because their fields name classes of the whole engine
    RegisterCoreTypes(types);
    RegisterStateTypes(types);
    RegisterEntityTypes(types);
    RegisterEntityEventTypes(types);
    RegisterLookTypes(types);
    RegisterCharacterTypes(types);
    RegisterSceneTypes(types);
    RegisterRenderingTypes(types);
    RegisterWiringTypes(types);
    RegisterPlayerTypes(types);
    RegisterInteractionTypes(types);
    RegisterExamineTypes(types);
    RegisterInvestigationTypes(types);
    RegisterTextTypes(types);
    RegisterCommandTypes(types);
}

}  // namespace Fennic::Velin
