// measure [WORD]: runs all measurements, or those whose name holds WORD.
//
// Pictures are drawn up to the graphics driver, but the driver throws them away. So a computer without a graphics card
// measures the program, too.
#include "Bench.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <limits>
#include <vector>

namespace Bench {
namespace {

std::vector<const Measurement*>& All() {
    static std::vector<const Measurement*> all;
    return all;
}

double SecondsOf(const std::function<void()>& work, int repetitions) {
    const auto begin = std::chrono::steady_clock::now();
    for (int i = 0; i < repetitions; ++i) {
        work();
    }
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count() / repetitions;
}

int RepetitionsFor(const std::function<void()>& work) {
    constexpr double LongEnough = 0.005;  // seconds, well above what the clock can tell apart
    work();                               // the first time may take much longer than all others
    return std::max(1, static_cast<int>(LongEnough / std::max(SecondsOf(work, 1), 1e-8)));
}

}  // namespace

Measurement::Measurement(std::string_view name_, std::string_view aim_, double (*run_)())
    : name(name_), aim(aim_), run(run_) {
    All().push_back(this);
}

double Ratio(const std::function<void()>& measured, const std::function<void()>& other) {
    const int measuredTimes = RepetitionsFor(measured);
    const int otherTimes = RepetitionsFor(other);
    double best = std::numeric_limits<double>::max();
    double otherBest = best;
    for (int round = 0; round < 15; ++round) {
        best = std::min(best, SecondsOf(measured, measuredTimes));
        otherBest = std::min(otherBest, SecondsOf(other, otherTimes));
    }
    return best / otherBest;
}

double BestSeconds(const std::function<void()>& work) {
    const int times = RepetitionsFor(work);
    double best = std::numeric_limits<double>::max();
    for (int round = 0; round < 30; ++round) {
        best = std::min(best, SecondsOf(work, times));
    }
    return best;
}

double OwnMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

}  // namespace Bench

int main(int count, char** arguments) {
    setenv("GALLIUM_NOOP", "true", true);     // the driver does nothing, which leaves the program's own part
    setenv("GALLIUM_THREAD", "false", true);  // nor does it record its work for a thread of its own
    const std::string_view wanted = count > 1 ? arguments[1] : "";
    for (const auto* measurement : Bench::All()) {
        if (measurement->name.find(wanted) != std::string_view::npos) {
            fmt::print("{:<60} {:>10.3f}   {}\n", measurement->name, measurement->run(), measurement->aim);
        }
    }
    return 0;
}
