/*
 * Tests the parts that put fade colours on the screen and the one that assigns draw queues to
 * materials. The receiver tests set colours on the screen controller, run the world, and read the
 * final material. The fader tests check that an image or surface is drawn only while its colour is
 * not fully transparent. The fader and queue tests also check that the shared material assets stay
 * as they were, since changes belong on copies.
 */
#include "engine/rendering/Faders.h"

#include "engine/EngineRig.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/rendering/ScreenFadeReceiever.h"
#include "host/objects/Destruction.h"
#include "host/panel/PanelImage.h"
#include "host/picture/Picture.h"
#include "host/picture/visuals/MeshVisual.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

using Host::SceneObject;

// Mid-grey changes when converted to linear, unlike 0 or 1, so a missing conversion would be
// noticed.
constexpr Host::Color Grey{0.5f, 0.5f, 0.5f, 0.75f};

// The second receiver names no volume, so each of these tests also covers one that has nothing to
// write to.
Platform::RigOptions WithReceiver(const std::string& effects) {
    return {.objects =
                R"(, {"$id": "fades", "$components": [{"$type": "ScreenVolume", "m_effects": [)" + effects + R"(]},
                             {"$type": "ScreenFadeReceiever", "m_FadeVolume": "#fades"}, {"$type": "ScreenFadeReceiever"}]})"};
}

/// Gives the three stacks one colour, each with another alpha.
void FadeAll(EngineRig& engine, const Host::Color& color) {
    VelinManager::Screen()->SetFadeColorSequenceNormal(color.WithAlpha(0.25f));
    VelinManager::Screen()->SetFadeColorSequenceBlink(color.WithAlpha(0.5f));
    // Not awaited: the run that follows carries the fade to its colour.
    VelinManager::Screen()->FadeAutoFadeBlinkAsync(color.WithAlpha(0.75f), 0.1f).Forget();
    engine.world.Run(2);
}

TEST(ScreenFadeReceiever, BringsEachStackToTheFinalMaterialUntilItIsDestroyed) {
    EngineRig engine(
        WithReceiver(R"({"$type": "ColorFade"}, {"$type": "ColorFadeBlink"}, {"$type": "ColorAutoFadeBlink"})"));
    engine.Start();
    const auto expectGrey = [] {
        // The different alphas show that no stack has landed in another's property.
        const auto final = Host::Picture::FinalMaterial();
        EXPECT_EQ(final->GetColor("_ColorFadeColor"), ToLinear(Grey).WithAlpha(0.25f));
        EXPECT_EQ(final->GetColor("_ColorFadeBlinkColor"), ToLinear(Grey).WithAlpha(0.5f));
        EXPECT_EQ(final->GetColor("_ColorAutoFadeBlinkColor"), ToLinear(Grey).WithAlpha(0.75f));
    };
    // Cleared after the start, so the final check covers only what fading and destroying log.
    engine.log.clear();
    FadeAll(engine, Grey);
    expectGrey();

    Host::DestroyNow(SceneObject::FindFirst<ScreenFadeReceiever>());
    // Red must not arrive. The material keeps the grey it was last given, which shows that the
    // destroyed receiver no longer listens.
    FadeAll(engine, {1, 0, 0});
    expectGrey();
    EXPECT_EQ(engine.log, std::vector<std::string>());
}

TEST(ScreenFadeReceiever, SkipsAnEffectThatTheVolumeLacks) {
    EngineRig engine(WithReceiver(R"({"$type": "ColorFadeBlink"})"));
    engine.Start();
    engine.log.clear();
    FadeAll(engine, Grey);
    // The missing effect is passed over without a log entry and does not stop the one that exists.
    EXPECT_FALSE(Host::Picture::FinalMaterial()->IsKeywordOn("_COLOR_FADE"));
    EXPECT_TRUE(Host::Picture::FinalMaterial()->IsKeywordOn("_COLOR_FADE_BLINK"));
    EXPECT_EQ(engine.log, std::vector<std::string>());
}

