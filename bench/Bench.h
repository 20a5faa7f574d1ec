// Measures speed as the ratio between two pieces of work in the same run, so that the results are comparable between
// computers:
//
//     MEASURE(EasingBySelector, "at most 3") {
//         return Bench::Ratio([&] { ... }, [&] { ... });      // time of the first against the second
//     }
//
// Each measurement prints one line: its name, the ratio, and the aim.
#pragma once

#include <benchmark/benchmark.h>

#include <functional>
#include <string_view>

namespace Bench {

struct Measurement {
    Measurement(std::string_view name, std::string_view aim, double (*run)());

    std::string_view name;
    std::string_view aim;
    double (*run)();
};

/// Returns the time of `measured` divided by the time of `other`. Both run alternately, and the best time of each
/// counts.
double Ratio(const std::function<void()>& measured, const std::function<void()>& other);

/// Returns the best time of `work` in seconds. Use it for things that cannot exist at the same time, such as two
/// worlds.
double BestSeconds(const std::function<void()>& work);

/// Returns the time that this thread has spent itself, so that other threads and programs do not count.
double OwnMilliseconds();

/// Prevents the compiler from optimising away a value that is not used.
template <class T>
void Keep(T&& value) {
    benchmark::DoNotOptimize(std::forward<T>(value));
}

}  // namespace Bench

#define MEASURE(name, aim)                                         \
    static double name();                                          \
    static const Bench::Measurement name##Entry(#name, aim, name); \
    static double name()
