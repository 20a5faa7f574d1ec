// The switches and the variable through which the companion and the story affect each other, and a few helpers for all
// her parts. All of it needs a running scenario engine.
#pragma once

namespace Fennic::Velin {
class EntityPlayer;
}

namespace Fennic::Solvane::Lily::Story {

inline constexpr int AIStopperFileSwitch = 180000;    // while it is on, she does nothing by herself
inline constexpr int SeriousModeFileSwitch = 280002;  // while it is on, a gaze alone does not make her ask for a pat
inline constexpr int GuidanceEvtSwitch = 280001;      // on while the player stands in a guidance zone
inline constexpr int NadeNadeModeFlag = 280003;       // the event switch by which a start sequence makes her wait
inline constexpr int PatCountFileVariable = 9300;     // how many pats have succeeded

void CountPat();

/// Whether any normal or parallel sequence plays, hers or another.
bool IsAnySequencePlaying();

Velin::EntityPlayer& Player();

}  // namespace Fennic::Solvane::Lily::Story
