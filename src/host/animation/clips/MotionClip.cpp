/*
 * Holds a clip's tracks and events, and maps seconds of playing, which may run on through many
 * loops, to the clip's own time and to the events passed. Fill sets the length and sorts the
 * events; TimeAt and CollectEvents build on both.
 */
#include "host/animation/clips/MotionClip.h"

#include "host/frame/Clock.h"

#include <algorithm>
#include <cmath>

namespace Host {
namespace {

/// Stands for the end of every clip, also of those that loop.
constexpr double LastMoment = std::numeric_limits<double>::max();

float EndOf(const MotionClip::Content& content) {
    float end = 0;
    for (const ClipTrack& track : content.tracks) {
        for (const Curve& curve : track.curves) {
            end = std::max(end, curve.KeyCount() ? curve.Keys().back().time : 0);
        }
    }
    for (const ClipEvent& event : content.events) {
        end = std::max(end, event.at);
    }
    return end;
}

}  // namespace

void MotionClip::Fill(Content content) {
    // Has to come before the moves below, since EndOf reads the tracks and events.
    m_length = content.length.value_or(EndOf(content));
    m_loops = content.loops;
    m_tracks = std::move(content.tracks);
    m_events = std::move(content.events);
    std::ranges::stable_sort(m_events, {}, &ClipEvent::at);
}

float MotionClip::TimeAt(double seconds) const {
    if (!m_loops || m_length <= 0 || seconds == LastMoment) {
        return static_cast<float>(std::clamp<double>(seconds, 0, m_length));
    }
    const double time = std::fmod(seconds, m_length);
    // A clip of length 2 shows its end, not its start, at 4 seconds. Below, -0.5 becomes 1.5.
    if (time == 0 && seconds > 0) {
        return m_length;
    }
    return static_cast<float>(time < 0 ? time + m_length : time);
}

void MotionClip::CollectEvents(double from, double to, bool isStart, std::vector<ClipEvent>& events) const {
    if (to == LastMoment) {
        return;  // nothing was passed on the way there
    }
    // Both ends shift by the same tolerance, so an event on the border of two successive steps
    // falls into one of them, not both.
    const double after = isStart ? from - Clock::Tolerance : from + Clock::Tolerance;
    const double upTo = to + Clock::Tolerance;
    const bool isLooping = m_loops && m_length > 0;
    const auto loopAt = [&](double time) { return isLooping ? std::floor(std::max(time, 0.0) / m_length) : 0; };
    // With length 2, going from 1.5 to 4.5 visits loops 0 to 2. An event at 1 is tried at 1, 3 and
    // 5, and only 3 is in range.
    for (double loop = loopAt(from), last = loopAt(upTo); loop <= last; ++loop) {
        for (const ClipEvent& event : m_events) {
            const double time = event.at + loop * m_length;
            if (time > after && time <= upTo) {
                events.push_back(event);
            }
        }
    }
}

}  // namespace Host
