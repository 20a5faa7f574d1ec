// The kinds of commands that have a number of their own. Content names every command by its class instead.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Velin {

// Lists the kinds in one flat enumeration that begins with `Undefined`. No number is written
// beside a name, so, as in a plain C++ enumeration, its place in the list decides it: a name put
// in the middle or taken out moves those behind it, while one added at the end leaves them alone.
// Related kinds do not stand together. `LogicIf` and `LogicElse` are near the start, but
// `LogicElsif`, `LogicWhile` and `LogicContinue` come much later among other kinds, so a test for
// a family has to name its members and cannot compare against a first and a last one.
HOST_ENUM(EnumTypeCommand, Undefined, Note, LogicEnd, LogicIf, LogicElse, LogicEndBlock, LogicLabel, LogicJump, Text,
          WaitTime, WaitEntity, WaitTimeline, WaitAudio, WaitAwake, Custom, EntitySpawn, EntityTransform, EntityAction,
          CharacterMotion, CharacterLookAt, StateSwitch, StateVariable, InteractionSelection, SelectionInteractStart,
          SelectionInteractEnd, CharacterSpawn, CharacterTransform, ScreenFade, PlayerTransform, PlayerRotation,
          EntityEmotion, CharaEmotion, CharaAttachPlayer, WindowTexture, WindowTransform, WindowTransformSpawn, SE,
          BgmPlay, BgmStop, BgmChangeBlock, BgmChangeLayer, EntityExamine, InteractionExamine, InteractionExamineReturn,
          TimelinePlayer, LogicExternalSequence, LogicElsif, ObjectDisplayMode, ObjectDisplayModeEnd, ScreenFog,
          ScreenFogEnd, CharacterExpression, BackgroundDestroy, InteractionGeneral, EntityInteraction,
          BackgroundSetActive, LogicBreak, InputWait, LogicWhile, LogicLoopSimple, TimelineEscapeTo, WaitADXEvent,
          InteractionTimeout, LogicContinue, TextClear, CharacterTransformAndAnimation, TextForceForward,
          CharacterChangeName, CharacterChangeVoicePivot, StateReset, InterfaceTracking, WindowTextSet, Vibrate,
          WindowAssignExamine, LaserLayerMode, EntityChangeTexture, CharaChangeTexture, EntityReset, EntityTextSet,
          EntityChangeOutline, CharacterChangeOutline, CharacterChangeMaterial, InterfaceMenuForce, CameraPlanes,
          EntityTransitionEffect, CharacterSwayMotion, AvatarChangeTexture, InteractionParameter, EntityChangeGlitch,
          BackgroundChangeColor, EntityChildActivator, ExamineOption, ExamineText, AvatarChangeHandMode, AvatarMotion,
          EntityPropAnimation, BackGroundInteraction, AvatarHandPose, AvatarRotation, ChangeAvatarActiveMode,
          LoadSprite, SetHardwareLevel, VocialSet, WaitMenuClose, InterfaceTextWaveEnable, AvatarArmPosition,
          PlayAreaMode, GrabbableInteraction, ShaderProperty, ChangeShaderGlobalParam, Achivement, WaitFrame,
          AvatarHandReset, ExamineTextShow, InteractionExamineReset, InterfaceMenuAllow, InterfaceSaveAllow,
          InterfaceFastforwardAllow, InterfaceHardSkipAllow, InterfaceAutoSaveAfterSequence, CharacterAdditionalMotion,
          EntityScale, WatiTextWindow, InterfaceAutoForwardAllow, ChangeClearColor, AchievementPrepare, SpoilerMode,
          PlayerRotationOption)

}  // namespace Fennic::Velin
