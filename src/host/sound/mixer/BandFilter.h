// Cuts away what lies below and above a band, second order on each side.
//
// Cut-offs run from 0 to 1 and stand for 20 Hz to 20 kHz. A low one of 0 and a high one of 1 mean no filter there:
// samples pass untouched.
#pragma once

#include <array>

namespace Host {

struct FrequencyBand {
    float low = 0;
    float high = 1;

    friend bool operator==(const FrequencyBand&, const FrequencyBand&) = default;

    /// What passes both.
    FrequencyBand Within(FrequencyBand other) const;
};

class BandFilter {
public:
    /// Filters a block in place; changes since the last one spread over it.
    void Run(float* const* rows, int channels, int count, FrequencyBand band);

private:
    /// One side: its frequency, and its share of the sound; the rest is the sound as it came.
    struct Cut {
        float frequency = 0;
        float share = 0;

        friend bool operator==(const Cut&, const Cut&) = default;
        Cut Next(bool isOn, float value) const;
    };
    using Cuts = std::array<Cut, 2>;  // below the band, above it

    /// What the filter remembers of a row: two numbers for each side.
    using Memory = std::array<float, 4>;

    /// While the cuts stand still, four samples and the memory after them are sums of the memory and four inputs.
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
