#include "engine/commands/CommandTypes.h"

#include "engine/commands/CommandLogicLabel.h"
#include "engine/commands/StateCommands.h"
#include "engine/commands/StorylineCommands.h"
#include "engine/commands/character/LookCommands.h"
#include "engine/commands/character/MotionCommands.h"
#include "engine/commands/player/CommandChangeLocomotionMode.h"
#include "engine/commands/screen/CommandProcessorFade.h"
#include "engine/commands/screen/CommandScreenFade.h"
#include "engine/commands/text/CommandText.h"
#include "engine/commands/text/TextWindowCommands.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Velin {

void RegisterCommandTypes(Host::TypeRegistry& types) {
    types.Add<CommandLogicLabel>();
    types.Add<CommandStateWrite, CommandStateWriteAdvanced, CommandStateReset, CommandWaitState>();
    types.Add<CommandLimitAutoSave>();
    types.Add<CommandStorylineStart, CommandLogicStorylineExit>();
    types.Add<CommandChangeLocomotionMode>();
    types.Add<CommandText, CommandTextLocalDataID, CommandTextClear, CommandTextForceForward, CommandWatiTextWindow>();
    types.Add<CommandCharacterMotion, CommandCharacterExpression>();
    types.Add<CommandCharacterLookAt, CommandLookToTargetCharacter>();
    types.Add<CommandScreenFade, ParamFadeLerp>();
}

}  // namespace Fennic::Velin
