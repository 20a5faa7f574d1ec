// How the game is started. For a player it goes from "Splash" through "Boot" to the title. A developer, a test or a
// playthrough may take the short way, which runs the same boot without splash and logo, and ends in a scene or a node:
//
//     BeginBoot({.isHeard = true});
//     BeginBoot({.scene = "ShowroomLight"});
//
// A boot that fails logs why, and ends the program as failed.
#pragma once

#include "host/frame/Task.h"

#include <optional>
#include <string>

namespace Fennic::Solvane {

/// The project's container holds one, for the parts of the boot that ask for it.
struct BootRequest {
    bool IsShortWay() const { return !scene.empty() || node; }

    bool isHeard = false;       // otherwise the sounds play, but reach no loudspeaker
    std::string scene{};        // opens in place of the first scene
    std::optional<int> node{};  // of the storyline: without a scene, a game starts there
};

/// Loads the scene with which the boot begins. All else follows from that scene.
void BeginBoot(BootRequest request);

/// Lets a step of the game's start run on alone. If it fails, that is logged and the program ends as failed, because
/// the player would otherwise wait in the dark for ever.
void QuitOnFailure(Host::Task<> step);

}  // namespace Fennic::Solvane
