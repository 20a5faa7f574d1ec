/*
 * Loads the main database, the scene configuration and the storyline assets from the shipped
 * content folder and checks them against each other. The assets are requested first, the world is
 * run so that the requests can finish, and only then are their values read; the parts behind the
 * database need a second round of the same kind.
 */
#include "TestWorld.h"
#include "engine/core/data/DataSceneConfig.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/state/DataStoryline.h"
#include "game/GameTypes.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

/// The story that comes with the program.
TEST(StoryContent, IsWhole) {
    TestWorld world(
        {.application = {.contentFolder = ShippedContent()}, .types = {Fennic::Solvane::RegisterGameTypes}});
    const auto main = Host::Assets::LoadAsync<DataVelin>(VelinAddress::GetAddressMainDatabase());
    const auto scenes = Host::Assets::LoadAsync<DataSceneConfig>("Velin/Data/SceneConfig");
    const auto storylines = Host::Assets::LoadByLabelAsync<DataStoryline>(std::string(VelinAddressLabel::Storyline));
    world.Run();

    const auto database = main.Value();
    const auto loading = database->LoadAllDataAsync();
    world.Run(10);
    loading.Result();
    EXPECT_EQ(database->VoiceLanguages(), (std::vector{Language::English, Language::Japanese}));
    EXPECT_EQ(database->Characters->DictParams->At(1)->DisplayNames.GetText(Language::Japanese), "案内人");
    EXPECT_EQ(database->FileSwitches->FindIndexByName("MoonIsBack"), 110100);
    EXPECT_EQ(database->FileVariables->FindIndexByName("Visits"), 110100);
    // The same name as in the file variables; a table that lacks it answers -1.
    EXPECT_EQ(database->EvtVariables->FindIndexByName("Visits"), -1);

    EXPECT_EQ(scenes.Value()->BuiltInScenes.back().Name(), scenes.Value()->SceneNameTitle);

    const auto storyline = DataStoryline::CreateMergedDataStoryline(storylines.Value());
    EXPECT_EQ(storyline->DictParams->At(database->SequenceNewGame)->TargetDayType, DayType::Day1);
    for (const auto& node : storyline->Params) {
        // A negative target stands for no successor and is skipped; a target from 0 up must be an
        // index of the merged storyline.
        for (const int next : node->NextTarget) {
            EXPECT_TRUE(next < 0 || storyline->DictParams->Find(next)) << node->SequenceIndex << " leads to " << next;
        }
    }
}

}  // namespace
}  // namespace Fennic::Velin
