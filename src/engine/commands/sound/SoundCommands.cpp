/*
 * Turns sound commands into calls on the music and effect managers. `PlayAsync` tests for the
 * music manager before it calls `Apply`, so the `Apply` methods use the managers without a test of
 * their own. The preview in `PlaySound` makes the same test and takes the same path, but without a
 * processor. Starting music has a fixed order: the old playback is dealt with, then block and
 * layers are set, and only then does the fade start.
 */
#include "engine/commands/sound/SoundCommands.h"

#include "engine/entities/ParamEntityTargetHelper.h"
#include "sound/library/FNSound3D.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"

#include <span>

namespace Fennic::Velin {
namespace {

using FNSound::SoundManager;

/// Sets the layers of the music on the player that plays `cueName` or is about to. `cue` has the names of their
/// controls.
void FadeLayers(const std::string& cueName, const FNSound::ADXAcbData::CueData& cue,
                std::span<const ParamBgmLayer> layers, bool jumps) {
    const auto player = SoundManager::Music()->GetPlayingOrNextFNSound3D(cueName);
    for (const ParamBgmLayer& layer : layers) {
        // With three controls, the indices 0 to 2 pass, while -1 and 3 are skipped rather than
        // read outside the list. `std::ssize` is signed, which keeps the comparison with an `int`
        // sound.
        if (player && layer.IsActive && layer.Index >= 0 && layer.Index < std::ssize(cue.Aisacs)) {
            player->FNSoundFadeAisac().AISAC(cue.Aisacs[layer.Index].Name, layer.Value, jumps ? 0 : layer.FadeTime);
        }
    }
}

}  // namespace

// ---- The bases ----

Host::Task<> BaseCommandSound::PlayAsync(SequenceProcessor& processor, Host::CancellationToken) {
    // The music manager stands for the other channels here: effect commands depend on this test,
    // too.
    if (SoundManager::Music()) {
        Apply(&processor);
    }
    return {};
}

std::string BaseCommandSoundPlay::LanguageCueName() const {
    return ChangeLanguageFromSuffix ? SoundManager::CueInLanguage(CueName) : CueName;
}

std::optional<glm::vec3> BaseCommandSoundPlay::PositionToPlayAt() const {
    return PlayMode == SoundPlayType::Position ? std::optional(Position) : std::nullopt;
}

Host::Ref<Host::Transform> BaseCommandSoundPlay::TransformToPlayOn(const SequenceProcessor* processor) const {
    // A preview has no processor in which to look for the entity, so it gets no transform.
    const bool followsEntity = PlayMode == SoundPlayType::Entity && processor;
    return followsEntity ? ParamEntityTargetHelper::FindTransform(TargetEntity, processor) : nullptr;
}

// ---- Effects ----

void CommandSoundEffectPlay::Apply(const SequenceProcessor* processor) const {
    using FNSound::SEManager;
    // Hand and gain are set before the cue starts, so they are already in place when it plays.
    SoundManager::Instance()->SetVibrateHandType(SeVibrateParameter.HandType);
    SoundManager::Instance()->SetVibrateGain(SeVibrateParameter.VibrateGain);

    SEManager& effects = *SoundManager::SE();
    const std::string cueName = LanguageCueName();
    const ParamSoundFade& fade = FadeParameter;
    // The three methods differ only in where they place the cue, so a member pointer selects one
    // and the arguments are written once.
    const auto playNearListener = [&](auto play) {
        (effects.*play)(cueName, SEManager::PLAYER_ID_DYNAMIC, fade.FadeInTime(), fade.FadeMode, fade.FadeValue, true,
                        SoundOcclusionParameter.Occlusion);
    };
    switch (PlayMode) {
        case SoundPlayType::GayaPosition:
            return playNearListener(&SEManager::PlayAmbient3DPos);
        case SoundPlayType::UpPosition:
            return playNearListener(&SEManager::PlayUp3DPos);
        case SoundPlayType::FootStepsPosition:
            return playNearListener(&SEManager::PlayFoot3DPos);
        // `Stereo`, `Position` and `Entity` share this call. The two helpers return empty values
        // outside their own mode, so at most one of them gives a place.
        default:
            effects.StartFade(cueName, PositionToPlayAt(), TransformToPlayOn(processor), SEManager::PLAYER_ID_DYNAMIC,
                              fade.FadeInTime(), fade.FadeMode, fade.FadeValue, true, SoundOcclusionParameter.Occlusion,
                              false);
    }
}

// ---- Music ----

void CommandSoundBgmPlay::Apply(const SequenceProcessor* processor) const {
    const std::string cueName = LanguageCueName();
    // An empty name must not get further: `SetBlockIndex` takes it to mean whatever plays, so the
    // block of another piece could change.
    if (cueName.empty()) {
        return;
    }
    FNSound::MusicManager& music = *SoundManager::Music();
    music.EndIfItBeginsAnew(cueName, FadeParameter.FadeInTime());
    // Block and layers are set ahead of `StartFade`, so that a new piece begins with them instead
    // of changing after it is heard.
    if (!BlockParameter.OmitBlockChange) {
        music.SetBlockIndex(cueName, BlockParameter.Index);
    }
    SetLayers(cueName);
    music.StartFade(cueName, PositionToPlayAt(), TransformToPlayOn(processor), FadeParameter.FadeInTime(),
                    FadeParameter.FadeMode, FadeParameter.FadeValue, true, SoundOcclusionParameter.Occlusion);
}

// The cue is looked up now: while its sequence was read, the sound may still have been loading.
void CommandSoundBgmPlay::SetLayers(const std::string& cueName) const {
    const auto* const cue = SoundManager::GetCueData(FNSound::SoundDataType::BGM, cueName);
    if (!cue) {
        return;
    }
    // The reset has to come before `FadeLayers`, or it would undo the listed values. Layers that
    // are not listed stay reset.
    if (!OmitAisacFadeOnStart) {
        SoundManager::Instance()->ResetStemAisacs(cueName);
    }
    const auto current = SoundManager::Music()->CurrentFNSound3D();
    // A piece counts as new when nothing is current or the current player has another cue. With
    // `OmitAisacFadeOnStart`, a layer with `FadeTime` 3 then jumps. If the piece plays already,
    // the layer takes its 3 seconds.
    const bool isNew = !current || !current->IsPlaying(cueName);
    FadeLayers(cueName, *cue, LayerParameters, OmitAisacFadeOnStart && isNew);
}

void CommandSoundBgmPlay::PlaySound() {
    if (SoundManager::Music()) {
        Apply(nullptr);
    }
}

void CommandSoundBgmPlay::StopSound() {
    if (const auto music = SoundManager::Music()) {
        // A preview stops without a fade, whatever `FadeParameter` says.
        music->Stop(0, FNSound::FadeType::Volume);
    }
}

void CommandSoundBgmStop::Apply(const SequenceProcessor*) const {
    SoundManager::Music()->Stop(FadeTime, FadeMode);
}

void CommandSoundBgmChangeBlock::Apply(const SequenceProcessor*) const {
    SoundManager::Music()->SetBlockIndex(CueName, BlockParameter.Index);
}

void CommandSoundBgmChangeLayer::Apply(const SequenceProcessor*) const {
    // Without a current piece there are no control names to resolve the indices, so nothing is
    // reset or faded.
    if (const auto* const cue = SoundManager::Music()->GetCurrentCueData()) {
        SoundManager::Instance()->ResetStemAisacs(CueName);
        FadeLayers(CueName, *cue, LayerParameters, false);
    }
}

}  // namespace Fennic::Velin
