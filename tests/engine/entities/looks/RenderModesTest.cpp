/*
 * Tests the render modes of an entity: which material it wears, and how outlines, transitions,
 * hologram glitches and particle fades run and end. Each test builds a figure from assets written
 * as JSON, switches modes or plays an effect, runs frames and reads the values back from the
 * material, the entity and the particle effect. Run advances the time by 1/8 s per frame, so a
 * transition of 2 s takes 16 frames. A material fetched before a switch shows whether anything
 * still writes to it afterwards.
 */
#include "engine/entities/LookRig.h"
#include "engine/entities/looks/AddonRendererHoloComponent.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "host/base/Random.h"
#include "host/picture/particles/PointEffect.h"

namespace Fennic::Velin {
namespace {

using enum ObjectRenderMode;
using Glitch = AddonRendererHoloComponent::Mode;

/// A red figure that is fully shown and offers `modes`. Its holograms are blue.
struct Figure : LookRig {
    // Both fields are pasted into the JSON as they are. The quotes of a name therefore belong to
    // the value, and "null" without them means no bone.
    struct Options {
        std::string fadeOut = R"("m_FadeOutEffectAsset": "Motes")";
        std::string rootBone = R"("#a")";
    };

    explicit Figure(const std::vector<ObjectRenderMode>& modes) : Figure(modes, Options()) {}
    Figure(const std::vector<ObjectRenderMode>& modes, const Options& options) : LookRig(Assets(modes, options)) {
        // Glitches come by chance, so a fixed seed keeps the counted frames the same in each run.
        Host::Random::Seed(7);
        look->Entity()->ForceSetVisible(true);
        Run();
    }

    // The answer changes with the mode. A test that follows one material across a switch has to
    // keep the reference it got before.
    Host::Ref<Host::Material> Worn() const { return look->TargetRenderers()[0]->SharedMaterial(); }
    Host::Ref<Host::PointEffect> Effect() const {
        // Includes inactive objects, because an effect that has ended is switched off but can
        // still be there for the next fade. Without an effect the reference is empty.
        return look->Self()->GetBelow<Host::PointEffect>(Host::Inactive::Include);
    }
    AddonRendererHoloComponent& Hologram() const {
        return *look->GetRendererComponent<AddonRendererHoloComponent>(Holo);
    }

    /// In how many of the next frames, each of 1/64 s, the hologram's material glitches.
    int GlitchingFrames(int frames) {
        int count = 0;
        for (int frame = 0; frame < frames; ++frame) {
            world.Run(1, 1.0 / 64);
            count += blue->GetFloat("_GlitchIntensity") > 0;
        }
        return count;
    }

