// Measures the level of a stereo sound while it is mixed. `Levels` may be called from any thread.
#pragma once

#include "host/sound/banks/SoundRecords.h"

#include <array>
#include <atomic>

namespace Host {

class LevelWindow {
public:
    void Add(const float* left, const float* right, int count);

    SoundLevels Levels() const;

private:
    static constexpr int SliceFrames = 240;  // 5 ms
    static constexpr int ShortSlices = 10;
    static constexpr int HoldSlices = 200;

    struct Slice {
        std::array<float, 2> squares{};
        std::array<float, 2> peak{};
    };

    void FinishSlice();

    std::array<Slice, HoldSlices> m_slices;
    std::size_t m_current = 0;
    int m_filled = 0;  // frames in the current slice

    std::array<std::atomic<float>, 2> m_rms{};
    std::array<std::atomic<float>, 2> m_peak{};
    std::array<std::atomic<float>, 2> m_hold{};
};

}  // namespace Host
