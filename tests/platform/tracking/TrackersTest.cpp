/*
 * Checks which hand is primary, which lasers work and whether their beams are seen. The tests
 * change the simulated headset or call the trackers directly, run some frames so that the change
 * takes effect, and then read the lasers of the player rig. A hand that loses tracking stays
 * primary, so the choice of hand and the state of its laser are checked apart.
 */
#include "platform/tracking/TrackerController.h"

#include "host/objects/Destruction.h"
#include "host/picture/visuals/LineVisual.h"
#include "platform/PlayerRig.h"
#include "platform/tracking/HandObjectCollider.h"

#include <gtest/gtest.h>

namespace Fennic::Platform {
namespace {

using VRDefine::HandType;
using VRDefine::LaserVisibleState;

class Trackers : public testing::Test {
protected:
    Trackers() { Frames(); }
    // The default is three frames of 0.02 s, which is enough for a change of the headset to reach
    // the lasers.
    void Frames(int count = 3) { rig.world.Run(count, 0.02); }

    /// Which lasers work.
    std::string Lasers() const {
        return fmt::format("{}{}", rig.LeftLaser()->IsEnabled() ? "left " : "",
                           rig.RightLaser()->IsEnabled() ? "right " : "");
    }
    HandType Primary() const { return VRPlatformManager::Trackers()->PrimaryHand(); }

    PlayerRig rig{{.device = "oculus"}};
};

TEST_F(Trackers, TheHandThatLetsGoOfTheTriggerIsPrimary) {
    EXPECT_EQ(Lasers(), "right ");
    EXPECT_EQ(rig.Hub()->LeftHandObject()->ManagedCollider()->ObjectName(), "Collider-LeftHand");
    // Pressing alone changes nothing. The press needs frames of its own, or the release below
    // would never be noticed.
    rig.headset->left.trigger = 1;
    Frames();
    EXPECT_EQ(Lasers(), "right ");
    rig.headset->left.trigger = 0;
    Frames();
    EXPECT_EQ(Lasers(), "left ");
    EXPECT_EQ(rig.Hub()->PrimaryHandObject(), rig.Hub()->LeftHandObject());

    // Losing the primary hand does not pass the role to the other one: both lasers are off and
    // Left is still primary.
    rig.headset->left.isTracked = false;
    Frames();
    EXPECT_EQ(Lasers(), "");
    // Both is no valid primary hand, and the refused call leaves the earlier choice in place.
    EXPECT_THROW(VRPlatformManager::Trackers()->ChangePrimaryHand(HandType::Both), Host::ArgumentOutOfRangeException);
    EXPECT_EQ(Primary(), HandType::Left);
}

TEST(TrackersWithoutControllers, TheHandOfTheMouseIsPrimary) {
    PlayerRig rig({.device = "oculus", .files = {{"headset.json", R"({"$components": [
        {"$type": "VRPlatformOculus", "m_desktop": "Desktop"}]})"}}});
    VRPlatformManager::Trackers()->ChangePrimaryHand(HandType::Left);
    // Left is primary throughout. While the controllers are untracked the right laser works in its
    // stead, and once they are tracked the left one takes over.
    for (const bool areOn : {false, true}) {
        rig.headset->left.isTracked = rig.headset->right.isTracked = areOn;
        // Six seconds let the change of controllers settle. The short break below must not disturb
        // the result, even 0.3 s after the headset is back.
        rig.world.Run(60, 0.1);
        EXPECT_EQ(rig.LeftLaser()->IsEnabled(), areOn);
        EXPECT_EQ(rig.RightLaser()->IsEnabled(), !areOn);
        rig.headset->isRunning = false;  // he takes it off for a moment
        rig.world.Run(3, 0.1);
        rig.headset->isRunning = true;
        rig.world.Run(3, 0.1);
        EXPECT_EQ(rig.RightLaser()->IsEnabled(), !areOn);
    }

    rig.headset->left.isTracked = rig.headset->right.isTracked = false;
    rig.headset->left.trigger = 1;
    rig.world.Run(60, 0.1);
    EXPECT_EQ(rig.Held(HandType::Left), "TriggerOnly TriggerAction IndexGesture ") << "it is only hidden";
}

TEST_F(Trackers, LasersAreSeenAsTheHighestOwnerWants) {
    const auto trackers = VRPlatformManager::Trackers();
    const auto beam = rig.RightLaser()->Self()->Get<Host::LineVisual>();
    // Each call runs one frame before it looks, so a reservation has had time to act.
    const auto isSeen = [&] {
        Frames(1);
        return beam->IsEnabled();
    };
    const auto title = Host::SceneObject::Create("Title");
    const auto menu = Host::SceneObject::Create("Menu");
    const auto dialog = Host::SceneObject::Create("Dialog");
    EXPECT_FALSE(isSeen());
    trackers->ReserveLaserVisibleState(LaserVisibleState::AutoShow, title);
    EXPECT_FALSE(isSeen());
    trackers->ReserveLaserVisibleState(LaserVisibleState::AlwaysShow, menu);
    EXPECT_TRUE(isSeen());
    // This turns off the laser itself and not just its line, as the empty Lasers() shows.
    trackers->ReserveLaserVisibleState(LaserVisibleState::ForceDisabled, dialog);
    EXPECT_FALSE(isSeen());
    EXPECT_EQ(Lasers(), "");
    // A reservation ends with its owner. The menu's AlwaysShow then decides again, and once that
    // is disposed of, the title's AutoShow is left and the beam is hidden.
    Host::DestroyNow(dialog);
    EXPECT_TRUE(isSeen());
    EXPECT_EQ(Lasers(), "right ");
    trackers->DisposeLaserVisibleState(menu);
    EXPECT_FALSE(isSeen());
}

}  // namespace
}  // namespace Fennic::Platform
