// A band-pass filter: removes frequencies below `low` and above `high`, with a second-order filter on each side.
//
// The cut-offs run from 0 to 1, which stand for 20 Hz to 20 kHz. A `low` of 0 or a `high` of 1 switches that side off.
#pragma once

#include <array>

namespace Host {

struct FrequencyBand {
    float low = 0;
    float high = 1;

    friend bool operator==(const FrequencyBand&, const FrequencyBand&) = default;

    /// Returns the band that passes both filters.
    FrequencyBand Within(FrequencyBand other) const;
};

class BandFilter {
public:
    /// Filters a block of samples in place. If the band has changed since the last block, the change is spread over
    /// this one, so that it does not click.
    void Run(float* const* rows, int channels, int count, FrequencyBand band);

private:
    /// The filter of one side: its cut-off frequency, and how much of the filtered sound is mixed with the original.
    struct Cut {
        float frequency = 0;
        float share = 0;

        friend bool operator==(const Cut&, const Cut&) = default;
        Cut Next(bool isOn, float value) const;
    };
    using Cuts = std::array<Cut, 2>;  // below the band, above it

    /// The filter's state for one channel: two numbers for each side.
    using Memory = std::array<float, 4>;

    /// While the cut-offs do not change, the next four samples and the state after them are weighted sums of the
    /// present state and four inputs. These are the weights.
    using Sums = std::array<std::array<float, 8>, 8>;

    static float Step(float input, const Cuts& cuts, Memory& memory);
    static void RunMoving(float* row, int count, Cuts cuts, const Cuts& target, Memory& memory);
    void RunSteady(float* row, int count, Memory& memory) const;
    void FindSums();

    FrequencyBand m_band;
    Cuts m_cuts{};
    std::array<Memory, 2> m_memory{};
    Sums m_sums{};
    bool m_hasSums = false;
};

}  // namespace Host
