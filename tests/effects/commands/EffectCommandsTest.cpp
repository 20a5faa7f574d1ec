/*
 * Plays short scripts of effect commands through a FlowRig and checks what they leave behind:
 * shader globals, the caustics, the radius of the hologram and the override of the flocks. A
 * script is a list of words, each standing for the JSON of one command, and Trace(n) or Load(n)
 * takes the n-th script, counted from 1. Several tests then step the world by 0.1 seconds a frame,
 * so that a fade can be caught halfway, replaced, cancelled or cut off by the end of the game.
 */
#include "effects/EffectTypes.h"
#include "effects/boids/BoidsManager.h"
#include "effects/scenes/AdvTownDreamController.h"
#include "effects/shading/Caustics.h"
#include "effects/shading/MonochromeController.h"
#include "effects/shading/MonochromeGlobalParameter.h"
#include "effects/shading/ReproductionHologramParam.h"
#include "engine/commands/flow/FlowRig.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/sequences/SequenceController.h"
#include "host/objects/Destruction.h"
#include "host/picture/visuals/Visual.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

// An '@' takes the argument that follows the word in a script: "caustics Warning" plays with
// "Mode": "Warning".
const CommandWords Words = {
    {"monochrome", R"("CommandMonochrome", "IsOn": true)"},
    {"flock", R"("CommandTownDreamBoidSelect", "BoidType": "Boid2")"},
    {"fish", R"("CommandOverrideBoidFishColor", "IsOverride": true, "IsWait": true, "Duration": 1, "EndIntensity": 1)"},
    {"hologram", R"("CommandReproductionHologramParam", "IsDistanceFadeMode": true, "EndRadius": 7)"},
    {"caustics", R"("CommandChangeCausticsParams", "Mode": "@", "IsWait": true)"},
    {"global", R"("CommandChangeShaderGlobalParam", "TargetEntities": [], "TargetFloat": 3,
                  "ParamDesc": {"Type": "Float", "PropertyName": "_Tide"})"},
    {"steps", R"("CommandChangeShaderGlobalParam", "TargetEntities": [], "StartInt": 9, "TargetInt": 4,
                 "ParamDesc": {"Type": "Int", "PropertyName": "_Steps"})"},
};

// No manager, hologram or filter stands in the scene, so the commands have nothing to act on. Each
// must still finish, even where IsWait is set, or the script would not reach "done".
TEST(EffectCommands, PassWithoutTheirServices) {
    FlowRig engine({"monochrome, flock, fish, hologram, caustics Warning, done"}, Words, "",
                   {.types = {RegisterEffectTypes}});
    EXPECT_EQ(engine.Trace(1), "done");
}

TEST(EffectCommands, FadesEndOnTheirValuesOrWithTheirOwner) {
    FlowRig engine({"global, steps, hologram, fish, caustics Normal", "fish, done"}, Words, "",
                   {.catalogue = R"(, {"address": "Graphics/Caustics/Caustics_00", "file": "calm.json",
                                       "type": "CausticsSerializedData"})",
                    .files = {{"calm.json", R"({"Data": {"Color": "#0000FF"}})"}},
                    .types = {RegisterEffectTypes}});
    const auto flocks = Host::SceneObject::Create("Flocks")->Add<Solvane::Boids::BoidsManager>();
    const auto hologram = Host::SceneObject::Create("Hologram")->Add<ReproductionHologramParam>();
    engine.Trace(1);
    EXPECT_EQ(Host::ShaderGlobals().GetFloat("_Tide"), 3);
    // Compared as a whole ShaderValue made from an int, because "steps" has a parameter of type
    // Int that goes from 9 to 4.
    EXPECT_EQ(*Host::ShaderGlobals().Find("_Steps"), Host::ShaderValue(4));
    EXPECT_EQ(hologram->DistanceFadeRadius, 7);
    EXPECT_EQ(flocks->OverrideIntensity(), 1);
    EXPECT_EQ(Caustics::Current().Color, Host::Color(0, 0, 1));

    // The second script waits on a fish fade of one second. The flocks are destroyed after a
    // single frame of it, and the wait must end all the same.
    const auto processor = engine.Load(2);
    const auto playing = processor->PlayAsync();
    engine.world.Run();
    Host::DestroyNow(flocks);
    EXPECT_EQ(engine.Trace(playing), "done");
}

