// How a visit to the house begins and goes on:
//
//     Fennic::Solvane::Visit::BeginAsync(true).Forget();
//
// The permanent scene comes first, with the player's rig, the sound and the scenario engine in it, then the room with
// its sounds. The story of the visit runs beside all that the player does, and what he did is there when he comes back.
#pragma once

#include "host/frame/Task.h"

namespace Fennic::Solvane::Visit {

/// Done when the story has nothing more to tell. Unless the visit `isHeard`, its sounds reach no loudspeaker.
Host::Task<> BeginAsync(bool isHeard);

}  // namespace Fennic::Solvane::Visit
