/*
 * Hands the types of the pattern game to the registry in five groups: settings, the NPC's side,
 * buttons, back panel, and banners with the effects of the panel. It keeps no state and only
 * passes the types on.
 */
#include "game/minigames/pattern/PatternGameTypes.h"

#include "engine/scenes/placed/LoadPropComponents.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "game/boot/localization/LocalizedAssetEvents.h"
#include "game/minigames/pattern/SubQuest001Behaviour.h"
#include "game/minigames/pattern/SubQuest001NPCList.h"
#include "game/minigames/pattern/SubQuest001SoundEvent.h"
#include "game/minigames/pattern/SubQuestNPCDataAssigner.h"
#include "game/minigames/pattern/views/PanelEffects.h"
#include "game/minigames/pattern/views/SubQuest001BackPanel.h"
#include "game/minigames/pattern/views/SubQuest001BackPanelColorController.h"
#include "game/minigames/pattern/views/SubQuest001Button.h"
#include "game/minigames/pattern/views/SubQuest001ButtonColorSetting.h"
#include "game/minigames/pattern/views/SubQuest001ButtonSound.h"
#include "game/minigames/pattern/views/SubQuest001CutIn.h"
#include "game/minigames/pattern/views/SubQuest001UIPanel.h"
#include "game/stealth_npc/npc/NPCFormChange.h"
#include "game/stealth_npc/npc/NPCTalkProcessor.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane {

// A new component or asset of the pattern game must be added to one of these lists before content
// can use it. Value types such as IntervalSequence and IconCell, whose HOST_TYPE has void as its
// base, are not listed.
void RegisterPatternGameTypes(Host::TypeRegistry& types) {
    using namespace SubQuest;
    types.Add<SubQuest001CommonData, SubQuest001DifficultyData, SubQuest001ButtonData, SubQuest001ButtonPositionData,
              SubQuest001PatternData, SubQuest001BankData>();
    // NPCFormChange and NPCTalkProcessor, to which fields of SubQuest001Behaviour refer, are
    // included above but not registered here.
    types.Add<SubQuest001Behaviour, SubQuest001SoundEvent, SubQuestNPCDataAssigner, SubQuest001NPCList,
              SubQuest001NPCTable>();
    types.Add<SubQuest001Button, SubQuest001ButtonSound, SubQuest001ButtonColorSetting>();
    types.Add<SubQuest001BackPanel, SubQuest001BackPanelColorController, SubQuest001BackPanelColorSetting>();
    types.Add<SubQuest001CutIn, SubQuest001CutInSetting, SubQuest001UIPanel, UIDotShuffle, UIRandomFlip, UIRotate>();
}

}  // namespace Fennic::Solvane
