/*
 * Drives tween helpers through whole frames and looks at what they show. A weight set on a helper
 * waits until a frame runs and only then reaches Tween; CountingHelper records those calls, while
 * the scene test reads positions and scales instead. The last test covers the link between a
 * subscription and the tween it listens to. The worlds are told of the component types before any
 * object uses them.
 */
#include "TestWorld.h"
#include "foundation/FoundationTypes.h"
#include "foundation/animation/BaseTweenHelper.h"
#include "foundation/animation/TweenObservableExtension.h"
#include "host/content/Scenes.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

struct CountingHelper : BaseTweenHelper {
    HOST_TYPE(CountingHelper, BaseTweenHelper)
    void OnAwakeTweener() override {}
    void Tween(float f) override { shown.push_back(f); }
    std::vector<float> shown;
};

TEST(BaseTweenHelper, ShowsOnlyTheLastWeightOfAFrame) {
    TestWorld world;
    world.Know<CountingHelper, OffsetTweenHelper>();
    const auto helper = Host::SceneObject::Create("Lid")->Add<CountingHelper>();
    world.Run(2);
    // The starting weight 0 is shown once and not again in the second frame.
    EXPECT_EQ(helper->shown, std::vector<float>{0});
    helper->SetWeight(0.2f);
    helper->SetWeight(0.6f);
    helper->SetWeight(0.9f);
    world.Run(3);
    // 0.2 and 0.6 are overwritten before a frame runs and never reach Tween.
    EXPECT_EQ(helper->shown, (std::vector<float>{0, 0.9f}));
}

TEST(BaseTweenHelper, KeepsAWeightFromBeforeItWasActive) {
    TestWorld world;
    world.Know<CountingHelper>();
    const auto lid = Host::SceneObject::Create("Lid");
    lid->SetActive(false);
    const auto helper = lid->Add<CountingHelper>();
    // The object is inactive, so the weight has to wait in the helper. It then takes the place of
    // the starting 0, which is not shown first.
    helper->SetWeight(0.7f);
    lid->SetActive(true);
    world.Run(2);
    EXPECT_EQ(helper->shown, std::vector<float>{0.7f});
}

TEST(BaseTweenHelper, MovesOrScalesFromItsPlaceOrToIt) {
    // The lid moves from height 1 by the offset 2, and the base runs the same way backwards,
    // ending at its own place. With weight 0.25 the base stands at 1 + 2 × 0.75 = 2.5. The scales
    // work alike between 1 and 3.
    const TestContent content{{"project.json", R"({"firstScene": "Box", "scenes": ["Box"]})"},
                              {"scenes/Box.json", R"({"$objects": [
        {"$name": "lid", "$position": [0, 1, 0], "$components": [{"$type": "OffsetTweenHelper", "_offset": [0, 2, 0]}]},
        {"$name": "base", "$position": [0, 1, 0], "$components": [
            {"$type": "OffsetTweenHelper", "_offset": [0, 2, 0], "_isInvert": true, "_reactiveWeight": 0.25}]},
        {"$name": "light", "$components": [{"$type": "ScaleTweenHelper", "_scaleParameter": 3}]},
        {"$name": "shade", "$components": [{"$type": "ScaleTweenHelper", "_scaleParameter": 3, "_isInvert": true}]}]})"}};
    TestWorld world({.application = {.contentFolder = content.Folder()}, .types = {RegisterFoundationTypes}});
    Host::Scenes::LoadAsync("Box", Host::Scenes::Mode::Replace).Forget();
    world.Run(3);
    // Reads the height and the x scale, one for each kind of helper in the scene.
    const auto shown = [] {
        std::string text;
        for (const auto& helper : Host::SceneObject::FindAll<BaseTweenHelper>()) {
            text += fmt::format("{} {} {}; ", helper->ObjectName(), helper->Place()->LocalPosition().y,
                                helper->Place()->LocalScale().x);
        }
        return text;
    };
    EXPECT_EQ(shown(), "lid 1 1; base 2.5 1; light 0 1; shade 0 3; ");
    for (const auto& helper : Host::SceneObject::FindAll<BaseTweenHelper>()) {
        // Above the range on purpose: 1.5 is held at 1, or the lid would stand at 4 instead of 3.
        helper->SetWeight(1.5f);
    }
    world.Run(2);
    EXPECT_EQ(shown(), "lid 3 1; base 1 1; light 0 3; shade 0 1; ");
}

TEST(TweenObservableExtension, ASubscriptionOwnsItsTween) {
    struct Case {
        bool isAwaited, completeOnDispose;
        float value;
        int heard;
    };
    // Four frames let the one-second tween finish and be heard once. Ending the subscription after
    // two frames leaves 0.5, or jumps to 1 with completeOnDispose, and in neither case is a
    // completion heard.
    for (const auto& [isAwaited, completeOnDispose, value, heard] :
         {Case{true, false, 1, 1}, Case{false, false, 0.5f, 0}, Case{false, true, 1, 0}}) {
        TestWorld world;
        float shown = 0;
        int completions = 0;
        auto tween = Host::Tween::To([&] { return shown; }, [&](float now) { shown = now; }, 1, 1);
        // Linear makes half the time half the way, so the stopped case reads 0.5.
        std::move(tween).Ease(Host::Ease::Linear);
        auto following = TweenObservableExtension::OnCompleteAsObservable(tween, completeOnDispose).Subscribe([&] {
            ++completions;
        });
        world.Run(isAwaited ? 4 : 2);
        following.End();
        // Longer than the rest of the tween, so one that was still running would give itself away.
        world.Run(3);
        EXPECT_FLOAT_EQ(shown, value);
        EXPECT_EQ(completions, heard);
    }
}

}  // namespace
}  // namespace Fennic
