// Keeps what is mixed while it lives, so that tests can measure what is heard:
//
//     SoundCapture heard;
//     world.Run(10);
//     EXPECT_NEAR(heard.Rms(0, 20, 200), 0.25, 0.0025);
//
// Nothing is kept while a sound device pulls the mixer.
#pragma once

#include <span>
#include <vector>

namespace Host {

class SoundCapture {
public:
    SoundCapture();
    SoundCapture(const SoundCapture&) = delete;
    SoundCapture& operator=(const SoundCapture&) = delete;
    ~SoundCapture();

    /// Pairs of left and right, 48,000 a second.
    const std::vector<float>& Samples() const { return m_samples; }
    double Milliseconds() const;

    // Of one ear (0 left, 1 right) between two moments, in milliseconds since the beginning.

    float Rms(int ear, double fromMs, double toMs) const;

    /// Of a plain tone, in hertz; 0 for silence.
    float Frequency(int ear, double fromMs, double toMs) const;

private:
    friend class SoundSystem;

    std::vector<float> Row(int ear, double fromMs, double toMs) const;

    std::vector<float> m_samples;
};

}  // namespace Host
