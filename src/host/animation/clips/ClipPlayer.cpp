/*
 * Runs one selected clip in steps: `Advance` moves the time, binds the clip and collects events,
 * `Show` samples it, and `Report` delivers the events.
 */
#include "host/animation/clips/ClipPlayer.h"

#include "host/base/Log.h"

#include <algorithm>

namespace Host {

void ClipPlayer::SetClip(const std::string& name) {
    const auto found = std::ranges::find(m_clips, name, &NamedClip::name);
    if (found == m_clips.end()) {
        Log::Warning(fmt::format("It has no clip \"{}\".", name), this);
        return;
    }
    m_clip = ClipSampler(found->clip);
    m_time = 0;
    m_isNewTime = true;
}

void ClipPlayer::Stop() {
    m_isPlaying = false;
    m_time = 0;
    m_isNewTime = true;
}

bool ClipPlayer::Advance(double seconds) {
    if (!m_isPlaying) {
        return false;
    }
    const double before = m_time;
    // The first step with time in it shows the clip's start: a step of 0.02 leaves the time at 0,
    // the next one makes it 0.02. A step of 0 does not use up this start.
    const bool isFirst = seconds > 0 && std::exchange(m_isNewTime, false);
    m_time += isFirst ? 0 : seconds;
    m_clip.Bind(GetPuppet());
    if (const auto& clip = m_clip.Clip()) {
        clip->CollectEvents(before, m_time, isFirst, m_events);
    }
    return true;
}

void ClipPlayer::Show(PuppetPose& pose) {
    m_clip.Show(pose, m_time);
}

void ClipPlayer::Report() {
    // The list is emptied before the events are called.
    CallEvents(std::exchange(m_events, {}));
}

}  // namespace Host
