// Tasks that wait for frames, and jobs on all cores.
#include "Bench.h"
#include "host/frame/FrameLoop.h"
#include "host/frame/Waits.h"
#include "host/jobs/Jobs.h"

#include <cmath>
#include <memory>
#include <vector>

namespace {

struct Called {
    virtual ~Called() = default;
    virtual void OnFrame() { ++count; }
    int count = 0;
};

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

MEASURE(ForEachOverAMillionByOneThread, "well below 1") {
    std::vector<float> values(1'000'000, 2.0f);
    const auto work = [&](std::size_t index) { values[index] = std::sin(values[index]) + 1.0f; };
    return Bench::Ratio([&] { Host::Jobs::ForEach(values.size(), 4096, work).Complete(); },
                        [&] {
                            for (std::size_t index = 0; index < values.size(); ++index) {
                                work(index);
                            }
                        });
}
