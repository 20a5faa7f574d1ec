// What all animators have in common, whatever decides about their pose: they find it out and write it once a frame, in
// the animation step.
#pragma once

#include "host/animation/Puppet.h"
#include "host/animation/clips/MotionClip.h"
#include "host/objects/Component.h"

#include <memory>

namespace Host {

class PoseAnimator : public Component {
    HOST_TYPE(PoseAnimator, Component)

public:
    ~PoseAnimator() override;

    /// Takes everything that was asked of it and writes its pose inside the call, without letting time pass.
    void ApplyNow();

    /// What it moves.
    Puppet& GetPuppet();

protected:
    PoseAnimator();

    void OnEnabled() override;
    void OnDisabled() override;

    /// Main thread: lets time pass, and gets ready what `Show` needs. False to leave everything as it stands.
    virtual bool Advance(double seconds) = 0;

    /// On a worker, beside other animators: writes its pose over the values that everything had at first.
    virtual void Show(PuppetPose& pose) = 0;

    /// Main thread, after all poses are written: tells others what happened. They may do anything.
    virtual void Report() {}

    /// Calls what clips ask for, as long as the animator is on. What no component has is logged once.
    void CallEvents(const std::vector<ClipEvent>& events);

private:
    friend class AnimationStep;

    void Begin(double seconds);
    void Evaluate();
    void Write();

    std::unique_ptr<Puppet> m_puppet;
    PuppetPose m_pose;
    bool m_isShowing = false;  // in this step
    std::set<std::string> m_unknownEvents;
};

}  // namespace Host
