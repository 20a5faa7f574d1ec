/*
 * Keeps loaded entities by index and shares one running load among the callers that want the same
 * index. `FindOrLoadAsync` returns a living entity, joins a pending load or begins one through
 * `LoadAsync`, which stores the result before it wakes the waiters. `Want` counts the callers of
 * an index, and the load is cancelled when the last of them gives up. Disposal cancels the pending
 * loads, disposes the entities and answers the remaining waiters with null.
 */
#include "engine/entities/loading/BaseEntityContainer.h"

#include "engine/core/VelinException.h"
#include "host/content/Assets.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/objects/Clone.h"

#include <algorithm>

namespace Fennic::Velin {
namespace {

bool IsLiving(const Host::Ref<BaseEntity>& entity) {
    return entity && !entity->IsDisposed();
}

/// Tells those who wait for a failed load that there is no entity. That comes a frame later, after the one who began
/// the load has got the exception.
Host::Task<> EmitNullOnLoadErrorAsync(Host::TaskSource<Host::Ref<BaseEntity>> waiters) {
    co_await Host::NextFrame();
    waiters.SetResult(nullptr);
}

}  // namespace

void AnyEntityContainer::ResetEntities() {
    for (const auto& [index, entity] : Entries()) {
        if (entity) {  // the reset of one may end another
            entity->ResetToInitial();
        }
    }
}

void AnyEntityContainer::RenewEntities() {
    // Only marks the entities. Each stays loaded until its index is next requested, when
    // `DropOutdated` removes it, so one that is not requested again lives on.
    m_outdated.clear();
    for (const auto& [index, entity] : Entries()) {
        if (!entity->IsPernament()) {
            m_outdated.push_back(entity);
        }
    }
}

void AnyEntityContainer::DropOutdated(int index) {
    if (std::erase(m_outdated, Find(index)) > 0) {
        RemoveEntityAt(index);
    }
}

void AnyEntityContainer::Dispose() {
    // Cancelling comes first, so that no load can begin while the entities go and the waiters
    // wake.
    m_disposal.Cancel();
    RemoveEntityAll();
    // The map is emptied before any waiter wakes, so a waiter that comes back cannot change it
    // during the loop.
    for (const auto& [index, waiters] : std::exchange(m_waiters, {})) {
        waiters.SetResult(nullptr);
    }
}

// ---- Making entities ----

Host::Task<Host::Ref<BaseEntity>> AnyEntityContainer::WrapperInstantiateEntityAsync(
    std::string address, AnyEntity (*entityOf)(const Host::SceneObject&), Host::CancellationToken token) {
    const auto handle = Host::Assets::LoadAsync<Host::SceneObject>(address);
    const Host::Finally release([&] { handle.Release(); });  // the copy holds whatever assets it needs
    Host::Ref<Host::SceneObject> original;
    try {
        original = co_await handle.Async(token);
    } catch (const Host::MissingAssetException&) {
        // Only a missing asset becomes a load failure. A cancellation reaches the caller
        // unchanged.
        throw FailedToLoadVelinObjectException("InstantiateEntity failed to load", std::current_exception());
    }
    const AnyEntity entity = entityOf(*original);
    if (!entity) {
        throw FailedToLoadVelinObjectException("InstantiateEntity loaded asset (" + original->ObjectName() +
                                               ") is not entity");
    }
    co_return Instantiate(entity);
}

// The copy leaves the active scene at once. A frame later it could have been destroyed with that scene.
Host::Ref<BaseEntity> AnyEntityContainer::Instantiate(const AnyEntity& original) {
    const AnyEntity entity = Host::Clone(original);
    entity->Self()->Survive();
    return entity;
}

// ---- Loading ----

Host::Task<Host::Ref<BaseEntity>> AnyEntityContainer::LoadInstantiatedEntityAsync(int index,
                                                                                  Host::CancellationToken token) {
    m_disposal.Token().ThrowIfCancelled();
    if (Find(index) || m_pendingLoads.contains(index)) {
        throw IndexDuplicatedException(index);
    }
    // Counts this caller for as long as it waits. Its token ends only its own wait, since the load
    // itself runs detached and may serve others.
    const Host::Subscription wanted = Want(index);
    const Waiters loaded;
    LoadAsync(index, loaded).Forget();
    co_return co_await loaded.Async(std::move(token));
}

Host::Task<> AnyEntityContainer::LoadAsync(int index, Waiters starter) {
    const auto load = Host::CancellationSource::Linked(m_disposal.Token());
    // Entered before the first wait, so that a second caller finds the load and joins it.
    m_pendingLoads.emplace(index, load);
    AnyEntity entity;
    try {
        entity = co_await InternalInstantiateEntityAsync(index, load.Token());
    } catch (...) {
        starter.SetError(std::current_exception());
        // `Want` has already taken an abandoned load out of the map. Another load may have begun
        // under the index since, and its entry and waiters must stay.
        if (const bool isAbandoned = load.IsCancelled() && !m_disposal.IsCancelled(); !isAbandoned) {
            m_pendingLoads.erase(index);
            EmitNullOnLoadErrorAsync(TakeWaiters(index)).Forget();
        }
        co_return;
    }
    m_pendingLoads.erase(index);
    // `Find` looks only at the first entry of an index, so a dead one left in front would hide the
    // new entity.
    std::erase_if(m_loadedEntities, [](const Entry& entry) { return !IsLiving(entry.second); });
    m_loadedEntities.emplace_back(index, entity);
    TakeWaiters(index).SetResult(entity);
    starter.SetResult(entity);
}

Host::Subscription AnyEntityContainer::Want(int index) {
    // If A begins a load and B joins it, the count is 2. When A gives up it falls to 1 and the
    // load goes on; when B does too, it reaches 0 and the load is cancelled.
    ++m_callers[index];
    return Host::Subscription([this, index] {
        if (--m_callers[index] > 0) {
            return;
        }
        m_callers.erase(index);
        if (const auto abandoned = m_pendingLoads.extract(index)) {  // whoever comes now begins another load
            abandoned.mapped().Cancel();
        }
    });
}

Host::Task<Host::Ref<BaseEntity>> AnyEntityContainer::FindOrLoadAsync(int index, Host::CancellationToken token) {
    // An outdated entity has to go first, or it would be found below and returned instead of a new
    // one.
    DropOutdated(index);
    return Find(index) || m_pendingLoads.contains(index) ? FindOrWaitAsync(index, std::move(token))
                                                         : LoadInstantiatedEntityAsync(index, std::move(token));
}

Host::Task<Host::Ref<BaseEntity>> AnyEntityContainer::FindOrWaitAsync(int index, Host::CancellationToken token) {
    // After disposal nobody would complete a new waiter, so the answer is null at once.
    if (const AnyEntity entity = Find(index); entity || m_disposal.IsCancelled()) {
        co_return entity;
    }
    const Host::Subscription wanted = Want(index);
    co_return co_await m_waiters[index].Async(std::move(token));
}

AnyEntityContainer::Waiters AnyEntityContainer::TakeWaiters(int index) {
    // Taken out before it is completed, so whoever asks next gets a new source. With no waiters,
    // an unused one is returned and callers need no check.
    auto node = m_waiters.extract(index);
    return node ? std::move(node.mapped()) : Waiters();
}

Host::Task<> AnyEntityContainer::LoadMissingAsync(const std::vector<int>& indices) {
    std::vector<Host::Task<>> loads;
    for (const int index : indices) {
        loads.push_back(EnsureLoadedAsync(index));
    }
    return Host::WhenAll(loads);
}

// Waits for a load that somebody else has begun. If that fails, this caller tries again, to get the failure himself.
Host::Task<> AnyEntityContainer::EnsureLoadedAsync(int index) {
    // A loop, because another caller may begin a new load after the failed one. After disposal it
    // ends, and the load below throws the cancellation.
    while (m_pendingLoads.contains(index) && !m_disposal.IsCancelled()) {
        co_await FindOrWaitAsync(index, {});
    }
    DropOutdated(index);
    if (!Find(index)) {
        co_await LoadInstantiatedEntityAsync(index, {});
    }
}

Host::Task<> AnyEntityContainer::WaitPendingLoadsAsync() {
    while (!m_pendingLoads.empty()) {
        // Checks once a frame, so loads begun meanwhile are waited for too. Disposal ends the wait
        // with a cancellation.
        co_await Host::NextFrame(m_disposal.Token());
    }
}

// ---- What is loaded ----

Host::Ref<BaseEntity> AnyEntityContainer::Find(int index) const {
    const auto found = std::ranges::find(m_loadedEntities, index, &Entry::first);
    return found != m_loadedEntities.end() && IsLiving(found->second) ? found->second : nullptr;
}

Host::ScratchList<AnyEntityContainer::Entry> AnyEntityContainer::Entries() const {
    // A copy, so that callers can remove entities while they go through it.
    Host::ScratchList<Entry> entries(m_loadedEntities);
    std::erase_if(entries, [](const Entry& entry) { return !IsLiving(entry.second); });
    return entries;
}

void AnyEntityContainer::RemoveEntityAt(int index) {
    const AnyEntity entity = Find(index);
    // Leaves the list before it is disposed, so code that runs during the disposal no longer finds
    // it.
    std::erase_if(m_loadedEntities, [&](const Entry& entry) { return entry.first == index; });
    if (entity) {
        entity->Dispose();
    }
}

void AnyEntityContainer::RemoveEntityAll() {
    for (const auto& [index, entity] : Entries()) {
        RemoveEntityAt(index);
    }
}

void AnyEntityContainer::SetSleepingFromLoadList(const std::vector<int>& loadList) {
    for (const auto& [index, entity] : Entries()) {
        // With 2, 3 and 5 loaded and a list of 2, 5 and 9, entities 2 and 5 wake and 3 sleeps.
        // Nothing is loaded for 9.
        std::ranges::count(loadList, index) > 0 ? entity->ActivateFromSleep() : entity->DisableToSleep();
    }
}

}  // namespace Fennic::Velin
