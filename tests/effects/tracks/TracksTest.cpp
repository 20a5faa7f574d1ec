/*
 * Plays timelines with one track each at chosen times, and compares what is drawn, or what the
 * material assets hold, with values worked out from the clip weights. A rig builds two things and
 * a player from JSON, and small helpers write the clips. Most checks jump to a time, run one tiny
 * frame and read a number. Others stop a player and see that the materials are as they were
 * before, also when two players share a target.
 */
#include "effects/EffectRig.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/objects/Clone.h"
#include "host/objects/Transform.h"
#include "host/picture/Picture.h"
#include "host/picture/materials/Texture.h"

#include <gtest/gtest.h>

#include <set>

namespace Fennic {
namespace {

/// A timeline of eight seconds with one track, on a pair of things: one red and blue, the other blue.
struct TrackRig : EffectRig {
    // `track` is the inside of a JSON object, without its braces. `components` follows the player
    // in the same list, so it has to start with a comma if it is not empty. The first thing has
    // Red in slot 0 and Blue in slot 1; the second has Blue in slot 0.
    TrackRig(std::string_view track, std::string_view binding, std::string_view components = "")
        : EffectRig(fmt::format(R"({{"$name": "Pair", "$id": "Pair", "$children": [{}, {}], "$components": [
                                      {{"$type": "TimelinePlayer", "m_timeline": "Own", "m_wrap": "Hold",
                                        "m_bindings": [{{"track": "It", "to": "{}"}}]}}{}]}})",
                                Thing("First", R"("Red", "Blue")"), Thing("Second", R"("Blue")"), binding, components),
                    "Timeline", fmt::format(R"({{"length": 8, "tracks": [{{"name": "It", {}}}]}})", track)) {
        player->Play();
    }

    // The frame lasts only a billionth of a second, so the tracks are evaluated while the time
    // stays practically at `seconds`.
    void ShowAt(double seconds) {
        player->SetTime(seconds);
        world.Run(1, 1e-9);
    }

    /// Plays the same timeline on `binding` with a second player, from this time on.
    Host::Ref<Host::TimelinePlayer> PlayAgain(double seconds, const Host::Ref<Host::Object>& binding) const {
        // The copy brings the timeline and its settings along; only the target of the track "It"
        // is bound anew before it plays.
        const auto other = Host::Clone(player);
        other->Bind("It", binding);
        other->Play();
        other->SetTime(seconds);
        return other;
    }

    /// What the shader gets for a number of the first thing.
    static float Drawn(const char* property, int slot = 0) {
        // This is the value after the tracks' changes, which can differ from that of the material
        // asset. The property has to be a float, or std::get throws.
        return std::get<float>(*Host::Picture::Resolve(*Find("First"), slot, property));
    }

    const Host::Ref<Host::TimelinePlayer> player = Find<Host::TimelinePlayer>("Pair");
};

// Both arguments are JSON members without braces: `timing` lands in the clip itself, `behaviour`
// in the template of its content.
std::string Clip(std::string_view timing, std::string_view behaviour) {
    return fmt::format(R"({{{}, "content": {{"m_template": {{{}}}}}}})", timing, behaviour);
}

// A number travels in the first place of the vector.
std::string NumberClip(std::string_view timing, std::string_view property, float value) {
    return Clip(timing, fmt::format(R"("propertyName": "{}", "vector": [{}, 0, 0, 0])", property, value));
}

// The weight grows evenly over four seconds: 0.25 at second 1, 0.5 at second 2 and 0.75 at second
// 3.
constexpr std::string_view EasingIn = R"("start": 0, "duration": 8, "easeIn": 4)";
constexpr std::string_view Early = R"("start": 0, "duration": 4)";
// Begins just after Early and overlaps it until second 4, which makes a crossfade: at second 1
// Early weighs about 0.75 and Late about 0.25.
constexpr std::string_view Late = R"("start": 0.001, "duration": 8)";

