// Starts and stops music when it is called:
//
//     m_alarmMusic->PlaySound();
#pragma once

#include "host/objects/Component.h"
#include "sound/placed/IFnsPlayable.h"
#include "sound/placed/StemVolumes.h"

#include <string>

namespace FNSound {

/// The common base of music sources and regions.
class BaseMusicSource : public Host::Component, public IFnsPlayable, public StemVolumes {
    HOST_TYPE(BaseMusicSource, Host::Component, FNS_STEM_FIELDS, HOST_FIELD(PlayCue), HOST_FIELD(StopSoundOnly),
              HOST_FIELD(StartTime), HOST_FIELD(OmitBlockChange), HOST_FIELD(StartBlockIndex),
              HOST_FIELD(OmitAisacFadeOnStart), HOST_FIELD(OmitStemVolChange), HOST_FIELD(OmitFadeinChange),
              HOST_FIELD(FadeinTimeSec), HOST_FIELD(FadeinType), HOST_FIELD(EndFadeValue), HOST_FIELD(FadeoutTimeSec),
              HOST_FIELD(FadeoutType), HOST_FIELD(OmitOcclusionChange), HOST_FIELD(Occlusion),
              HOST_OPERATION(PlaySound), HOST_OPERATION(StopSound), HOST_OPERATION(PlayFNSRegion),
              HOST_OPERATION(StopFNSRegion))

public:
    void PlaySound() override { PlayFNSRegion(); }
    void StopSound() override { StopFNSRegion(); }

    void PlayFNSRegion();

    /// Fades out the current music, even if another source has started it.
    void StopFNSRegion();

protected:
    std::string PlayCue;  // if empty, nothing is played or stopped

    /// Where the music begins, in milliseconds.
    float StartTime = 0;
    virtual float NextStartTime() const { return StartTime; }

    /// Called before the music stops. `playedMs` is how far the source's own piece has played, in milliseconds.
    virtual void OnStopping(float /*playedMs*/) {}

private:
    FnsRegionData SetAisac() const;

    bool StopSoundOnly = false;  // `PlaySound` only stops the music
    bool OmitBlockChange = false;
    int StartBlockIndex = 0;
    bool OmitAisacFadeOnStart = false;  // a piece that starts anew has its stem volumes at once
    bool OmitStemVolChange = false;
    bool OmitFadeinChange = false;
    float FadeinTimeSec = 1;
    FadeType FadeinType = FadeType::Volume;
    float EndFadeValue = 1;
    float FadeoutTimeSec = 1;
    FadeType FadeoutType = FadeType::Volume;
    bool OmitOcclusionChange = false;
    float Occlusion = 0;
};

class FNSMusicSource final : public BaseMusicSource {
    HOST_TYPE(FNSMusicSource, BaseMusicSource)
};

}  // namespace FNSound
