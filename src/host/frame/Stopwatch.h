// Measures real time:
//
//     const Host::Stopwatch watch;
//     Prepare(items);
//     Report(watch.Milliseconds());
//
// To spread work over several frames, use a `FrameBudget`. Game time comes from `Clock`.
#pragma once

#include <optional>

namespace Host {

class Stopwatch {
public:
    Stopwatch() : m_begin(Now()) {}

    double Milliseconds() const { return Now() - m_begin; }
    void Restart() { m_begin = Now(); }

    /// For tests: all stopwatches read this time until it is set again. Without a value they read the real clock.
    static void SetNow(std::optional<double> milliseconds);

private:
    static double Now();

    double m_begin;
};

}  // namespace Host
