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
    class Side {
    public:
        /// `cut` is the frequency as the filter's factor, 0 for no filter.
        template <bool KeepsLow>
        void Run(float* const* rows, int channels, int count, float cut);

    private:
        template <bool KeepsLow>
        void RunRow(float* row, int count, float cut, float share, std::array<float, 2>& memory) const;

        float m_cut = 0;
        float m_share = 0;  // of the filtered sound; the rest is the sound as it came
        std::array<std::array<float, 2>, 2> m_memory{};
    };

    Side m_below;
    Side m_above;
};

}  // namespace Host
