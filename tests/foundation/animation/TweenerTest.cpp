/*
 * Runs a Tweener on simulated frames and checks the values it publishes and how its tasks end.
 * DoAsync sets the start value at once, and each frame then hands the elapsed share of the
 * duration to the function given at construction. Starting again, cancelling, forcing a value and
 * disposing all end the current run as cancelled, but they differ in the value left behind.
 */
#include "foundation/animation/Tweener.h"

#include "TestWorld.h"
#include "host/base/Math.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

class TweenerTest : public testing::Test {
protected:
    /// Cancelled tasks are none of those that end well.
    static std::string EndOf(const Host::Task<>& run) {
        try {
            run.Result();
            return "done";
        } catch (const Host::CancelledException&) {
            return "cancelled";
        }
    }

    // Declared before the tweener, so it is destroyed after it.
    TestWorld world;
    Tweener<float> tweener{[](float start, float end, float amount) { return start + (end - start) * amount; }};
};

TEST_F(TweenerTest, StepsOncePerFrame) {
    std::vector<float> seen;
    tweener.ReactiveValue()
        .Subscribe([&](float value) { seen.push_back(value); })
        .AddTo(Host::SceneObject::Create("").Get());
    const auto run = tweener.DoAsync(1, 2, 0.6f);
    EXPECT_TRUE(tweener.IsActive());
    world.Run(1, 0.3);
    world.Run(1, 0.45);
    EXPECT_EQ(EndOf(run), "done");
    EXPECT_FALSE(tweener.IsActive());
    // 0 is heard on subscribing and 1 at the start. Then 0.3 / 0.6 = 0.5 gives 1.5, and 0.75 / 0.6
    // = 1.25 gives 2.25, past the end value 2.
    EXPECT_EQ(seen, (std::vector<float>{0, 1, 1.5f, 2.25f}));  // the function did not hold the amount

    // Without a duration the run ends at once and needs no frame.
    EXPECT_EQ(EndOf(tweener.DoAsync(7, 0)), "done");
    EXPECT_EQ(tweener.Value(), 7);
}

TEST_F(TweenerTest, OnlyTheNewestRunGoesOn) {
    std::vector<Host::Task<>> runs;
    for (int i = 0; i < 3; ++i) {
        runs.push_back(tweener.DoAsync(0, static_cast<float>(i + 1), 1));
        world.Run();
    }
    EXPECT_TRUE(tweener.IsActive());
    world.Run(2);
    EXPECT_TRUE(tweener.IsActive());
    // The newest run has had three frames of a quarter second: 3 × 0.75.
    EXPECT_EQ(tweener.Value(), 2.25f);
    world.Run();
    EXPECT_FALSE(tweener.IsActive());
    EXPECT_EQ(tweener.Value(), 3);
    EXPECT_EQ(EndOf(runs[0]) + EndOf(runs[1]) + EndOf(runs[2]), "cancelledcancelleddone");
}

TEST_F(TweenerTest, ACancelledRunLeavesWhatItsOwnerChose) {
    struct Case {
        TweenerCancelType type;
        void (*stop)(Tweener<float>&);
        float value;
    };
    // One frame brings the value to 0.25. A forced value wins over the jump to the end, and
    // disposal does not jump at all. Disposal has to stay the last row, since all rows share one
    // tweener.
    const Case cases[] = {
        {TweenerCancelType::Remain, [](auto& each) { each.Cancel(); }, 0.25f},
        {TweenerCancelType::JunpToEnd, [](auto& each) { each.Cancel(); }, 1},
        {TweenerCancelType::JunpToEnd, [](auto& each) { each.ForceSetValue(5); }, 5},
        {TweenerCancelType::JunpToEnd, [](auto& each) { each.Dispose(); }, 0.25f},
    };
    for (const Case& each : cases) {
        tweener.SetAutoCancelType(each.type);
        const auto run = tweener.DoAsync(0, 1, 1);
        world.Run();
        each.stop(tweener);
        // The stop is carried out in a later frame, so the run still counts as active here.
        EXPECT_TRUE(tweener.IsActive());
        world.Run(2);
        EXPECT_FALSE(tweener.IsActive());
        EXPECT_EQ(tweener.Value(), each.value);
        EXPECT_EQ(EndOf(run), "cancelled");
    }
    try {
        tweener.DoAsync(1, 1).Forget();
        FAIL();
    } catch (const Host::DisposedException& failure) {
        EXPECT_EQ(failure.Name(), "Tweener<float>");
    }
}

TEST_F(TweenerTest, MayGoInItsOwnStep) {
    auto brief = std::make_unique<Tweener<float>>([](float, float end, float amount) { return end * amount; });
    const auto run = brief->DoAsync(1, 1);
    // The listener destroys the tweener while its step is still publishing, so the step must not
    // touch it afterwards. SkipCurrent keeps this from happening on subscribing.
    const auto listening = brief->ReactiveValue().SkipCurrent().Subscribe([&] { brief.reset(); });
    world.Run(2);
    EXPECT_EQ(EndOf(run), "cancelled");
}

}  // namespace
}  // namespace Fennic