TEST(RendererTrack, MixesItsClipsOverTheMaterialsWithoutChangingThem) {
    // At second 1 a quarter of the way to 10 is done: slot 0 goes from 2 to 4, and slot 1 from 4
    // to 5.5. The layer then takes a quarter of the way from there to 0, which leaves 3 and 4.125.
    // Where Early and Late set the same property, their weights add up to 1 and the material has
    // no share: 0.75 * 8 + 0.25 * 0 = 6. With two properties each mixes with the material alone.
    // An index without a slot gives the same as no index.
    const std::string outline = NumberClip(EasingIn, "_Outline", 10);
    const struct {
        const char* name;
        std::string track;
        float outline, secondOutline, alpha;  // after one second; the materials have 2, 4 and 1
    } cases[] = {
        {"easing in", fmt::format(R"("clips": [{}])", outline), 4, 5.5f, 1},
        {"one slot", fmt::format(R"("m_template": {{"materialIndex": 1}}, "clips": [{}])", outline), 2, 5.5f, 1},
        {"no such slot", fmt::format(R"("m_template": {{"materialIndex": 2}}, "clips": [{}])", outline), 4, 5.5f, 1},
        {"one property twice",
         fmt::format(R"("clips": [{}, {}])", NumberClip(Early, "_Outline", 8), NumberClip(Late, "_Outline", 0)), 6, 6,
         1},
        {"two properties",
         fmt::format(R"("clips": [{}, {}])", NumberClip(Early, "_Outline", 10), NumberClip(Late, "_Alpha", 0)), 8, 8.5f,
         0.75f},
        {"a layer",
         fmt::format(R"("clips": [{}], "layers": [{{"$type": "RendererTrack", "clips": [{}]}}])", outline,
                     NumberClip(EasingIn, "_Outline", 0)),
         3, 4.125f, 1},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        TrackRig rig(R"("$type": "RendererTrack", )" + each.track, "#First");
        // Showing a later time first proves that each mix starts from the material's value and not
        // from what was drawn last.
        rig.ShowAt(3);
        rig.ShowAt(1);
        EXPECT_NEAR(rig.Drawn("_Outline"), each.outline, 0.01);
        EXPECT_NEAR(rig.Drawn("_Outline", 1), each.secondOutline, 0.01);
        EXPECT_NEAR(rig.Drawn("_Alpha"), each.alpha, 0.01);
        EXPECT_EQ(rig.Asset("Red")->GetFloat("_Outline"), 2);
        rig.player->Stop();
        EXPECT_EQ(rig.Drawn("_Outline", 1), 4);
    }
}

TEST(MaterialTrack, BlendsAWholeMaterialAndGivesBackWhatItFound) {
    TrackRig rig(fmt::format(R"("$type": "MaterialTrack", "clips": [{}])",
                             Clip(EasingIn, R"("materialMode": true, "material": "Blue")")),
                 "Red");
    // The blend target gets its values from a material with another shader, yet Red has to keep
    // its own shader all the time.
    const auto unlit = std::make_shared<Host::Material>(Host::Shader::Find("Unlit"));
    unlit->SetMainColor({0, 0, 1});
    unlit->SetFloat("_Outline", 4);
    rig.Asset("Blue")->CopyValuesFrom(*unlit);
    const auto shader = rig.Asset("Red")->GetShader();
    // From 2 towards 4 with weights of 0.75, 0.25 and 1. The step back from 3.5 to 2.5 works only
    // if the blend starts from the value found at first.
    for (const auto& [seconds, outline] : {std::pair(3.0, 3.5f), {1.0, 2.5f}, {6.0, 4.0f}}) {
        rig.ShowAt(seconds);
        EXPECT_NEAR(rig.Asset("Red")->GetFloat("_Outline"), outline, 0.01);
        EXPECT_EQ(rig.Asset("Blue")->GetFloat("_Outline"), 4);
        EXPECT_EQ(rig.Asset("Red")->GetShader(), shader);
    }
    rig.player->Stop();
    EXPECT_EQ(rig.Asset("Red")->MainColor(), Host::Color(1, 0, 0));
}

