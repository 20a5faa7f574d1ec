// Tasks that wait for frames, and jobs on all cores.
#include "Bench.h"
#include "host/frame/FrameLoop.h"
#include "host/frame/Waits.h"
#include "host/jobs/Jobs.h"

#include <atomic>
#include <cmath>
#include <limits>
#include <memory>
#include <vector>

namespace {

// The call goes through a pointer to a separate object on the heap, the plainest way to reach many
// listeners in each frame.
struct Called {
    virtual ~Called() = default;
    virtual void OnFrame() { ++count; }
    int count = 0;
};

// Never returns by itself. It writes to the caller's number after every frame, so that number must
// stay in place while frames run.
Host::Task<> CountFrames(int& count) {
    while (true) {
        co_await Host::NextFrame();
        ++count;
    }
}

}  // namespace

MEASURE(TaskThatWaitsAFrameByVirtualCall, "as low as it gets") {
    constexpr int Count = 10'000;
    Host::FrameLoop loop;
    // Has its full size from the start, because the tasks keep references to its elements and
    // growing would move them.
    std::vector<int> counts(Count);
    std::vector<std::unique_ptr<Called>> called;
    for (int i = 0; i < Count; ++i) {
        called.push_back(std::make_unique<Called>());
        CountFrames(counts[i]).Forget();
    }
    return Bench::Ratio([&] { loop.Run(0.01); },
                        [&] {
                            for (const auto& each : called) {
                                each->OnFrame();
                            }
                        });
}

// A frame's jobs while a scene's files are read, against the same jobs alone: the time that the main thread spends on
// them itself.
MEASURE(MainThreadsShareOfJobsWhileLoadingByWithout, "at most 1.2") {
    // Waits by the thread's own time, so a job has the same amount of work even if its thread is
    // interrupted.
    const auto spin = [](double milliseconds) {
        const double end = Bench::OwnMilliseconds() + milliseconds;
        while (Bench::OwnMilliseconds() < end) {
        }
    };
    const auto ownTime = [&] {
        double least = std::numeric_limits<double>::max();
        for (int round = 0; round < 30; ++round) {
            const double begin = Bench::OwnMilliseconds();
            // The jobs add up to 6.4 milliseconds of work. If four threads shared them evenly, the
            // main thread would spend 1.6 on them itself. The least of thirty rounds counts.
            Host::Jobs::ForEach(64, 1, [&](std::size_t) { spin(0.1); }).Complete();
            least = std::min(least, Bench::OwnMilliseconds() - begin);
        }
        return least;
    };
    const double alone = ownTime();
    std::atomic<bool> isRead = false;
    for (int i = 0; i < 32; ++i) {
        // These jobs stand for the reading of files and keep spinning until the flag is set, so
        // they last through the whole second measurement.
        Host::Jobs::RunAside([&] {
            while (!isRead) {
                spin(1);
            }
        });
    }
    const double whileLoading = ownTime();
    // The flag must be set before FinishAll, which would otherwise wait for jobs that do not end.
    // They refer to local variables, so they have to be over before the function returns.
    isRead = true;
    Host::Jobs::FinishAll();
    return whileLoading / alone;
}

MEASURE(ForEachOverAMillionByOneThread, "well below 1") {
    std::vector<float> values(1'000'000, 2.0f);
    // A sine plus one stays between 0 and 2, so the values can be worked on again and again
    // without running away. Each index touches only its own element, so threads do not meet.
    const auto work = [&](std::size_t index) { values[index] = std::sin(values[index]) + 1.0f; };
    return Bench::Ratio([&] { Host::Jobs::ForEach(values.size(), 4096, work).Complete(); },
                        [&] {
                            for (std::size_t index = 0; index < values.size(); ++index) {
                                work(index);
                            }
                        });
}
