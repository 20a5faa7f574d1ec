// The table of the pattern game's banners. For each event it says which banner announces it, for how long, and which
// sound hooks are invoked.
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

    /// Returns the row for this event, or null if `type` is no valid event.
    static const Banner* Of(CutInType type);

    CutInType type;
    BannerKind kind;
    float Times::* time;       // the seconds for which the banner shows
    float Times::* afterTime;  // the seconds that the game waits after it
    SubQuest001SoundEvent::Hook Hooks::* onStart;
    SubQuest001SoundEvent::Hook Hooks::* onEnd;
};

}  // namespace Fennic::Solvane::SubQuest
