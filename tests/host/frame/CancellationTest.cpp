#include "host/frame/Cancellation.h"

#include "host/base/Errors.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

TEST(Cancellation, RunsCallbacksInOrderAndOnce) {
    CancellationSource source;
    std::string log;
    const auto a = source.Token().Register([&] { log += 'a'; });
    auto b = source.Token().Register([&] { log += 'b'; });
    const auto c = source.Token().Register([&] {
        log += source.IsCancelling() ? 'c' : '?';
        throw FormatException("c fails");
    });
    const auto d = source.Token().Register([&] { log += 'd'; });
    b.End();

    EXPECT_THROW(source.Cancel(), FormatException);
    source.Cancel();
    EXPECT_EQ(log, "acd");

    const auto late = source.Token().Register([&] { log += 'e'; });
    EXPECT_EQ(log, "acde");
    EXPECT_THROW(source.Token().ThrowIfCancelled(), CancelledException);
}

TEST(Cancellation, LinkedSourcesFollowEachOfTheirTokens) {
    CancellationSource one;
    CancellationSource two;
    const auto both = CancellationSource::Linked(one.Token(), CancellationToken(), two.Token());
    EXPECT_FALSE(both.IsCancelled());
    two.Cancel();
    EXPECT_TRUE(both.IsCancelled());
    EXPECT_FALSE(one.IsCancelled());
}

TEST(Cancellation, ADroppedSourceStaysSilent) {
    bool heard = false;
    CancellationToken token;
    Subscription registration;
    {
        const CancellationSource source;
        token = source.Token();
        registration = token.Register([&] { heard = true; });
    }
    token = {};
    registration.End();
    EXPECT_FALSE(heard);
}

}  // namespace
}  // namespace Host
