/*
 * Tells a type registry which classes content may create by name. RegisterCommandTypes is the one
 * way in: it hands the same registry to five helpers in the unnamed namespace, and each adds its
 * group through template arguments. The helpers keep no state and share nothing but that registry.
 * Because the types are template arguments, their headers have to be included here, which is why
 * the include list is so long. A new command therefore needs two edits, its header above and its
 * name in one of the lists.
 */
#include "engine/commands/CommandTypes.h"

#include "engine/commands/StateCommands.h"
#include "engine/commands/StorylineCommands.h"
#include "engine/commands/character/AppearanceCommands.h"
#include "engine/commands/character/ApproachCommands.h"
#include "engine/commands/character/AvatarCommands.h"
#include "engine/commands/character/AvatarHandCommands.h"
#include "engine/commands/character/LookCommands.h"
#include "engine/commands/character/MotionCommands.h"
#include "engine/commands/character/PlaceholderCommands.h"
#include "engine/commands/entity/BehaviourCommands.h"
#include "engine/commands/entity/CommandEntityCustomEvent.h"
#include "engine/commands/entity/CommandEntityInteraction.h"
#include "engine/commands/entity/EffectCommands.h"
#include "engine/commands/entity/InteractionSetupCommands.h"
#include "engine/commands/entity/MaterialCommands.h"
#include "engine/commands/entity/MoveCommands.h"
#include "engine/commands/entity/PlacementCommands.h"
#include "engine/commands/entity/SignCommands.h"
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
#include "engine/commands/player/PlayerCommands.h"
#include "engine/commands/scene/BackgroundCommands.h"
#include "engine/commands/scene/GameObjectCommands.h"
#include "engine/commands/scene/PermissionCommands.h"
#include "engine/commands/scene/ReservedCommands.h"
#include "engine/commands/scene/SystemCommands.h"
#include "engine/commands/scene/TransitionCommands.h"
#include "engine/commands/screen/CameraCommands.h"
#include "engine/commands/screen/CommandAreaFade.h"
#include "engine/commands/screen/CommandProcessorFade.h"
#include "engine/commands/screen/CommandScreenFade.h"
#include "engine/commands/screen/CommandSuppressPauseOnFade.h"
#include "engine/commands/screen/FogCommands.h"
#include "engine/commands/screen/PostProcessCommands.h"
#include "engine/commands/sound/CommandVibrate.h"
#include "engine/commands/sound/SoundCommands.h"
#include "engine/commands/sound/SoundWaitCommands.h"
#include "engine/commands/text/CommandSpeakerHighlight.h"
#include "engine/commands/text/CommandText.h"
#include "engine/commands/text/InterfaceCommands.h"
#include "engine/commands/text/TextWindowCommands.h"
#include "engine/commands/text/WindowCommands.h"
#include "engine/commands/timeline/InGameStorylineController.h"
#include "engine/commands/timeline/SeKickers.h"
#include "engine/commands/timeline/TimeControlTrack.h"
#include "engine/commands/timeline/TimelineCommands.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/visuals/Sprite.h"

