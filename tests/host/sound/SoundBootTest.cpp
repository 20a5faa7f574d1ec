/*
 * Drives the sound components of a scene through whole frames of a TestWorld. Banks written to a
 * temporary folder are registered with the running sound system, so the world has to exist before
 * a sheet is made. Calls on players and on the system then take hold while world.Run passes
 * frames, and subscriptions or a SoundCapture collect the tags, errors and sound to compare.
 */
#include "SoundStudio.h"
#include "TestWorld.h"

#include "host/base/Log.h"
#include "host/base/LogMessage.h"
#include "host/sound/SoundBoot.h"
#include "host/sound/banks/ExpansionFiles.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>
#include <thread>

namespace Host {
namespace {

// The same case also runs with the thread sanitizer: main thread, reader and device work side by side.
TEST(SoundOutput, PlaysThroughADeviceThatIsChangedMeanwhile) {
    // Has to come before the output opens its device. SDL's dummy driver needs no hardware, and
    // the 1 replaces a value that the environment already has.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    TestWorld world;
    SoundBanks banks;
    const auto sheet = banks.Sheet(
        "se",
        {R"({ "name": "Short", "tracks": [ { "wave": "440:200" } ], "tags": [ { "atMs": 150, "tag": "passed" } ] })",
         R"({ "name": "Long", "loop": true, "tracks": [ { "wave": "440:30000" } ] })"});
    world.MakeSound();
    SceneObject::Create("Output")->Add<SoundOutput>();
    std::vector<std::string> told;
    const auto tags =
        SoundSystem::Running().TagsAsObservable().Subscribe([&](const SequencerTag& tag) { told.push_back(tag.tag); });

    SoundPlayer shortOne;
    SoundPlayer longOne;
    shortOne.SetCue(sheet, "Short");
    longOne.SetCue(sheet, "Long");
    longOne.SetStartTime(10000);
    longOne.SetRatio(8);  // pieces of it come and go
    world.Run(1, 0.005);
    longOne.Start();
    const SoundCapture mixedByTheFrame;
    const auto begin = std::chrono::steady_clock::now();
    const auto seconds = [&] {
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
    };
    std::size_t started = 0;
    // Twenty frames sleep at least 100 ms, so Short may start again before its tag at 150 ms has
    // passed, and every start still has to tell its own tag. The 60 seconds keep a stuck device
    // from hanging the test; the check of the time fails then.
    for (int frame = 0; longOne.TimeMs() < 18000 && seconds() < 60; ++frame) {
        if (frame % 20 == 0) {
            shortOne.Start();
            ++started;
        }
        if (frame == 30) {
            SoundSystem::Running().SelectOutput("headphones that are not there");
        }
        longOne.SetVolume(frame % 2 ? 0.5f : 1.0f);
        longOne.UpdateAll();
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        world.Run(1, 0.005);
    }
    EXPECT_EQ(longOne.Status(), PlayerStatus::Playing);
    EXPECT_GE(longOne.TimeMs(), 18000);
    EXPECT_EQ(mixedByTheFrame.Milliseconds(), 0) << "the device pulls";
    // Lets the last start play past its tag; otherwise the tags told could fall short of the
    // starts.
    while (shortOne.Status() != PlayerStatus::PlayEnd && seconds() < 60) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        world.Run(1, 0.005);
    }
    EXPECT_EQ(shortOne.Status(), PlayerStatus::PlayEnd);
    EXPECT_EQ(told.size(), started);
}

TEST(SoundRuntime, RunsOncePerFrameEvenIfThereAreTwo) {
    TestWorld world;
    world.MakeSound();
    world.MakeSound();
    SoundCapture heard;
    // Three frames give 750 ms, 250 each. If both runtimes advanced the system, the capture would
    // hold more.
    world.Run(3);
    EXPECT_EQ(heard.Milliseconds(), 750);
}

TEST(SoundErrorLog, LogsFaultsOfBanksAndNames) {
    TestWorld world;
    SceneObject::Create("Errors")->Add<SoundErrorLog>();
    std::vector<std::string> logged;
    const auto log =
        Log::MessagesAsObservable().Subscribe([&](const LogMessage& message) { logged.push_back(message.text); });
    SoundSystem::Running().SetCategoryVolume("Choir", 1);
    EXPECT_EQ(logged, std::vector<std::string>{"The sound project has no category 'Choir'."});
}

TEST(ExpansionFiles, MountsFoldersBesideThem) {
    // Made before the world, which takes this folder as its streaming folder, and so removed after
    // it.
    SoundBanks banks;
    TestWorld world({.application = {.streamingFolder = banks.folder.string()}, .types = {}});
    std::vector<std::string> errors;
    const auto subscription =
        SoundSystem::Running().ErrorsAsObservable().Subscribe([&](const std::string& line) { errors.push_back(line); });
    const auto file = ExpansionFiles::Folder() / "bgm.obb";
    const auto mount = [&](const char* root) {
        // The temporary stream closes at the end of the statement, so the file is complete before
        // the mount is requested.
        std::ofstream(file) << fmt::format(R"({{ "root": "{}" }})", root);
        ExpansionFiles::RequestMount(file);
        EXPECT_FALSE(ExpansionFiles::IsMounted(file)) << "not before the next frame";
        world.Run();
        return ExpansionFiles::RootOf(file);
    };
    EXPECT_EQ(mount("music"), std::filesystem::weakly_canonical(banks.folder / "music"));
    ExpansionFiles::RequestUnmount(file);
    EXPECT_TRUE(ExpansionFiles::IsMounted(file));
    world.Run();
    EXPECT_FALSE(ExpansionFiles::IsMounted(file));
    // These roots lead out of the streaming folder or name nothing. The last one starts inside,
    // but resolves to a folder beside it. RootOf then answers with an empty path.
    for (const char* root : {"..", "../other", "/etc", "", "music/../../other"}) {
        EXPECT_EQ(mount(root), "") << root;
    }
    EXPECT_EQ(errors.size(), 1u) << "the same line once a second";
}

}  // namespace
}  // namespace Host
