/*
 * Collects the direct children once on awake and switches them later, either all at once or in
 * batches by a coroutine. `m_switching` holds the current batch run, so that a new switch can end
 * it.
 */
#include "engine/entities/addons/EntityAddonChildActivator.h"

#include "foundation/core/GenericListExtention.h"
#include "host/frame/Waits.h"

#include <span>

namespace Fennic::Velin {

namespace {

using Child = Host::Ref<Host::SceneObject>;

void SetAllActive(std::span<const Child> children, bool isActive) {
    for (const Child& child : children) {
        if (child) {
            child->SetActive(isActive);
        }
    }
}

// Takes `order` by value because the run outlives the call that starts it, and `left` is only a
// view into that copy.
Host::Task<> SetActiveInBatchesAsync(std::vector<Child> order, bool isActive, std::size_t batchSize, float seconds,
                                     Host::CancellationToken token) {
    for (std::span<const Child> left = order; !left.empty();) {
        // `batchSize` must be above 0, or `left` would never shrink; `ActivateChilds` checks this.
        // Five children with a batch size of 2 are switched as 2, 2 and 1.
        const auto batch = left.first(std::min(batchSize, left.size()));
        SetAllActive(batch, isActive);
        left = left.subspan(batch.size());
        co_await Host::Delay(seconds, token);
    }
}

}  // namespace

void EntityAddonChildActivator::OnAwake() {
    for (const Host::Transform* const child : Place()->Children()) {
        m_childs.emplace_back(child->Self());
    }
}

void EntityAddonChildActivator::ActivateChilds(bool isActivate, int changeChildCount, float waitDuration, bool isRandom,
                                               Host::CancellationToken token) {
    // Here the count and the random order play no part. With a positive wait but a count of 0 or
    // less, neither branch runs, and a switch in progress goes on.
    if (waitDuration <= 0) {
        // A batch run that is still going would otherwise overwrite the new state of the children
        // it has yet to reach.
        m_switching.Cancel();
        SetAllActive(m_childs, isActivate);
    } else if (changeChildCount > 0) {
        SetActiveInBatchesAsync(isRandom ? GenericListExtention::Shuffle(m_childs) : m_childs, isActivate,
                                static_cast<std::size_t>(changeChildCount), waitDuration,
                                m_switching.Start(Host::CancellationSource::Linked(token, Lifetime()).Token()).Token())
            .Forget();
    }
}

}  // namespace Fennic::Velin
