#include "sound/timeline/SoundClips.h"

#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"
#include "sound/library/channels/VoiceManager.h"

#include <cmath>

namespace FNSound {
namespace {

/// Of a clip that plays the cue. As long as it is unknown, a second.
double LengthOf(const ADXAcbData::CueData* cue) {
    return cue ? static_cast<double>(cue->LengthMs) / 1000 : 1;
}

}  // namespace

std::optional<glm::vec3> BaseCueBehaviour::Place() const {
    return TargetTransform || Pos == glm::vec3(0) ? std::nullopt : std::optional(Pos);
}

// ---- Music ----

void FNSMusicPlayableBehaviour::PlayClip(double clipTime) {
    if (SoundManager::HasInstance()) {
        SoundManager::Instance()->FnsRegionMusicStart({
            .CueName = CueName,
            .Stems = ToRegionData(),
            .Pos = Place(),
            .FnsTransform = TargetTransform,
            .StartTime = std::trunc(static_cast<float>(clipTime) * 1000 + StartTime),
            .StartBlockIndex = StartBlockIndex,
        });
    }
}

void FNSMusicPlayableBehaviour::StopSound() {
    if (const auto music = SoundManager::Music()) {
        music->StopWithoutReleaseTime();
    }
}

double FNSMusicPlayableBehaviour::Length() const {
    const auto data = SoundManager::Data();
    return LengthOf(data ? data->Find(CueName) : nullptr);
}

void FNSMusicStopPlayableBehaviour::PlayClip(double /*clipTime*/) {
    if (const auto music = SoundManager::Music()) {
        music->Stop(FadeoutTime, FadeType::Volume);
    }
}

void FNSMusicAisacPlayableBehaviour::PlayClip(double /*clipTime*/) {
    const auto music = SoundManager::Music();
    if (music && music->CurrentFNSound3D()) {
        SoundManager::Instance()->StartAisacFade(music->CurrentFNSound3D()->GetCueName(), ToRegionData());
    }
}

void FNSMusicBlockPlayableBehaviour::PlayClip(double /*clipTime*/) {
    if (const auto music = SoundManager::Music()) {
        music->SetBlockIndex("", BlockIndex);
    }
}

void FNSMusicFadePlayableBehaviour::PlayClip(double /*clipTime*/) {
    if (const auto music = SoundManager::Music()) {
        music->StartFade(CueName, {}, {}, FadeTime, FadeType, EndFadeValue, false, 0);
    }
}

// ---- Effects and voices ----

void BaseOnceBehaviour::PlayClip(double clipTime) {
    if (!CueName.empty() && SoundManager::HasInstance() && !std::exchange(m_isTimelinePlaying, true)) {
        Begin(static_cast<float>(std::trunc(clipTime) * 1000));
    }
}

void BaseOnceBehaviour::StopClip() {
    if (std::exchange(m_isTimelinePlaying, false) && SoundManager::HasInstance()) {
        End();
    }
}

double FNSSePlayableBehaviour::Length() const {
    return LengthOf(SoundManager::GetCueData(SoundDataType::SE, CueName));
}

void FNSSePlayableBehaviour::Begin(float startTimeMs) {
    const auto effects = SoundManager::SE();
    if (PlayerId >= 0 && PlayerId < std::ssize(effects->FNSound3DList())) {
        effects->SetTime(PlayerId, startTimeMs);
        effects->PlayCore({}, CueName, Place(), TargetTransform, PlayerId);
    }
}

void FNSSePlayableBehaviour::End() {
    SoundManager::SE()->Stop(PlayerId);
}

double FNSVoicePlayableBehaviour::Length() const {
    return LengthOf(SoundManager::GetCueData(SoundDataType::Voice, CueName));
}

void FNSVoicePlayableBehaviour::Begin(float startTimeMs) {
    const auto voices = SoundManager::Voice();
    voices->SetStartTime(static_cast<std::int64_t>(startTimeMs), CharacterId);
    voices->PlayCore({}, CueName, Place(), TargetTransform, CharacterId, Occlusion);
}

void FNSVoicePlayableBehaviour::End() {
    SoundManager::Voice()->Stop();
}

}  // namespace FNSound
