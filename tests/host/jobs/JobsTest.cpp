/*
 * Checks how jobs are split, chained, joined and waited for, and that they reuse their memory.
 * Each call returns a handle; passing it to a later job makes that job wait, and Complete waits
 * for the job and throws what it threw. The jobs refer to locals of the tests, so each test waits
 * for them before it returns.
 */
#include "host/jobs/Jobs.h"

#include "CountAllocations.h"
#include "host/base/Errors.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <future>
#include <numeric>
#include <span>

namespace Host {
namespace {

struct Square {
    std::span<const int> numbers;
    std::span<int> squares;

    // Adds instead of assigning, so an index that runs twice gives a wrong sum.
    void Run(std::size_t index) const { squares[index] += numbers[index] * numbers[index]; }
};

TEST(Jobs, RunEachIndexOnceAndThenWhatComesAfter) {
    std::vector<int> numbers(1000);
    std::iota(numbers.begin(), numbers.end(), 1);
    std::vector<int> squares(numbers.size());
    int sum = 0;

    const auto squared = Jobs::ForEach(numbers.size(), 32, Square{numbers, squares});
    const auto summed = Jobs::Run([&] { sum = std::accumulate(squares.begin(), squares.end(), 0); }, squared);
    summed.Complete();

    EXPECT_TRUE(squared.IsDone());
    // The sum of the squares from 1 to n is n(n + 1)(2n + 1) / 6. The product is 2,003,001,000,
    // which still fits into an int.
    EXPECT_EQ(sum, 1000 * 1001 * 2001 / 6);
}

TEST(Jobs, JoinWaitsForAll) {
    std::atomic<int> done = 0;
    std::vector<JobHandle> handles;
    const auto count = [&] { ++done; };
    // An empty handle counts as done. The inner job of the chain counts too, which makes three.
    const auto all = Jobs::Join(Jobs::Run(count), JobHandle(), Jobs::Run(count, Jobs::Run(count)));
    int seen = 0;
    Jobs::Run([&] { seen = done; }, all).Complete();
    EXPECT_EQ(seen, 3);
}

TEST(Jobs, FailuresLeaveCompleteAndStopWhatComesAfter) {
    bool hasRun = false;
    const auto failing = Jobs::ForEach(100, 10, [](std::size_t index) {
        // Index 55 lies in the sixth batch of ten. The exception reaches the dependent job's
        // handle as well, without that job running.
        if (index == 55) {
            throw FormatException("55");
        }
    });
    const auto after = Jobs::Run([&] { hasRun = true; }, failing);
    EXPECT_THROW(after.Complete(), FormatException);
    EXPECT_THROW(failing.Complete(), FormatException);
    EXPECT_FALSE(hasRun);
}

TEST(Jobs, ChainsGoOnWhileNobodyHelps) {
    std::atomic<int> done = 0;
    JobHandle last;
    for (int i = 0; i < 10'000; ++i) {
        last = Jobs::Run([&] { ++done; }, last);
    }
    Jobs::FinishAll();
    EXPECT_TRUE(last.IsDone());
    EXPECT_EQ(done, 10'000);
}

TEST(Jobs, ReuseTheMemoryOfEarlierOnes) {
    std::array<int, 64> numbers{};
    const auto runChains = [&] {
        for (int i = 0; i < 1000; ++i) {
            const auto counted = Jobs::ForEach(numbers.size(), 8, [&](std::size_t index) { ++numbers[index]; });
            Jobs::Join(Jobs::Run([&] { numbers[0] = 0; }, counted), counted).Complete();
        }
    };
    // The first round may allocate; the second has to manage with what the first left behind.
    runChains();
    EXPECT_LT(AllocationsOf(runChains), 100);  // each worker may still hold the job that it has just finished
}

TEST(Jobs, FindWorkersHoweverManyFilesAreRead) {
    std::atomic<bool> isRead = false;
    std::vector<JobHandle> reading;
    for (int i = 0; i < 32; ++i) {
        // Each of these blocks its thread until isRead is set, as a slow file would. The ordinary
        // job below must still find a worker.
        reading.push_back(Jobs::RunAside([&] { isRead.wait(false); }));
    }
    std::promise<void> done;
    Jobs::Run([&] { done.set_value(); });
    EXPECT_EQ(done.get_future().wait_for(std::chrono::seconds(10)), std::future_status::ready);
    isRead = true;
    isRead.notify_all();
    Jobs::FinishAll();
    EXPECT_TRUE(std::ranges::all_of(reading, &JobHandle::IsDone));
}

TEST(Jobs, AllocateNothingWhileNoWorkerComes) {
    std::atomic<bool> isFree = false;
    // Each index blocks whoever runs it, which keeps the workers busy. The calling thread then has
    // to run the small loops itself inside Complete.
    const auto busy = Jobs::ForEach(1024, 1, [&](std::size_t) { isFree.wait(false); });
    const auto runJobs = [](int count) {
        for (int i = 0; i < count; ++i) {
            Jobs::ForEach(64, 8, [](std::size_t) {}).Complete();
        }
    };
    runJobs(1);
    EXPECT_EQ(AllocationsOf([&] { runJobs(1000); }), 0);
    // Must come before busy.Complete(), which would otherwise wait for ever.
    isFree = true;
    isFree.notify_all();
    busy.Complete();
}

}  // namespace
}  // namespace Host
