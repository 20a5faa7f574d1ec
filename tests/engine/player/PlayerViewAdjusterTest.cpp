/*
 * Puts the simulated head where the view must go dark, runs the world, and reads back the screen
 * fade, the layer mode, the camera's clear colour and the guide's signs. Each test starts its own
 * WalkingRig first, since HoldStill acts on the engine that is running. Holding the body still
 * decides what distance means: held, the head leaves the body behind; otherwise the body catches
 * up and the view stays clear.
 */
#include "engine/core/hub/BusyLocker.h"
#include "engine/player/PlayerViewAdjuster.h"
#include "engine/player/WalkingRig.h"
#include "host/objects/Destruction.h"
#include "host/picture/Camera.h"
#include "platform/CameraStateController.h"

namespace Fennic::Velin {
namespace {

using Platform::VRDefine::LayerMode;

/// While he is held still his body does not follow his head.
void HoldStill() {
    WalkingRig::Locomotion().ReserveLocomotionMode(LocomotionController::ModeReserveType::NoMoveBySequence,
                                                   &WalkingRig::Player());
}

TEST(PlayerViewAdjuster, TheViewGoesBlackWhereTheHeadMustNotBeAndClearsAgain) {
    // The wall fills x from 0.5 to 0.7 and the marked volume x from -0.75 to -0.45, so heads at
    // 0.6 and -0.6 are inside them. While he is held, 1.1 m from the body gives half darkness and
    // 1.3 m gives full.
    const struct {
        const char* where;
        glm::vec3 head;
        bool isHeld;
        float darkness;
        const char* sign;
    } cases[] = {
        {"in a wall", {0.6f, 1.6f, 0}, false, 1, "InWall"},
        {"in a wall, while the sticks do not move him", {0.6f, 1.6f, 0}, true, 1, "InWall"},
        {"in a marked volume", {-0.6f, 1.6f, 0}, false, 1, "InWall"},
        {"in a plain trigger", {0, 1.6f, 0.6f}, false, 0, ""},
        {"on the way out", {0, 1.6f, -1.1f}, true, 0.5f, ""},
        {"far from his body", {0, 1.6f, -1.3f}, true, 1, "TooFar"},
        {"as far, with his body following", {0, 1.6f, -1.3f}, false, 0, ""},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.where);
        WalkingRig rig;
        rig.Box({0.6f, 1, 0}, {0.2f, 2, 4});
        rig.Trigger({-0.6f, 1.6f, 0}, glm::vec3(0.3f))->Self()->Add<BlackOutCollider>();
        rig.Trigger({0, 1.6f, 0.6f}, glm::vec3(0.3f));
        constexpr Host::Color Sky(0, 0, 1);
        rig.Hub()->CameraState()->SetClearColor(Sky);
        LayerMode mode = LayerMode::Normal;
        const auto watching =
            rig.Hub()->CameraState()->LayerModeChangedAsObservable().Subscribe([&](LayerMode now) { mode = now; });
        if (each.isHeld) {
            HoldStill();
        }
        rig.headset->head.position = each.head;
        // Twice the rig's wall fade of 0.25 s, so the fade has settled before it is read.
        rig.Wait(0.5);
        EXPECT_NEAR(rig.Darkness(), each.darkness, 0.01);
        EXPECT_EQ(mode == LayerMode::Minimum, each.darkness == 1);
        EXPECT_EQ(rig.Hub()->EyeCamera()->ClearColor(), each.darkness == 1 ? Host::Color(0, 0, 0) : Sky);
        std::string signs;
        // Joining the names also catches a sign too many: both together would read "InWallTooFar".
        for (const Host::Transform* const sign : rig.Player().Place()->Child("Guide")->Children()) {
            signs += sign->Self()->IsActiveInHierarchy() ? sign->ObjectName() : "";
        }
        EXPECT_EQ(signs, each.sign);

        rig.headset->head.position = {0, 1.6f, 0};
        rig.Wait(0.5);
        EXPECT_EQ(rig.Darkness(), 0);
        EXPECT_NE(mode, LayerMode::Minimum);
        EXPECT_EQ(rig.Hub()->EyeCamera()->ClearColor(), Sky);
        EXPECT_FALSE(rig.Player().Place()->Child("Guide")->Self()->IsActiveSelf());
    }
}

TEST(PlayerViewAdjuster, BringsBackWhoeverStaysInTheDarkAwayFromHisBody) {
    for (const auto& [where, head, isBroughtBack] :
         {std::tuple("on a sofa in the next room", glm::vec3(2, 1.2f, -1), true),
          {"on a chair that a wall stands on", {0, 1.2f, 0.9f}, true},
          {"leans into the wall", {0, 1.6f, 0.7f}, false}}) {
        SCOPED_TRACE(where);
        // Seen from above, the sofa is 2.24 m from the body and the chair 0.9 m, both beyond this
        // radius of 0.8, while the leaning head at 0.7 stays within it.
        WalkingRig rig({.adjuster = R"("m_outPlayRecenterRadius": 0.8)"});
        rig.Box({0, 1, 0.8f}, {2, 2, 0.4f});
        HoldStill();
        rig.headset->head.position = head;
        rig.Wait(0.9);
        EXPECT_EQ(rig.Darkness(), 1);
        rig.Wait(0.8);
        EXPECT_EQ(rig.Darkness(), isBroughtBack ? 0 : 1);
        // Bringing him back recentres x and z but keeps his height, so 1.2 m remains 1.2 m.
        EXPECT_TRUE(IsNear(rig.Eye(), isBroughtBack ? glm::vec3(0, head.y, 0) : head));
    }
}

TEST(PlayerViewAdjuster, KeepsThePlaceAtWhoeverTakesTheHeadsetFromADistantTable) {
    WalkingRig rig;
    HoldStill();
    const auto keeping = PlayerViewAdjuster::KeepPlaceAtPlayer();
    // The second step starts from a place that was already corrected, so the keeping must work
    // repeatedly. Here the height returns to 1.6 as well.
    for (const float aside : {3.0f, 6.0f}) {
        rig.headset->head = {{aside, 1.2f, -1}, Host::EulerRotation({0, 150, 0})};
        rig.Wait(0.5);
        EXPECT_EQ(rig.Darkness(), 0);
        EXPECT_TRUE(IsNear(rig.Eye(), {0, 1.6f, 0}));
        EXPECT_GT(TrackingSpace::Head().Forward().z, 0.99f);
    }
}

TEST(PlayerViewAdjuster, TheGuideHidesBehindTheLoadingScreen) {
    WalkingRig rig;
    rig.Box({0.6f, 1, 0}, {0.2f, 2, 4});
    const auto isGuideShownAfterAFrame = [&] {
        rig.Frames(1);
        return rig.Player().Place()->Child("Guide")->Self()->IsActiveSelf();
    };
    rig.headset->head.position.x = 0.6f;
    rig.Wait(0.5);
    EXPECT_TRUE(isGuideShownAfterAFrame());
    const auto loading = VelinManager::Busy()->CreateToken(BusyPriorityType::LoadingScreen, nullptr);
    EXPECT_FALSE(isGuideShownAfterAFrame());
}

TEST(PlayerViewAdjuster, PausesBehindTheLoadingScreenAndLeavesNoDarknessBehind) {
    WalkingRig rig;
    HoldStill();
    rig.headset->head.position.z = 2;
    const auto loading = VelinManager::Busy()->CreateToken(BusyPriorityType::LoadingScreen, nullptr);
    rig.Frames(4);
    EXPECT_EQ(rig.Darkness(), 0);
    loading->Dispose();
    rig.Frames(1);
    EXPECT_EQ(rig.Darkness(), 1);
    Host::DestroyNow(rig.The<PlayerViewAdjuster>().Get());
    // No frame runs in between, so the adjuster has to take its share out of the fade while it is
    // being destroyed.
    EXPECT_EQ(rig.Darkness(), 0);
}

}  // namespace
}  // namespace Fennic::Velin
