// The parameters of sound commands: how a cue fades in and is muffled, which parts of an interactive piece play, and
// how strongly effects vibrate.
#pragma once

#include "host/objects/types/Type.h"
#include "sound/library/SoundDefine.h"
#include "sound/library/channels/FNSoundFade.h"

namespace Fennic::Velin {

/// The fade with which a cue begins.
struct ParamSoundFade {
    HOST_TYPE(ParamSoundFade, void, HOST_FIELD(FadeTime), HOST_FIELD(FadeMode), HOST_FIELD(FadeValue),
              HOST_FIELD(OmitFadeIn))

    /// Returns the fade time in seconds as the sound library expects it: negative for no fade.
    float FadeInTime() const { return OmitFadeIn ? -1 : FadeTime; }

    float FadeTime = 0;  // seconds
    FNSound::FadeType FadeMode = FNSound::FadeType::Volume;
    float FadeValue = 1;      // where the fade ends, from 0 to 1
    bool OmitFadeIn = false;  // the cue sounds as recorded from its first moment
};

struct ParamSoundOcclusion {
    HOST_TYPE(ParamSoundOcclusion, void, HOST_FIELD(Occlusion))

    float Occlusion = 0;  // how far obstacles muffle the sound, from 0 (not at all) to 1
};

/// A block of an interactive piece.
struct ParamBgmBlock {
    HOST_TYPE(ParamBgmBlock, void, HOST_FIELD(Index), HOST_FIELD(OmitBlockChange))

    int Index = 0;
    bool OmitBlockChange = true;  // a command that starts the piece leaves its block alone
};

/// One layer of an interactive piece, and the volume to which it fades.
struct ParamBgmLayer {
    HOST_TYPE(ParamBgmLayer, void, HOST_FIELD(Index), HOST_FIELD(IsActive), HOST_FIELD(Value), HOST_FIELD(FadeTime))

    int Index = 0;         // the position among the cue's controls, from 0; an index that the cue lacks is ignored
    bool IsActive = true;  // when false, the entry is ignored
    float Value = 0;       // from 0 to 1
    float FadeTime = 0;    // seconds; 0 jumps
};

/// The strength and the hand of the vibrations that cues trigger.
struct ParamSeVibrate {
    HOST_TYPE(ParamSeVibrate, void, HOST_FIELD(VibrateGain), HOST_FIELD(HandType))

    float VibrateGain = 1;  // a factor of the amplitude
    FNSound::HandType HandType = FNSound::HandType::Both;
};

}  // namespace Fennic::Velin
