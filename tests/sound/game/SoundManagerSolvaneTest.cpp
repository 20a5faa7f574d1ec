#include "host/sound/SoundSystem.h"
#include "platform/BaseVRPlatform.h"
#include "platform/PlayerRig.h"
#include "sound/library/SoundWorld.h"

#include <gtest/gtest.h>

#include <tuple>

namespace FNSound {
namespace {

using PlatformHand = Fennic::Platform::VRDefine::HandType;
using Vibration = std::tuple<PlatformHand, float, float, float>;

std::vector<Vibration> vibrations;

class PlainPlatform : public Fennic::Platform::BaseVRPlatform {
    HOST_TYPE(PlainPlatform, BaseVRPlatform)

public:
    void Vibrate(PlatformHand hand, float duration, float amplitude, float frequency) override {
        vibrations.emplace_back(hand, duration, amplitude, frequency);
    }
};

TEST(SoundManagerSolvane, VibratesTheHandsOfThePlayer) {
    Host::Types().Add<PlainPlatform, SoundManagerSolvane>();
    const Fennic::Platform::PlayerRig rig({.templates = R"("Plain")"});
    const auto manager = Host::SceneObject::Create("Sound")->Add<SoundManagerSolvane>();
    manager->SetVibrateGain(0.5f);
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
    manager->SetVibrateGain(1);
    manager->SetUseVibrate(false);
    manager->Vibrate(HandType::Both, 1, 1, 1);
    EXPECT_TRUE(vibrations.empty());
}

TEST(SoundManagerSolvane, FollowsTheHeadsetsSoundOutput) {
    SoundWorld sound;
    const auto output = [] { return Host::SoundSystem::Running().SelectedOutput(); };
    EXPECT_EQ(output(), "");
    Host::SimulatedHeadset headset;
    headset.soundOutput = "earphones";
    sound.Run(0.02);
    EXPECT_EQ(output(), "earphones");
}

}  // namespace
}  // namespace FNSound
