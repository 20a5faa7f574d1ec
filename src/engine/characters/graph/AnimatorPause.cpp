/*
 * Keeps one pause flag for the whole program and lets graphs and animators react to it. `Follow`
 * writes the flag from the platform's pause events, and the callbacks that `Hold` subscribes stop
 * or resume their target when it changes.
 */
#include "engine/characters/graph/AnimatorPause.h"

#include "host/animation/graphs/AnimationGraph.h"
#include "host/animation/states/StateAnimator.h"
#include "host/streams/Stream.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin::AnimatorPause {
namespace {

Host::ReactiveValue<bool>& IsMenuPause() {
    static Host::ReactiveValue<bool> isMenuPause;
    return isMenuPause;
}

}  // namespace

Host::Subscription Follow() {
    using namespace Solvane::Pause;
    auto following = Platform::VRPlatformManager::Instance()
                         ->OnChangePauseCategoryStateAsObservable()
                         .Where([](const PauseData& pause) { return pause.category == PauseCategory::Animator; })
                         .Subscribe([](const PauseData& pause) { IsMenuPause().Set(pause.isPaused); });
    // Events must end before the flag is cleared, or a late one could set it again. Clearing it
    // lets everything held resume.
    return Host::Subscription([following = std::move(following)]() mutable {
        following.End();
        IsMenuPause().Set(false);
    });
}

bool IsPaused() {
    return IsMenuPause().Value();
}

Host::Subscription Hold(const Host::AnimationGraph& graph) {
    // The source is taken once, here, so a layer put on top of the graph later would not be
    // paused.
    return IsMenuPause().Subscribe([root = graph.Source()](bool isPaused) mutable {
        if (root.IsValid()) {
            isPaused ? root.Pause() : root.Play();
        }
    });
}

Host::Subscription Hold(const Host::Ref<Host::StateAnimator>& animator) {
    // A `speed` of 0 means there is nothing to restore, so a `false` before the first pause
    // changes nothing.
    return IsMenuPause().Subscribe([animator, speed = 0.0f](bool isPaused) mutable {
        if (animator && isPaused) {
            speed = animator->Speed();
            animator->SetSpeed(0);
        } else if (animator && speed != 0) {  // what stood still before is left to whoever stopped it
            animator->SetSpeed(speed);
        }
    });
}

}  // namespace Fennic::Velin::AnimatorPause
