/*
 * Checks the events that the engine's parts share: failures, pauses and spoiler mode. Each test
 * subscribes, makes requests and reads from a log or a count what the listeners were told.
 * Repeated requests that change nothing must not be published.
 */
#include "engine/core/hub/VelinEvents.h"

#include "engine/EngineRig.h"
#include "platform/SpecialStateController.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

TEST(VelinEvents, TellOfFailuresWhateverTheListenersDo) {
    EngineRig engine;
    const auto& events = VelinManager::Events();
    engine.log.clear();
    int heard = 0;
    // Subscribed before the counting listener, so that its exception would keep the other from
    // being called if it were let through.
    const auto failing =
        events->GameExceptionThrownAsObservable().Subscribe([] { throw Host::TimeoutException("Oh."); });
    const auto counting = events->GameExceptionThrownAsObservable().Subscribe([&] { ++heard; });
    events->RequsetGameExceptionThrown(std::make_exception_ptr(Host::CancelledException()));
    EXPECT_EQ(heard, 1);
    // The one line is about the listener's exception. The cancellation that was passed in adds
    // none.
    ASSERT_EQ(engine.log.size(), 1u);
    EXPECT_NE(engine.log[0].find("Oh."), std::string::npos);
}

TEST(VelinEvents, TellOfPausesThatBegin) {
    EngineRig engine;
    const auto& events = VelinManager::Events();
    std::string log;
    events->Pause();
    const auto pausing = events->PausedAsObservable().Subscribe([&] { log += "paused "; });
    const auto going = events->UnpausedAsObservable().Subscribe([&] { log += "goes on "; });
    // The game is paused already, so this is no new pause and nobody is told.
    events->Pause();
    EXPECT_EQ(log, "");
    events->Unpause();
    events->Pause();
    EXPECT_EQ(log, "goes on paused ");
}

TEST(VelinEvents, KeepSpoilerModeWhileAnybodyAsksForIt) {
    EngineRig engine;
    const auto& events = VelinManager::Events();
    std::string log;
    const auto following = events->SpoilerModeChangedAsObservable().Subscribe([&](bool isSpoiler) {
        // The platform must have the new state by the time a listener hears of it.
        EXPECT_EQ(Platform::VRPlatformManager::SpecialState()->IsSpoilerMode(), isSpoiler);
        log += isSpoiler ? "on " : "off ";
    });
    // The pointer says who is asking, so these two count as different although their values are
    // equal.
    const auto one = std::make_shared<int>();
    const auto two = std::make_shared<int>();
    // Cancelling without having asked does nothing. Asking twice counts once, so a single cancel
    // is enough for "one", and the mode then lasts until "two" cancels as well.
    events->CancelSpoiler(one);
    events->ReserveSpoiler(one);
    events->ReserveSpoiler(one);
    events->ReserveSpoiler(two);
    events->CancelSpoiler(one);
    EXPECT_EQ(log, "on ");
    events->CancelSpoiler(two);
    EXPECT_EQ(log, "on off ");
}

}  // namespace
}  // namespace Fennic::Velin