TEST(MaterialTrack, TwoTimelinesMixAndTheLastGivesBackWhatTheFirstFound) {
    for (const bool isFirstStoppedFirst : {true, false}) {
        TrackRig rig(fmt::format(R"("$type": "MaterialTrack", "clips": [{}])", NumberClip(EasingIn, "_Outline", 10)),
                     "Red");
        rig.ShowAt(2);
        // Each player is halfway to 10: the first turns 2 into 6, and the second turns 6 into 8.
        const Host::Ref<Host::TimelinePlayer> players[] = {rig.player, rig.PlayAgain(2, rig.Asset("Red"))};
        // Several frames at the same time would drive the value on towards 10 if each frame mixed
        // on top of the result of the last.
        rig.world.Run(3, 1e-9);
        EXPECT_NEAR(rig.Asset("Red")->GetFloat("_Outline"), 8, 0.01) << "half of the way, and half of the rest";
        players[isFirstStoppedFirst ? 0 : 1]->Stop();
        rig.world.Run(1, 1e-9);
        EXPECT_NEAR(rig.Asset("Red")->GetFloat("_Outline"), 6, 0.01);
        // No frame follows, so the last player has to restore the 2 itself as it stops, whichever
        // of the two began first.
        players[isFirstStoppedFirst ? 1 : 0]->Stop();
        EXPECT_EQ(rig.Asset("Red")->GetFloat("_Outline"), 2);
    }
}

TEST(MaterialTrack, ALongBlendOfTexturesNeedsOneTargetAndLetsItGo) {
    TrackRig rig(fmt::format(R"("$type": "MaterialTrack", "clips": [{}])",
                             Clip(EasingIn, R"("propertyName": "_MainTex", "propertyType": "Texture",
                                               "vector": [0, 0, 0, 1])")),
                 "Red");
    std::set<const Host::Texture*> seen;
    for (int frame = 1; frame <= 1000; ++frame) {
        // The last of the thousand steps is at second 2, where the weight is 0.5.
        rig.ShowAt(frame * 0.002);
        // Only the identity of the texture matters here: one address over all frames means one
        // target.
        seen.insert(rig.Asset("Red")->MainTexture().Get());
    }
    const auto blend = rig.Asset("Red")->MainTexture();
    EXPECT_EQ(seen.size(), 1u);
    EXPECT_NEAR(blend->Pixel(0, 0).x, 0.5f, 0.01) << "halfway from the shader's white to black";
    rig.player->Stop();
    // The reference turns empty because its texture has been destroyed, and Red is left without a
    // texture, as it was before.
    EXPECT_FALSE(blend);
    EXPECT_FALSE(rig.Asset("Red")->MainTexture());
}

TEST(FadeObjectTrack, FadesCopiesAndRestsAsItsLastClipHasLeftThem) {
    TrackRig rig(fmt::format(R"("$type": "FadeObjectTrack", "clips": [{}, {}])",
                             Clip(R"("start": 1, "duration": 2)", R"("mFadeType": "fadein")"),
                             Clip(R"("start": 5, "duration": 2)", R"("mFadeType": "fadeout")")),
                 "#Pair");
    // Before the first clip the things already have its starting value, 0. At 1.5 a quarter of the
    // fade in is done, between the clips 1 stays, at 5.5 a quarter of the fade out is done, and
    // after it 0 stays.
    for (const auto& [seconds, alpha] : {std::pair(0.5, 0.0f), {1.5, 0.25f}, {4.0, 1.0f}, {5.5, 0.75f}, {7.5, 0.0f}}) {
        rig.ShowAt(seconds);
        EXPECT_NEAR(rig.Drawn("_Alpha"), alpha, 0.01) << "at " << seconds;
    }
    // Both slots had Blue, so they share one copy, while the asset itself keeps its alpha.
    EXPECT_EQ(rig.Find("First")->SharedMaterial(1), rig.Find("Second")->SharedMaterial());
    EXPECT_EQ(rig.Asset("Blue")->GetFloat("_Alpha"), 1);
}

TEST(MaterialControlTrack, DissolvesOneCopyAndGivesEachVisualItsOwnMaterialBack) {
    TrackRig rig(R"("$type": "MaterialControlTrack", "clips": [{"start": 0, "duration": 4,
                      "content": {"m_mode": "FadeOut", "m_initPosition": 2, "m_endPosition": 6}}])",
                 "#Pair");
    rig.ShowAt(1);
    // A quarter of the clip has passed: the alpha falls from 1 to 0.75, and the position is 2 +
    // 0.25 * (6 - 2) = 3.
    EXPECT_NEAR(rig.Drawn("_DissolveAlpha"), 0.75f, 0.01);
    EXPECT_NEAR(rig.Drawn("_VerticalPosition"), 3, 0.01);
    EXPECT_EQ(rig.Find("First")->SharedMaterial(), rig.Find("Second")->SharedMaterial());
    // The clip ended at 4, so the materials have to return without a stop of the player.
    rig.ShowAt(5);
    EXPECT_EQ(rig.Find("First")->SharedMaterial(), rig.Asset("Red"));
    EXPECT_EQ(rig.Find("Second")->SharedMaterial(), rig.Asset("Blue"));
}

