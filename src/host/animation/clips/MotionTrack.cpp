/*
 * Plays motion clips on the object bound to a timeline track. Each clip gets a MotionPlay that
 * carries its sampler, and the track gets one MotionMixer. In each frame the mixer binds the
 * samplers to its puppet, starts from the resting or animated pose, lays the weighted mix of the
 * clips over it and writes the result.
 */
#include "host/animation/clips/MotionTrack.h"

#include "host/animation/clips/ClipSampler.h"
#include "host/animation/graphs/PoseAnimator.h"
#include "host/animation/graphs/PoseMixing.h"
#include "host/animation/timelines/TimelineBehaviour.h"

#include <algorithm>

namespace Host {
namespace {

struct MotionPlay final : TimelineBehaviour {
    explicit MotionPlay(const Ref<MotionClip>& clip) : sampler(clip) {}

    ClipSampler sampler;
};

class MotionMixer final : public TimelineBehaviour {
public:
    void ProcessFrame(const TimelineNode& node, const TimelineFrame&, const TimelineBound& bound) override {
        const auto object = bound.As<SceneObject>();
        if (!object) {
            return;
        }
        // The puppet belongs to one object, so it is made anew only when the binding changes.
        if (m_object != object) {
            m_object = object;
            m_puppet = std::make_unique<Puppet>(*object->Place());
        }
        float weight = 0;
        for (const TimelineInput& input : node.inputs) {
            if (MotionPlay* const play = PlayOf(input)) {
                play->sampler.Bind(*m_puppet);
                weight += input.weight;
            }
        }
        Scratch<PuppetPose> pose(m_puppet->Rest());
        // An active animator on the object or above it supplies the pose beneath the clips;
        // otherwise they fade against the puppet's rest pose.
        if (const auto animator = object->GetAbove<PoseAnimator>(); animator && animator->IsActiveAndEnabled()) {
            m_puppet->TakeWritten(pose, animator->GetPuppet());
        }
        // The sum of the weights decides how far the mix covers the pose beneath. Clips at 0.3 and
        // 0.2 make up 60 and 40 percent of the mix, which is laid over at 0.5.
        LayOver(pose, PoseKind::Values, weight, false, nullptr, [&](PuppetPose& shown, PoseKind kind) {
            // Inputs of other kinds count as weight 0. The second callback uses PlayOf without a
            // test, so it relies on not being called for them.
            MixSources(
                shown, node.inputs.size(),
                [&](std::size_t i) { return PlayOf(node.inputs[i]) ? node.inputs[i].weight : 0; },
                [&](std::size_t i, PuppetPose& source) {
                    PlayOf(node.inputs[i])->sampler.Show(source, node.inputs[i].time, kind);
                });
        });
        m_puppet->Write(pose);
    }

private:
    static MotionPlay* PlayOf(const TimelineInput& input) { return dynamic_cast<MotionPlay*>(input.behaviour.get()); }

    Ref<SceneObject> m_object;
    std::unique_ptr<Puppet> m_puppet;  // of that object, for as long as the timeline runs
};

}  // namespace

std::shared_ptr<TimelineBehaviour> MotionContent::CreatePlayable(TimelineGraph&, SceneObject&) {
    return std::make_shared<MotionPlay>(clip);
}

std::shared_ptr<TimelineBehaviour> MotionTrack::CreateTrackMixer(TimelineGraph&, SceneObject&, int) {
    return std::make_shared<MotionMixer>();
}

}  // namespace Host
