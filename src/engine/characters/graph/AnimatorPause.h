// Whether the pause system has stopped the category `Animator`: one flag for all characters and props.
//
//     AnimatorPause::Hold(m_graph).AddTo(this);       // the graph stands still during every pause, also the present one
//
// The flag follows the pause system whether or not any character exists.
#pragma once

#include "host/frame/Subscription.h"

namespace Host {
class AnimationGraph;
}

namespace Fennic::Velin::AnimatorPause {

/// Follows the platform's pause stream until the subscription ends, which also ends a pause.
Host::Subscription Follow();

bool IsPaused();

/// Stops the time of a finished graph while the flag is set.
Host::Subscription Hold(const Host::AnimationGraph& graph);

}  // namespace Fennic::Velin::AnimatorPause