// The script plays both commands twice, so the second "global" finds a tide that the first has
// already moved. The end of the game must bring back 1, the value from before the first command,
// and not one that was met on the way.
TEST(EffectCommands, ChangeTheWorldForAsLongAsTheGameLasts) {
    FlowRig engine({"monochrome, global, monochrome, global"}, Words, "", {.types = {RegisterEffectTypes}});
    const auto filter = Host::SceneObject::Create("Filter")->Add<MonochromeController>();
    const auto tide = [] { return Host::ShaderGlobals().GetFloat("_Tide"); };
    Host::ShaderGlobals().SetFloat("_Tide", 1);
    for (const bool isStillTweening : {false, true}) {
        engine.Trace(1);
        // Sixty frames of 0.1 seconds make 6 seconds and let the tweens finish; two frames make
        // 0.2 seconds, so the game ends while they are running.
        engine.world.Run(isStillTweening ? 2 : 60, 0.1);
        EXPECT_NE(tide(), 1);
        EXPECT_TRUE(filter->Find(MonochromeMode::Reproduction));

        VelinManager::Events()->EndGameLifetime();
        // Another 6 seconds pass after the end, because a tween that was left alive would move the
        // tide away from 1 again.
        engine.world.Run(60, 0.1);
        EXPECT_EQ(tide(), 1);
        EXPECT_FALSE(filter->Find(MonochromeMode::Reproduction));
    }
}

TEST(EffectCommands, TheNextGameBeginsWithoutAFilter) {
    FlowRig engine({"sepia"},
                   {{"sepia", R"("CommandChangeShaderGlobalParam", "TargetEntities": [], "PresetParam": "Sepia",
                                 "StartFloat": 0.5, "TargetFloat": 1)"}},
                   "", {.types = {RegisterEffectTypes}});
    // The scene sets 0.5, the value that the command also starts from, and is gone before the game
    // ends. Nothing is left to which 0.5 belongs, so the global must drop to 0 instead of
    // returning to what the command found.
    const auto scene = Host::SceneObject::Create("Scene")->Add<Solvane::ShaderGlobal::MonochromeGlobalParameter>();
    scene->SetValue(0.5f);
    engine.Trace(1);
    Host::DestroyNow(scene);
    VelinManager::Events()->EndGameLifetime();
    EXPECT_EQ(Host::ShaderGlobals().GetFloat("_GlobalMonochrome"), 0);
}

/// Fades of 2 seconds, "slow", and others of the same values that take a quarter of a second, "quick".
CommandWords OverlappingFades() {
    CommandWords words{{"pause", R"("CommandWaitTime", "Duration": {"Preset": "Custom", "Custom": 0.5})"}};
    for (const auto& [pace, seconds] : {std::pair("slow", 2.0), {"quick", 0.25}}) {
        // This text goes through fmt: a doubled brace becomes a single one and the lone {} takes
        // the seconds, so "quick" ends in "EaseParameter": {"Duration": 0.25}. The '@' stays for
        // the argument in the script.
        words[fmt::format("{}_tide", pace)] = fmt::format(
            R"("CommandChangeShaderGlobalParam", "TargetEntities": [], "TargetFloat": @,
               "ParamDesc": {{"Type": "Float", "PropertyName": "_Tide"}}, "EaseParameter": {{"Duration": {}}})",
            seconds);
        words[fmt::format("{}_radius", pace)] = fmt::format(
            R"("CommandReproductionHologramParam", "IsDistanceFadeMode": true, "EndRadius": @, "Duration": {})",
            seconds);
    }
    words["fish_on"] = R"("CommandOverrideBoidFishColor", "IsOverride": true, "Duration": 2, "EndIntensity": 1)";
    // IsOverride is left out, and the test expects the override to be off once this fade is over.
    words["fish_off"] = R"("CommandOverrideBoidFishColor", "Duration": 0.25, "StartIntensity": 1)";
    return words;
}

