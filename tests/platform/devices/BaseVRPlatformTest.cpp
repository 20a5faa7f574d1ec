#include "platform/devices/BaseVRPlatform.h"

#include "TestWorld.h"
#include "host/frame/Worker.h"
#include "platform/tracking/TrackerController.h"

#include <gtest/gtest.h>

namespace Fennic::Platform {
namespace {

using VRDefine::Buttons;
using VRDefine::HandType;

/// Counts how often it is asked.
class CountingPlatform : public BaseVRPlatform {
    HOST_TYPE(CountingPlatform, BaseVRPlatform)

public:
    HandType AvailableHand() const override { return HandType::Right; }
    bool GetButton(HandType hand, Buttons) const override {
        // Counted before the throw, so a failed read counts as well.
        ++reads;
        if (fails) {
            throw Host::TimeoutException("No answer.");
        }
        // Whatever is not Left reads the right flag, so Both would answer like the right hand.
        return hand == HandType::Left ? isLeftHeld : isRightHeld;
    }

    mutable int reads = 0;
    bool fails = false;
    bool isLeftHeld = false;
    bool isRightHeld = true;

protected:
    VRDefine::TrackerState InternalGetHandTrackerState(HandType) const override {
        return VRDefine::TrackerState::Tracking;
    }
};

class Platforms : public testing::Test {
protected:
    Platforms() { world.Know<CountingPlatform>(); }

    auto Write(const std::string& name) {
        return [this, name](bool isHeld) { told += name + (isHeld ? "+ " : "- "); };
    }
    // Empties the string while returning it, so each expectation sees only what was told since the
    // last call.
    std::string Told() { return std::exchange(told, {}); }

    // The order of these members matters: the world needs this folder, and the platform needs the
    // world.
    const TestContent content{{"Savedata/File003.vln", "abc"}, {"Savedata/Global.vln", ""}, {"Savedata/File.txt", ""}};
    TestWorld world{{.application = {.userFolder = content.Folder()}}};
    Host::Ref<CountingPlatform> platform = [this] {
        // The constructor's body runs only after the members are initialised, so its own call to
        // Know would come later than the Add below.
        world.Know<CountingPlatform>();
        return Host::SceneObject::Create("Platform")->Add<CountingPlatform>();
    }();
    std::string told;
};

TEST_F(Platforms, ReadAButtonOnceAFrame) {
    const auto held = platform->ButtonAsObservable(HandType::Right, Buttons::Decide);
    const auto first = held.Subscribe(Write("a"));
    const auto second = held.Subscribe(Write("b"));
    const auto third = platform->ButtonAsObservable(HandType::Right, Buttons::Decide).Subscribe(Write("c"));
    // Only the first subscription hears the held state at once; b and c join later and wait for
    // the next change.
    EXPECT_EQ(Told(), "a+ ");
    platform->reads = 0;
    world.Run(10);
    // Ten frames make ten reads for three subscribers, although the observable was asked for
    // twice.
    EXPECT_EQ(platform->reads, 10);
    platform->isRightHeld = false;
    world.Run();
    EXPECT_EQ(Told(), "a- b- c- ");

    // The stream outlives reads that throw: the failing frames tell nothing, and afterwards the
    // press is told once to each subscriber.
    platform->fails = true;
    world.Run(2);
    platform->fails = false;
    platform->isRightHeld = true;
    world.Run(8);
    EXPECT_EQ(Told(), "a+ b+ c+ ");
}

TEST_F(Platforms, TellThePrimaryHandFromTheOther) {
    const auto primary = platform->ButtonPrimaryHandAsObservable(Buttons::Cancel).Subscribe(Write("primary"));
    const auto secondary = platform->ButtonSecondaryHandAsObservable(Buttons::Cancel).Subscribe(Write("other"));
    Told();
    platform->isLeftHeld = true;
    world.Run();
    EXPECT_EQ(Told(), "other+ ");  // there is no primary hand
    // The available hand is Right, so the left one is NotAvailable even though the override above
    // answers Tracking for either.
    EXPECT_EQ(platform->GetHandTrackerState(HandType::Left), VRDefine::TrackerState::NotAvailable);
    EXPECT_EQ(platform->GetHandTrackerState(HandType::Right), VRDefine::TrackerState::Tracking);
}

TEST_F(Platforms, KeepSaveFiles) {
    const auto keys = platform->GetExistSavedataFullKeys(".vln", "File");
    ASSERT_EQ(keys.size(), 1u);
    EXPECT_EQ(platform->ConvertToShortKey(keys[0]), "File003.vln");
    // None of these tasks is waited for, yet they take effect in the order of the calls: the read
    // of Config.vln finds the byte just written, and the read after the deletion finds no file.
    const auto read = platform->ReadSavedataAsync("File003.vln");
    const auto write = platform->WriteSavedataAsync("Config.vln", {1});
    const auto readNew = platform->ReadSavedataAsync("Config.vln");
    const auto removeAll = platform->DeleteAllSaveataAsync();
    const auto readAgain = platform->ReadSavedataAsync("File003.vln");
    Host::FinishWork();
    world.Run();
    EXPECT_EQ(read.Result().Data(), (Host::Bytes{'a', 'b', 'c'}));
    EXPECT_TRUE(write.Result().IsSuccess());
    EXPECT_EQ(readNew.Result().Data(), Host::Bytes{1});
    EXPECT_TRUE(removeAll.Result().IsSuccess());
    EXPECT_TRUE(readAgain.Result().IsFailureFileMissing());
    EXPECT_TRUE(platform->GetExistSavedataFullKeys(".vln", "File").empty());
}

}  // namespace
}  // namespace Fennic::Platform
