/*
 * Checks how a laser shows its beam and pointer for a given distance, and how long it reports a
 * change of its trigger. The fixture takes the right laser of a rig and reads the line and the
 * pointer object straight after a call. ShowAt puts points, pointer size and visibility into one
 * text, so that a single comparison covers them together.
 */
#include "platform/laser/LaserController.h"

#include "CountAllocations.h"
#include "host/picture/visuals/LineVisual.h"
#include "platform/PlayerRig.h"

#include <gtest/gtest.h>

namespace Fennic::Platform {
namespace {

class Beam : public testing::Test {
protected:
    Beam() { rig.world.Run(2); }

    /// The places of its points, the size of the pointer, and whether both are shown.
    std::string ShowAt(float distance) {
        laser->AdjustLaserDistance(distance);
        std::string text;
        for (const glm::vec3& point : line->Points()) {
            text += fmt::format("{:.3g} ", point.z);
        }
        return text + fmt::format("x{:.3g}{}{}", pointer->Place()->LocalScale().x, line->IsEnabled() ? " beam" : "",
                                  pointer->IsActiveSelf() ? " pointer" : "");
    }

    PlayerRig rig{{.device = "oculus"}};
    Host::Ref<LaserController> laser = rig.RightLaser();
    Host::Ref<Host::LineVisual> line = laser->Self()->Get<Host::LineVisual>();
    Host::Ref<Host::SceneObject> pointer = laser->Place()->Child("Pointer")->Self();
};

TEST_F(Beam, ReachesWhatItHits) {
    // The beam ends 0.01 before the hit, here at 1. It starts at 0.05 and has a fixed point at
    // 0.5, with one point halfway on each side: 0.275 and 0.75. The pointer's size is a third of
    // the distance, 0.337.
    EXPECT_EQ(ShowAt(1.01f), "0.05 0.275 0.5 0.75 1 x0.337 beam pointer");
    EXPECT_FLOAT_EQ(line->Width().Evaluate(0.25f), 0.275f);
    EXPECT_FLOAT_EQ(line->Width().Evaluate(0.75f), 0.75f);
    // The beam goes no further than 1.99, but the pointer still grows with the distance: 5 / 3 is
    // 1.67.
    EXPECT_EQ(ShowAt(5), "0.05 0.275 0.5 1.25 1.99 x1.67 beam pointer");
    // The end at 0.19 lies before the fixed point, so the last three points fall together. The
    // pointer stays at 0.167 although a third of 0.2 would be less.
    EXPECT_EQ(ShowAt(0.2f), "0.05 0.12 0.19 0.19 0.19 x0.167 beam pointer");
    // A distance of 0 gives the beam its full length and hides both, unless one of the settings
    // below keeps the pointer or the beam.
    EXPECT_EQ(ShowAt(0), "0.05 0.275 0.5 1.25 1.99 x0.167");
    laser->SetIsPointerKept(true);
    EXPECT_EQ(ShowAt(0), "0.05 0.275 0.5 1.25 1.99 x1.33 pointer");
    laser->SetIsPointerKept(false);
    laser->SetIsAutoDisappear(false);
    EXPECT_EQ(ShowAt(0), "0.05 0.275 0.5 1.25 1.99 x0.167 beam");
    laser->SetIsVisibleLaser(false);
    EXPECT_FALSE(line->IsEnabled());
}

TEST_F(Beam, AllocatesNothingWhileItTurns) {
    // The first turn is not counted; only the one after it must do without allocations.
    laser->AimBeamAt(laser->Place()->PointToWorld({0, 0, 5}));
    EXPECT_EQ(AllocationsOf([&] { laser->AimBeamAt(laser->Place()->PointToWorld({0, 5, 0})); }), 0);
    EXPECT_FLOAT_EQ(line->Points().back().y, 1.99f);
}

TEST_F(Beam, ShowsEachChangeOfTheTriggerForOneFrame) {
    const auto state = [&] {
        return std::string(laser->GetTriggerDown() ? "down" : laser->GetTriggerUp() ? "up" : "");
    };
    laser->OnTriggerChanged(true);
    laser->OnTriggerChanged(true);
    EXPECT_EQ(state(), "down");
    rig.world.Run();
    EXPECT_EQ(state(), "");
    laser->OnTriggerChanged(false);
    laser->OnTriggerChanged(true);
    // The last change within a frame wins. Since state asks for down first, up also shows that the
    // earlier down is gone.
    laser->OnTriggerChanged(false);
    EXPECT_EQ(state(), "up");
    rig.world.Run();
    EXPECT_EQ(state(), "");
}

}  // namespace
}  // namespace Fennic::Platform
