// Starts and stops the music of a place when somebody calls it:
//
//     m_alarmMusic->PlaySound();
#pragma once

#include "host/objects/Component.h"
#include "sound/placed/IFnsPlayable.h"
#include "sound/placed/StemVolumes.h"

#include <string>

namespace FNSound {

/// What music sources and regions have in common.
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

    /// Stops the music, whichever it is.
    void StopFNSRegion();

protected:
    std::string PlayCue;  // without one nothing happens

    /// Where the next start begins, in milliseconds.
    float StartTime = 0;
    virtual float NextStartTime() const { return StartTime; }

    /// `playedMs` is how far its own piece has come.
    virtual void OnStopping(float /*playedMs*/) {}

private:
    FnsRegionData SetAisac() const;

    bool StopSoundOnly = false;  // playing only stops the music
    bool OmitBlockChange = false;
    int StartBlockIndex = 0;
    bool OmitAisacFadeOnStart = false;  // a piece that is new begins with its stems in place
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
