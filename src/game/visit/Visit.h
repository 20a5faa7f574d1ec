// How a visit to the house begins and goes on:
//
//     co_await Fennic::Solvane::Visit::BeginAsync({.isHeard = true});
//
// The permanent scene comes first, with the player's rig, the sound and the scenario engine in it. Once the engine is
// ready, the saved game continues, or a new one starts.
#pragma once

#include "host/frame/Task.h"

#include <optional>
#include <string>

namespace Fennic::Solvane::Visit {

struct Options {
    bool isHeard = false;       // else its sounds reach no loudspeaker
    std::string room{};         // a scene to change to, instead of starting a game
    std::optional<int> node{};  // of the storyline: a new game begins there
};

/// Done when the game has started; the story goes on by itself. The program ends when this fails.
Host::Task<> BeginAsync(Options options);

}  // namespace Fennic::Solvane::Visit
