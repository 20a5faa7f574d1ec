/*
 * Plays the sound clips of a timeline track. The track hands its clip list to a mixer, which looks
 * in each processed frame for the clip that covers the current time and starts it only if it is
 * not the one entered before. Pausing stops the clips and forgets the entered one, so the next
 * processed frame starts its clip again.
 */
#include "sound/timeline/SoundTracks.h"

#include "host/animation/timelines/TimelineBehaviour.h"
#include "sound/timeline/SoundClips.h"

#include <algorithm>

namespace FNSound {
namespace {

class SoundMixer final : public Host::TimelineBehaviour {
public:
    explicit SoundMixer(const std::vector<std::shared_ptr<Host::TimelineClip>>& clips) : m_clips(clips) {
        // The methods below dereference what BehaviourOf returns without a check, so clips for
        // which it is null must go here.
        std::erase_if(m_clips, [](const auto& clip) { return !BehaviourOf(clip); });
    }

    void ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& /*frame*/,
                      const Host::TimelineBound& bound) override {
        // Both ends count: at 2.0, a clip from 0 to 2 still wins over a later one in the list that
        // starts at 2.0.
        const auto found = std::ranges::find_if(
            m_clips, [&](const auto& clip) { return node.time >= clip->start && node.time <= clip->End(); });
        const auto clip = found == m_clips.end() ? nullptr : *found;
        // A gap stores null, so a clip that is entered again after it starts anew.
        if (std::exchange(m_entered, clip) == clip || !clip) {
            return;
        }
        BaseClipBehaviour& behaviour = *BehaviourOf(clip);
        if (const auto object = bound.As<Host::SceneObject>()) {
            behaviour.SetTarget(object->Place());
        }
        // A clip at 3.0 that is entered at 3.5 is started with 0.5.
        behaviour.PlayClip(node.time - clip->start);
    }

    void OnPaused() override {
        m_entered = nullptr;
        for (const auto& clip : m_clips) {
            BehaviourOf(clip)->StopClip();
        }
    }

private:
    using ClipPtr = std::shared_ptr<Host::TimelineClip>;

    /// Null for a clip without any, or of another kind.
    static BaseClipBehaviour* BehaviourOf(const ClipPtr& clip) {
        auto* const asset = clip ? dynamic_cast<BaseSoundAsset*>(clip->content.get()) : nullptr;
        return asset ? &asset->ClipBehaviour() : nullptr;
    }

    std::vector<ClipPtr> m_clips;
    ClipPtr m_entered;
};

}  // namespace

std::shared_ptr<Host::TimelineBehaviour> BaseSoundTrack::CreateTrackMixer(Host::TimelineGraph& /*graph*/,
                                                                          Host::SceneObject& /*owner*/,
                                                                          int /*inputCount*/) {
    return std::make_shared<SoundMixer>(clips);
}

}  // namespace FNSound
