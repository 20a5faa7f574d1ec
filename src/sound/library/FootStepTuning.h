// How the player's own steps sound. Authors set these fields on the sound manager:
//
//     { "$type": "SoundManagerSolvane", "SasMoveWaitTime": 12, "m_sasMoveCueName": "SAS_Snow" }
#pragma once

#include "sound/library/SoundDefine.h"

#include <string>

#define FNS_FOOT_STEP_FIELDS                                                                                         \
    HOST_FIELD(SasMode), HOST_FIELD(m_sasMoveCueName), HOST_FIELD(m_sasDuckCueName), HOST_FIELD(m_sasPRENotProcess), \
        HOST_FIELD(m_sasCheckDuration), HOST_FIELD(m_sasSkipDuration), HOST_FIELD(m_sasMoveThreshold),               \
        HOST_FIELD(SasMoveForceBias), HOST_FIELD(SasMoveWaitTime), HOST_FIELD(MovePlayCoolTime),                     \
        HOST_FIELD(EndFadeValue), HOST_FIELD(MovePlayUseFaderEndVaue), HOST_FIELD(MovePlayMagnitudeLow),             \
        HOST_FIELD(MovePlayMagnitudeHi), HOST_FIELD(MovePlayUseFaderEndVaueLow), HOST_FIELD(MovePlayUseFaderEndVaueHi)

namespace FNSound {

struct FootStepTuning {
    Enum_SASMode SasMode = Enum_SASMode::ON;
    std::string m_sasMoveCueName = "SAS_AAA_footsteps";  // empty: moving plays no steps
    std::string m_sasDuckCueName = "SAS_AAA_duck";

    // ---- When the movement is checked ----

    float m_sasPRENotProcess = 2;       // seconds from the start to the first check
    float m_sasCheckDuration = 0.016f;  // seconds between checks
    float m_sasSkipDuration = 0.016f;   // least seconds between two checks that find movement
    float m_sasMoveThreshold = 0;       // metres per second, along x or z, above which the rig counts as moving

    // ---- How often a step is heard ----

    float SasMoveForceBias = 1;     // factor of the speed, as it quickens the steps
    float SasMoveWaitTime = 13.5f;  // fifths of a second between the slowest steps; speed takes off up to 10
    float MovePlayCoolTime = 0.3f;  // least seconds between two extra steps for turning back

    // ---- How loud it is, from 0 to 1 ----

    float EndFadeValue = 1;                   // the volume of the next step
    bool MovePlayUseFaderEndVaue = true;      // sets that volume from the speed, between the bounds below
    float MovePlayMagnitudeLow = 1;           // squared speed of the softest step, and the least for turning back
    float MovePlayMagnitudeHi = 8;            // squared speed of the loudest step
    float MovePlayUseFaderEndVaueLow = 0.1f;  // volume of the softest step
    float MovePlayUseFaderEndVaueHi = 1;      // volume of the loudest step
};

}  // namespace FNSound
