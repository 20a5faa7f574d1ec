// Commands that play music and sound effects. They take no time, and do nothing while there is no sound manager. A cue
// that is unknown plays nothing.
//
//     { "$type": "CommandSoundBgmPlay", "CueName": "BGM_evening", "LayerParameters": [ { "Index": 0, "Value": 1 } ] },
//     { "$type": "CommandSoundBgmChangeLayer", "LayerParameters": [ { "Index": 2, "Value": 1, "FadeTime": 3 } ] },
//     { "$type": "CommandSoundEffectPlay", "CueName": "SE_door", "PlayMode": "Position", "Position": [2, 1, 0] }
#pragma once

#include "engine/commands/sound/ParamSound.h"
#include "engine/core/sequences/BaseCommand.h"
#include "engine/entities/ParamEntityTarget.h"
#include "sound/placed/IFnsPlayable.h"

#include <optional>
#include <string>
#include <vector>

namespace Fennic::Velin {

/// Where a cue is heard. For music, the last three are the same as `Stereo`.
HOST_ENUM(SoundPlayType,
          Stereo,             // on the listener's head
          Position,           // at the command's `Position`
          Entity,             // on `TargetEntity`, which it follows; on the head when that is missing
          GayaPosition,       // low behind the listener, for ambience
          UpPosition,         // above and ahead of him
          FootStepsPosition)  // at his feet

class BaseCommandSound : public BaseCommand {
    HOST_TYPE(BaseCommandSound, BaseCommand)

public:
    int CommandVersion() const final { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) final;

protected:
    /// Called only while the sound manager has its channels. `processor` is null in a preview.
    virtual void Apply(const SequenceProcessor* processor) const = 0;
};

/// The base of the two commands that start a cue.
class BaseCommandSoundPlay : public BaseCommandSound {
    HOST_TYPE(BaseCommandSoundPlay, BaseCommandSound, HOST_FIELD(CueName), HOST_FIELD(PlayMode),
              HOST_FIELD(TargetEntity), HOST_FIELD(Position), HOST_FIELD(FadeParameter),
              HOST_FIELD(SoundOcclusionParameter), HOST_FIELD(ChangeLanguageFromSuffix))

public:
    using SoundPlayType = Velin::SoundPlayType;

    std::string CueName;
    SoundPlayType PlayMode = SoundPlayType::Stereo;
    ParamEntityTarget TargetEntity;
    glm::vec3 Position{0};  // in world space, in metres
    ParamSoundFade FadeParameter;
    ParamSoundOcclusion SoundOcclusionParameter;
    bool ChangeLanguageFromSuffix = false;  // "X_ja" plays as "X_en" while English is spoken, and the other way round

protected:
    /// Returns the name of the cue for the current voice language.
    std::string LanguageCueName() const;

    /// The first is set only in the mode `Position`, the second only in the mode `Entity`. Both are empty otherwise.
    std::optional<glm::vec3> PositionToPlayAt() const;
    Host::Ref<Host::Transform> TransformToPlayOn(const SequenceProcessor* processor) const;
};

class CommandSoundEffectPlay final : public BaseCommandSoundPlay {
    HOST_TYPE(CommandSoundEffectPlay, BaseCommandSoundPlay, HOST_FIELD(SeVibrateParameter))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::SE; }

    ParamSeVibrate SeVibrateParameter;  // stays in force for all later cues

private:
    void Apply(const SequenceProcessor* processor) const override;
};

/// Starts a piece, or fades one that plays already to a new value. A new piece has only the layers that are listed.
class CommandSoundBgmPlay final : public BaseCommandSoundPlay, public FNSound::IFnsPlayable {
    HOST_TYPE(CommandSoundBgmPlay, BaseCommandSoundPlay, HOST_FIELD(BlockParameter), HOST_FIELD(LayerParameters),
              HOST_FIELD(OmitAisacFadeOnStart))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::BgmPlay; }

    /// A preview outside any sequence. The mode `Entity` is heard on the head.
    void PlaySound() override;
    void StopSound() override;

    ParamBgmBlock BlockParameter;
    std::vector<ParamBgmLayer> LayerParameters;
    bool OmitAisacFadeOnStart = false;  // a new piece's listed layers jump, and its others stay as the player had them

private:
    void Apply(const SequenceProcessor* processor) const override;
    void SetLayers(const std::string& cueName) const;
};

/// Fades the current piece out.
class CommandSoundBgmStop final : public BaseCommandSound {
    HOST_TYPE(CommandSoundBgmStop, BaseCommandSound, HOST_FIELD(FadeTime), HOST_FIELD(FadeMode))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::BgmStop; }

    float FadeTime = 0;  // seconds
    FNSound::FadeType FadeMode = FNSound::FadeType::Volume;

private:
    void Apply(const SequenceProcessor* processor) const override;
};

/// Sets the block with which a piece continues when its current block is over.
class CommandSoundBgmChangeBlock final : public BaseCommandSound {
    HOST_TYPE(CommandSoundBgmChangeBlock, BaseCommandSound, HOST_FIELD(BlockParameter), HOST_FIELD(CueName),
              HOST_FIELD(IsSelectTargetFromList))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::BgmChangeBlock; }

    ParamBgmBlock BlockParameter;         // only its index counts
    std::string CueName;                  // empty for whatever plays
    bool IsSelectTargetFromList = false;  // read only by editors

private:
    void Apply(const SequenceProcessor* processor) const override;
};

/// Fades layers of a piece. Their indices count among the controls of the current piece, whichever `CueName` names.
class CommandSoundBgmChangeLayer final : public BaseCommandSound {
    HOST_TYPE(CommandSoundBgmChangeLayer, BaseCommandSound, HOST_FIELD(LayerParameters), HOST_FIELD(CueName),
              HOST_FIELD(IsSelectTargetFromList))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::BgmChangeLayer; }

    std::vector<ParamBgmLayer> LayerParameters;
    std::string CueName;                  // empty for whatever plays
    bool IsSelectTargetFromList = false;  // read only by editors

private:
    void Apply(const SequenceProcessor* processor) const override;
};

}  // namespace Fennic::Velin
