#include "Bench.h"
#include "CountAllocations.h"
#include "TestContent.h"
#include "app/program/Program.h"
#include "game/minigames/pattern/SubQuest001Behaviour.h"
#include "game/minigames/pattern/SubQuest001Game.h"
#include "host/objects/SceneObject.h"

namespace {

using namespace Fennic::Solvane;

/// The allocations of a frame in the showroom: at rest, or while the player is to answer on its six buttons.
double AllocationsOfAFrame(bool isAnswering) {
    constexpr int Frames = 200;
    const TestContent saves{};
    Program game({.application = {.userFolder = saves.Folder(), .contentFolder = ShippedContent()}, .isExact = true});
    game.Open({.scene = "ShowroomPatternGame"});
    const auto runFrames = [&] {
        for (int frame = 0; frame < Frames; ++frame) {
            game.RunFrame();
        }
    };
    runFrames();
    runFrames();
    if (isAnswering) {
        const auto npc = Host::SceneObject::FindAll<SubQuest::SubQuest001Behaviour>().at(0);
        npc->StartSubQuestGame(npc->SubQuest001Data);
        while (!npc->Game() || npc->Game()->CurrentPhase() != SubQuest::SubQuest001Game::Phase::Answer) {
            game.RunFrame();
        }
        runFrames();  // until the banner has gone
    }
    return AllocationsOf(runFrames) / double{Frames};
}

MEASURE(PatternGameAllocationsOfAFrameAtRest, "aim 0") {
    return AllocationsOfAFrame(false);
}

MEASURE(PatternGameAllocationsOfAFrameOfTheAnswer, "as at rest") {
    return AllocationsOfAFrame(true);
}

}  // namespace
