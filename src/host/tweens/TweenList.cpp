/*
 * Moves the running tweens along with the frame loop. The constructor hooks one `ForEach` pass
 * into each of three frame slots, while `AdvanceTweens` makes the manual pass with the caller's
 * own seconds. Tweens that are no longer listed stay in the vector until the outermost pass ends.
 */
#include "host/tweens/TweenList.h"

#include "host/frame/FrameLoop.h"
#include "host/tweens/TweenState.h"

namespace Host {

TweenList::TweenList() {
    const auto hook = [this](FrameSlot slot, TweenStep step) {
        FrameLoop::Running().Add(slot, [this, step] { ForEach(step, &TweenState::Step); }).AddTo(m_hooks);
    };
    hook(FrameSlot::Tweens, TweenStep::Normal);
    hook(FrameSlot::LateTweens, TweenStep::Late);
    hook(FrameSlot::FixedTweens, TweenStep::Fixed);
}

void TweenList::ForEach(TweenStep step, const std::function<void(TweenState&)>& move) {
    const bool isInside = std::exchange(m_isMoving, true);
    // The count is taken beforehand and each pointer is copied, because `move` may add tweens and
    // so reallocate the vector.
    for (std::size_t i = 0, count = m_tweens.size(); i < count; ++i) {
        const auto tween = m_tweens[i];
        if (tween->IsListed() && tween->settings.step == step) {
            move(*tween);
        }
    }
    m_isMoving = isInside;
    // A nested pass must not erase, as that would shift the indexes of the outer loop.
    if (!isInside) {
        std::erase_if(m_tweens, [](const auto& tween) { return !tween->IsListed(); });
    }
}

Subscription TweenList::Hold() {
    auto hold = std::make_shared<char>();  // lives as long as the subscription
    for (const auto& tween : m_tweens) {
        tween->HoldBy(hold);
    }
    return Subscription([hold = std::move(hold)]() mutable { hold.reset(); });
}

Subscription HoldTweens() {
    return TweenList::Running().Hold();
}

void AdvanceTweens(float seconds) {
    TweenList::Running().ForEach(TweenStep::Manual, [&](TweenState& tween) { tween.Advance(seconds); });
}

}  // namespace Host
