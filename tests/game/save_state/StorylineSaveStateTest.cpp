/*
 * Checks how presets of switches and variables are applied to the file state when a chapter is
 * chosen and when the running story reaches a sequence. A chosen chapter resets the state and
 * takes the nearest presets at or below its number, while the running story takes only those of
 * its exact sequence and resets nothing. The tests first bring the state to known values with
 * Dirty, then act, then compare it as one line of text. The last test does the same with the
 * shipped content.
 */
#include "engine/EngineRig.h"
#include "engine/Stage.h"
#include "engine/state/BaseStorylineSaveStateComponent.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "game/GameTypes.h"
#include "host/objects/Destruction.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Fennic::Solvane {
namespace {

using Velin::VelinManager;

// The data is uneven on purpose. The presets are out of order, one set is null and sequence 200
// appears in two flag sets. Its first list has switch 4 twice and one id more than it has values.
// Texts begin with a comma because they are appended to the rig's own lists.
Platform::RigOptions WithPresets() {
    return {.objects = R"(, {"$name": "Updater", "$components": [{"$type": "StorylineSaveStateUpdater"}]})",
            .installers = R"(, "SaveState")",
            .catalogue = R"(,
                {"address": "SaveState", "file": "state/installer.json", "type": "SaveStateInstaller"},
                {"address": "Nodes", "file": "nodes.json", "type": "DataStoryline", "labels": ["VelinStoryline"]},
                {"address": "Flags", "file": "state/flags.json", "type": "DataStorylineFlagSet"},
                {"address": "MoreFlags", "file": "state/more_flags.json", "type": "DataStorylineFlagSet"},
                {"address": "Values", "file": "state/values.json", "type": "DataStorylineVariableSet"})",
            .files = {{"nodes.json", R"({"Params": [
                          {"SequenceIndex": 1, "StoryProcessMode": "SceneBased", "TargetScene": "A", "NextTarget": [200]},
                          {"SequenceIndex": 200, "StoryProcessMode": "SceneBased", "TargetScene": "B",
                           "NextTarget": [200]}]})"},
                      {"state/installer.json", R"({"m_dataStorylineFlagSet": ["Flags", null, "MoreFlags"],
                                                   "m_dataStorylineVariableSet": ["Values"]})"},
                      {"state/flags.json", R"({"m_params": [
                          {"ID": 300, "FlagIDList": [2], "FlagValues": [false]},
                          {"ID": 100, "FlagIDList": [1], "FlagValues": [false]},
                          {"ID": 200, "FlagIDList": [3, 4, 4, 5], "FlagValues": [true, true, false]}]})"},
                      {"state/more_flags.json", R"({"m_params": [
                          {"ID": 200, "FlagIDList": [6], "FlagValues": [true]}]})"},
                      {"state/values.json", R"({"m_params": [
                          {"ID": 200, "VariableIDList": [1, 2], "VariableValues": [20, 21]}]})"}},
            .types = {RegisterGameTypes}};
}

// `engine` must be declared before `states`, which is bound to a controller that exists only once
// the engine does.
struct StorylineSaveStateTest : testing::Test {
    StorylineSaveStateTest() { engine.Start(); }

    /// Of the engine's tables: switch 1 is on at first, variable 1 is 7, and switch 2 is permanent.
    void Dirty() {
        // Leaves the opposite of the first values, switch 1 off and variable 1 at 0, so that a
        // reset shows. The log is cleared last, so that it holds only what the test itself causes.
        for (int index = 1; index <= 6; ++index) {
            states.SetFileSwitch(index, index == 2);
            states.SetFileVariable(index, 0);
        }
        states.SetFileSelectionReadSwitch(1, true);
        engine.log.clear();
    }

    /// The switches that are on, the first two variables, and whether a choice was read.
    std::string State() const {
        std::string text;
        for (int index = 1; index <= 6; ++index) {
            text += states.GetFileSwitch(index) ? fmt::format("{} ", index) : "";
        }
        // After Dirty alone this reads "2 | 0 0 read".
        return text + fmt::format("| {} {}{}", states.GetFileVariable(1), states.GetFileVariable(2),
                                  states.GetFileSelectionReadSwitch(1) ? " read" : "");
    }

    // Looks the component up at each call and keeps no reference, since one of the tests destroys
    // it.
    Velin::IStorylineSaveStateController& Presets() const {
        return Host::SceneObject::FindFirst<Velin::BaseStorylineSaveStateComponent>()->Controller();
    }

