// Loads and keeps the entities of one kind that belong to no scene, by index. Each index is loaded from its template
// once, however many callers ask for it. Preloads decide what stays loaded:
//
//     const auto m_characters = std::make_shared<EntityContainerCharacter>();
//     const auto guide = co_await m_characters->GetOrLoadEntityAsync(1, token);
//     co_await m_characters->PreloadEntityAsync(keys);
//
// Create a container with `std::make_shared`, so that running loads can keep it alive. Its entities survive scene
// changes. An entity that other code has destroyed counts as not loaded. Returned lists are copies, in the order of
// loading.
#pragma once

#include "engine/core/contracts/PreloadSet.h"
#include "engine/entities/BaseEntity.h"
#include "host/base/Scratch.h"
#include "host/frame/Task.h"
#include "host/objects/Object.h"

#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

namespace Fennic::Velin {

/// The part of a container that does not depend on the class of its entities.
class AnyEntityContainer : public Host::Object {
public:
    /// Loads the entities that `loadList` names. Each kind of container decides what happens to the others.
    virtual Host::Task<> PreloadEntityAsync(PreloadKeys<int> /*loadList*/) { return {}; }

    /// Calls `ResetToInitial` on every loaded entity.
    void ResetEntities();

    /// Marks the loaded entities, except for permanent ones, to be created anew when they are next requested. This also
    /// resets what `ResetEntities` does not: their scale and render mode.
    void RenewEntities();

    /// Disposes of all entities, and cancels all running and later loads.
    void Dispose();

protected:
    using AnyEntity = Host::Ref<BaseEntity>;
    using Entry = std::pair<int, AnyEntity>;

    /// Creates the entity with this index.
    virtual Host::Task<AnyEntity> InternalInstantiateEntityAsync(int index, Host::CancellationToken token) = 0;

    /// Loads the template at `address`, and copies the entity that `entityOf` finds on it. Fails with
    /// `FailedToLoadVelinObjectException` when the address is unknown or there is no such entity.
    static Host::Task<AnyEntity> WrapperInstantiateEntityAsync(std::string address,
                                                               AnyEntity (*entityOf)(const Host::SceneObject&),
                                                               Host::CancellationToken token);

    /// Clones a template. The clone survives scene changes.
    static AnyEntity Instantiate(const AnyEntity& original);

    // ---- Loading ----

    /// Loads the entity with this index. Fails with `IndexDuplicatedException` if it is loaded or being loaded. A token
    /// ends only the wait of its own caller. The load goes on for as long as anybody waits for it.
    Host::Task<AnyEntity> LoadInstantiatedEntityAsync(int index, Host::CancellationToken token);
    Host::Task<AnyEntity> FindOrLoadAsync(int index, Host::CancellationToken token);
    Host::Task<AnyEntity> FindOrWaitAsync(int index, Host::CancellationToken token);

    /// Loads the missing entities among `indices` in parallel, and waits for those that are loading already. Completes
    /// when all are loaded, or fails with the first failure.
    Host::Task<> LoadMissingAsync(const std::vector<int>& indices);

    /// Completes when no load is running.
    Host::Task<> WaitPendingLoadsAsync();

    // ---- What is loaded ----

    AnyEntity Find(int index) const;
    Host::ScratchList<Entry> Entries() const;

    /// These also dispose of the entities that they remove. Running loads continue.
    void RemoveEntityAt(int index);
    void RemoveEntityAll();

    /// Wakes the listed entities, and puts the others to sleep.
    void SetSleepingFromLoadList(const std::vector<int>& loadList);

private:
    using Waiters = Host::TaskSource<AnyEntity>;

    Host::Task<> EnsureLoadedAsync(int index);
    void DropOutdated(int index);
    Host::Task<> LoadAsync(int index, Waiters starter);
    Waiters TakeWaiters(int index);

    /// Counts a caller who waits for the entity. When the last such subscription ends, the load is cancelled.
    Host::Subscription Want(int index);

    std::vector<Entry> m_loadedEntities;
    std::vector<AnyEntity> m_outdated;  // marked by `RenewEntities`
    std::map<int, Host::CancellationSource> m_pendingLoads;
    std::map<int, int> m_callers;      // how many wait for an index
    std::map<int, Waiters> m_waiters;  // callers that wait for the current or next load of an index
    Host::CancellationSource m_disposal;
};

template <class TEntity>
class BaseEntityContainer : public AnyEntityContainer {
public:
    using Entities = Host::ScratchList<Host::Ref<TEntity>>;

    /// Returns the entity if it is loaded, else an empty reference. Never starts a load.
    Host::Ref<TEntity> GetEntity(int index) const { return Find(index).template As<TEntity>(); }

    /// Returns the entity, and loads it if necessary. If the load fails, the caller who started it gets the exception;
    /// callers who joined it get an empty reference one frame later.
    Host::Task<Host::Ref<TEntity>> GetOrLoadEntityAsync(int index, Host::CancellationToken token = {}) {
        co_return (co_await FindOrLoadAsync(index, std::move(token))).template As<TEntity>();
    }

    /// Returns the entity once another caller has loaded it. Returns an empty reference if that load fails or the
    /// container is disposed of.
    Host::Task<Host::Ref<TEntity>> GetEntityWaitableAsync(int index, Host::CancellationToken token = {}) {
        co_return (co_await FindOrWaitAsync(index, std::move(token))).template As<TEntity>();
    }

    /// Returns the loaded entities with their indices.
    Host::ScratchList<std::pair<int, Host::Ref<TEntity>>> LoadedEntites() const {
        Host::ScratchList<std::pair<int, Host::Ref<TEntity>>> loaded;
        for (const auto& [index, entity] : Entries()) {
            loaded.emplace_back(index, entity.template As<TEntity>());
        }
        return loaded;
    }

    Entities GetAllEntities() const {
        return Where([](const BaseEntity&) { return true; });
    }

    /// Returns the loaded entities that do not sleep.
    Entities GetActiveEntities() const { return Where(std::not_fn(&BaseEntity::IsSleep)); }
    Entities GetSpawnedEntities() const { return Where(&BaseEntity::IsSpawned); }

private:
    template <class Test>
    Entities Where(Test test) const {
        Entities entities;
        for (const auto& [index, entity] : Entries()) {
            if (std::invoke(test, *entity)) {
                entities.push_back(entity.template As<TEntity>());
            }
        }
        return entities;
    }
};

/// A container whose templates are assets.
template <class TEntity>
class BaseEntityContainerAddress : public BaseEntityContainer<TEntity> {
protected:
    /// Returns the address of the template for this index, or the key of its asset reference.
    virtual std::string GetAddress(int index) const = 0;

    Host::Task<Host::Ref<BaseEntity>> InternalInstantiateEntityAsync(int index, Host::CancellationToken token) final {
        const auto entityOf = [](const Host::SceneObject& object) -> Host::Ref<BaseEntity> {
            return object.Get<TEntity>();
        };
        return this->WrapperInstantiateEntityAsync(GetAddress(index), entityOf, std::move(token));
    }
};

/// A container whose templates are in memory already, so that its loads complete immediately.
template <class TEntity>
class BaseEntityContainerPrefab : public BaseEntityContainer<TEntity> {
protected:
    virtual Host::Ref<TEntity> GetPrefab(int index) const = 0;

    Host::Task<Host::Ref<BaseEntity>> InternalInstantiateEntityAsync(int index, Host::CancellationToken) final {
        co_return this->Instantiate(GetPrefab(index));
    }
};

}  // namespace Fennic::Velin
