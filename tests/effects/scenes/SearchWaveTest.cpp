/*
 * Checks the shader globals that a SearchWaveTest component writes: its keyword, position, width
 * and a radius that grows frame by frame. Once the component is destroyed, further frames must
 * leave the radius as it was.
 */
#include "effects/EffectRig.h"
#include "effects/scenes/SceneComponents.h"
#include "host/frame/Finally.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

TEST(SearchWaveTest, SpreadsFromItsObject) {
    Host::Log::SetEnabled(false);  // it logs an error in each frame
    // Turns logging on again even when an ASSERT leaves the test early. It is declared before the
    // rig and so runs after the rig is gone, which keeps the teardown quiet too.
    const Host::Finally logging([] { Host::Log::SetEnabled(true); });
    EffectRig rig(R"({"$position": [1, 2, 3],
                      "$components": [{"$type": "SearchWaveTest", "m_Exec": true, "m_Width": 4}]})");
    Host::ShaderValues& globals = Host::ShaderGlobals();
    const auto radius = [&] { return globals.GetFloat("_SearchWave_Radius"); };
    EXPECT_TRUE(globals.IsKeywordOn("_ENABLE_SEARCH_WAVE"));
    EXPECT_EQ(globals.GetVector("_SearchWave_PositionWS"), glm::vec4(1, 2, 3, 0));
    EXPECT_EQ(globals.GetFloat("_SearchWave_Width"), 4);
    for (float before = radius(); before < 1; before = radius()) {
        rig.Frames(1);
        ASSERT_GE(radius(), before);
    }
    Host::DestroyNow(Host::SceneObject::FindFirst<SearchWaveTest>());
    const float last = radius();
    rig.Frames(3);
    EXPECT_EQ(radius(), last);
}

}  // namespace
}  // namespace Fennic