TEST(Faders, ShowOnlyWhileTheyHaveSomethingToCover) {
    EngineRig engine({.objects = R"(,
        {"$id": "cover", "$components": [{"$type": "PanelImage"}, {"$type": "FaderImage", "_image": "#cover"},
                                         {"$type": "FaderCanvas"}]},
        {"$components": [{"$type": "MeshVisual", "m_materials": ["Shared"]}, {"$type": "FaderMaterial"}]})",
                      .catalogue = R"(, {"address": "Shared", "file": "empty.json", "type": "Material"})"});
    const auto image = SceneObject::FindFirst<FaderImage>();
    const auto surface = SceneObject::FindFirst<FaderMaterial>();
    EXPECT_FALSE(surface->FadeRenderer()->IsEnabled());
    // The first colour has an alpha of 0.75 and must show, the second 0 and must hide. The colour
    // is written in both cases, even with the renderer off.
    for (const Host::Color color : {Grey, Grey.WithAlpha(0)}) {
        image->SetFadeColor(color);
        surface->SetColor(color);
        EXPECT_EQ(image->Self()->Get<Host::PanelImage>()->IsEnabled(), color.a > 0);
        EXPECT_EQ(surface->FadeRenderer()->IsEnabled(), color.a > 0);
        EXPECT_EQ(surface->FadeRenderer()->SharedMaterial()->MainColor(), color);
    }
    // Still white, so the surface was tinted through a copy and not through the asset.
    EXPECT_EQ(Host::Assets::BuiltIn<Host::Material>("Shared")->MainColor(), Host::Color(1, 1, 1));

    EXPECT_TRUE(image->Self()->IsActiveSelf());
    // The cover stays active until the engine starts, and the start hides it.
    engine.Start();
    EXPECT_FALSE(image->Self()->IsActiveSelf());
}

// A material copied once is reused, so a repeated A in the first visual has 2250 again, and B
// keeps 2251 in the second visual while C gets a queue from its own entry. The empty slot uses up
// no number. With both direction flags set, the count goes up. Forced copies differ for each slot,
// which gives A both 3150 and 3149.
TEST(RenderQueueSetter, GivesEachNewCopyTheRunningQueue) {
    EngineRig engine({.objects = R"(,
        {"$name": "Visuals", "$tag": "Visuals", "$children": [
            {"$id": "a", "$components": [{"$type": "MeshVisual", "m_materials": ["A", null, "B", "A"]}]},
            {"$id": "b", "$components": [{"$type": "MeshVisual", "m_materials": ["B", "C"]}]},
            {"$id": "c", "$components": [{"$type": "MeshVisual", "m_materials": ["A", "A"]}]}]},
        {"$name": "Setter", "$tag": "Setter", "$components": [{"$type": "RenderQueueSetter", "m_targets": [
            {"Targets": ["#a", null], "Queue": "Chara", "IsIncrementQueue": true, "IsDecrementQueue": true},
            {"Targets": ["#b"], "Queue": "Props", "QueueAdjustment": -9},
            {"Targets": ["#c"], "Queue": "AlphaBackground", "IsDecrementQueue": true,
             "IsForceInstantiateMaterial": true}]}]})",
                      .catalogue = R"(, {"address": "A", "file": "empty.json", "type": "Material"},
                                        {"address": "B", "file": "empty.json", "type": "Material"},
                                        {"address": "C", "file": "empty.json", "type": "Material"})"});
    engine.world.Run();
    std::string queues;
    for (const auto& visual : SceneObject::FindTagged("Visuals")->GetAllBelow<Host::Visual>()) {
        // A dash stands for an empty slot and a bar closes each visual, so the string also shows
        // that no slot has moved.
        for (const auto& material : visual->SharedMaterials()) {
            queues += material ? std::to_string(material->Queue()) + " " : "- ";
        }
        queues += "| ";
    }
    EXPECT_EQ(queues, "2250 - 2251 2250 | 2251 2290 | 3150 3149 | ");
    // The asset itself keeps its queue, because the numbers went to the copies.
    EXPECT_EQ(Host::Assets::BuiltIn<Host::Material>("A")->Queue(), Host::DrawQueue::Surfaces);
    EXPECT_FALSE(SceneObject::FindTagged("Setter")) << "It has switched its object off.";
}

}  // namespace
}  // namespace Fennic::Velin
