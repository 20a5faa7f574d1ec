// Plays one of a few clips, for things too simple for a chart of states:
//
//     { "$type": "ClipPlayer", "m_clips": [ { "name": "locked_idle", "clip": "Sample/Icon/Idle" } ] }
//
//     m_icon->SetClip("locked_idle");
//     m_icon->Play();
#pragma once

#include "host/animation/clips/ClipSampler.h"
#include "host/animation/graphs/PoseAnimator.h"

#include <string>
#include <string_view>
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

    /// Chooses one from its beginning. It shows if the player plays. An unknown name is logged and changes nothing.
    void SetClip(const std::string& name);

    void Play() { m_isPlaying = true; }

    /// Rewinds the clip, and leaves everything as it stands.
    void Stop();

    /// From `Play` to `Stop`, also while a clip that does not loop holds its last moment.
    bool IsPlaying() const { return m_isPlaying; }

    /// It has been played once through.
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
