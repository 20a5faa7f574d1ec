// Stops the animation of all characters and props while the pause system pauses the category `Animator`.
//
//     AnimatorPause::Hold(m_graph).AddTo(this);       // the graph stops during every pause, also the current one
//
// The pause state is tracked even while no character exists.
#pragma once

#include "host/frame/Subscription.h"

namespace Host {
class AnimationGraph;
}

namespace Fennic::Velin::AnimatorPause {

/// Begins to track the platform's pause state. When the subscription ends, a running pause ends too.
Host::Subscription Follow();

bool IsPaused();

/// Stops the graph during each pause, until the subscription ends. Call this when the graph is complete.
Host::Subscription Hold(const Host::AnimationGraph& graph);

}  // namespace Fennic::Velin::AnimatorPause