    // Must stay above the next member, which looks up its material through this addon.
    const Host::Ref<BaseEntityAddonRenderer> look = Make<BaseEntityAddonRenderer>("Figure");
    const Host::Ref<Host::Material> blue = look->MaterialsDictionary().Find(Get<Host::Material>("Blue"));

private:
    // Static, because it runs to supply the argument of the base constructor, when no part of the
    // figure exists yet.
    static std::vector<Asset> Assets(const std::vector<ObjectRenderMode>& modes, const Options& options) {
        std::string listed;
        for (const ObjectRenderMode mode : modes) {
            // Relies on the order of the enumerators: from MonochromeHolo on, a mode names a data
            // asset after itself. Offering another mode from that range needs an asset of that
            // name in the list below.
            const bool hasData = mode == Holo || mode >= MonochromeHolo;
            listed += fmt::format(R"({}{{"ComponentType": "{}", "Data": {}}})", listed.empty() ? "" : ", ",
                                  Host::EnumText(mode), hasData ? '"' + Host::EnumText(mode) + '"' : "null");
        }
        // Ends with a comma, so at least one more field has to follow wherever it is used.
        const std::string points = R"({"m_PointCacheAsset": "Points", "m_PointCacheGenShader": "Kernel", )";
        return {{"Holo", "DataMaterialRendererHolo", R"({"Materials": [null, "Blue"], "m_glitchChance": 0.3})"},
                {"MonochromeHolo", "DataMaterialRendererMonochromeHolo", R"({"Materials": ["Blue"]})"},
                {"ParticleFadeIn", "DataMaterialRendererParticleFadeIn",
                 points + R"("m_FadeInEffectAsset": "Motes", "m_AddColor": [0, 1, 0]})"},
                {"ParticleFadeOut", "DataMaterialRendererParticleFadeOut",
                 points + R"("m_ProcessCurve": [[0, 0], [2, 1]], "m_DisolveRange": 0.5, )" + options.fadeOut + "}"},
                {"Points", "PointCacheAsset", R"({"Points": [{"BonePath": "a", "UV": [0, 0.5]}]})"},
                {"Kernel", "Kernel", R"({"m_function": "PointCache"})"},
                {"Motes", "SceneObject", R"({"$components": [{"$type": "PointEffect"}]})"},
                {"Figure", "SceneObject",
                 R"({"$components": [{"$type": "EntityProp", "m_spawnOnStart": true},
                     {"$type": "CharaAnimController", "RootBoneTransform": )" +
                     options.rootBone + R"(}, {"$type": "EntityAddonRendererChara", "_targetRederers": ["#a"],
                     "m_addtionalComponents": [)" +
                     listed + R"(]}], "$children": [)" + Box("a", R"("Red")") + "]}"}};
    }
};

// ---- Switching ----

TEST(RenderModes, DecideWhatTheEntityWearsAndWhetherItFades) {
    struct Case {
        std::vector<ObjectRenderMode> offered;
        std::vector<ObjectRenderMode> switches;
        ObjectRenderMode ends;
        std::string wears;
        bool fades;
    };
    // The first mode offered is the one the figure starts in. A mode that is not offered is
    // ignored, and with nothing on offer the figure has Dither, as the first row shows.
    const Case cases[] = {
        {{}, {Holo}, Dither, "Red", true},
        {{Dither, Holo}, {Holo, Holo}, Holo, "Blue", true},
        {{Dither, Holo}, {Holo, Dither}, Dither, "Red", true},
        {{Dither, HoloCrack}, {HoloCrack}, HoloCrack, "Red", true},  // it has no data
        {{Holo, Dither}, {}, Holo, "Blue", true},
        {{Holo, Dither}, {Dither}, Dither, "Red", true},
        {{Dither, MonochromeHolo}, {MonochromeHolo}, MonochromeHolo, "Blue", true},
        {{Dither, MonochromeHolo}, {MonochromeHolo, Dither}, Dither, "Red", true},
        {{DitherOutline, Holo, Transition}, {Holo, Transition}, Transition, "Red", true},
        {{ParticleFadeIn, ParticleFadeOut}, {ParticleFadeOut}, ParticleFadeOut, "Red", true},
    };
    for (int row = 0; const Case& each : cases) {
        SCOPED_TRACE(row++);
        Figure figure(each.offered);
        for (const ObjectRenderMode mode : each.switches) {
            figure.look->ChangeComponent(mode);
        }
        figure.look->Entity()->Despawn();
        // Two frames are 0.25 s. An alpha of 0.5 at this point means that the fade of a despawn
        // takes half a second in every mode listed.
        figure.Run(2);
        EXPECT_EQ(figure.look->CurrentComponentType(), each.ends);
        EXPECT_EQ(figure.Worn()->ObjectName(), each.wears);
        EXPECT_EQ(figure.Worn()->GetFloat("_Alpha"), each.fades ? 0.5f : 1);
        EXPECT_TRUE(figure.log.empty());
    }
}

TEST(RenderModes, TakeAnOutlineBackAtAResetAndAtTheNextEntry) {
    Figure figure({DitherOutline, Dither});
    const auto outline = [&] {
        return std::pair(figure.Worn()->GetFloat("_Outline"), figure.Worn()->GetColor("_OutlineColor").g);
    };
    figure.look->CurrentComponent()->SetOutline({0, 1, 0}, 2);
    EXPECT_EQ(outline(), std::pair(2.0f, 1.0f));
    // DitherOutline is the current mode, so the reset brings back the 0.5 and the black of the
    // material.
    figure.look->Entity()->ResetToInitial();
    EXPECT_EQ(outline(), std::pair(0.5f, 0.0f));

    figure.look->CurrentComponent()->SetOutline({0, 1, 0}, 2);
    figure.look->ChangeComponent(Dither);
    // The current mode is now Dither, whose reset does not touch the outline. The values stay
    // until DitherOutline is entered again.
    figure.look->Entity()->ResetToInitial();
    EXPECT_EQ(outline(), std::pair(2.0f, 1.0f));
    figure.look->ChangeComponent(DitherOutline);
    EXPECT_EQ(outline(), std::pair(0.5f, 0.0f));
}

TEST(RenderModes, EaseATransitionPastTheEndOfItsModeButNotOfItsAddon) {
    Figure figure({Transition, Dither});
    const auto material = figure.Worn();
    figure.look->PlayTransitionEffect({.Duration = 2, .StartValue = 0, .EndValue = 1});
    figure.Run(4);
    // Four frames are 0.5 s, a quarter of the 2 s. The easing is a cosine: (1 - cos(45°)) / 2 =
    // 0.146.
    EXPECT_NEAR(material->GetFloat("_Transition"), 0.146f, 0.001f);
    figure.look->ChangeComponent(Dither);
    figure.Run(4);
    Host::DestroyNow(figure.look);
    figure.Run(4);
    // The transition went on for four frames under Dither and reached the middle, where the easing
    // gives 0.5. The last four frames change nothing, because the addon that drove it is gone.
    EXPECT_NEAR(material->GetFloat("_Transition"), 0.5f, 0.001f);
}

TEST(RenderModes, TakeTheLightOfATransitionBackAtAReset) {
    Figure figure({Transition});
    // With a duration of 2 s, 4 frames stop at 0.5 s and 20 frames go on to 2.5 s.
    for (const int frames : {4, 20}) {  // while it is eased, and at its end
        figure.look->PlayTransitionEffect({.Duration = 2, .StartValue = 0, .EndValue = 1});
        figure.Run(frames);
        EXPECT_GT(figure.Worn()->GetFloat("_Transition"), 0);
        figure.look->Entity()->ResetToInitial();
        // These frames would show an easing that survived the reset and wrote to the material
        // again.
        figure.Run(4);
        EXPECT_EQ(figure.Worn()->GetFloat("_Transition"), 0);
    }
}

// ---- The hologram ----

TEST(Hologram, GlitchesNowAndThenButWithoutPauseWhileItFades) {
    Figure figure({Dither, Holo});
    figure.look->ChangeComponent(Holo);
    const auto glitchesNowAndThen = [&] {
        const int frames = figure.GlitchingFrames(400);
        // The bounds are wide because the glitches are random; they only tell occasional glitches
        // from none and from constant ones.
        return frames > 20 && frames < 150;
    };
    EXPECT_TRUE(glitchesNowAndThen());
    figure.look->Entity()->SetIsShowRequested(false);
    // At 1/64 s each, 31 frames last 0.484 s and so stay just inside the fade of half a second.
    EXPECT_EQ(figure.GlitchingFrames(31), 31);
    EXPECT_TRUE(glitchesNowAndThen());
}

TEST(Hologram, NeverGlitchesAfterItsEnd) {
    const std::pair<std::string, void (*)(Figure&)> endings[] = {
        {"none", [](Figure& figure) { figure.Hologram().SetupGlitchMode(Glitch::None); }},
        {"switch", [](Figure& figure) { figure.look->ChangeComponent(Dither); }},
        {"reset", [](Figure& figure) { figure.look->Entity()->ResetToInitial(); }},
        {"destruction", [](Figure& figure) {
             Host::DestroyNow(figure.look->Self());
             // The material outlives the figure and may keep the last intensity. It is cleared by
             // hand, so a value above 0 later on could only come from a write after the
             // destruction.
             figure.blue->SetFloat("_GlitchIntensity", 0);
         }}};
    for (const auto& [name, end] : endings) {
        SCOPED_TRACE(name);
        Figure figure({Dither, Holo});
        figure.Hologram().SetupGlitchMode(Glitch::Constant);  // only stored for now
        EXPECT_EQ(figure.GlitchingFrames(20), 0);
        figure.look->ChangeComponent(Holo);
        const auto timed = figure.Hologram().PlayTimedGlitch();
        // Set while the timed glitch is running. All 40 frames must glitch, so the end of the
        // timed one may not switch off the constant mode.
        figure.Hologram().SetupGlitchMode(Glitch::Constant);
        EXPECT_EQ(figure.GlitchingFrames(40), 40);
        EXPECT_TRUE(timed.IsDone());
        end(figure);
        EXPECT_EQ(figure.GlitchingFrames(200), 0);
        EXPECT_TRUE(figure.log.empty());
    }
}

// ---- The particle fades ----

constexpr std::string_view Dissolving = "_PARTICLE_FADE_ENABLED";
// In raises the visibility and Out lowers it. A particle mode reacts to its own direction only,
// which the tests use to show that the other one does nothing.
constexpr ParamRendererComponentTransitionEffect In{.Duration = 2, .StartValue = 0, .EndValue = 1};
constexpr ParamRendererComponentTransitionEffect Out{.Duration = 2, .StartValue = 1, .EndValue = 0};

TEST(ParticleFade, GathersTheParticlesAndThenRaisesTheAlpha) {
    Figure figure({ParticleFadeIn});
    const BaseEntity& entity = *figure.look->Entity();
    figure.look->PlayTransitionEffect(Out);
    // A duration of 0 is a warm-up: it prepares the effect without touching the alpha and leaves
    // no particles alive. The Out before it is the wrong direction for this mode.
    figure.look->PlayTransitionEffect({.Duration = 0, .StartValue = 0});
    figure.Run(2);
    EXPECT_EQ(entity.LocalAlpha(), 1);
    EXPECT_EQ(figure.Effect()->AliveCount(), 0);

    figure.look->PlayTransitionEffect(In);
    figure.Run(6);
    // After 0.75 s only the particles are visible. The alpha starts to rise at 0.825 s.
    EXPECT_EQ(entity.LocalAlpha(), 0);
    EXPECT_GT(figure.Effect()->AliveCount(), 0);
    EXPECT_FLOAT_EQ(figure.Effect()->GetFloat("LifeTIme"), 1.1f);
    EXPECT_EQ(figure.Worn()->GetFloat("_DisolveParam"), 0);
    EXPECT_NEAR(figure.Worn()->GetColor("_ParticleFadeAddColor").g, 1, 0.001f);
    figure.Run(6);
    // At 1.5 s the alpha has covered 0.675 s of the 1.175 s between 0.825 s and the end at 2 s,
    // which is about 0.574.
    EXPECT_NEAR(entity.LocalAlpha(), (1.5f - 0.825f) / (2 - 0.825f), 0.001f);
    figure.Run(6);
    EXPECT_EQ(entity.MaxAlpha(), 1);
    EXPECT_EQ(figure.Worn()->GetColor("_ParticleFadeAddColor").g, 0);
    EXPECT_TRUE(figure.Effect()->Self()->IsActiveSelf());  // its last particles still live
    figure.Run(20);
    EXPECT_FALSE(figure.Effect()->Self()->IsActiveSelf());
    EXPECT_TRUE(figure.log.empty());
}

TEST(ParticleFade, DissolvesAlongTheCurveAndLeavesTheAlpha) {
    struct Case {
        std::string fields;
        std::string glowing;  // empty when nothing runs
        bool hasParticles;
    };
    // Without a mode in the fields the edge glows, and with "Burst" the added colour does. A burst
    // works without particles, but "Disolve" without an effect asset does nothing at all.
    const Case cases[] = {{R"("m_FadeOutEffectAsset": "Motes")", "_DisolveEdgeColor", true},
                          {R"("m_FadeOutEffectAsset": "Motes", "m_Mode": "Burst")", "_ParticleFadeAddColor", true},
                          {R"("m_Mode": "Burst")", "_ParticleFadeAddColor", false},
                          {R"("m_Mode": "Disolve")", "", false}};
    for (const auto& [fields, glowing, hasParticles] : cases) {
        SCOPED_TRACE(fields);
        Figure figure({ParticleFadeOut}, {.fadeOut = fields});
        figure.look->PlayTransitionEffect(In);
        figure.look->PlayTransitionEffect({.Duration = 0});
        // The effect is missing in the cases without an asset, so it is checked before its object
        // is used.
        const auto isEffectOn = [&] { return figure.Effect() && figure.Effect()->Self()->IsActiveSelf(); };
        EXPECT_EQ(isEffectOn(), hasParticles);
        figure.Run(2);
        // The warm-up switches the effect on inside the call and off again within two frames.
        EXPECT_FALSE(isEffectOn());
        figure.look->PlayTransitionEffect(Out);
        figure.Run(8);
        // Eight frames are half of the 2 s, and the dissolving is at 0.5 there. It ends at 1.4, as
        // the check after 20 more frames shows.
        EXPECT_EQ(figure.Worn()->GetFloat("_DisolveParam"), glowing.empty() ? 0 : 0.5f);
        for (const std::string color : {"_DisolveEdgeColor", "_ParticleFadeAddColor"}) {
            EXPECT_EQ(figure.Worn()->GetColor(color).r, color == glowing ? 1 : 0);
        }
        EXPECT_EQ(figure.Effect() && figure.Effect()->AliveCount() > 0, hasParticles);
        figure.Run(20);
        EXPECT_EQ(figure.Worn()->GetFloat("_DisolveParam"), glowing.empty() ? 0 : 1.4f);
        EXPECT_FALSE(isEffectOn());
        EXPECT_EQ(figure.look->Entity()->LocalAlpha(), 1);
        EXPECT_TRUE(figure.log.empty());
    }
}

TEST(ParticleFade, TheLaterOfTwoCounts) {
    Figure figure({ParticleFadeOut});
    figure.look->PlayTransitionEffect({.Duration = 4, .StartValue = 1, .EndValue = 0});
    figure.Run(4);
    figure.look->PlayTransitionEffect({.Duration = 0.25f, .StartValue = 1, .EndValue = 0.5f});
    // The later fade lasts only 0.25 s, while the first would still be running after these 20
    // frames, 3 s after its start. If it were still alive, it would overwrite the 0.9 at which the
    // later one ended.
    figure.Run(20);
    EXPECT_EQ(figure.Worn()->GetFloat("_DisolveParam"), 0.9f);
}

TEST(ParticleFade, ReplacesAWarmUpThatWouldTakeItsParticlesAway) {
    Figure figure({ParticleFadeIn});
    // Both calls happen before a frame runs. If the warm-up were still pending, it would switch
    // the effect off within the three frames below, while the fade needs it.
    figure.look->PlayTransitionEffect({.Duration = 0, .StartValue = 0});
    figure.look->PlayTransitionEffect(In);
    figure.Run(3);
    EXPECT_GT(figure.Effect()->AliveCount(), 0);
}

TEST(ParticleFade, LeavesNothingBehindWhenItIsCutShort) {
    for (const ObjectRenderMode mode : {ParticleFadeIn, ParticleFadeOut}) {
        for (const bool isDestroyed : {false, true}) {
            Figure figure({mode, Dither});
            figure.look->PlayTransitionEffect(mode == ParticleFadeIn ? In : Out);
            // One second is half of the fade, so the particle texture exists and the keyword is on
            // when it is cut short.
            figure.Run(8);
            const auto material = figure.Worn();
            const auto effect = figure.Effect();
            const auto points = effect->GetTexture("PositionTex");
            const float dissolved = material->GetFloat("_DisolveParam");
            ASSERT_TRUE(points && material->IsKeywordOn(Dissolving));

            isDestroyed ? Host::DestroyNow(figure.look->Self()) : figure.look->ChangeComponent(Dither);
            // Runs far past the time at which the fade would have ended, so any late write to the
            // material would show.
            figure.Run(30);
            // The references to the effect and the texture turn false once these are destroyed, so
            // this checks that they are released and not merely unused.
            EXPECT_FALSE(effect || points || material->IsKeywordOn(Dissolving));
            // The value stays where the fade was cut off. With the keyword off it needs no
            // clearing.
            EXPECT_EQ(material->GetFloat("_DisolveParam"), dissolved);
            EXPECT_TRUE(isDestroyed || figure.look->Entity()->LocalAlpha() == 1);
            if (!isDestroyed) {
                figure.look->ChangeComponent(mode);
                EXPECT_EQ(material->GetColor("_ParticleFadeAddColor").g, 0) << "the next fade begins without its light";
            }
            EXPECT_TRUE(figure.log.empty());
        }
    }
}

TEST(ParticleFade, GivesTheWholeBodyBackAtAReset) {
    const std::vector<ObjectRenderMode> cases[] = {{ParticleFadeOut}, {ParticleFadeOut, Dither}};
    for (const auto& offered : cases) {
        Figure figure(offered);
        figure.look->PlayTransitionEffect(Out);
        figure.Run(30);
        const auto isDissolved = [&] {
            return figure.Worn()->IsKeywordOn(Dissolving) && figure.Worn()->GetFloat("_DisolveParam") > 0;
        };
        EXPECT_TRUE(isDissolved());
        figure.look->Entity()->ResetToInitial();
        EXPECT_FALSE(isDissolved());
        figure.look->PlayTransitionEffect(Out);
        figure.Run(30);
        // With Dither also on offer, the figure is no longer in the fading mode after the reset,
        // so the second fade leaves it whole. With one mode it dissolves again.
        EXPECT_EQ(isDissolved(), offered.size() == 1) << "only its own mode dissolves it";
    }
}

TEST(ParticleFade, DoesNothingWithoutARootBone) {
    // The bone is a bare JSON null. Neither a fade nor a warm-up may then create an effect, set
    // the keyword or hide the figure by its alpha.
    Figure figure({ParticleFadeIn}, {.rootBone = "null"});
    figure.look->PlayTransitionEffect(In);
    figure.look->PlayTransitionEffect({.Duration = 0});
    figure.Run();
    EXPECT_FALSE(figure.Effect() || figure.Worn()->IsKeywordOn(Dissolving));
    EXPECT_EQ(figure.look->Entity()->LocalAlpha(), 1);
    EXPECT_TRUE(figure.log.empty());
}

}  // namespace
}  // namespace Fennic::Velin
