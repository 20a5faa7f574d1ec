#include "BeforeEachTest.h"
#include "host/frame/Waits.h"
#include "host/sound/SoundSystem.h"
#include "host/sound/banks/SoundRecords.h"
#include "platform/PlayerRig.h"
#include "platform/devices/BaseVRPlatform.h"
#include "sound/library/SoundTracking.h"
#include "sound/library/SoundWorld.h"

#include <gtest/gtest.h>

#include <set>
#include <tuple>

namespace FNSound {
namespace {

using PlatformHand = Fennic::Platform::VRDefine::HandType;
using Vibration = std::tuple<PlatformHand, float, float, float>;

std::vector<Vibration> vibrations;
// The flag exists only so that its initializer registers the clearing. Without it the vibrations
// of one test would turn up in the next.
const bool hasNoVibrations = BeforeEachTest([] { vibrations.clear(); });

class PlainPlatform : public Fennic::Platform::BaseVRPlatform {
    HOST_TYPE(PlainPlatform, BaseVRPlatform)

public:
    void Vibrate(PlatformHand hand, float duration, float amplitude, float frequency) override {
        vibrations.emplace_back(hand, duration, amplitude, frequency);
    }
};

TEST(SoundManagerSolvane, VibratesTheHandsOfThePlayer) {
    // Both types must be known before the rig and the manager are made.
    Host::Types().Add<PlainPlatform, SoundManagerSolvane>();
    const Fennic::Platform::PlayerRig rig({.templates = R"("Plain")"});
    const auto manager = Host::SceneObject::Create("Sound")->Add<SoundManagerSolvane>();
    manager->SetVibrateGain(0.5f);
    // Five values give four vibrations, so one of them is ignored. The gain scales the amplitude
    // only: 0.8 * 0.5 = 0.4, while duration and frequency pass unchanged.
    for (const int hand : {0, 1, 2, 3, 7}) {
        manager->Vibrate(static_cast<HandType>(hand), 0.1f, 0.8f, 0.3f);
    }
    EXPECT_EQ(vibrations, (std::vector<Vibration>{{PlatformHand::Left, 0.1f, 0.4f, 0.3f},
                                                  {PlatformHand::Right, 0.1f, 0.4f, 0.3f},
                                                  {PlatformHand::Both, 0.1f, 0.4f, 0.3f},
                                                  {PlatformHand::Both, 0.1f, 0.4f, 0.3f}}));
    vibrations.clear();
    manager->SetVibrateGain(0);
    manager->Vibrate(HandType::Both, 1, 1, 1);
    // The gain goes back to 1 so that the second silence can only come from the switch.
    manager->SetVibrateGain(1);
    manager->SetUseVibrate(false);
    manager->Vibrate(HandType::Both, 1, 1, 1);
    EXPECT_TRUE(vibrations.empty());
}

/// Notes what it is asked for a frame later, when the caller's own copy of the name is gone.
struct Engine : IEngineForSound {
    bool IsAnyBusy() const override { return isBusy; }
    Host::Task<> LoadSceneAsync(std::string sceneName) override {
        co_await Host::NextFrame();
        scenes.insert(sceneName);
    }
    Host::Task<> UnloadSceneAsync(std::string sceneName) override {
        co_await Host::NextFrame();
        scenes.erase(sceneName);
    }

