/*
 * Turns a stereo block into its echoes alone, in place. The constructor sizes the delay lines and
 * sets how much each comb feeds back. Run then sends each ear through its own combs and smears,
 * whose contents and positions carry on from block to block. After silent input Rest checks
 * whether a tail is left, and once there is none Run merely writes zeros.
 */
#include "host/sound/mixer/Reverb.h"

#include "host/sound/mixer/SoundScore.h"

#include <algorithm>
#include <cmath>

namespace Host {
namespace {

// Lengths in frames that share no divisor, so that no echo stands out. The right ear hears slightly longer ones.
constexpr std::array<int, 4> CombFrames{1433, 1601, 1867, 2053};
constexpr std::array<int, 2> SmearFrames{241, 613};
constexpr int EarSpread = 29;

constexpr float CombGain = 0.25f;
constexpr float SmearGain = 0.5f;

/// Below this nothing can be heard, and the smallest floats are slow to work with.
constexpr float Inaudible = 1e-7f;

bool IsSilent(const float* row, int count) {
    return std::all_of(row, row + count, [](float value) { return std::abs(value) < Inaudible; });
}

}  // namespace

// Damping stays below 1: at 1, dull would keep its initial zero and no comb would feed back.
Reverb::Reverb(ReverbSetting setting) : m_damping(std::clamp(setting.damping, 0.0f, 0.99f)) {
    // The lower limit keeps a setting of 0 from dividing by zero below.
    const double seconds = std::max(setting.seconds, 0.01f);
    for (std::size_t ear = 0; ear < m_ears.size(); ++ear) {
        const int spread = static_cast<int>(ear) * EarSpread;
        for (std::size_t i = 0; i < CombFrames.size(); ++i) {
            const int length = CombFrames[i] + spread;
            auto& comb = m_ears[ear].combs[i];
            comb.delay.resize(static_cast<std::size_t>(length));
            // A trip through the delay takes `length` frames, and all trips within `seconds`
            // together must scale by 0.001, which is 60 dB. For 1 second at 48,000 frames a
            // second, 1433 frames give 10^(-0.0896), about 0.81.
            comb.feedback = static_cast<float>(std::pow(10.0, -3.0 * length / (seconds * MixRate)));
        }
        for (std::size_t i = 0; i < SmearFrames.size(); ++i) {
            m_ears[ear].smears[i].delay.resize(static_cast<std::size_t>(SmearFrames[i] + spread));
        }
    }
}

void Reverb::Run(float* left, float* right, int count) {
    // Tested first, because RunEar overwrites the rows.
    const bool isFed = !IsSilent(left, count) || !IsSilent(right, count);
    if (!isFed && m_isResting) {
        std::fill_n(left, count, 0.0f);
        std::fill_n(right, count, 0.0f);
        return;
    }
    m_isResting = false;
    RunEar(m_ears[0], left, count);
    RunEar(m_ears[1], right, count);
    if (!isFed) {
        Rest();
    }
}

void Reverb::RunEar(Ear& ear, float* row, int count) const {
    for (int i = 0; i < count; ++i) {
        const float input = row[i] * CombGain;
        float sum = 0;
        for (auto& comb : ear.combs) {
            float& place = comb.delay[comb.at];
            sum += place;
            // Moves dull part of the way to the echo, which softens high tones at each trip. From
            // 0, with damping 0.5, an echo of 0.8 gives 0.4.
            comb.dull = place + m_damping * (comb.dull - place);
            place = input + comb.feedback * comb.dull;
            comb.at = comb.at + 1 == comb.delay.size() ? 0 : comb.at + 1;
        }
        for (auto& smear : ear.smears) {
            float& place = smear.delay[smear.at];
            const float before = place;
            // The output needs the value just stored, so this comes first. A single 1 gives -0.5
            // at once and 0.75 when it returns from the delay.
            place = sum + SmearGain * before;
            sum = before - SmearGain * place;
            smear.at = smear.at + 1 == smear.delay.size() ? 0 : smear.at + 1;
        }
        row[i] = sum;
    }
}

/// Once everything in the delays has died away, they are emptied and cost nothing until the next sound.
void Reverb::Rest() {
    const auto hasDiedAway = [](const auto& line) {
        return IsSilent(line.delay.data(), static_cast<int>(line.delay.size()));
    };
    for (const auto& ear : m_ears) {
        if (!std::ranges::all_of(ear.combs, hasDiedAway) || !std::ranges::all_of(ear.smears, hasDiedAway)) {
            return;
        }
    }
    for (auto& ear : m_ears) {
        std::ranges::for_each(ear.combs, [](Comb& comb) {
            std::ranges::fill(comb.delay, 0.0f);
            // Without this, a remainder would leak into the next sound. The positions can stay, as
            // every place now holds zero.
            comb.dull = 0;
        });
        std::ranges::for_each(ear.smears, [](Smear& smear) { std::ranges::fill(smear.delay, 0.0f); });
    }
    m_isResting = true;
}

}  // namespace Host
