/*
 * Checks how stacks of blend layers fold into one value and how single layers are tweened. The
 * stack tests create elements through a container, change them and then call CheckUpdate, because
 * Value shows changes only after that call. The element tests need no stack: they start a tween
 * and drive it with TestWorld frames of a quarter of a second. CountingElement and CountingStack
 * count constructions and folds, so that reuse and saved work show as plain numbers.
 */
#include "foundation/animation/ColorBlendContainer.h"
#include "foundation/animation/FloatMultiplyBlendContainer.h"

#include "BeforeEachTest.h"
#include "TestWorld.h"
#include "foundation/data/ColorDefine.h"
#include "host/base/Errors.h"

#include <gtest/gtest.h>

namespace Fennic {

void PrintTo(const Host::Color& color, std::ostream* out) {
    *out << fmt::format("({} {} {} {})", color.r, color.g, color.b, color.a);
}

namespace {

using Host::Color;

TEST(ColorBlend, LaysTheLowestPriorityOnTop) {
    struct Layer {
        int priority;
        Color color;
        bool isIgnored = false;
    };
    const Color white(1, 1, 1);
    const Color black(0, 0, 0);
    // Each case lists the layers in order of creation, then the result. They fold from the highest
    // number down to the lowest, with colours already multiplied by alpha: a quarter red over
    // white gives red 0.25 + 1 × 0.75 = 1 and green 0 + 1 × 0.75 = 0.75. Two half blacks reach
    // alpha 0.5 + 0.5 × 0.5 = 0.75. A layer with alpha 0 changes nothing, even with red 1.
    const std::pair<std::vector<Layer>, Color> cases[] = {
        {{}, {}},
        {{{0, white, true}}, {}},
        {{{0, {0, 0, 0, 0.5f}}}, {0, 0, 0, 0.5f}},
        {{{0, {0, 0, 0, 0.5f}}, {0, {0, 0, 0, 0.5f}}}, {0, 0, 0, 0.75f}},
        {{{1, {1, 0, 0, 0}}, {10, black}}, black},
        {{{1, white}, {10, black}}, white},
        {{{10, white}, {1, black}}, black},
        {{{1, {0.25f, 0, 0, 0.25f}}, {10, white}}, {1, 0.75f, 0.75f, 1}},
        {{{3, white}, {3, black}}, black},  // of equals the later one
    };
    for (const auto& [layers, expected] : cases) {
        ColorBlendContainer stack;
        for (const auto& layer : layers) {
            stack.CreateElement(layer.priority, layer.color)->SetIsIgnore(layer.isIgnored);
        }
        // Creating layers leaves the old value in place; the fold waits for CheckUpdate.
        EXPECT_EQ(stack.Value(), Color());
        stack.CheckUpdate();
        EXPECT_EQ(stack.Value(), expected);
    }
}

/// Counts what a stack makes and computes.
struct CountingElement final : BaseBlendElement<float> {
    explicit CountingElement(int priority, float value) : BaseBlendElement(priority, value) { ++count; }
    static inline int count = 0;
};
// The count is static and would otherwise carry over from one test to the next.
const bool hasNoElements = BeforeEachTest([] { CountingElement::count = 0; });

struct CountingStack final : BaseBlendContainer<float, CountingElement> {
    // Products start from 1, which is also what an empty stack shows.
    CountingStack() : BaseBlendContainer(1) {}
    float Blend(const float& output, const float& layer) const override {
        ++folds;
        return output * layer;
    }
    mutable int folds = 0;
};

TEST(BlendStack, HandsOutSleepingLayersAgain) {
    CountingStack stack;
    const auto layer = stack.CreateElement(1, 0.5f);
    layer->SetIsIgnore(true);
    layer->RequestSleep();
    // A second request must not store the layer twice, or two callers would later share it.
    layer->RequestSleep();
    EXPECT_EQ(stack.CreateElement(7, 0.25f), layer);
    EXPECT_EQ(layer->Priority(), 7);
    EXPECT_EQ(layer->Value(), 0.25f);
    // Priority and value are set anew on reuse, but the ignore flag survives from the earlier use.
    EXPECT_TRUE(layer->IsIgnore());
    EXPECT_NE(stack.CreateElement(1, 1), layer);

    layer->RequestSleep();
    layer->Dispose();
    // A layer disposed while asleep is not handed out, so a third element is made.
    EXPECT_NE(stack.CreateElement(1, 1), layer);
    EXPECT_EQ(CountingElement::count, 3);
}

TEST(BlendStack, FoldsOnceForAllChangesOfAFrame) {
    CountingStack stack;
    const auto one = stack.CreateElement(1, 0.5f);
    const auto other = stack.CreateElement(2, 0.5f);
    stack.CheckUpdate();
    EXPECT_EQ(stack.Value(), 0.25f);
    EXPECT_EQ(stack.folds, 2);

    // Neither the ignore flag nor the priority asks for a new fold, so the next check still shows
    // 0.25. The flag takes effect once a value changes.
    other->SetIsIgnore(true);
    other->SetPriority(0);
    stack.CheckUpdate();
    EXPECT_EQ(stack.Value(), 0.25f);

    for (int i = 0; i < 10; ++i) {
        one->SetValue(1.0f / (i + 1));
    }
    stack.CheckUpdate();
    stack.CheckUpdate();
    EXPECT_EQ(stack.Value(), 0.1f);
    // Ten changes and two checks cost one fold: the ignored layer is skipped, so the count goes
    // from 2 to 3 and the value is 1 × 0.1.
    EXPECT_EQ(stack.folds, 3);

    one->Dispose();
    stack.CheckUpdate();
    // Disposing a layer does not bring a new fold by itself, while ClearElements does reset the
    // value.
    EXPECT_EQ(stack.Value(), 0.1f);
    stack.ClearElements();
    stack.CheckUpdate();
    EXPECT_EQ(stack.Value(), 1);

    stack.Dispose();
    EXPECT_TRUE(other->IsDisposed());
    // A holder may still send a late sleep request after the stack is disposed.
    other->RequestSleep();
}

TEST(BlendElement, TweensEndAsTheyAreTold) {
    struct Case {
        const char* name;
        void (*act)(CountingElement&, const Host::CancellationSource&);  // after half the way
        float value[2];                                                  // stopping, and jumping to the end
        bool isCancelledBefore = false;
    };
    // Two frames are half of the one-second tween, where the default easing stands at 0.75 instead
    // of the 0.5 of a straight line. Replacing and stopping freeze the value there whatever
    // skipOnDispose says; that option matters for a cancelled token, which then jumps to 1.
    const Case cases[] = {
        {"finished", [](auto&, const auto&) {}, {1, 1}},
        {"replaced", [](auto& element, const auto&) { element.TweenAsync(5, 1).Forget(); }, {0.75f, 0.75f}},
        {"stopped", [](auto& element, const auto&) { element.StopTween(); }, {0.75f, 0.75f}},
        {"skipped", [](auto& element, const auto&) { element.SkipTween(); }, {1, 1}},
        {"cancelled", [](auto&, const auto& source) { source.Cancel(); }, {0.75f, 1}},
        {"cancelled before", [](auto&, const auto&) {}, {0, 1}, true},
    };
    TestWorld world;
    for (const Case& each : cases) {
        for (const bool skipOnDispose : {false, true}) {
            const auto element = std::make_shared<CountingElement>(0, 9);
            const Host::CancellationSource source;
            if (each.isCancelledBefore) {
                source.Cancel();
            }
            // The start value 0 is written over the 9 at once, even when the token was cancelled
            // beforehand.
            const auto tween = element->TweenAsync(0, 1, 1, {.skipOnDispose = skipOnDispose, .token = source.Token()});
            world.Run(each.isCancelledBefore ? 0 : 2);
            EXPECT_EQ(element->IsTweenPlaying(), !each.isCancelledBefore) << each.name;
            each.act(*element, source);
            if (!tween.IsDone()) {
                world.Run(2);
            }
            ASSERT_TRUE(tween.IsDone()) << each.name;
            EXPECT_EQ(element->Value(), each.value[skipOnDispose]) << each.name << skipOnDispose;
            // A token cancelled before the start makes the task throw, but a cancel on the way
            // ends it normally.
            if (each.isCancelledBefore) {
                EXPECT_THROW(tween.Result(), Host::CancelledException);
            } else {
                EXPECT_NO_THROW(tween.Result()) << each.name;
            }
        }
    }
}

TEST(BlendElement, ATweenMayOutliveIt) {
    TestWorld world;
    auto element = std::make_shared<CountingElement>(0, 0);
    const auto tween = element->TweenAsync(1, 0.5f);
    // Drops the test's own hold before the first frame; the two frames then cover the whole half
    // second.
    element.reset();
    world.Run(2);
    EXPECT_TRUE(tween.IsDone());
}

TEST(ColorBlendElement, FadesWithoutDriftingThroughBlack) {
    TestWorld world;
    const auto element = std::make_shared<ColorBlendElement>();
    // Only alpha should move from clear to red, so the start takes red's channels with alpha 0. A
    // plain mix from transparent black would pass through dark red.
    element->TweenAsync(ColorDefine::Red, 0.25f).Forget();
    EXPECT_EQ(element->Value(), Color(1, 0, 0, 0));
    world.Run();
    EXPECT_EQ(element->Value(), ColorDefine::Red);
    // Fading out keeps the red too: the end is (1, 0, 0, 0) and not the transparent black asked
    // for.
    element->TweenAsync(ColorDefine::TransparentBlack, 0.25f).Forget();
    world.Run();
    EXPECT_EQ(element->Value(), Color(1, 0, 0, 0));
    // An explicit start colour is used as given, with no channels borrowed from blue.
    element->TweenAsync(ColorDefine::TransparentBlack, ColorDefine::Blue, 0.25f).Forget();
    EXPECT_EQ(element->Value(), ColorDefine::TransparentBlack);
}

}  // namespace
}  // namespace Fennic
