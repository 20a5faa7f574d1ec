/*
 * Measures recorded output by ear and time. A capture enters its address in the running sound
 * system's list and removes it at its end, so it can't be copied. Rms and Frequency both work on
 * the frames that Row picks from the interleaved samples.
 */
#include "host/sound/mixer/SoundCapture.h"

#include "host/sound/SoundSystem.h"
#include "host/sound/mixer/SoundScore.h"

#include <algorithm>
#include <cmath>

namespace Host {

SoundCapture::SoundCapture() {
    SoundSystem::Running().m_captures.push_back(this);
}

SoundCapture::~SoundCapture() {
    // The sound system may have ended before the capture.
    if (SoundSystem::IsRunning()) {
        std::erase(SoundSystem::Running().m_captures, this);
    }
}

double SoundCapture::Milliseconds() const {
    return MsOfFrames(static_cast<double>(m_samples.size() / 2));
}

std::vector<float> SoundCapture::Row(int ear, double fromMs, double toMs) const {
    // The end is exclusive and limited to what was recorded, so a later range gives an empty row.
    // From 20 to 200 ms are frames 960 to 9599.
    const auto end = std::min(static_cast<std::size_t>(FramesOfMs(toMs)), m_samples.size() / 2);
    std::vector<float> row;
    for (auto frame = static_cast<std::size_t>(FramesOfMs(fromMs)); frame < end; ++frame) {
        row.push_back(m_samples[2 * frame + static_cast<std::size_t>(ear)]);
    }
    return row;
}

float SoundCapture::Rms(int ear, double fromMs, double toMs) const {
    double squares = 0;
    const auto row = Row(ear, fromMs, toMs);
    for (const float value : row) {
        squares += static_cast<double>(value) * value;
    }
    return row.empty() ? 0 : static_cast<float>(std::sqrt(squares / static_cast<double>(row.size())));
}

float SoundCapture::Frequency(int ear, double fromMs, double toMs) const {
    const auto row = Row(ear, fromMs, toMs);
    int rises = 0;
    double first = 0;
    double last = 0;
    for (std::size_t i = 1; i < row.size(); ++i) {
        if (row[i - 1] < 0 && row[i] >= 0) {
            // Places the crossing between two frames: -0.25 at frame 9 and 0.75 at frame 10 give
            // 9.25.
            last = static_cast<double>(i) - row[i] / (row[i] - row[i - 1]);
            first = rises++ == 0 ? last : first;
        }
    }
    // Periods lie between crossings, so 11 rises over 1000 frames are 10 periods, or 480 Hz. Fewer
    // than two rises enclose none.
    return rises < 2 ? 0 : static_cast<float>((rises - 1) * MixRate / (last - first));
}

}  // namespace Host