    Velin::EngineRig engine{WithPresets()};
    Velin::VelinStateController& states = *VelinManager::States();
};

TEST_F(StorylineSaveStateTest, AChapterBeginsWithTheNearestPresets) {
    // At 0 and below nothing happens, not even a reset. 99 lies below all presets, so the state is
    // reset and both kinds are warned of. 250 takes those of 200: switch 3 comes on, 4 ends off by
    // its second value, and 6 stays off because only the first preset for 200 counts. 300 has its
    // own switches but takes the variables of 200. It does not add the switches of 200, so 3 stays
    // off.
    const struct {
        int sequence;
        std::string state;
        std::vector<std::string> warnings;
    } cases[] = {
        {-5, "2 | 0 0 read", {}},        {0, "2 | 0 0 read", {}},    {99, "1 2 | 7 0", {"switches", "variables"}},
        {100, "2 | 7 0", {"variables"}}, {250, "1 2 3 | 20 21", {}}, {300, "1 | 20 21", {}},
    };
    for (const auto& [sequence, state, kinds] : cases) {
        Dirty();
        Presets().OnChapterSelected(sequence);
        EXPECT_EQ(State(), state) << sequence;
        std::vector<std::string> warnings;
        std::ranges::transform(kinds, std::back_inserter(warnings), [&](const std::string& kind) {
            return fmt::format("No preset gives the {} for sequence {}.", kind, sequence);
        });
        // Compares the whole log, so an unexpected message fails the case as well as a missing
        // one.
        EXPECT_EQ(engine.log, warnings);
    }
}

TEST_F(StorylineSaveStateTest, TheRunningStoryGetsOnlyThePresetsOfItsSequence) {
    Dirty();
    // There are presets for 200 but none for 250, so here the nearest ones must not be used.
    Presets().OnSequenceIndexChanged(250);
    EXPECT_EQ(State(), "2 | 0 0 read");

    const auto stage = Velin::Stage::Enter();
    const auto waitInScene = [&] {
        // Cleared first, so that the wait cannot end on the scene that is still there from before.
        stage->scene = nullptr;
        engine.Finish(Host::WaitUntil([&] { return stage->scene && !VelinManager::Busy()->IsAnyBusy(); }));
    };
    VelinManager::Storyline()->StartStoryline(1);
    waitInScene();
    // Takes the first of the node's next targets, which is 200.
    VelinManager::Storyline()->EndCurrentStoryline(0);
    waitInScene();
    EXPECT_EQ(stage->SceneName(), "B");
    // Switch 3 and the variables come from the presets of 200. Switch 1 is still off and the
    // choice still read, which shows that there was no reset.
    EXPECT_EQ(State(), "2 3 | 20 21 read");

    Dirty();
    Host::DestroyNow(Host::SceneObject::FindFirst<Velin::BaseStorylineSaveStateComponent>()->Self());
    // Node 200 leads to itself, so the same presets would be due again. With the component
    // destroyed, the state stays as Dirty left it.
    VelinManager::Storyline()->EndCurrentStoryline(0);
    waitInScene();
    EXPECT_EQ(State(), "2 | 0 0 read") << "Nobody tells the presets any more.";
}

/// The story that comes with the program.
TEST(StorylineSaveStateContent, HasPresetsForTheFirstChapter) {
    // Declared before the world, which uses its folder, so that it is destroyed after it.
    const TestContent user{};
    TestWorld world({.application = {.userFolder = user.Folder(), .contentFolder = ShippedContent()},
                     .types = {RegisterGameTypes}});
    const auto loading = Host::Scenes::LoadAsync("Permanent");
    world.Run();
    // Rethrows if the loading failed, so that the test stops here and not at a component that was
    // not loaded.
    loading.Result();
    Velin::VelinStateController& states = *VelinManager::States();
    states.InitializeFileState();
    // Both are set away from the expected values, so that only a preset for 1101 can bring them to
    // false and 0.
    states.SetFileSwitch(110100, true);
    states.SetFileVariable(110100, 3);
    Host::SceneObject::FindFirst<Velin::BaseStorylineSaveStateComponent>()->Controller().OnSequenceIndexChanged(1101);
    EXPECT_FALSE(states.GetFileSwitch(110100));
    EXPECT_EQ(states.GetFileVariable(110100), 0);
}

}  // namespace
}  // namespace Fennic::Solvane
