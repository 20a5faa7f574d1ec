/*
 * Clones an asset with two components and checks that one turns the log off for the whole program,
 * while the other's reference leads to the clone.
 */
#include "game/boot/SceneUtilities.h"

#include "TestContent.h"
#include "TestWorld.h"
#include "host/base/Log.h"
#include "host/content/Assets.h"
#include "host/frame/Finally.h"
#include "host/objects/Clone.h"

#include <gtest/gtest.h>

namespace Fennic::Solvane {
namespace {

TEST(LogDiable, SilencesTheLogForEverybody) {
    const TestContent content{
        {"catalogue.json", R"([{"address": "Quiet", "file": "quiet.json", "type": "SceneObject"}])"},
        {"quiet.json", R"({"$id": "quiet", "$components": [
            {"$type": "LogDiable"}, {"$type": "TempReferences", "AdvTownDay": "#quiet"}]})"}};
    Host::Types().Add<LogDiable, TempReferences>();
    const TestWorld world(content);
    // The switch is global, so it is turned on again however the test ends; later tests would
    // otherwise log nothing.
    const Host::Finally spoken([] { Host::Log::SetEnabled(true); });
    testing::internal::CaptureStderr();
    Host::Log::Error("heard");
    const auto quiet = Host::Clone(Host::Assets::BuiltIn<Host::SceneObject>("Quiet"));
    Host::Log::Error("not this");
    EXPECT_TRUE(testing::internal::GetCapturedStderr().starts_with("error: heard"));
    // "#quiet" names the object within the asset, and in the copy it means the copy.
    EXPECT_EQ(quiet->Get<TempReferences>()->AdvTownDay, quiet);
}

}  // namespace
}  // namespace Fennic::Solvane
