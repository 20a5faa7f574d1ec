/*
 * Carries out the clips of sound tracks by calling the managers for music, effects and voices.
 * Music clips act on the shared music and keep no playback of their own, so they have nothing to
 * stop when the timeline ends. Effects and voices go through BaseOnceBehaviour, which calls Begin
 * once, keeps the playback it returns and stops just that one in StopClip.
 */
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
    // The cast keeps the fraction: 2500 milliseconds give 2.5 seconds.
    return cue ? static_cast<double>(cue->LengthMs) / 1000 : 1;
}

}  // namespace

std::optional<glm::vec3> BaseCueBehaviour::Place() const {
    return TargetTransform || Pos == glm::vec3(0) ? std::nullopt : std::optional(Pos);
}

// ---- Music ----

void FNSMusicPlayableBehaviour::PlayClip(double clipTime) {
    if (SoundManager::HasInstance()) {
        // A clip entered late joins the piece at the matching point: 1.5 seconds into the clip
        // with a StartTime of 250 gives 1750 milliseconds.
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
        // Names no cue, so it stops the current music even if something else started it.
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
    // The fade is addressed by the cue name of the current piece, so without one there is nothing
    // to do.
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

/// A clip that is entered late skips only whole seconds of its sound: after 2.7 seconds, two.
void BaseOnceBehaviour::PlayClip(double clipTime) {
    // The exchange comes last, so the flag is set only if the other checks pass. It stays set even
    // if Begin starts nothing; the next attempt is possible after StopClip.
    if (!CueName.empty() && SoundManager::HasInstance() && !std::exchange(m_isTimelinePlaying, true)) {
        m_playback = Begin(static_cast<float>(std::trunc(clipTime) * 1000));
    }
}

void BaseOnceBehaviour::StopClip() {
    if (std::exchange(m_isTimelinePlaying, false)) {
        m_playback.Stop();  // and nothing that others play on the same player
    }
}

double FNSSePlayableBehaviour::Length() const {
    return LengthOf(SoundManager::GetCueData(SoundDataType::SE, CueName));
}

Host::Playback FNSSePlayableBehaviour::Begin(float startTimeMs) {
    const auto effects = SoundManager::SE();
    // An id outside the list gives no player, and the clip stays silent. The dynamic player is
    // used only when a loop occupies the chosen one.
    const bool isListed = PlayerId >= 0 && PlayerId < std::ssize(effects->FNSound3DList());
    auto player = isListed ? effects->GetNextFnSound3D(PlayerId) : nullptr;
    if (player && player->IsLoopPlaying()) {  // it would follow the clip's object from here on
        player = effects->GetNextFnSound3D(SEManager::PLAYER_ID_DYNAMIC);
    }
    if (!player) {
        return {};
    }
    // PlayCore takes no start time, so the player must have it beforehand. The id passed on is
    // that of the player actually chosen, which may differ from PlayerId.
    player->SetStartTime(startTimeMs);
    const bool isStarted = effects->PlayCore({}, CueName, Place(), TargetTransform, player->PlayerId());
    return isStarted ? player->FindPlayback(CueName) : Host::Playback();
}

double FNSVoicePlayableBehaviour::Length() const {
    return LengthOf(SoundManager::GetCueData(SoundDataType::Voice, CueName));
}

Host::Playback FNSVoicePlayableBehaviour::Begin(float startTimeMs) {
    const auto voices = SoundManager::Voice();
    voices->SetStartTime(static_cast<std::int64_t>(startTimeMs), CharacterId);
    const bool isStarted = voices->PlayCore({}, CueName, Place(), TargetTransform, CharacterId, Occlusion);
    // The playback is looked up under the name that CheckVoice returns, not under CueName itself.
    return isStarted ? voices->PlayerOf(CharacterId)->FindPlayback(voices->CheckVoice(CueName)) : Host::Playback();
}

}  // namespace FNSound
