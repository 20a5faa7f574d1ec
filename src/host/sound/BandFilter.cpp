/*
 * Filters blocks in place with two state-variable filters in a row: a high-pass at the band's low
 * edge, then a low-pass at its high edge. Each side remembers its cut-off, its share of filtered
 * sound and two values per channel, and moves from the last block's settings to the new ones
 * sample by sample, so that changes do not click.
 */
#include "host/sound/BandFilter.h"

#include "host/sound/SoundScore.h"

#include <numbers>

namespace Host {
namespace {

// The scale is exponential: 0.5 gives 20 * sqrt(1000), about 632 Hz. The tangent turns that into
// the filter's factor.
float CutOf(float value) {
    const double hertz = 20.0 * std::pow(1000.0, static_cast<double>(value));
    return static_cast<float>(std::tan(std::numbers::pi * hertz / MixRate));
}

/// What dies away must reach zero: the smallest floats are slow to work with.
float Settled(float value) {
    return std::abs(value) < 1e-15f ? 0.0f : value;
}

}  // namespace

// Bands that do not overlap give a low edge above the high one.
FrequencyBand FrequencyBand::Within(FrequencyBand other) const {
    return {std::max(low, other.low), std::min(high, other.high)};
}

void BandFilter::Run(float* const* rows, int channels, int count, FrequencyBand band) {
    m_below.Run<false>(rows, channels, count, band.low <= 0 ? 0 : CutOf(std::min(band.low, 1.0f)));
    m_above.Run<true>(rows, channels, count, band.high >= 1 ? 0 : CutOf(std::max(band.high, 0.0f)));
}

template <bool KeepsLow>
void BandFilter::Side::Run(float* const* rows, int channels, int count, float cut) {
    const float share = cut > 0 ? 1.0f : 0.0f;
    // A side that was just switched off does not return here: it runs one more block, in which its
    // share fades to zero.
    if (share == 0 && m_share == 0) {
        return;
    }
    // After a pause the memory belongs to old sound, so it is cleared, and the cut-off starts at
    // its target. Just the share fades in.
    if (m_share == 0) {
        m_memory = {};
        m_cut = cut;
    }
    // While fading out, the last cut-off stays, as a sweep down to 0 would be heard.
    const float lastCut = cut > 0 ? cut : m_cut;
    for (int channel = 0; channel < channels; ++channel) {
        // The memory has room for two channels, so `channels` must not exceed 2.
        RunRow<KeepsLow>(rows[channel], count, lastCut, share, m_memory[static_cast<std::size_t>(channel)]);
    }
    // Stored after the loop, because the ramps of all channels start from the old values.
    m_cut = lastCut;
    m_share = share;
}

// A state-variable filter: it stays calm while its frequency moves.
template <bool KeepsLow>
void BandFilter::Side::RunRow(float* row, int count, float cut, float share, std::array<float, 2>& memory) const {
    constexpr float Damping = std::numbers::sqrt2_v<float>;
    const float cutStep = (cut - m_cut) / static_cast<float>(count);
    const float shareStep = (share - m_share) / static_cast<float>(count);
    auto [first, second] = memory;
    float g = m_cut;
    float a = 1 / (1 + g * (g + Damping));
    for (int i = 0; i < count; ++i) {
        if (cutStep != 0) {
            g += cutStep;
            a = 1 / (1 + g * (g + Damping));
        }
        const float input = row[i];
        const float rest = input - second;
        const float band = a * (first + g * rest);
        const float low = second + g * band;
        first = 2 * band - first;
        second = 2 * low - second;
        const float kept = KeepsLow ? low : input - Damping * band - low;
        const float wet = m_share + shareStep * static_cast<float>(i + 1);
        row[i] = input + wet * (kept - input);
    }
    memory = {Settled(first), Settled(second)};
}

}  // namespace Host
