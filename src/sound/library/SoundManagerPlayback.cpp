// What the sound manager plays and stops across its channels, above all for regions and placed sources.
#include "host/base/Math.h"
#include "host/sound/SoundSystem.h"
#include "sound/library/FNSoundListener.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"
#include "sound/library/channels/VoiceManager.h"
#include "sound/placed/FNSRegion.h"
#include "sound/placed/FNSSource.h"

#include <algorithm>

namespace FNSound {

// Returns without waiting for the action, which is dropped if the wait ends without an initialized
// manager. An action must therefore own what it uses: callers capture their arguments by value.
void SoundManager::WhenInitialized(std::function<void()> action) {
    Host::Start(this, [action = std::move(action)]() -> Host::Task<> {
        if (co_await UntilInitializedAsync()) {
            action();
        }
    }).Forget();
}

// ---- All that plays ----

void SoundManager::StopAll() {
    // One test stands for all three channels, so they have to be created together.
    if (m_music) {
        m_se->Stop();
        m_voice->Stop();
        m_music->Stop(0, FadeType::Volume);
    }
}

void SoundManager::StopAllWithoutReleaseTime() {
    if (m_music) {
        m_se->StopWithoutReleaseTime();
        m_voice->StopWithoutReleaseTime(false);
        m_music->StopWithoutReleaseTime();
    }
}

void SoundManager::SetSpeedMultiplier(float speed) {
    // Keeps the speed above zero and at most 5: 0 becomes 0.001, and 10 becomes 5. The kept value
    // is the one handed to the channels.
    m_speedMultiplier = Host::Clamp(speed, 0.001f, 5);
    for (const auto& channel : Channels()) {
        channel->SetSpeedMultiplier(m_speedMultiplier);
    }
}

void SoundManager::SetMinMaxDistance(float minDistance, float maxDistance) {
    for (const auto& channel : Channels()) {
        channel->SetMinMaxDistance(minDistance, maxDistance);
    }
}

void SoundManager::SetSourceRadiusInteriorDistance(float sourceRadius, float interiorDistance) {
    for (const auto& channel : Channels()) {
        channel->SetSourceRadiusInteriorDistance(sourceRadius, interiorDistance);
    }
}

void SoundManager::Reset3DParametersAllPlayers() {
    for (const auto& channel : Channels()) {
        channel->Reset3DParametersAllPlayers();
    }
}

void SoundManager::SetSpatializeGain(float value) {
    Host::SoundSystem::Running().SetMixerControl("SpatialGain", value);
}

// ---- Music of regions ----

void SoundManager::FnsRegionMusicStart(const FnsMusicData& music) {
    // An empty name leaves the music that is playing as it is.
    if (music.CueName.empty()) {
        return;
    }
    WhenInitialized([=, this] {
        // This comes before the new settings, and StartFade comes last, so that start time, block
        // and stems are in place when the cue starts.
        m_music->EndIfItBeginsAnew(music.CueName, music.FadeTimeSec);
        m_music->SetStartTime(music.StartTime);
        // A negative index means that no block is chosen.
        if (music.StartBlockIndex >= 0) {
            m_music->SetBlockIndex(music.CueName, music.StartBlockIndex);
        }
        if (!music.Stems.OmitRegionData) {
            ResetStemAisacs(music.CueName);
            StartAisacFade(music.CueName, music.Stems);
        }
        m_music->StartFade(music.CueName, music.Pos, music.FnsTransform, music.FadeTimeSec, music.FadeType,
                           music.EndFadeValue, true, music.Occlusion);
    });
}

void SoundManager::FnsRegionMusicStop(float fadeTimeSec, FadeType fadeOutType) {
    WhenInitialized([=, this] { m_music->Stop(fadeTimeSec, fadeOutType); });
}

void SoundManager::ResetStemAisacs(const std::string& cueName) {
    // A cue that is already playing is not reset; the region's stems are then applied on top of
    // the values it has.
    if (!m_music->IsPlaying(cueName)) {
        StartAisacFade(cueName, FnsRegionData());
    }
}

void SoundManager::StartAisacFade(const std::string& cueName, const FnsRegionData& fnsRegionData) {
    const auto* const cue = GetCueData(SoundDataType::BGM, cueName);
    const auto player = m_music->GetPlayingOrNextFNSound3D(cueName);
    // Without cue data or a player there is nothing to control, and the stems are passed over
    // without a message.
    if (!cue || !player) {
        return;
    }
    // The cue's own controls lead the search. A stem that the cue has no control for is ignored,
    // and a control without a stem keeps its value. If two stems carry the same name, the first
    // counts.
    for (const auto& control : cue->Aisacs) {
        const auto& stems = fnsRegionData.StemVolumeDatas;
        const auto stem = std::ranges::find(stems, control.Name, &StemVolumeData::AisacControlName);
        if (stem != stems.end()) {
            player->FNSoundFadeAisac().AISAC(control.Name, stem->StemVol, stem->StemVolAisacFadeTime);
        }
    }
}

// ---- Sounds of placed sources ----

void SoundManager::FnsSourcePlaySe3D(const FnsSourceData& sound) {
    WhenInitialized([=, this] { PlaySourceSound(sound); });
}

// Takes a copy, because the cue name and player are changed below and the result is stored with
// the playback.
void SoundManager::PlaySourceSound(FnsSourceData sound) {
    // An empty reference that still has a key once pointed to an object. A sound that never had a
    // transform has no key and goes on to be played.
    if (!sound.FnsTransform && sound.FnsTransform.Key()) {
        return;  // the source was destroyed while the sounds were loading
    }
    if (sound.ChangeLanguageFromSuffix) {
        // Has to come first, as all lookups below go by the final cue name.
        sound.CueName = m_data->GetCueNameLanguageFromSuffix(sound.CueName, m_language);
    }
    // Entries of ended sounds are cleared away here, at each new sound, which keeps the list from
    // growing.
    std::erase_if(m_sourceSounds, [](const SourceSound& each) { return !each.playback.IsPlaying(); });
    auto player = sound.Monophonic ? m_se->FindToFade(sound.CueName, sound.PlayerId, sound.FadeinTimeSec) : nullptr;
    if (player) {
        // The sound is this source's from here on.
        const std::uint32_t id = player->FindPlayback(sound.CueName).Id();
        // Takes the entry from its former owner. If source 1 started a monophonic cue and source 2
        // takes it over, a later stop for source 1 must not end it.
        std::erase_if(m_sourceSounds, [&](const SourceSound& each) { return each.playback.Id() == id; });
    } else {
        // A player that may be any is chosen here, as the start time has to reach it.
        player = m_se->GetNextFnSound3D(sound.PlayerId);
        if (!player) {
            return;
        }
        player->SetStartTime(sound.StartTime);
        // Start3D must not choose again: it gets the number of the player that has just received
        // the start time.
        if (sound.PlayerId == SEManager::PLAYER_ID_DYNAMIC) {
            sound.PlayerId = player->PlayerId();
        }
    }
    if (m_se->Start3D(sound.CueName, {}, sound.FnsTransform, sound.PlayerId, sound.FadeinTimeSec, sound.FadeinType,
                      sound.EndFadeValue, true, sound.Occlusion, sound.Monophonic)) {
        // Stored so that the source can stop the sound later. The braces evaluate from left to
        // right, so the cue name is read before `sound` is moved away.
        m_sourceSounds.push_back({player, player->FindPlayback(sound.CueName), std::move(sound)});
    }
}

void SoundManager::FnsSourceStopSe3D(std::uint32_t fnsSourceUniqId) {
    WhenInitialized([=, this] {
        StopSourceSounds([&](const FnsSourceData& sound) { return sound.FnsSourceUniqId == fnsSourceUniqId; });
    });
}

bool SoundManager::IsLoopOf(const FnsSourceData& sound, std::uint32_t fnsSourceUniqId) const {
    // A cue that is not in the data counts as not looping.
    const auto* const cue = m_data->Find(sound.CueName);
    return sound.FnsSourceUniqId == fnsSourceUniqId && cue && cue->isLoop;
}

bool SoundManager::IsFnsSourceLooping(std::uint32_t fnsSourceUniqId) const {
    return std::ranges::any_of(m_sourceSounds, [&](const SourceSound& each) {
        // Ended sounds can still be in the list, as it is cleared when the next sound is played.
        return each.playback.IsPlaying() && IsLoopOf(each.sound, fnsSourceUniqId);
    });
}

void SoundManager::FnsSourceStopLoops(std::uint32_t fnsSourceUniqId) {
    WhenInitialized(
        [=, this] { StopSourceSounds([&](const FnsSourceData& sound) { return IsLoopOf(sound, fnsSourceUniqId); }); });
}

void SoundManager::StopSourceSounds(const std::function<bool(const FnsSourceData&)>& isMeant) {
    // Entries that have ended or lost their player are not picked, and stay in the list for
    // PlaySourceSound to clear.
    const auto isOwn = [&](const SourceSound& each) {
        return isMeant(each.sound) && each.player && each.playback.IsPlaying();
    };
    // The chosen sounds leave the shared list before any is stopped, so the loop below works on
    // its own copies.
    std::vector<SourceSound> own;
    std::ranges::copy_if(m_sourceSounds, std::back_inserter(own), isOwn);
    std::erase_if(m_sourceSounds, isOwn);
    for (const auto& [player, playback, sound] : own) {
        // If all cues of the player are to stop, the player itself fades out, with the chosen kind
        // of fade. If it plays three cues and two are meant, those two are stopped one by one and
        // the third goes on.
        if (std::ranges::count(own, player, &SourceSound::player) == std::ssize(player->PlayingCues())) {
            player->FadeOut(sound.FadeoutTimeSec, sound.FadeoutType);
        } else {
            playback.Stop(sound.FadeoutTimeSec);
        }
    }
}

// ---- Another place ----

void SoundManager::ChangeSoundScene(const std::string& /*newSceneName*/) {
    AllReleaseSoundByScene();
}

void SoundManager::AllReleaseSoundByScene() {
    const auto logic = FNSoundListenerLogic::Current();
    if (!logic) {
        return;
    }
    // Destroyed regions and sources are taken out first, as the loops below call the rest without
    // a test.
    logic->RemoveMissing();
    // The list is emptied before the first stop, so a change to it during StopSound cannot disturb
    // this loop. The sources below are handled alike.
    for (const auto& region : std::exchange(logic->FnsRegions, {})) {
        region->StopSound();
    }
    for (const auto& source : std::exchange(logic->FnsSources, {})) {
        source->StopSound();
    }
}

}  // namespace FNSound
