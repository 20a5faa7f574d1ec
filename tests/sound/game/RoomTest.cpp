/*
 * Starts the shipped content with all its types and checks that the first room sounds as it
 * should. The permanent scene becomes active first, then the sound manager is cloned and
 * initialized, and only then come the room and its sound scene. Music, snapshot, floor label and
 * the place of the footsteps are read after that.
 */
#include "TestWorld.h"
#include "engine/EngineTypes.h"
#include "host/base/Log.h"
#include "host/base/LogMessage.h"
#include "host/content/Scenes.h"
#include "host/panel/Toggle.h"
#include "platform/PlatformTypes.h"
#include "sound/SoundTypes.h"
#include "sound/library/MusicManager.h"
#include "sound/library/SEManager.h"
#include "sound/library/SoundManager.h"

#include <gtest/gtest.h>

namespace FNSound {
namespace {

/// As the program does it.
TEST(TheFirstRoom, IsHeard) {
    TestWorld world(
        {.application = {.contentFolder = ShippedContent()},
         .types = {Fennic::Platform::RegisterPlatformTypes, RegisterSoundTypes, Fennic::Velin::RegisterEngineTypes}});
    std::vector<std::string> log;
    // Messages of every type are collected from here on, and a single one fails the test at its
    // end.
    const auto logging =
        Host::Log::Messages().Subscribe([&](const Host::LogMessage& message) { log.push_back(message.text); });
    world.MakeSound();
    const auto permanent = Host::Scenes::LoadAsync("Permanent");
    world.Run(2, 0.02);
    Host::Scenes::SetActive(permanent.Result());
    const auto made = Host::Assets::CloneAsync("SoundManagerSolvane");
    world.Run(1, 0.02);
    made.Value()->Get<SoundManager>()->InitializeAsync().Forget();
    Host::Scenes::LoadAsync("AdvHomeLivingDay").Forget();
    Host::Scenes::LoadAsync("AdvHomeLivingDay_sound").Forget();
    // Twenty frames, 0.4 s in all, for the initialization and both scenes, which go on side by
    // side.
    world.Run(20, 0.02);

    const auto steps = SoundManager::Instance()->Place()->Child("Rig");
    EXPECT_NEAR(steps->Position().z, -2.6, 1e-4) << "they are heard where the player stands";
    EXPECT_TRUE(SoundManager::Music()->IsPlaying("BGM_sample"));
    EXPECT_EQ(SoundManager::Instance()->SnapShotName(), "Room");
    EXPECT_EQ(SoundManager::Instance()->CurrentGlobalLabel("FootStepsFloor"), "Stone");
    // Switching the toggle must be heard at once, with no frame in between.
    Host::SceneObject::FindFirst<Host::Toggle>()->SetOn(false);
    EXPECT_TRUE(SoundManager::SE()->FindPlaying("SE_cmn_UIevidence_ok"));
    EXPECT_EQ(log, std::vector<std::string>());
}

}  // namespace
}  // namespace FNSound
