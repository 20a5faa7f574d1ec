// How each event of the pattern game is announced: on which banner, for how long, and with which sound hooks.
//
//     const Banner& miss = *Banner::Of(CutInType::Miss);
//     (sound.Cutin.*miss.onStart).Invoke();
//     co_await Host::Delay(timing.*miss.time, token);
#pragma once

#include "game/minigames/pattern/CutInType.h"
#include "game/minigames/pattern/SubQuest001Data.h"
#include "game/minigames/pattern/SubQuest001SoundEvent.h"

namespace Fennic::Solvane::SubQuest {

enum class BannerKind {
    A,  // the large one, during which the panel's window opens or closes
    B,  // the small one, for what happens within a game
};

struct Banner {
    using Times = SubQuest001CommonData::Timing;
    using Hooks = SubQuest001SoundEvent::CutInEvents;

    /// Null for a number that names no event.
    static const Banner* Of(CutInType type);

    CutInType type;
    BannerKind kind;
    float Times::* time;       // how long it shows
    float Times::* afterTime;  // how long the game waits after it
    SubQuest001SoundEvent::Hook Hooks::* onStart;
    SubQuest001SoundEvent::Hook Hooks::* onEnd;
};

}  // namespace Fennic::Solvane::SubQuest
