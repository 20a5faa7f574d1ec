// Real time, for work that has to fit into a frame:
//
//     Host::Stopwatch watch;
//     for (auto& item : items) {
//         Prepare(item);
//         if (watch.Milliseconds() > 6) {
//             co_await Host::NextFrame(token);
//             watch.Restart();
//         }
//     }
//
// Everything else reads `Clock`.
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
