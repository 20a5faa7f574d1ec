// Moves the buttons, the guide and the mini windows of the pattern game:
//
//     co_await ObjectMove(guide, guide->Position(), button->Position(), 0.6f, Host::Ease::OutQuad, token);
#pragma once

#include "host/objects/Transform.h"
#include "host/tweens/TransformTweens.h"

namespace Fennic::Solvane::SubQuest {

/// Puts `place` at `from`, and moves it to `to` within `time` seconds. Both points are in world space. If the move is
/// cancelled, `place` stays where it is.
inline Host::Task<> ObjectMove(const Host::Ref<Host::Transform>& place, const glm::vec3& from, const glm::vec3& to,
                               float time, Host::Ease ease, Host::CancellationToken token) {
    place->SetPosition(from);
    return Host::TweenPosition(place, to, time).Ease(ease).Async(std::move(token), Host::OnCancel::StopAndThrow);
}

}  // namespace Fennic::Solvane::SubQuest
