// Makes an exact run go as on a slow machine: loading and saving take many frames, and frames last unevenly long, above
// all after something was loaded. Each seed gives another machine, which takes the same course in every run:
//
//     SlowMachine machine(7);
//     machine.Begin();                                // before each new world
//     world.Run(machine.NextFrame());
#pragma once

#include "host/base/Random.h"

#include <cstdint>

namespace Fennic::Solvane {

class SlowMachine {
public:
    explicit SlowMachine(std::uint32_t seed) : m_seed(seed), m_random(seed) {}
    SlowMachine(const SlowMachine&) = delete;
    SlowMachine& operator=(const SlowMachine&) = delete;
    ~SlowMachine();

    /// Slows down the loading and saving of the world that is created next, and seeds its random numbers.
    void Begin();

    /// Returns how long the next frame lasts, in seconds.
    double NextFrame();

private:
    const std::uint32_t m_seed;
    Host::RandomSource m_random;
    std::int64_t m_seenTurns = 0;  // of loads, up to the last frame
};

}  // namespace Fennic::Solvane
