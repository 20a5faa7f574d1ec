/*
 * Checks how the parameters of a search wave are packed into global shader vectors, and that a
 * wave too weak to show switches its keyword off but leaves the vectors of the previous call in
 * place.
 */
#include "engine/rendering/ShaderGlobalProperty.h"

#include <gtest/gtest.h>

namespace Fennic::ShaderGlobalProperty {
namespace {

TEST(SearchWave, PacksItsShellsAndKeepsThemWhenItGoesOff) {
    const Host::ShaderValues& globals = Host::ShaderGlobals();
    SetSearchWaveParams({}, 4, 0.5f, 2, 0.75f, {}, {}, 10, 0.25f);
    EXPECT_TRUE(globals.IsKeywordOn(KEYWORD_SEARCH_WAVE));
    SetSearchWaveParams({}, 9, 1, 1, 0.0001f, {}, {}, 1, 1);
    EXPECT_FALSE(globals.IsKeywordOn(KEYWORD_SEARCH_WAVE));
    // Radius 4 less width 0.5 gives the inner edge 3.5.
    EXPECT_EQ(globals.GetVector("_SearchWave_Params"), glm::vec4(3.5f, 4, 2, 0.75f));
    EXPECT_EQ(globals.GetVector("_SearchWave_Recv_Params"), glm::vec4(2, 4, 0.5f, 0.75f));
    // The width 10 exceeds the radius 4, so the inner edge stops at 0 and not at -6.
    EXPECT_EQ(globals.GetVector("_SearchWave_Band_Params"), glm::vec4(0, 4, 0.25f, 0.25f));
}

}  // namespace
}  // namespace Fennic::ShaderGlobalProperty
