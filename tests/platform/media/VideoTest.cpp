/*
 * Plays out how a video in one scene reaches a player in another. A VideoHolder offers its clip
 * under a name, the registry keeps it, and a VideoClipGetter waits for that name, hiding its
 * surface until the clip comes. The tests make the registry before they load any scene, except the
 * one that shows what happens without it. Scenes load over frames, so each load is followed by a
 * run of the world.
 */
#include "platform/media/VideoSceneManager.h"

#include "TestWorld.h"
#include "host/base/Log.h"
#include "host/base/LogMessage.h"
#include "host/content/Scenes.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/picture/visuals/Movie.h"
#include "platform/PlatformTypes.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

// The getter asks for "Opening" and sits on the same object as its player, which it reaches
// through the id "#screen".
constexpr const char* Screen = R"({"$objects": [{"$name": "Screen", "$id": "screen", "$components": [
    {"$type": "MeshVisual"}, {"$type": "MoviePlayer"},
    {"$type": "VideoClipGetter", "_videoPlayer": "#screen", "_nameToGet": "Opening"}]}]})";

class Videos : public testing::Test {
protected:
    void Load(const std::string& scene) {
        // The task is dropped here, and the run that follows carries the loading on.
        Host::Scenes::LoadAsync(scene).Forget();
        world.Run();
    }
    void MakeRegistry() { Host::SceneObject::Create("Registry")->Add<VideoSceneManager>(); }

    // The holder in the Opening scene has no name of its own and goes by that of its scene. The
    // one in Other calls itself "Opening" outright, so the two collide. This member must stay
    // above world, whose initializer asks it for the folder.
    const TestContent content{
        {"project.json", R"({"scenes": ["Screen", "Opening", "Other"]})"},
        {"catalogue.json", R"([{"address": "Film", "file": "film.json", "type": "Movie"},
                         {"address": "White", "file": "white.json", "type": "Texture"}])"},
        {"film.json", R"({"rate": 1, "pictures": ["White", "White", "White"]})"},
        {"white.json", R"({"recipe": "disc", "size": 4})"},
        {"scenes/Screen.json", Screen},
        {"scenes/Opening.json", R"({"$objects": [{"$components": [{"$type": "VideoHolder", "_clip": "Film"}]}]})"},
        {"scenes/Other.json",
         R"({"$objects": [{"$components": [{"$type": "VideoHolder", "_videoName": "Opening", "_clip": "Film"}]}]})"}};
    TestWorld world{{.application = {.contentFolder = content.Folder()}, .types = {Platform::RegisterPlatformTypes}}};
};

TEST_F(Videos, ComeToThePlayersThatWaitForThem) {
    MakeRegistry();
    Load("Screen");
    const auto getter = Host::SceneObject::FindFirst<VideoClipGetter>();
    const auto surface = getter->Self()->Get<Host::MeshVisual>();
    // With nobody offering the clip, a few frames change nothing: the getter keeps waiting and its
    // surface stays hidden.
    world.Run(3);
    EXPECT_FALSE(getter->IsReady());
    EXPECT_FALSE(surface->IsEnabled());
    Load("Opening");
    world.Run(4);
    EXPECT_TRUE(getter->IsReady());
    EXPECT_TRUE(getter->Self()->Get<Host::MoviePlayer>()->IsPlaying());
    EXPECT_TRUE(surface->IsEnabled());
}

TEST_F(Videos, KeepTheirNamesToThemselves) {
    MakeRegistry();
    Load("Opening");
    std::string log;
    const auto logging =
        Host::Log::MessagesAsObservable().Subscribe([&](const Host::LogMessage& message) { log += message.text; });
    // The second holder of a taken name is refused with a message, and the first keeps its place.
    Load("Other");
    EXPECT_NE(log.find("There is a video Opening already."), std::string::npos) << log;
    // Only a video delivered during Subscribe itself counts, since holder is read straight
    // afterwards with no frame in between. An empty string means that nobody holds the name.
    const auto held = [] {
        Host::Ref<VideoHolder> holder;
        const auto waiting = VideoSceneManager::Instance()->OnVideoLoadedAsObservable("Opening").Subscribe(
            [&](const Host::Ref<VideoHolder>& each) { holder = each; });
        return holder ? holder->Self()->InScene().Name() : "";
    };
    // The refused holder goes first: its end must not withdraw the entry that belongs to the
    // other.
    Host::Scenes::UnloadAsync(Host::Scenes::Find("Other")).Forget();
    world.Run();
    EXPECT_EQ(held(), "Opening");
    Host::Scenes::UnloadAsync(Host::Scenes::Find("Opening")).Forget();
    world.Run();
    EXPECT_EQ(held(), "");
}

TEST_F(Videos, GoWithTheirHolderWhereverItHasMoved) {
    MakeRegistry();
    Load("Opening");
    const auto holder = Host::SceneObject::FindFirst<VideoHolder>()->Self();
    holder->Survive();  // its name was that of its scene
    // The entry has to be found under the name it was made with, although the object has left that
    // scene. No frame runs before the check, so the withdrawal must happen within the destruction.
    Host::DestroyNow(holder);
    const auto waiting = VideoSceneManager::Instance()->OnVideoLoadedAsObservable("Opening").Subscribe(
        [] { ADD_FAILURE() << "nobody holds it any more"; });
}

TEST_F(Videos, AreNobodysConcernWithoutARegistry) {
    Load("Screen");
    Load("Opening");
    world.Run(3);
    const auto getter = Host::SceneObject::FindFirst<VideoClipGetter>();
    EXPECT_FALSE(getter->IsReady());
    // Without a registry the surface is left visible, unlike in the first test, where the getter
    // has something to wait for.
    EXPECT_TRUE(getter->Self()->Get<Host::MeshVisual>()->IsEnabled());
    EXPECT_FALSE(VideoSceneManager::HasInstance());
}

}  // namespace
}  // namespace Fennic
