/*
 * Checks how a wall between the eye and the sun dims the flare that ends up in the shared
 * ScreenLensFlare. The tests move the wall, let frames pass and read the alpha of the flare. A
 * move takes two frames to show: after the first one the old brightness must still stand.
 */
#include "effects/EffectRig.h"
#include "effects/flare/LensFlare.h"
#include "host/objects/Transform.h"
#include "host/physics/Collider.h"
#include "host/picture/ScreenEffects.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

/// The sun stands ahead of the eye, and a wall of ten metres can be pushed in between.
struct SunRig : EffectRig {
    explicit SunRig(int rays)
        : EffectRig(R"({"$name": "Eye", "$tag": "MainCamera", "$components": [{"$type": "Camera"}]},
                       {"$name": "Sun", "$position": [0, 0, 20], "$components": [{"$type": "LensFlare", "m_Settings": "Own"}]},
                       {"$name": "Wall", "$position": [20, 0, 10], "$components": [{"$type": "Collider", "m_size": [10, 10, 1]}]})",
                    "LensFlareSettings",
                    fmt::format(R"({{"m_SunColor": "#FFFFFF", "m_IsOcclusion": true, "m_RaycastCount": {}}})", rays)) {
        Frames(2);
    }

    static void MoveWall(float x) { Find<Host::Collider>("Wall")->Place()->SetPosition({x, 0, 10}); }
    static float Brightness() { return Host::ScreenLensFlare::Current().color.a; }
};

TEST(LensFlare, DimsAFrameAfterTheSunIsHiddenAndGoesWithIt) {
    SunRig rig(40);
    EXPECT_EQ(rig.Brightness(), 1);
    // The wall is 10 metres wide. At 0 it spans -5 to 5 and hides the sun, at 5 it spans 0 to 10
    // and stops half of the rays, and at 20 it stops none. One ray of 40 counts 0.025, which the
    // tolerance of 0.03 allows for.
    for (const auto& [x, brightness] : {std::pair(0.0f, 0.0f), {5.0f, 0.5f}, {20.0f, 1.0f}}) {
        const float before = rig.Brightness();
        rig.MoveWall(x);
        rig.Frames(1);
        EXPECT_EQ(rig.Brightness(), before);
        rig.Frames(1);
        EXPECT_NEAR(rig.Brightness(), brightness, 0.03);
    }
    EXPECT_TRUE(Host::ScreenLensFlare::Current().transform);
    Host::DestroyNow(rig.Find<LensFlare>("Sun"));
    EXPECT_FALSE(Host::ScreenLensFlare::Current().transform);
}

// A share taken of zero rays would be 0 / 0, which equals neither 1 nor 0.
TEST(LensFlare, WorksWithARayCountOfZero) {
    SunRig rig(0);
    EXPECT_EQ(rig.Brightness(), 1);
    rig.MoveWall(0);
    rig.Frames(2);
    EXPECT_EQ(rig.Brightness(), 0);
}

}  // namespace
}  // namespace Fennic
