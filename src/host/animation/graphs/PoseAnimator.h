// The base class of all animators. Once a frame, in the animation step, an animator advances its time, computes its
// pose on a worker, and writes it to the scene. Derived classes decide on the pose.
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

    /// Applies all pending requests and writes the pose immediately, without advancing time.
    void ApplyNow();

    /// The puppet through which the animator writes its pose.
    Puppet& GetPuppet();

protected:
    PoseAnimator();

    void OnEnabled() override;
    void OnDisabled() override;

    /// Main thread: advances time and prepares `Show`. Returns false if there is no pose to write in this step.
    virtual bool Advance(double seconds) = 0;

    /// Worker, in parallel with other animators: writes the animation into `pose`, which holds the rest pose.
    virtual void Show(PuppetPose& pose) = 0;

    /// Main thread, after all poses are written: publishes the events of this step. Listeners may run any code.
    virtual void Report() {}

    /// Calls the operations that clip events name, until the animator is switched off. An operation that no component
    /// has is logged once.
    void CallEvents(const std::vector<ClipEvent>& events);

private:
    friend class AnimationStep;

    void Begin(double seconds);
    void Evaluate();
    void Write();

    std::unique_ptr<Puppet> m_puppet;
    PuppetPose m_pose;
    bool m_isShowing = false;  // whether it has a pose to write in this step
    std::set<std::string> m_unknownEvents;
};

}  // namespace Host
