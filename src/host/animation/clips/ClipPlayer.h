// Plays one clip of a short list, for objects that need no state chart:
//
//     { "$type": "ClipPlayer", "m_clips": [ { "name": "locked_idle", "clip": "Sample/Icon/Idle" } ] }
//
//     m_icon->SetClip("locked_idle");
//     m_icon->Play();
#pragma once

#include "host/animation/clips/ClipSampler.h"
#include "host/animation/graphs/PoseAnimator.h"

#include <string>
#include <vector>

namespace Host {

struct NamedClip {
    HOST_TYPE(NamedClip, void, HOST_FIELD(name), HOST_FIELD(clip))

    std::string name;
    Ref<MotionClip> clip;
};

class ClipPlayer final : public PoseAnimator {
    HOST_TYPE(ClipPlayer, PoseAnimator, HOST_FIELD(m_clips), HOST_OPERATION(SetClip), HOST_OPERATION(Play),
              HOST_OPERATION(Stop))

public:
    void AddClip(std::string name, Ref<MotionClip> clip) { m_clips.push_back({std::move(name), std::move(clip)}); }

    /// Selects a clip and rewinds it. It shows only while the player plays. An unknown name is logged and ignored.
    void SetClip(const std::string& name);

    void Play() { m_isPlaying = true; }

    /// Stops playing and rewinds the clip. The animated values stay as they are.
    void Stop();

    /// True from `Play` to `Stop`, also after a clip that does not loop has reached its end.
    bool IsPlaying() const { return m_isPlaying; }

    /// Whether the clip has played to its end at least once.
    bool HasReachedEnd() const { return m_isPlaying && !m_isNewTime && m_time >= m_clip.Length(); }

protected:
    bool Advance(double seconds) override;
    void Show(PuppetPose& pose) override;
    void Report() override;

private:
    std::vector<NamedClip> m_clips;
    ClipSampler m_clip;
    double m_time = 0;
    bool m_isNewTime = true;  // no step has shown it yet
    bool m_isPlaying = false;
    std::vector<ClipEvent> m_events;
};

}  // namespace Host
