/*
 * Checks the lock that says how busy the engine is. Callers hold tokens of a level, the highest
 * level held is the current one, and a change of it is published. The tests take and dispose
 * tokens directly, through a task that holds one while it runs, and under waits that end when the
 * level has dropped far enough.
 */
#include "engine/core/hub/BusyLocker.h"

#include "TestWorld.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

using enum BusyPriorityType;
using Levels = std::vector<BusyPriorityType>;

class BusyTest : public testing::Test {
protected:
    // Hands over what was published since the last call and empties the list, so each check sees
    // just its own step.
    Levels Published() { return std::exchange(m_published, {}); }

    TestWorld m_world;
    const std::shared_ptr<BusyLocker> m_busy = std::make_shared<BusyLocker>();

private:
    Levels m_published;
    // A subscriber is told the current level at once, so m_published and m_busy must be declared
    // before this member.
    Host::Subscription m_following =
        m_busy->BusyPriorityChangedAsObservable().Subscribe([this](auto level) { m_published.push_back(level); });
};

TEST_F(BusyTest, HasTheHighestLevelHeld) {
    struct Step {
        bool isTaken;
        BusyPriorityType level;
        BusyPriorityType current;
        Levels published;
    };
    // MinorRoutine is taken twice, so the first release changes nothing and the second brings
    // LoadingScreen back. NoBlackout is lower than both and shows only when they are gone.
    const Step steps[] = {
        {true, LoadingScreen, LoadingScreen, {LoadingScreen}},
        {true, MinorRoutine, MinorRoutine, {MinorRoutine}},
        {true, MinorRoutine, MinorRoutine, {}},
        {true, NoBlackout, MinorRoutine, {}},
        {false, MinorRoutine, MinorRoutine, {}},
        {false, MinorRoutine, LoadingScreen, {LoadingScreen}},
        {false, LoadingScreen, NoBlackout, {NoBlackout}},
        {false, NoBlackout, Nothing, {Nothing}},
    };
    EXPECT_EQ(Published(), Levels{Nothing});
    std::multimap<BusyPriorityType, BusyLocker::Token> tokens;
    for (const Step& step : steps) {
        if (step.isTaken) {
            tokens.emplace(step.level, m_busy->CreateToken(step.level, m_busy));
        } else {
            // Takes one token of the level out of the map, whichever it is. A row that releases
            // needs an earlier row that took the same level, or the node would be empty.
            tokens.extract(step.level).mapped()->Dispose();
        }
        EXPECT_EQ(m_busy->CurrentBusyPriority(), step.current);
        EXPECT_EQ(m_busy->IsAnyBusy(), step.current != Nothing);
        EXPECT_EQ(Published(), step.published);
    }
    // Nothing and COUNT are the ends of the range and can't be held.
    EXPECT_THROW(m_busy->CreateToken(Nothing, {}), Host::IndexOutOfRangeException);
    EXPECT_THROW(m_busy->CreateToken(COUNT, {}), Host::IndexOutOfRangeException);
}

TEST_F(BusyTest, LetsGoBeforeAFailureIsSeen) {
    const Host::TaskSource<> work;
    bool isSeen = false;
    const auto run = [&]() -> Host::Task<> {
        try {
            co_await m_busy->ProcessBusyAsync(work.Async(), BaseRoutine, {});
        } catch (const Host::TimeoutException&) {
            isSeen = true;
            // The token must be gone before the caller's handler runs, or the handler would still
            // find the engine busy.
            EXPECT_FALSE(m_busy->IsAnyBusy());
        }
    };
    const auto running = Host::Start(run);
    EXPECT_EQ(m_busy->CurrentBusyPriority(), BaseRoutine);
    // Resumes the waiting coroutine within this call, so no frame has to run before the check.
    work.SetError(std::make_exception_ptr(Host::TimeoutException("Too late.")));
    EXPECT_TRUE(isSeen);

    Published();
    // An empty task is over at once, yet its level is still published and taken back.
    m_busy->ProcessBusyForget({}, MinorRoutine, {});
    EXPECT_EQ(Published(), (Levels{MinorRoutine, Nothing}));
}

TEST_F(BusyTest, IsWaitedFor) {
    const auto low = m_busy->CreateToken(NoBlackout, {});
    // NoBlackout is lower than the level waited for, so there is nothing to wait for.
    EXPECT_TRUE(m_busy->WaitBusyAsync(LoadingScreen).IsDone());
    const auto high = m_busy->CreateToken(MinorRoutine, {});
    const auto middle = m_busy->CreateToken(BaseRoutine, {});
    const Host::CancellationSource impatience;
    const auto waiting = m_busy->WaitBusyAsync(LoadingScreen);
    const auto impatient = m_busy->WaitBusyAnyAsync(impatience.Token());
    high->Dispose();
    // BaseRoutine is still held and is high enough to block this wait.
    EXPECT_FALSE(waiting.IsDone());
    middle->Dispose();
    EXPECT_TRUE(waiting.IsDone());
    // The low token still blocks a wait for any level, so only the cancellation ends it.
    EXPECT_FALSE(impatient.IsDone());
    impatience.Cancel();
    EXPECT_THROW(impatient.Result(), Host::CancelledException);
}

}  // namespace
}  // namespace Fennic::Velin
