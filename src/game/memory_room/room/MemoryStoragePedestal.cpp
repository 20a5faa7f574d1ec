/*
 * Shows or hides a pedestal and lets a newer request take over from a running one. Showing
 * switches the objects on before the effect plays, and hiding switches them off after it, so the
 * effect is visible both times.
 */
#include "game/memory_room/room/MemoryStoragePedestal.h"

#include "host/animation/states/StateAnimator.h"
#include "host/frame/Finally.h"

namespace Fennic::Solvane::MemoryStorage {

Host::Task<> MemoryStoragePedestal::UpdateVisibilityAsync(bool isVisible, bool isForce, Host::CancellationToken token) {
    const auto run = m_changing.Start(Host::CancellationSource::Linked(token, Lifetime()).Token());
    if (isVisible) {
        SetIsShown(true);
        if (!isForce) {
            co_await PlayEffectAsync(run.Token());
        }
        m_visibleEffectAnimator->Play(m_idleStateName);
        co_return;
    }

    // Runs on each way out, also when the effect is cancelled. A request that has been replaced
    // leaves the objects alone, or it would switch off what the newer one has just shown.
    const Host::Finally switchOff([&] {
        if (run.IsNewest() && !Lifetime().IsCancelled()) {
            SetIsShown(false);
        }
    });
    if (!isForce) {
        co_await PlayEffectAsync(run.Token());
    }
}

Host::Task<> MemoryStoragePedestal::PlayEffectAsync(Host::CancellationToken token) const {
    return m_visibleEffectAnimator->PlayToEndAsync(m_visibleEffectStateName, {.token = std::move(token)});
}

void MemoryStoragePedestal::SetIsShown(bool isShown) const {
    m_pedestalObject->SetActive(isShown);
    Self()->SetActive(isShown);
}

}  // namespace Fennic::Solvane::MemoryStorage
