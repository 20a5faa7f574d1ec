// Authored fields for the volume of each stem of an interactive piece, and the time in seconds to fade to it:
//
//     class FNSRegion : public Host::Component, public StemVolumes {
//         HOST_TYPE(FNSRegion, Host::Component, FNS_STEM_FIELDS, HOST_FIELD(PlayCue), ...)
#pragma once

#include "sound/library/FnsRequests.h"

// Expands to a bare list without a trailing comma, to stand among the arguments of HOST_TYPE.
// HOST_FIELD has to be defined where the macro is used, not here. A new stem needs an entry here,
// two fields in the struct and a row in ToRegionData.
#define FNS_STEM_FIELDS                                                                                               \
    HOST_FIELD(Stem1VolAisacFadeTime), HOST_FIELD(Stem1Vol), HOST_FIELD(Stem2VolAisacFadeTime), HOST_FIELD(Stem2Vol), \
        HOST_FIELD(Stem3VolAisacFadeTime), HOST_FIELD(Stem3Vol), HOST_FIELD(Stem4VolAisacFadeTime),                   \
        HOST_FIELD(Stem4Vol), HOST_FIELD(Stem5VolAisacFadeTime), HOST_FIELD(Stem5Vol),                                \
        HOST_FIELD(Stem6VolAisacFadeTime), HOST_FIELD(Stem6Vol), HOST_FIELD(Stem7VolAisacFadeTime),                   \
        HOST_FIELD(Stem7Vol)

namespace FNSound {

// Untouched fields ask for volume 1 with a fade time of 0.
struct StemVolumes {
    float Stem1VolAisacFadeTime = 0;
    float Stem1Vol = 1;
    float Stem2VolAisacFadeTime = 0;
    float Stem2Vol = 1;
    float Stem3VolAisacFadeTime = 0;
    float Stem3Vol = 1;
    float Stem4VolAisacFadeTime = 0;
    float Stem4Vol = 1;
    float Stem5VolAisacFadeTime = 0;
    float Stem5Vol = 1;
    float Stem6VolAisacFadeTime = 0;
    float Stem6Vol = 1;
    float Stem7VolAisacFadeTime = 0;
    float Stem7Vol = 1;

    // Each row holds the name, the volume and then the time, the reverse of the order of the
    // fields. Both are floats, so a swap would still compile. Stem3Vol 0.5 with a fade time of 2
    // becomes {"Stem3Vol", 0.5, 2}. Stems left at their defaults are sent as well, so the receiver
    // cannot tell them from stems set to 1.
    FnsRegionData ToRegionData() const {
        return {.StemVolumeDatas = {{{"Stem1Vol", Stem1Vol, Stem1VolAisacFadeTime},
                                     {"Stem2Vol", Stem2Vol, Stem2VolAisacFadeTime},
                                     {"Stem3Vol", Stem3Vol, Stem3VolAisacFadeTime},
                                     {"Stem4Vol", Stem4Vol, Stem4VolAisacFadeTime},
                                     {"Stem5Vol", Stem5Vol, Stem5VolAisacFadeTime},
                                     {"Stem6Vol", Stem6Vol, Stem6VolAisacFadeTime},
                                     {"Stem7Vol", Stem7Vol, Stem7VolAisacFadeTime}}}};
    }
};

}  // namespace FNSound
