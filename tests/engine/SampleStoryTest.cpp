#include "engine/Playthrough.h"
#include "engine/Stage.h"
#include "host/base/ReadText.h"

#include <gtest/gtest.h>

#include <iterator>

namespace Fennic::Velin {
namespace {

/// The engine with the story that comes with the program, and nothing else.
Platform::RigOptions ShippedStory() {
    Platform::RigOptions options;
    const std::filesystem::path folder = ShippedContent() + "/story";
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file()) {
            options.files.emplace_back("story" / entry.path().lexically_relative(folder), Host::ReadText(entry));
        }
    }
    options.files.emplace_back("engine/main.json", Host::ReadText(folder / "main.json"));
    options.files.emplace_back("engine/storyline.json", "{}");
    return options;
}

TEST(SampleStory, CanBePlayedAndLeft) {
    EngineRig engine(ShippedStory());
    auto stage = Stage::Enter();
    engine.Start();
    Playthrough play(engine);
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
    EXPECT_TRUE(VelinManager::States()->GetFileSwitch(2));

    // Once the guide has been met, nobody looks around.
    VelinManager::States()->SetFileSwitch(1, true);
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
