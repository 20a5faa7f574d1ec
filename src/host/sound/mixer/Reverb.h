// A reverb for small rooms: four parallel comb filters for each ear, followed by two all-pass filters.
#pragma once

#include <array>
#include <vector>

namespace Host {

struct ReverbSetting {
    float seconds = 1;     // until the sound has died away by 60 dB
    float damping = 0.5f;  // 0: bright, 1: dull
};

class Reverb {
public:
    explicit Reverb(ReverbSetting setting);

    /// Replaces a stereo block by its reverberation, without the original sound.
    void Run(float* left, float* right, int count);

private:
    struct Comb {
        std::vector<float> delay;
        std::size_t at = 0;
        float feedback = 0;
        float dull = 0;  // the last value, for the damping
    };
    struct Smear {
        std::vector<float> delay;
        std::size_t at = 0;
    };
    struct Ear {
        std::array<Comb, 4> combs;
        std::array<Smear, 2> smears;
    };

    void RunEar(Ear& ear, float* row, int count) const;
    void Rest();

    std::array<Ear, 2> m_ears;
    float m_damping;
    bool m_isResting = true;
};

}  // namespace Host
