// How the game is started. For a player it goes from "Splash" through "Boot" to the title. A developer, a test or a
// playthrough may take the short way, which runs the same boot without splash and logo, and opens a given scene or
// storyline node:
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

/// How the game was asked to start. The project's container binds one, which `BeginBoot` fills.
struct BootRequest {
    /// Whether the boot skips splash and logo, and opens `scene` or `node` in place of the first scene.
    bool IsShortWay() const { return !scene.empty() || node; }

    bool isHeard = false;       // if false, sounds play but reach no loudspeaker
    std::string scene{};        // name of the scene to open; empty for none
    std::optional<int> node{};  // storyline node at which a game starts; ignored if `scene` is set
};

/// Loads the scene with which the boot begins. All else follows from that scene.
void BeginBoot(BootRequest request);

/// Runs a step of the game's start without waiting for it. If the step fails, the failure is logged and the program
/// ends as failed, because the player would otherwise wait in the dark for ever.
void QuitOnFailure(Host::Task<> step);

}  // namespace Fennic::Solvane
