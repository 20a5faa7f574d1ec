/*
 * Checks that a ProjectionMapper carries the current caustics over to the shared
 * ProjectionMapping, scaled by its intensity. The level comes from a file variable of the story,
 * and the colours from the assets in the fixture's catalogue. One test switches the projector on
 * at different levels, the other blends two looks and lets a frame pass before it reads the
 * mapping.
 */
#include "effects/EffectTypes.h"
#include "effects/shading/ProjectionMapper.h"
#include "effects/shading/ProjectionMapping.h"
#include "engine/EngineRig.h"
#include "engine/state/VelinStateController.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

constexpr Host::Color Blue{0, 0, 1};
constexpr Host::Color Red{1, 0, 0};

/// A scene with a projector of half intensity, loaded before the engine has started. Level 0 is blue, 1 is red, 2 has
/// no texture, and 3 no asset.
class CausticsProjector : public testing::Test {
protected:
    // The projector is switched off and on because a new value of the variable alone is not relied
    // on to change the look.
    void SwitchOnAtLevel(int level) const {
        Velin::VelinManager::States()->SetFileVariable(80001, level);
        m_projector->SetEnabled(false);
        m_projector->SetEnabled(true);
    }

    Velin::EngineRig m_engine{
        {.objects = R"(, {"$components": [{"$type": "ProjectionMapper", "m_Intensity": 0.5}]})",
         .catalogue = R"(, {"address": "Water", "file": "water.json", "type": "Texture"},
            {"address": "Graphics/Caustics/Caustics_00", "file": "0.json", "type": "CausticsSerializedData"},
            {"address": "Graphics/Caustics/Caustics_01", "file": "1.json", "type": "CausticsSerializedData"},
            {"address": "Graphics/Caustics/Caustics_02", "file": "empty.json", "type": "CausticsSerializedData"})",
         .files = {{"water.json", R"({"recipe": "noise"})"},
                   {"0.json", R"({"Data": {"Color": "#0000FF", "Texture": "Water"}})"},
                   {"1.json", R"({"Data": {"Color": "#FF0000", "Texture": "Water", "UseNoise": true}})"}},
         .types = {RegisterEffectTypes}}};
    // Found in the scene that m_engine loads, so it has to be declared after it.
    Host::Ref<ProjectionMapper> m_projector = Host::SceneObject::FindFirst<ProjectionMapper>();
    const ProjectionMapping& m_mapping = ProjectionMapping::Current();
};

TEST_F(CausticsProjector, ShowsTheLevelOfTheStory) {
    EXPECT_EQ(m_engine.log, std::vector<std::string>());
    EXPECT_TRUE(m_mapping.Enabled);
    EXPECT_EQ(m_mapping.Color, Blue * 0.5f);

    m_engine.Start();
    // The order matters. Level 3 comes after 1 to show that a missing asset switches the mapping
    // off but leaves the red in place, while level 2 replaces the colour although it has no
    // texture. Level 0 comes last to show that the light returns.
    const struct {
        int level;
        bool isOn;
        Host::Color color;
    } cases[] = {{1, true, Red}, {3, false, Red}, {2, false, {}}, {0, true, Blue}};
    for (const auto& [level, isOn, color] : cases) {
        SwitchOnAtLevel(level);
        EXPECT_EQ(m_mapping.Enabled, isOn) << level;
        EXPECT_EQ(Caustics::Current().Color, color) << level;
    }
}

TEST_F(CausticsProjector, FollowsACrossFade) {
    // Kept as a copy, since each Lerp overwrites the current look.
    const CausticsData from = Caustics::Current();
    const CausticsData to = CausticsSerializedData::Load(Caustics::Level::Caution)->Data;
    for (const auto [t, usesNoise] : {std::pair{0.5f, false}, {0.75f, true}}) {
        Caustics::Lerp(from, to, t);
        m_engine.world.Run();
        EXPECT_EQ(m_mapping.Color, Lerp(Blue, Red, t) * 0.5f);
        // A flag cannot be blended: at 0.5 it is still that of the first look, and at 0.75 that of
        // the second.
        EXPECT_EQ(m_mapping.UseNoise, usesNoise);
    }
}

}  // namespace
}  // namespace Fennic
