/*
 * Hands one type registry to the registration functions of the layers below the game, and then to
 * those of the game's own parts. The calls run once each in a fixed order, with no condition and
 * no state kept between them. A new part needs both its header and its call here, since including
 * the header alone registers nothing.
 */
#include "game/GameTypes.h"
#include "game/boot/BootTypes.h"

#include "effects/EffectTypes.h"
#include "engine/EngineTypes.h"
#include "foundation/FoundationTypes.h"
#include "game/commands/GameCommandTypes.h"
#include "game/devices/DeviceTypes.h"
#include "game/devices/scene/SceneWiringTypes.h"
#include "game/devices/scene/time_limit/TimeLimitTypes.h"
#include "game/exploration/ExplorationTypes.h"
#include "game/interaction/GameInteractionTypes.h"
#include "game/inventory/InventoryTypes.h"
#include "game/investigation/choice/ChoiceTypes.h"
#include "game/investigation/probe_log/ProbeLogTypes.h"
#include "game/investigation/trial/TrialTypes.h"
#include "game/memory_room/MemoryRoomTypes.h"
#include "game/menus/MenuTypes.h"
#include "game/menus/achievements/AchievementTypes.h"
#include "game/menus/pause/PauseTypes.h"
#include "game/minigames/pattern/PatternGameTypes.h"
#include "game/minigames/steps/StepTypes.h"
#include "game/save_state/SaveStateTypes.h"
#include "game/stealth_npc/companion/CompanionTypes.h"
#include "game/stealth_npc/npc/NPCTypes.h"
#include "game/stealth_npc/stealth/StealthTypes.h"
#include "platform/PlatformTypes.h"
#include "sound/SoundTypes.h"

namespace Fennic::Solvane {

void RegisterGameTypes(Host::TypeRegistry& types) {
    // The shared layers come before the game, so a base class from one of them is handed over
    // ahead of the game classes that derive from it.
    RegisterFoundationTypes(types);
    Platform::RegisterPlatformTypes(types);
    FNSound::RegisterSoundTypes(types);
    Velin::RegisterEngineTypes(types);
    RegisterEffectTypes(types);

    // Calling each part by name also makes the linker keep its code. Static objects that register
    // themselves could be dropped from a static library when nothing else refers to them.
    RegisterBootTypes(types);
    RegisterPauseTypes(types);
    RegisterMenuTypes(types);
    RegisterAchievementTypes(types);
    RegisterGameInteractionTypes(types);
    RegisterChoiceTypes(types);
    RegisterTrialTypes(types);
    RegisterTimeLimitTypes(types);
    RegisterInventoryTypes(types);
    RegisterProbeLogTypes(types);
    RegisterSaveStateTypes(types);
    RegisterMemoryRoomTypes(types);
    RegisterSceneWiringTypes(types);
    RegisterDeviceTypes(types);
    RegisterNPCTypes(types);
    RegisterCompanionTypes(types);
    RegisterPatternGameTypes(types);
    RegisterExplorationTypes(types);
    RegisterStealthTypes(types);
    RegisterStepTypes(types);
    RegisterGameCommandTypes(types);
}

}  // namespace Fennic::Solvane
