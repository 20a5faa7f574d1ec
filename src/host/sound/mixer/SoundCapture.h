// Records the mixer's output for as long as it exists, so that tests can measure what is heard:
//
//     SoundCapture heard;
//     world.Run(10);
//     EXPECT_NEAR(heard.Rms(0, 20, 200), 0.25, 0.0025);
//
// Records nothing while an output device is open.
#pragma once

#include <vector>

namespace Host {

class SoundCapture {
public:
    SoundCapture();
    SoundCapture(const SoundCapture&) = delete;
    SoundCapture& operator=(const SoundCapture&) = delete;
    ~SoundCapture();

    /// Returns the recorded samples as pairs of left and right, 48,000 pairs a second.
    const std::vector<float>& Samples() const { return m_samples; }
    double Milliseconds() const;

    // These measure one ear (0 left, 1 right) between two times, in milliseconds since the recording began.

    float Rms(int ear, double fromMs, double toMs) const;

    /// Returns the frequency of a pure tone in hertz; 0 for silence.
    float Frequency(int ear, double fromMs, double toMs) const;

private:
    friend class SoundSystem;

    std::vector<float> Row(int ear, double fromMs, double toMs) const;

    std::vector<float> m_samples;
};

}  // namespace Host
