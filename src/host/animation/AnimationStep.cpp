/*
 * Steps all animators and then all timeline players, once per frame, from a hook in the frame
 * loop. The animators go through phases together: all begin, all compute, all write, all report.
 * Only the computing is spread over workers, so the other phases are free to touch the scene.
 */
#include "host/animation/AnimationStep.h"

#include "host/animation/graphs/PoseAnimator.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/base/Guarded.h"
#include "host/base/Scratch.h"
#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "host/jobs/Jobs.h"
#include "host/objects/EndedMemory.h"

namespace Host {
namespace {

/// Calls `use` for each that is still at work. Any of them may end others; a failure is logged, and the others go on.
template <class T, class Use>
void ForEachWorking(const std::vector<Ref<T>>& all, Use&& use) {
    const EndedMemory memory;
    for (const Ref<T>& each : all) {
        // Tested right before its own call, since an earlier one may have ended it or switched it
        // off.
        if (each && each->IsActiveAndEnabled()) {
            Guarded([&] { std::invoke(use, *each); }, each.Get());
        }
    }
}

}  // namespace

AnimationStep::AnimationStep() : m_hook(FrameLoop::Running().Add(FrameSlot::Animation, [this] { Run(); })) {}

void AnimationStep::Add(PoseAnimator& animator) {
    m_animators.push_back(&animator);
}

void AnimationStep::Add(TimelinePlayer& player) {
    m_players.push_back(&player);
}

void AnimationStep::Remove(PoseAnimator& animator) {
    std::erase_if(m_animators, [&](const auto& each) { return each == &animator; });
}

void AnimationStep::Remove(TimelinePlayer& player) {
    std::erase_if(m_players, [&](const auto& each) { return each == &player; });
}

bool AnimationStep::HasRunInThisFrame() const {
    // The number is stored as `Run` begins, so this is already true for calls made from within the
    // step.
    return m_lastFrame == Clock::FrameCount();
}

void AnimationStep::Evaluate(const std::vector<Ref<PoseAnimator>>& animators) {
    ScratchList<PoseAnimator*> showing;
    for (const Ref<PoseAnimator>& animator : animators) {
        if (animator && animator->m_isShowing) {
            showing.push_back(animator.Get());
        }
    }
    // Guarded one by one, so a failing animator does not take the others with it.
    const auto evaluate = [&](std::size_t index) { Guarded([&] { showing[index]->Evaluate(); }, showing[index]); };
    if (showing.size() == 1) {  // nobody could help with it
        evaluate(0);
    } else if (!showing.empty()) {
        // `Complete` waits for the workers. They use `showing` by reference, and the next phase
        // needs every pose finished.
        Jobs::ForEach(showing.size(), 1, evaluate).Complete();
    }
}

void AnimationStep::Run() {
    m_lastFrame = Clock::FrameCount();
    // Stores the new time and subtracts the old one: after a run at 2.00, one at 2.02 gives 0.02
    // seconds.
    const double seconds = Clock::Frames().time - std::exchange(m_lastTime, Clock::Frames().time);
    // Works on a copy, since callbacks may add or remove animators, which would upset a loop over
    // the member itself.
    const Scratch animators(m_animators);  // whoever joins meanwhile has shown itself already

    ForEachWorking(animators, [&](PoseAnimator& animator) { animator.Begin(seconds); });
    Evaluate(animators);
    ForEachWorking(animators, &PoseAnimator::Write);
    // A pass of its own, so that whoever hears a report finds the poses of all animators written.
    ForEachWorking(animators, &PoseAnimator::Report);

    // This list is copied only now, so a player that was added during the passes above is still
    // stepped in this frame.
    ForEachWorking(Scratch(m_players), [&](TimelinePlayer& player) { player.Step(seconds); });
}

}  // namespace Host
