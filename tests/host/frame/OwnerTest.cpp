/*
 * Checks what happens to the waits, subscriptions and memory of a component that is destroyed
 * while its own code is running. `Sleeper` dies in its frame hook and `Mayfly` in a function it
 * gave to the loop. Both write into `s_log`, where the order of the words shows when each part
 * ended.
 */
#include "BeforeEachTest.h"
#include "TestWorld.h"
#include "host/base/Errors.h"
#include "host/frame/Finally.h"
#include "host/frame/FrameLoop.h"
#include "host/frame/Waits.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/streams/Stream.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

Subject<int> s_bell;
std::string s_log;
const bool hasEmptyLog = BeforeEachTest([] { s_log.clear(); });

/// Waits in several ways for as long as it lives, which ends in its first frame.
class Sleeper : public Component {
    HOST_TYPE(Sleeper, Component)

public:
    ~Sleeper() override { s_log += "memory "; }

protected:
    void OnStarted() override {
        ListenAsync().Forget();
        SleepAsync().Forget();
        s_bell.Subscribe([](int) { s_log += "heard "; }).AddTo(this);
        s_bell.Publish(0);
    }
    void OnFrame() override {
        // Death ends the stream wait before this call is over, so `stream` comes ahead of `hook`,
        // and the bell below reaches nobody. The delay ends later in the frame, and the memory
        // goes in the next one.
        DestroyNow(Self());
        s_bell.Publish(1);
        s_log += "hook ";
    }

private:
    Task<> ListenAsync() {
        const Finally leave([] { s_log += "stream "; });
        co_await s_bell.Where([](int item) { return item == 1; }).FirstAsync(Lifetime());
        s_log += "not reached ";
    }
    Task<> SleepAsync() {
        // Reads a member after the component was destroyed, which works because its memory is kept
        // until the next frame.
        const Finally leave([this] { s_log += fmt::format("{} ", m_name); });
        co_await Delay(10, Lifetime());
        s_log += "not reached ";
    }

    std::string m_name = "delay";
};

TEST(Owner, EndsItsWaitsAndSubscriptionsAtItsDeath) {
    TestWorld world;
    world.Know<Sleeper>();
    SceneObject::Create("sleeper")->Add<Sleeper>();
    const auto hook = FrameLoop::Running().AddAfter(FrameSlot::UpdateHooks, [] { s_log += "point 8: "; });
    world.Run();
    EXPECT_EQ(std::exchange(s_log, {}), "heard stream hook point 8: delay ");
    world.Run();
    EXPECT_EQ(std::exchange(s_log, {}), "memory point 8: ");
}

/// Dies in a function of its own, and still finishes its line.
class Mayfly : public Component {
    HOST_TYPE(Mayfly, Component)

protected:
    void OnCreated() override {
        FrameLoop::Running()
            .Add(FrameSlot::Navigation,
                 [this] {
                     // The subscription belongs to the component being destroyed, yet the function
                     // and its `this` must last until it returns. It does not run in the second
                     // frame, so the words appear once.
                     DestroyNow(Self());
                     s_log += m_lastWords;
                 })
            .AddTo(this);
    }

private:
    std::string m_lastWords = "last words ";
};

TEST(Owner, StaysInMemoryWhileTheFrameRunsItsFunction) {
    TestWorld world;
    world.Know<Mayfly>();
    SceneObject::Create("mayfly")->Add<Mayfly>();
    world.Run(2);
    EXPECT_EQ(s_log, "last words ");
}

}  // namespace
}  // namespace Host
