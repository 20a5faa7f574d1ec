#include "host/animation/graphs/PoseAnimator.h"

#include "host/animation/AnimationStep.h"
#include "host/animation/CallByName.h"
#include "host/base/Log.h"
#include "host/objects/SceneObject.h"

namespace Host {

PoseAnimator::PoseAnimator() = default;
PoseAnimator::~PoseAnimator() = default;

void PoseAnimator::OnEnabled() {
    auto& step = AnimationStep::Running();
    step.Add(*this);
    if (step.HasRunInThisFrame()) {
        ApplyNow();  // or what it shows would flash up as it was left
    }
}

void PoseAnimator::OnDisabled() {
    AnimationStep::Running().Remove(*this);
}

void PoseAnimator::ApplyNow() {
    if (IsActiveAndEnabled()) {
        Begin(0);
        Evaluate();
        Write();
    }
}

Puppet& PoseAnimator::GetPuppet() {
    if (!m_puppet) {
        m_puppet = std::make_unique<Puppet>(*Place());
    }
    return *m_puppet;
}

void PoseAnimator::Begin(double seconds) {
    m_isShowing = false;
    m_isShowing = Advance(seconds);
}

void PoseAnimator::Evaluate() {
    if (m_isShowing) {
        m_pose = GetPuppet().Rest();
        Show(m_pose);
    }
}

// What is written may run code that applies this animator anew: the rest is then written as that has left it.
void PoseAnimator::Write() {
    if (m_isShowing) {
        GetPuppet().Write(m_pose);
    }
}

void PoseAnimator::CallEvents(const std::vector<ClipEvent>& events) {
    for (const ClipEvent& event : events) {
        if (!IsActiveAndEnabled()) {
            return;
        }
        if (CallOnComponents(*Self(), event.call, event.with) == 0 && m_unknownEvents.insert(event.call).second) {
            Log::Warning(fmt::format("A clip calls \"{}\", which no component has.", event.call), this);
        }
    }
}

}  // namespace Host
