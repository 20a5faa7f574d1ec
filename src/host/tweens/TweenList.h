// All tweens that move by themselves, in the order in which they began. Part of the running host.
#pragma once

#include "host/base/HostPart.h"
#include "host/frame/Subscription.h"
#include "host/tweens/Tween.h"

#include <memory>
#include <vector>

namespace Host {

class TweenList : public HostPart<TweenList> {
public:
    /// Hooks into the running frame loop.
    TweenList();

    void Add(std::shared_ptr<TweenState> tween) { m_tweens.push_back(std::move(tween)); }

    /// Calls `move` for each tween that moves in this step. Tweens that start meanwhile join from the next step on.
    void ForEach(TweenStep step, const std::function<void(TweenState&)>& move);

    /// Pauses the tweens that play now, until the subscription ends.
    Subscription Hold();

private:
    std::vector<std::shared_ptr<TweenState>> m_tweens;
    SubscriptionGroup m_hooks;
    bool m_isMoving = false;
};

}  // namespace Host
