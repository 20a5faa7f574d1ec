// Stops the animation of all characters and props while the pause system pauses the category `Animator`.
//
//     AnimatorPause::Hold(m_graph).AddTo(this);       // the graph stops during every pause, also the current one
//
// The pause state is tracked even while no character exists.
#pragma once

#include "host/frame/Subscription.h"
#include "host/objects/Ref.h"

namespace Host {
class AnimationGraph;
class StateAnimator;
}  // namespace Host

namespace Fennic::Velin::AnimatorPause {

/// Begins to track the platform's pause state. When the subscription ends, a running pause ends too.
Host::Subscription Follow();

bool IsPaused();

/// Stops the graph or the animator during each pause, until the subscription ends. A graph has to be complete.
Host::Subscription Hold(const Host::AnimationGraph& graph);
Host::Subscription Hold(const Host::Ref<Host::StateAnimator>& animator);

}  // namespace Fennic::Velin::AnimatorPause
