/*
 * Plays a small story from a new game to its end with the engine alone, then continues it after a
 * restart, and finally jumps to its first node with a switch on. The story is given as JSON files
 * on top of those of the rig, and scripts drive it. A stage stands in for the controllers and
 * shows at the end whether anything is still held.
 */
#include "engine/Playthrough.h"
#include "engine/Stage.h"
#include "engine/core/data/DataVelin.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

/// Three nodes: an arrival that counts itself in variable 1 and skips the next one once switch 1 is on, a room to look
/// around in, and a farewell that sets switch 2.
Platform::RigOptions SampleStory() {
    // Node 100 writes switch 1 as its return value, which chooses from "NextTarget": off is 0 and
    // leads to 200, on is 1 and leads to 300. Node 300 has no target, so the story ends there. The
    // files for switches, variables and storyline have the names of the rig's own and replace
    // them.
    return {.catalogue = R"(, {"address": "Velin/Sequences/100", "file": "100.json", "type": "DataSequence"},
                              {"address": "Velin/Sequences/300", "file": "300.json", "type": "DataSequence"})",
            .files = {{"engine/switches.json", R"({"Params": [{"Index": 1}, {"Index": 2, "SaveType": "Permanent"}]})"},
                      {"engine/variables.json", R"({"Params": [{"Index": 1}]})"},
                      {"engine/storyline.json", R"({"Params": [
                          {"SequenceIndex": 100, "StoryProcessMode": "SequenceBased", "NextTarget": [200, 300]},
                          {"SequenceIndex": 200, "StoryProcessMode": "SceneBased", "TargetScene": "SampleRoom",
                           "NextTarget": [300]},
                          {"SequenceIndex": 300, "StoryProcessMode": "SequenceBased"}]})"},
                      {"100.json", R"({"SceneNamesToLoad": ["SampleStreet"], "m_commandList": [
                          {"$type": "CommandStateWriteAdvanced", "ManipulateOperand": "Add",
                           "Target": {"SourceType": "StateFile", "Index": 1}, "Source": {"Index": 1}},
                          {"$type": "CommandStateWrite", "Target": {"SourceType": "ReturnValue"},
                           "Source": {"StateType": "Switch", "SourceType": "StateFile", "Index": 1}}]})"},
                      {"300.json", R"({"SceneNamesToLoad": ["SampleStreet"], "m_commandList": [
                          {"$type": "CommandStateWrite", "Source": {"Index": 1},
                           "Target": {"StateType": "Switch", "SourceType": "StateFile", "Index": 2}}]})"}}};
}

TEST(SampleStory, CanBePlayedAndLeft) {
    EngineRig engine(SampleStory());
    // The engine looks for its controllers as neighbours, so they enter before it starts.
    auto stage = Stage::Enter();
    engine.Start();
    VelinManager::Database()->SequenceNewGame = 100;
    Playthrough play(engine);
    // Result 0 ends the room and picks its only target, 300. The restart comes while node 300 is
    // the current one, which is where Continue takes up the story.
    play.Run(R"(
        game: NewGame
        node: 100
        scene: SampleStreet
        node: 200
        scene: SampleRoom
        end: 0
        node: 300
        restart:
    )");
    stage = Stage::Enter();  // in place of the new hub's controllers
    play.Run(R"(
        variable: 1 = 1
        game: Continue
        node: 300
        scene: SampleStreet
        variable: 1 = 1
        title:
    )");
    // Node 300 sets this switch, so its commands did run after the game was continued.
    EXPECT_TRUE(VelinManager::States()->GetFileSwitch(2));

    // Once the guide has been met, nobody looks around.
    VelinManager::States()->SetFileSwitch(1, true);
    // Node 100 runs a second time and raises variable 1 from 1 to 2; switch 1 now makes it return
    // 1, so node 200 is passed over.
    play.Run(R"(
        game: LoadSequence 100
        node: 100
        node: 300
        title:
        variable: 1 = 2
    )");
    EXPECT_EQ(stage->Held(), "");
}

}  // namespace
}  // namespace Fennic::Velin
