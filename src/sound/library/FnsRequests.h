// The requests that regions and placed sources send to the sound manager.
#pragma once

#include "host/objects/Ref.h"
#include "sound/library/channels/FNSoundFade.h"

#include <glm/vec3.hpp>

#include <array>
#include <cstdint>
#include <optional>
#include <string>

namespace Host {
class Transform;
}

namespace FNSound {

/// The volume of one stem of an interactive piece: the parameter control that sets it, the new value, and the fade
/// time.
struct StemVolumeData {
    std::string AisacControlName;
    float StemVol = 0;
    float StemVolAisacFadeTime = 0;  // in seconds; 0 changes it at once
};

struct FnsRegionData {
    bool OmitRegionData = false;  // leaves the stems unchanged
    std::array<StemVolumeData, 7> StemVolumeDatas{
        {{"Stem1Vol"}, {"Stem2Vol"}, {"Stem3Vol"}, {"Stem4Vol"}, {"Stem5Vol"}, {"Stem6Vol"}, {"Stem7Vol"}}};
};

struct FnsMusicData {
    std::string CueName;
    FnsRegionData Stems;
    std::optional<glm::vec3> Pos = {};             // if absent, the music follows the transform, or else the head
    Host::Ref<Host::Transform> FnsTransform = {};  // the object that the sound follows
    float StartTime = 0;                           // in milliseconds
    int StartBlockIndex = -1;                      // -1 requests no particular block
    float FadeTimeSec = 0;                         // negative for no fade
    FNSound::FadeType FadeType = FNSound::FadeType::Volume;
    float EndFadeValue = 1;
    float Occlusion = 0;
};

struct FnsSourceData {
    std::uint32_t FnsSourceUniqId = 0;  // identifies the source, for stopping its sounds
    std::string CueName;
    Host::Ref<Host::Transform> FnsTransform = {};  // the object that the sound follows
    int PlayerId = -1;                             // see `SEManager`
    float StartTime = 0;                           // in milliseconds
    float FadeinTimeSec = 0;
    FadeType FadeinType = FadeType::Volume;
    float EndFadeValue = 1;
    float Occlusion = 0;
    float FadeoutTimeSec = 0;
    FadeType FadeoutType = FadeType::Volume;
    bool Monophonic = false;
    bool ChangeLanguageFromSuffix = false;  // plays the cue's variant for the current language
};

}  // namespace FNSound