namespace Fennic::Velin {
namespace {

// Registers the commands that decide what a sequence does next, along with the state and storyline
// commands, whose headers lie directly in the commands folder. The helpers do not follow the
// folders one to one: five of them cover nine folders and those two headers. Look for a class by
// searching for its name, not by its folder.
void AddFlow(Host::TypeRegistry& types) {
    // CommandLogicEndBlock here and CommandLogicEnd in the next call are two separate classes, so
    // neither entry can stand in for the other.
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
    // The two write commands can be pasted onto each other, since each one's
    // InternalPasteParameters tests for the other class. Keep them registered as a pair.
    types.Add<CommandStateWrite, CommandStateWriteAdvanced, CommandStateReset, CommandWaitState>();
    // Comes from StateCommands.h like the four before it, but takes its lock on auto-saves instead
    // of touching switches or variables.
    types.Add<CommandLimitAutoSave>();
    // Both derive from BaseStorylineCommand, which is not listed. The lists name the classes that
    // content creates, and a shared base such as this one is left out.
    types.Add<CommandStorylineStart, CommandLogicStorylineExit>();
}

// Registers the commands for entities and game objects. A class that is left out still compiles,
// so a forgotten entry gives no build error and shows only when content asks for the name. The
// same holds for the other helpers.
void AddEntities(Host::TypeRegistry& types) {
    types.Add<CommandEntityInteraction, CommandEntityExamine>();
    types.Add<CommandEntityTransform, CommandEntityScale, CommandEntitySpawn, CommandEntityReset>();
    types.Add<CommandEntityMove, CommandEntityRotate>();
    types.Add<CommandEntityAction, CommandEntityAnimatorParam, CommandEntityPropAnimation, CommandEntityTimeline>();
    types.Add<CommandEntityCustomEvent>();
    types.Add<CommandEntityHologram, CommandEntityShaderProperty, CommandEntityShaderKeyword>();
    types.Add<CommandEntityChangeMaterial, CommandEntityChangeTexture>();
    types.Add<CommandEntityChangeOutline, CommandEntityChangeGlitch, CommandEntityTransitionEffect>();
    types.Add<CommandEntityEmotion>();
    types.Add<CommandEntityChildActivator, CommandEntityPlayParticle, CommandEntityStopParticle>();
    types.Add<CommandEntityTextSet, CommandEntitySprite, CommandLoadSprite>();
    types.Add<CommandGameObjectSetActive, CommandGameObjectTransform, CommandGameObjectAnimatorParameter>();
    types.Add<CommandGameObjectSequence, CommandReferencedComponentSetActive>();
}

// Registers the commands for backgrounds, scene changes, permissions and inspection. A command
// built on BaseCommandPlaceholder has to be listed like a working one: with
// PlaceholderFailure::Play, for example, its sequence should load and fail only on reaching the
// command, and loading needs the type to be known.
void AddScenes(Host::TypeRegistry& types) {
    types.Add<CommandBackgroundSetActive, CommandBackgroundDestroy>();
    types.Add<CommandBackgroundChangeColor, CommandBackgroundInteraction>();
    types.Add<CommandSceneTransition, CommandSetTmpSpawnPoint, CommandRecallTmpSpawnPoint>();
    types.Add<CommandInterfaceSaveAllow, CommandInterfaceFastforwardAllow, CommandInterfaceHardSkipAllow>();
    types.Add<CommandInterfaceAutoForwardAllow, CommandInterfaceAutoSaveAfterSequence, CommandInterfaceMenuAllow>();
    types.Add<CommandOutGameMenuOpenable, CommandSetHardwareLevel, CommandLaserLayerMode>();
    types.Add<CommandForcedUngrab, CommandForceReturnTitle>();
    types.Add<CommandGrabbableInteraction, CommandInteractionExamineReturn>();
    types.Add<CommandSpawnInspection, CommandUpdateInspection>();
    types.Add<CommandChangeLocomotionMode>();
}

// Registers the commands for text, windows, sound and timelines. How the types are spread over the
// Add calls only keeps related names together; moving one to another call registers the same set.
void AddTextsAndSounds(Host::TypeRegistry& types) {
    types.Add<CommandText, CommandTextLocalDataID, CommandTextClear, CommandTextForceForward, CommandWatiTextWindow>();
    types.Add<CommandSpeakerHighlight>();
    types.Add<CommandInterfaceText, CommandInterfaceTextWaveEnable, CommandInterfaceTracking>();
    types.Add<CommandWindowTexture, CommandWindowTransform, CommandWindowTransformSpawn, CommandWindowTextSet>();
    types.Add<CommandSoundEffectPlay, CommandSoundBgmPlay, CommandSoundBgmStop>();
    types.Add<CommandSoundBgmChangeBlock, CommandSoundBgmChangeLayer>();
    types.Add<CommandVibrate, CommandWaitADXEvent, CommandWaitAudio>();
    // TimeControlTrack and TimeControlClip lack the Command prefix, as do the types in the next
    // two calls. The registry is not limited to commands, so do not drop an entry because of its
    // name.
    types.Add<CommandTimelinePlayer, CommandWaitTimeline, CommandTimelineEscapeTo, TimeControlTrack, TimeControlClip>();
    types.Add<InGameStorylineController, VibrateMarker, ForceSelectSelectionMarker>();
    types.Add<TimelineSeKicker, MonitorSeSoundCaller>();
}

// Registers the commands for avatars, the player, characters and the screen. Content refers to a
// class by its name, so renaming one in these lists also changes what existing content has to say
// in its "$type".
void AddPeopleAndScreen(Host::TypeRegistry& types) {
    types.Add<CommandAvatarChangeHandMode, CommandAvatarHandPose, CommandAvatarHandReset>();
    types.Add<CommandAvatarActive, CommandAvatarAdditionalMorph, CommandAvatarArmPosition, CommandAvatarRotation>();
    types.Add<CommandChangeAvatar>();
    types.Add<CommandPlayerRotationOption, CommandPlayerRotation, CommandPlayerCrouchSet, CommandCrouchDisable>();
    types.Add<CommandChangeGroundCheck, CommandPlayAreaMode>();
    types.Add<CommandCharacterMotion, CommandCharacterExpression, CommandPropMotion, CommandAvatarMotion>();
    types.Add<CommandCharacterAdditionalMotion, CommandCharacterSwayMotion>();
    types.Add<CommandMoveToTarget, CommandRotateToTarget, CommandCharacterFollowUp>();
    // These three share AppearanceCommands.h but find their characters differently. The first
    // works on the targets it resolves through BaseCommandCharacter, while the other two write an
    // override under the primary index of a character.
    types.Add<CommandCharacterChangeMaterial, CommandCharacterChangeName, CommandCharacterChangeVoicePivot>();
    types.Add<CommandCharaAttachPlayer, CommandCharaEmotion, CommandCharacterTransformAndAnimation>();
    types.Add<CommandPlayerTransform, CommandCharacterSpawn, CommandCharacterTransform>();
    types.Add<CommandAvatarChangeTexture, CommandCharacterChangeOutline, CommandCharacterChangeTexture>();
    types.Add<CommandCharacterLookAt, CommandLookToTargetCharacter>();
    // ParamFadeLerp is registered as a type in its own right, next to the commands.
    types.Add<CommandScreenFade, ParamFadeLerp, CommandSuppressPauseOnFade>();
    types.Add<CommandAreaFade, CommandScreenFog, CommandScreenFogEnd>();
    types.Add<CommandVelinPostProcessOverlay, CommandVelinVignette>();
    types.Add<CommandChangeClearColor, CommandCameraPlanes, CommandObjectDisplayMode, CommandObjectDisplayModeEnd>();
}

}  // namespace

// Each helper has to be called here, or its whole group stays unknown to the registry. Since they
// are local to this source file, the compiler can warn about one that is defined but never called.
void RegisterCommandTypes(Host::TypeRegistry& types) {
    AddFlow(types);
    AddEntities(types);
    AddScenes(types);
    AddTextsAndSounds(types);
    AddPeopleAndScreen(types);
}

}  // namespace Fennic::Velin