// In normal play the slow fades run from 0 to 2 seconds, and the quick ones start after the pause
// at 0.5 and end at 0.75. A slow fade that was not stopped would go on writing for 1.25 seconds
// and leave 9 in place of 3.
TEST(EffectCommands, TheLaterOfTwoFadesCountsInEveryPlayMode) {
    FlowRig engine({"slow_tide 9, slow_radius 9, fish_on, pause, quick_tide 3, quick_radius 3, fish_off"},
                   OverlappingFades(), "", {.types = {RegisterEffectTypes}});
    const auto flocks = Host::SceneObject::Create("Flocks")->Add<Solvane::Boids::BoidsManager>();
    const auto hologram = Host::SceneObject::Create("Hologram")->Add<ReproductionHologramParam>();
    for (const auto mode : {PlayerForwardType::Normal, PlayerForwardType::FastForward}) {
        SCOPED_TRACE(Host::EnumText(mode));
        VelinManager::Sequence()->SetPlayerForwardMode(mode);
        engine.Trace(1);
        // Three seconds reach past the end of the slow fades, so that a late write would be seen.
        engine.world.Run(30, 0.1);
        EXPECT_EQ(Host::ShaderGlobals().GetFloat("_Tide"), 3);
        EXPECT_EQ(hologram->DistanceFadeRadius, 3);
        EXPECT_EQ(flocks->OverrideIntensity(), 0);
        EXPECT_FALSE(flocks->IsOverrideColor());
    }
}

// The curves are pairs of time and value. "slowly" would last until 3 seconds, while "soon" starts
// at 0.5 and is over at 1.5, so the first change has to give way or it would have the last word.
TEST(EffectCommands, TheLaterMoodOfADreamCounts) {
    const auto mood = [](std::string_view curve) {
        return fmt::format(R"("CommandChangeCausticsParams", "Mode": "@", "AdvSkyColorChange": true, "Curve": [{}])",
                           curve);
    };
    FlowRig engine({"slowly Warning, pause, soon Caution"},
                   {{"slowly", mood("[0, 0], [1, 0.3], [2, 0.6], [3, 1]")},
                    {"soon", mood("[0, 0], [1, 1]")},
                    {"pause", R"("CommandWaitTime", "Duration": {"Preset": "Custom", "Custom": 0.5})"}},
                   "",
                   {.objects = R"(, {"$id": "dream", "$components": [
                        {"$type": "MeshVisual", "m_materials": ["Sky"]},
                        {"$type": "AdvTownDreamController", "m_references": {"SkyRenderer": "#dream"},
                         "m_params": {"Caution": {"SkyColorAlpha": 0.25}, "Warning": {"SkyColorAlpha": 1}}}]})",
                    .catalogue = R"(, {"address": "Sky", "file": "sky.json", "type": "Material"},
                        {"address": "Graphics/Caustics/Caustics_01", "file": "1.json", "type": "CausticsSerializedData"},
                        {"address": "Graphics/Caustics/Caustics_02", "file": "2.json", "type": "CausticsSerializedData"})",
                    .files = {{"sky.json", R"({"m_look": "Sky"})"},
                              {"1.json", R"({"Data": {"Color": "#0000FF"}})"},
                              {"2.json", R"({"Data": {"Color": "#FF0000"}})"}},
                    .types = {RegisterEffectTypes}});
    const auto sky = Host::SceneObject::FindFirst<AdvTownDreamController>()->Self()->Get<Host::Visual>();
    engine.Trace(1);
    engine.world.Run(50, 0.1);
    // Both results must be those of Caution: its alpha of 0.25 and not the 1 of Warning, and the
    // blue of Caustics_01 and not the red of Caustics_02.
    EXPECT_EQ(sky->OwnMaterial()->GetColor("_SubMapColor").a, 0.25f);
    EXPECT_EQ(Caustics::Current().Color, Host::Color(0, 0, 1));
}

TEST(EffectCommands, ACancelledChangeOfTheCausticsStopsWhereItIs) {
    FlowRig engine({"caustics Normal"}, Words, "",
                   {.catalogue = R"(, {"address": "Graphics/Caustics/Caustics_00", "file": "calm.json",
                                       "type": "CausticsSerializedData"})",
                    .files = {{"calm.json", R"({"Data": {"Color": "#123456"}})"}},
                    .types = {RegisterEffectTypes}});
    const Host::Color before = Caustics::Current().Color;
    const auto processor = engine.Load(1);
    Host::CancellationSource source;
    processor->PlayAsync(source.Token()).Forget();
    // After 0.3 seconds the change is under way, as the comparison with `before` confirms. The 3
    // seconds after Cancel show that the colour then neither goes on nor returns.
    engine.world.Run(3, 0.1);
    source.Cancel();
    const Host::Color between = Caustics::Current().Color;
    engine.world.Run(30, 0.1);
    EXPECT_NE(between, before);
    EXPECT_EQ(Caustics::Current().Color, between);
}

}  // namespace
}  // namespace Fennic::Velin
