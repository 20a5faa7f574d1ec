/*
 * Turns the settings of a music source into requests to the sound manager. PlayFNSRegion starts
 * the music with them, or stops it if StopSoundOnly is set; SetAisac supplies the stem volumes for
 * the start.
 */
#include "sound/placed/FNSMusicSource.h"

#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"

namespace FNSound {

void BaseMusicSource::PlayFNSRegion() {
    if (StopSoundOnly) {
        StopFNSRegion();
    } else if (SoundManager::HasInstance()) {
        const auto manager = SoundManager::Instance();
        // An omitted setting is sent as -1: with OmitBlockChange, a StartBlockIndex of 2 goes out
        // as -1.
        manager->FnsRegionMusicStart({
            .CueName = PlayCue,
            .Stems = SetAisac(),
            .FnsTransform = manager->Place(),  // whichever place it belongs to
            .StartTime = NextStartTime(),
            .StartBlockIndex = OmitBlockChange ? -1 : StartBlockIndex,
            .FadeTimeSec = OmitFadeinChange ? -1 : FadeinTimeSec,
            .FadeType = FadeinType,
            .EndFadeValue = EndFadeValue,
            .Occlusion = OmitOcclusionChange ? -1 : Occlusion,
        });
    }
}

void BaseMusicSource::StopFNSRegion() {
    const auto music = SoundManager::Music();
    if (music && !PlayCue.empty()) {
        // Comes before the stop, so that the time is read while the request to stop is still to be
        // made.
        OnStopping(music->GetTime(PlayCue));
        SoundManager::Instance()->FnsRegionMusicStop(FadeoutTimeSec, FadeoutType);
    }
}

FnsRegionData BaseMusicSource::SetAisac() const {
    FnsRegionData data = ToRegionData();
    data.OmitRegionData = OmitStemVolChange;
    const auto music = SoundManager::Music();
    // Asks with the same fade time that PlayFNSRegion sends, so that the answer fits that request.
    const bool isCurrent = music && music->CurrentFNSound3D() && music->CurrentFNSound3D()->IsPlaying(PlayCue) &&
                           !music->WouldBeginAnew(PlayCue, OmitFadeinChange ? -1 : FadeinTimeSec);
    // A cue that begins anew gets its stem volumes at once; one that plays on keeps the fade
    // times.
    if (OmitAisacFadeOnStart && !isCurrent) {
        for (StemVolumeData& stem : data.StemVolumeDatas) {
            stem.StemVolAisacFadeTime = 0;
        }
    }
    return data;
}

}  // namespace FNSound