TEST(MaterialControlTrack, TheLaterOfTwoTimelinesIsSeenAndTheOriginalComesBackWhateverStopsFirst) {
    for (const bool isFirstStoppedFirst : {true, false}) {
        TrackRig rig(R"("$type": "MaterialControlTrack", "clips": [{"start": 0, "duration": 8, "content": {}}])",
                     "#Pair");
        rig.ShowAt(6);
        const auto other = rig.PlayAgain(2, rig.player->Self());
        rig.world.Run(2, 1e-9);
        // The first timeline is at 6 of 8 seconds and would show 0.75; the second is at 2 of 8 and
        // wins with 0.25.
        EXPECT_NEAR(rig.Drawn("_DissolveAlpha"), 0.25f, 0.01);
        (isFirstStoppedFirst ? rig.player : other)->Stop();
        rig.world.Run(2, 1e-9);
        EXPECT_NEAR(rig.Drawn("_DissolveAlpha"), isFirstStoppedFirst ? 0.25f : 0.75f, 0.01);
        (isFirstStoppedFirst ? other : rig.player)->Stop();
        // The second timeline began while the dissolving copy was on the things, so this also
        // shows that no copy is taken for an original.
        EXPECT_EQ(rig.Find("First")->SharedMaterial(), rig.Asset("Red"));
        EXPECT_EQ(rig.Find("Second")->SharedMaterial(), rig.Asset("Blue"));
    }
}

TEST(CreditTextControllTrack, LiftsAndTurnsTheLinesOnlyDuringItsClip) {
    for (const float speed : {2.0f, 0.0f}) {
        TrackRig rig(R"("$type": "CreditTextControllTrack", "clips": [{"start": 2, "duration": 4, "content": {}}])",
                     "#Pair",
                     fmt::format(R"(, {{"$type": "CreditTextControllPlayable", "_creditListBase": "#Pair", "Speed": {},
                                       "_creditLists": ["#First", "#Second"], "_startHeight": -6,
                                       "RotationInterval": 360}})",
                                 speed));
        // The clip runs from 2 to 6, so the lines have rolled for 0, 1 and finally all 4 seconds;
        // at 7 they stay where the clip left them. With a speed of 2 the height is 0, 2 and 8, and
        // the second line's angle is always 1 more. A speed of 0 leaves the height at 0 and that
        // angle at 1.
        for (const auto& [seconds, rolled] : {std::pair(1.0, 0.0f), {3.0, 1.0f}, {7.0, 4.0f}}) {
            rig.ShowAt(seconds);
            EXPECT_NEAR(rig.player->Place()->Position().y, speed * rolled, 0.01);
            EXPECT_NEAR(rig.Find("Second")->Place()->EulerAngles().y, speed * rolled + 1, 0.01);
        }
    }
}

}  // namespace
}  // namespace Fennic
