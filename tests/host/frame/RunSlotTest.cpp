/*
 * Checks that of several runs in one slot only the newest has a say, while an older one may still
 * come to its own end. The first test hides and shows with two coroutines that start their runs in
 * the same slot. The second fades a Lamp by a tween or by a callback in each frame, and disturbs
 * the fade after its first frame in every way that the table lists. Time passes only when a test
 * runs frames, here a quarter of a second each.
 */
#include "host/frame/RunSlot.h"

#include "TestWorld.h"
#include "host/base/Math.h"
#include "host/frame/EachFrameFor.h"
#include "host/frame/Finally.h"
#include "host/frame/FrameLoop.h"
#include "host/tweens/Tween.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

// A hide that deactivates at its end is replaced by a show in the same frame.
TEST(RunSlot, KeepsTheCleanUpOfAnOldRunFromItsSuccessor) {
    FrameLoop loop;
    RunSlot visibility;
    bool isActive = true;
    const auto hide = [&]() -> Task<> {
        const auto run = visibility.Start();
        // A replaced hide gets here only after show has set isActive to true, because its
        // cancelled delay ends at a later pass. Without asking IsNewest it would switch off what
        // show has just switched on.
        const Finally deactivate([&] { isActive = run.IsNewest() ? false : isActive; });
        co_await Delay(1, run.Token());
    };
    const auto show = [&]() -> Task<> {
        const auto run = visibility.Start();
        isActive = true;
        co_await Delay(1, run.Token());
    };
    Start(hide).Forget();
    loop.Run(0.25);
    Start(show).Forget();
    loop.Run(0.25);
    loop.Run(0.25);
    EXPECT_TRUE(isActive);
    Start(hide).Forget();
    for (int i = 0; i < 4; ++i) {
        loop.Run(0.25);
    }
    EXPECT_FALSE(isActive);
}

/// A light that two ways of fading share.
struct Lamp {
    Task<> Fade(float to, float seconds) {
        const auto fade = fading.Start(life.Token());
        if (isTweened) {
            Tween::To([this] { return light; }, [this](float now) { light = now; }, to, seconds)
                .Ease(Ease::Linear)
                .LinkTo(fade.Token());
            // Waits without the token: a newer fade ends the tween, but whoever awaits this one
            // still waits for all its seconds.
            return Delay(seconds);
        }
        // The starting light is fixed here, so a fade that takes over goes on from what the older
        // one has reached.
        const auto show = [this, from = light, to](float progress) { light = Lerp(from, to, progress); };
        return EachFrameFor(seconds, fade.WhileNewest(show));
    }

    bool isTweened = false;
    float light = 0;
    RunSlot fading;
    CancellationSource life;
};

TEST(RunSlot, LetsTheLastOrderCountAndTheOlderOneTakeItsTime) {
    const struct {
        const char* name;
        std::function<void(Lamp&)> happens;  // a quarter of a second into a fade to 1 that lasts a second
        float light;                         // at the end of that fade
        // After four more frames. The longer fade climbs from 0.25 by 2 a second, so it is at 1.75
        // after 0.75 seconds and rests at 3.25 once its 1.5 seconds are over.
        float rest;
    } cases[] = {
        {"nothing", [](Lamp&) {}, 1, 1},
        {"a shorter fade", [](Lamp& lamp) { lamp.Fade(3, 0.25f).Forget(); }, 3, 3},
        {"a longer fade", [](Lamp& lamp) { lamp.Fade(3.25f, 1.5f).Forget(); }, 1.75f, 3.25f},
        {"a fade that is skipped", [](Lamp& lamp) { lamp.Fade(3, 0).Forget(); }, 3, 3},
        {"two fades", [](Lamp& lamp) { lamp.Fade(5, 0.5f).Forget(), lamp.Fade(3, 0.25f).Forget(); }, 3, 3},
        {"a reset", [](Lamp& lamp) { lamp.fading.Cancel(), lamp.light = 0; }, 0, 0},
        {"its owner's end", [](Lamp& lamp) { lamp.life.Cancel(); }, 0.25f, 0.25f},
    };
    for (const bool isTweened : {false, true}) {
        for (const auto& each : cases) {
            SCOPED_TRACE(fmt::format("{}{}", each.name, isTweened ? ", tweened" : ""));
            TestWorld world;
            Lamp lamp;
            lamp.isTweened = isTweened;
            const auto older = lamp.Fade(1, 1);
            world.Run();
            each.happens(lamp);
            world.Run(2);
            EXPECT_FALSE(older.IsDone());
            world.Run();
            EXPECT_TRUE(older.IsDone());
            // Throws if the older fade has failed or was cancelled, which being replaced must not
            // cause.
            older.Result();
            EXPECT_NEAR(lamp.light, each.light, 1e-5);
            world.Run(4);
            EXPECT_EQ(lamp.light, each.rest);
        }
    }
}

}  // namespace
}  // namespace Host
