// Measures real time:
//
//     const Host::Stopwatch watch;
//     Prepare(items);
//     Report(watch.Milliseconds());
//
// Work that has to fit into a frame takes a `FrameBudget`, and the game itself reads `Clock`.
#pragma once

#include <optional>

namespace Host {

class Stopwatch {
public:
    Stopwatch() : m_begin(Now()) {}

    double Milliseconds() const { return Now() - m_begin; }
    void Restart() { m_begin = Now(); }

    /// For tests: all stopwatches read this time, until it is set anew or given back to the real clock.
    static void SetNow(std::optional<double> milliseconds);

private:
    static double Now();

    double m_begin;
};

}  // namespace Host
