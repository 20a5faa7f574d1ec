// Measurements are ratios within one run, so that they mean the same on every machine:
//
//     MEASURE(EasingBySelector, "at most 3") {
//         return Bench::Ratio([&] { ... }, [&] { ... });      // time of the first against the second
//     }
//
// Each prints one line: name, ratio, aim.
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

/// How often the time of `other` goes into that of `measured`. Both run in turns, the best time of each counts.
double Ratio(const std::function<void()>& measured, const std::function<void()>& other);

/// The best time of `work` in seconds, for things that cannot exist side by side, such as two worlds.
double BestSeconds(const std::function<void()>& work);

/// Keeps a value that nobody uses from being optimised away.
template <class T>
void Keep(T&& value) {
    benchmark::DoNotOptimize(std::forward<T>(value));
}

}  // namespace Bench

#define MEASURE(name, aim)                                         \
    static double name();                                          \
    static const Bench::Measurement name##Entry(#name, aim, name); \
    static double name()
