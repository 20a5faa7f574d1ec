// What the companion shares with the story: her fixed switches and variable, and the questions that all her parts ask.
// All of it needs the engine.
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

/// Whether a normal or a parallel sequence plays, hers or any other.
bool IsAnySequencePlaying();

Velin::EntityPlayer& Player();

}  // namespace Fennic::Solvane::Lily::Story
