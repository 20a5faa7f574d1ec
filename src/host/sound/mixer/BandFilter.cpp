/*
 * Cuts away what lies below and above a frequency band, in place, for each channel. When the band
 * changes, `RunMoving` glides to the new settings over one block; after that, `RunSteady` works on
 * four samples at a time with sums that `FindSums` prepares once. Both continue from the same
 * memory per channel, so switching between them leaves no gap in the signal.
 */
#include "host/sound/mixer/BandFilter.h"

#include "host/sound/mixer/SoundScore.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Host {
namespace {

// Equal steps of the value are equal ratios of frequency: 0 gives 20 Hz, 0.5 about 632 Hz, and 1
// gives 20000 Hz. The tangent makes up for the way a digital filter bends frequencies, so the cut
// lands where it was asked for.
float FrequencyOf(float value) {
    const double hertz = 20.0 * std::pow(1000.0, std::clamp(static_cast<double>(value), 0.0, 1.0));
    return static_cast<float>(std::tan(std::numbers::pi * hertz / MixRate));
}

/// What dies away must reach zero: the smallest floats are slow to work with.
float Settled(float value) {
    return std::abs(value) < 1e-15f ? 0.0f : value;
}

}  // namespace

// The result is the overlap of both bands: the higher low end and the lower high end.
FrequencyBand FrequencyBand::Within(FrequencyBand other) const {
    return {std::max(low, other.low), std::min(high, other.high)};
}

/// A side that is switched on or off keeps its frequency meanwhile.
BandFilter::Cut BandFilter::Cut::Next(bool isOn, float value) const {
    return {isOn ? FrequencyOf(value) : frequency, isOn ? 1.0f : 0.0f};
}

void BandFilter::Run(float* const* rows, int channels, int count, FrequencyBand band) {
    Cuts target = m_cuts;
    if (band != m_band) {
        // A low end of 0 and a high end of 1 cut nothing, so that side is switched off.
        target = {m_cuts[0].Next(band.low > 0, band.low), m_cuts[1].Next(band.high < 1, band.high)};
        m_band = band;
    }
    for (std::size_t side = 0; side < 2; ++side) {
        // A side that was off cannot be heard, so it takes its new frequency at once. Only its
        // share then fades in, without a sweep from the old frequency.
        if (m_cuts[side].share == 0) {
            m_cuts[side].frequency = target[side].frequency;
        }
    }
    const bool isMoving = m_cuts != target;
    if (!isMoving && m_cuts[0].share == 0 && m_cuts[1].share == 0) {
        // With both sides off, the samples stay untouched, and the filter later starts from
        // silence instead of old memory.
        m_memory = {};
        return;
    }
    if (!isMoving && !m_hasSums) {
        FindSums();
    }
    for (int channel = 0; channel < channels; ++channel) {
        Memory& memory = m_memory[static_cast<std::size_t>(channel)];
        if (isMoving) {
            RunMoving(rows[channel], count, m_cuts, target, memory);
        } else {
            RunSteady(rows[channel], count, memory);
        }
        std::ranges::transform(memory, memory.begin(), Settled);
    }
    m_cuts = target;
    // The sums hold only for the cuts they were made from, so a block that moved them makes the
    // sums stale.
    m_hasSums = !isMoving;
}

/// A state-variable filter for each side: it stays calm while its frequency moves.
float BandFilter::Step(float input, const Cuts& cuts, Memory& memory) {
    // This damping gives the flattest response, without a peak at the cut.
    constexpr float Damping = std::numbers::sqrt2_v<float>;
    for (std::size_t side = 0; side < 2; ++side) {
        const float g = cuts[side].frequency;
        float& first = memory[2 * side];
        float& second = memory[2 * side + 1];
        // Solves for the band output directly, as it depends on itself through the feedback. With
        // `g` 1, empty memory and input 1, it is 1 / 3.414, about 0.293.
        const float band = (first + g * (input - second)) / (1 + g * (g + Damping));
        const float low = second + g * band;
        first = 2 * band - first;
        second = 2 * low - second;
        const float kept = side == 0 ? input - Damping * band - low : low;
        // Blends by share: at 0.25, a quarter is filtered and the rest passes. The second side
        // then works on the first one's result.
        input += cuts[side].share * (kept - input);
    }
    return input;
}

void BandFilter::RunMoving(float* row, int count, Cuts cuts, const Cuts& target, Memory& memory) {
    Cuts step;
    for (std::size_t side = 0; side < 2; ++side) {
        step[side].frequency = (target[side].frequency - cuts[side].frequency) / static_cast<float>(count);
        step[side].share = (target[side].share - cuts[side].share) / static_cast<float>(count);
    }
    for (int i = 0; i < count; ++i) {
        for (std::size_t side = 0; side < 2; ++side) {
            // Moves before the sample is filtered, so the last sample reaches the target, where
            // the next block goes on. A share from 0 to 1 over 4 samples takes 0.25, 0.5, 0.75 and
            // 1.
            cuts[side].frequency += step[side].frequency;
            cuts[side].share += step[side].share;
        }
        row[i] = Step(row[i], cuts, memory);
    }
}

/// The filter is linear: what it makes of each input alone tells what it makes of all together.
void BandFilter::FindSums() {
    // Inputs 0 to 3 are the memory, 4 to 7 the samples; the outputs are ordered alike. Each run
    // sets one input to 1 and records the memory and the four results.
    for (std::size_t input = 0; input < 8; ++input) {
        Memory memory{};
        std::array<float, 4> samples{};
        (input < 4 ? memory[input] : samples[input - 4]) = 1;
        for (std::size_t i = 0; i < 4; ++i) {
            m_sums[input][4 + i] = Step(samples[i], m_cuts, memory);
        }
        std::ranges::copy(memory, m_sums[input].begin());
    }
}

void BandFilter::RunSteady(float* row, int count, Memory& memory) const {
    int i = 0;
    std::array<float, 8> result{memory[0], memory[1], memory[2], memory[3]};
    for (; i + 4 <= count; i += 4) {
        // Each output is the sum of all inputs times their factors, so the four samples need not
        // wait for one another as in `Step`. All inputs are read before the row is overwritten.
        std::array<float, 8> sums{};
        for (std::size_t input = 8; input-- > 0;) {  // the memory last, as it is there last
            const float value = input < 4 ? result[input] : row[i + static_cast<int>(input) - 4];
            for (std::size_t output = 0; output < 8; ++output) {
                sums[output] += m_sums[input][output] * value;
            }
        }
        result = sums;
        std::copy_n(result.begin() + 4, 4, row + i);
    }
    // The memory must be written back before the leftover samples use it. Of 10 samples, 8 go
    // through the sums and 2 through `Step`.
    std::copy_n(result.begin(), 4, memory.begin());
    for (; i < count; ++i) {
        row[i] = Step(row[i], m_cuts, memory);
    }
}

}  // namespace Host
