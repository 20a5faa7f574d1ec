/*
 * Collects squares and peaks of incoming stereo frames in a ring of short slices. Each time a
 * slice is full, the levels over the last slices are worked out and stored in atomics, which is
 * all that `Levels` reads, so a reader never touches the ring.
 */
#include "host/sound/mixer/LevelWindow.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>

namespace Host {
namespace {

// Reductions may take their items in any order, so that no step waits for the one before.
constexpr auto Greater = [](float one, float other) { return std::max(one, other); };
constexpr auto Height = [](float sample) { return std::abs(sample); };

}  // namespace

void LevelWindow::Add(const float* left, const float* right, int count) {
    const std::array<const float*, 2> rows{left, right};
    for (int done = 0; done < count;) {
        // A slice may fill up in the middle of the input: with 200 frames in it and 100 to add, 40
        // finish it and 60 open the next.
        const int length = std::min(count - done, SliceFrames - m_filled);
        Slice& slice = m_slices[m_current];
        for (std::size_t channel = 0; channel < 2; ++channel) {
            const float* const first = rows[channel] + done;
            slice.squares[channel] += std::transform_reduce(first, first + length, first, 0.0f);
            slice.peak[channel] = std::transform_reduce(first, first + length, slice.peak[channel], Greater, Height);
        }
        done += length;
        m_filled += length;
        if (m_filled == SliceFrames) {
            FinishSlice();
        }
    }
}

void LevelWindow::FinishSlice() {
    for (std::size_t channel = 0; channel < 2; ++channel) {
        float squares = 0;
        float peak = 0;
        for (std::size_t age = 0; age < ShortSlices; ++age) {
            // Steps back from the slice just filled; adding HoldSlices keeps the index from going
            // below zero. With slice 3 current, age 5 is slice 198.
            const Slice& slice = m_slices[(m_current + HoldSlices - age) % HoldSlices];
            squares += slice.squares[channel];
            peak = std::max(peak, slice.peak[channel]);
        }
        const float hold = std::transform_reduce(m_slices.begin(), m_slices.end(), 0.0f, Greater,
                                                 [&](const Slice& slice) { return slice.peak[channel]; });
        // Slices not filled yet count as silence, so the value climbs over the first ten slices.
        m_rms[channel].store(std::sqrt(squares / (ShortSlices * SliceFrames)), std::memory_order_relaxed);
        m_peak[channel].store(peak, std::memory_order_relaxed);
        m_hold[channel].store(hold, std::memory_order_relaxed);
    }
    m_current = (m_current + 1) % HoldSlices;
    // Clears the oldest slice for reuse, as `Add` accumulates into it.
    m_slices[m_current] = {};
    m_filled = 0;
}

SoundLevels LevelWindow::Levels() const {
    SoundLevels levels;
    levels.channels = 2;
    for (std::size_t channel = 0; channel < 2; ++channel) {
        levels.rms[channel] = m_rms[channel].load(std::memory_order_relaxed);
        levels.peak[channel] = m_peak[channel].load(std::memory_order_relaxed);
        levels.peakHold[channel] = m_hold[channel].load(std::memory_order_relaxed);
    }
    return levels;
}

}  // namespace Host