    bool isBusy = false;
    std::set<std::string> scenes;
};

TEST(SoundManagerSolvane, GivesEachPlaceItsSounds) {
    SoundWorld sound;
    const auto engine = std::make_shared<Engine>();
    SoundManagerSolvane::SetEngine(Host::Ref<IEngineForSound>(engine));
    struct Case {
        std::vector<std::string> scenes;  // within half a second
        std::set<std::string> loaded;
        bool isStopped;  // is the ambience of the last place?
    };
    const std::string day = "AdvHomeLivingDay_sound";
    // The cases build on each other. Title has no sounds of its own and leaves those of the day
    // loaded, and the broken home shares them. Of two towns entered 0.1 s apart only the second
    // gets its sounds, and those of the day are unloaded.
    for (const Case& each : {Case{{"Title"}, {}, false}, Case{{"AdvHomeLivingDay"}, {day}, false},
                             Case{{"Title"}, {day}, false}, Case{{"AdvHomeLivingDayBroken"}, {day}, true},
                             Case{{"AdvTownDay", "AdvTownNight"}, {"AdvTownNight_sound"}, true}}) {
        for (const std::string& scene : each.scenes) {
            sound.LoadScene(scene, "");
            sound.manager->ChangeSoundScene(scene);
            sound.Run(0.1);
        }
        EXPECT_EQ(static_cast<bool>(SoundManager::SE()->FindPlaying("AMBIENTStop")), each.isStopped);
        // The engine itself needs a further frame for each request, so its scenes are compared
        // only after this second.
        sound.Run(1);
        EXPECT_EQ(engine->scenes, each.loaded);
    }
    sound.manager->ChangeSoundScene("AdvHomeLivingDay");
    // The place is left before its delayed change comes due. Its sounds must not be loaded any
    // more, and those of the night town go as well.
    Host::Scenes::UnloadAsync(Host::Scenes::Find("AdvHomeLivingDay")).Forget();
    sound.Run(1);
    EXPECT_EQ(engine->scenes, std::set<std::string>()) << "the player has left the place already";

    engine->isBusy = true;
    sound.Run(0.02);
    int heard = 0;
    const auto listening = SoundManager::Tracking()->FootStepAsObservable().Subscribe([&] { ++heard; });
    sound.manager->PlaySASFootStep();
    EXPECT_EQ(heard, 0) << "the engine is busy";
    // Ducking is reported as a footstep too, but unlike the step above it gets through while the
    // engine is busy.
    sound.manager->PlaySASDuck();
    EXPECT_EQ(heard, 1);
}

TEST(SoundManagerSolvane, VibratesByTags) {
    Host::Types().Add<PlainPlatform, SoundManagerSolvane>();
    const Fennic::Platform::PlayerRig rig({.templates = R"("Plain")"});
    const auto manager = Host::SceneObject::Create("Sound")->Add<SoundManagerSolvane>();
    // This is the hand that VH tags use. V stands for both hands, VL for the left and VR for the
    // right.
    manager->SetVibrateHandType(HandType::Right);
    // The first four tags each give a vibration, and the last three give none. A space before the
    // number and a comma within it are accepted, so " 1,000" is read as 1000.
    for (const char* const tag : {"V_1.00", "VL_0.2", "VR_ 1,000", "VH_0.7", "V_0.5", "VH_much", "VL_inf"}) {
        manager->SequencerEventCallback({tag});
    }
    // The number divided by 70 is the duration, the amplitude is the number but at most 0.5, and
    // the frequency is one minus the number but not below 0. So 0.2 gives 0.2 and 0.8, and 0.7
    // gives 0.5 and 0.3.
    EXPECT_EQ(vibrations, (std::vector<Vibration>{{PlatformHand::Both, 1.0f / 70, 0.5f, 0.0f},
                                                  {PlatformHand::Left, 0.2f / 70, 0.2f, 0.8f},
                                                  {PlatformHand::Right, 1000.0f / 70, 0.5f, 0.0f},
                                                  {PlatformHand::Right, 0.7f / 70, 0.5f, 1 - 0.7f}}));
}

TEST(SoundManagerSolvane, FollowsTheHeadsetsSoundOutput) {
    SoundWorld sound;
    const auto output = [] { return Host::SoundSystem::Running().SelectedOutput(); };
    EXPECT_EQ(output(), "");
    // The headset appears when the sound is already running, so its output must be picked up
    // during a frame and not just at the start.
    Host::SimulatedHeadset headset;
    headset.soundOutput = "earphones";
    sound.Run(0.02);
    EXPECT_EQ(output(), "earphones");
}

}  // namespace
}  // namespace FNSound
