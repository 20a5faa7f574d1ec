#include "host/frame/Task.h"

#include "host/base/Errors.h"
#include "host/frame/FrameLoop.h"
#include "host/frame/Waits.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

Task<int> Give(int value) {
    co_return value;
}

Task<int> AddOne(Task<int> task) {
    co_return co_await task + 1;
}

constexpr int Depth = 100'000;

TEST(Task, ThousandsInARowNeedNoStack) {
    const auto sum = Start([]() -> Task<int> {
        int total = 0;
        for (int i = 0; i < Depth; ++i) {
            total += co_await Give(1);
        }
        co_return total;
    });
    EXPECT_EQ(sum.Result(), Depth);
}

TEST(Task, ThousandsThatAwaitEachOtherNeedNoStack) {
    const TaskSource<int> source;
    Task<int> last = source.Async();
    for (int i = 0; i < Depth; ++i) {
        last = AddOne(last);
    }
    source.SetResult(0);
    EXPECT_EQ(last.Result(), Depth);
}

}  // namespace
}  // namespace Host
