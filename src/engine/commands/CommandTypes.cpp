#include "engine/commands/CommandTypes.h"

#include "engine/commands/StateCommands.h"
#include "engine/commands/StorylineCommands.h"
#include "engine/commands/character/AvatarHandCommands.h"
#include "engine/commands/character/LookCommands.h"
#include "engine/commands/character/MotionCommands.h"
#include "engine/commands/entity/CommandEntityInteraction.h"
#include "engine/commands/entity/InteractionSetupCommands.h"
#include "engine/commands/flow/BlockCommands.h"
#include "engine/commands/flow/CommandLogicExternalSequence.h"
#include "engine/commands/flow/CommandLogicLabel.h"
#include "engine/commands/flow/CommandNote.h"
#include "engine/commands/flow/CommandSequenceCustomEvent.h"
#include "engine/commands/flow/InteractionCommands.h"
#include "engine/commands/flow/JumpCommands.h"
#include "engine/commands/flow/SelectionCommands.h"
#include "engine/commands/flow/WaitCommands.h"
#include "engine/commands/player/CommandChangeLocomotionMode.h"
#include "engine/commands/screen/CommandProcessorFade.h"
#include "engine/commands/screen/CommandScreenFade.h"
#include "engine/commands/screen/CommandSuppressPauseOnFade.h"
#include "engine/commands/text/CommandSpeakerHighlight.h"
#include "engine/commands/text/CommandText.h"
#include "engine/commands/text/InterfaceCommands.h"
#include "engine/commands/text/TextWindowCommands.h"
#include "engine/commands/text/WindowCommands.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/visuals/Sprite.h"

namespace Fennic::Velin {

void RegisterCommandTypes(Host::TypeRegistry& types) {
    types.Add<CommandLogicIf, CommandLogicElsif, CommandLogicElse, CommandLogicEndBlock>();
    types.Add<CommandLogicWhile, CommandLogicLoopSimple, CommandLogicBreak, CommandLogicContinue, CommandLogicEnd>();
    types.Add<CommandLogicLabel, CommandLogicJump, CommandNote>();
    types.Add<CommandLogicExternalSequence, CommandSequenceCustomEvent>();
    types.Add<CommandWaitTime, CommandWaitFrame, CommandWaitAwake, CommandWaitInput>();
    types.Add<CommandWaitEntityAction, CommandWaitMenuClose>();
    types.Add<CommandInteractionSelection, CommandJumpEmptySelection>();
    types.Add<CommandSelectionInteractStart, CommandSelectionInteractEnd>();
    types.Add<CommandInteractionGeneral, CommandInteractionExamine, CommandInteractionTimeout>();
    types.Add<CommandEntityInteractionParameter, CommandSetInteractionResultIndex, CommandPropGlobalIndicate>();
    types.Add<CommandStateWrite, CommandStateWriteAdvanced, CommandStateReset, CommandWaitState>();
    types.Add<CommandLimitAutoSave>();
    types.Add<CommandStorylineStart, CommandLogicStorylineExit>();
    types.Add<CommandEntityInteraction, CommandEntityExamine>();
    types.Add<CommandChangeLocomotionMode>();
    types.Add<CommandText, CommandTextLocalDataID, CommandTextClear, CommandTextForceForward, CommandWatiTextWindow>();
    types.Add<CommandSpeakerHighlight>();
    types.Add<CommandInterfaceText, CommandInterfaceTextWaveEnable, CommandInterfaceTracking>();
    types.Add<CommandWindowTexture, CommandWindowTransform, CommandWindowTransformSpawn, CommandWindowTextSet>();
    types.Add<CommandAvatarChangeHandMode, CommandAvatarHandPose, CommandAvatarHandReset>();
    types.Add<CommandCharacterMotion, CommandCharacterExpression>();
    types.Add<CommandCharacterLookAt, CommandLookToTargetCharacter>();
    types.Add<CommandScreenFade, ParamFadeLerp, CommandSuppressPauseOnFade>();
}

}  // namespace Fennic::Velin
