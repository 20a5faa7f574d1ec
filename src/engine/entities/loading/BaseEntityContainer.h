// Keeps the entities of one kind that no scene contains, by index. It makes them from templates, loads each index once
// however many ask for it, and follows the lists of preloads:
//
//     const auto m_characters = std::make_shared<EntityContainerCharacter>();
//     const auto guide = co_await m_characters->GetOrLoadEntityAsync(1, token);
//     co_await m_characters->PreloadEntityAsync(keys);
//
// Make a container by `std::make_shared`, so that its running loads can keep it. Its entities survive scene changes.
// One that somebody else has destroyed counts as not loaded. Lists are copies, in the order of loading.
#pragma once

#include "engine/core/contracts/PreloadSet.h"
#include "engine/entities/BaseEntity.h"
#include "host/base/Scratch.h"
#include "host/frame/Task.h"
#include "host/objects/Object.h"

#include <functional>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

namespace Fennic::Velin {

/// The part of a container that does not depend on the class of its entities.
class AnyEntityContainer : public Host::Object {
public:
    /// Makes ready what `loadList` names, and lets go of the rest as the concrete container sees fit.
    virtual Host::Task<> PreloadEntityAsync(PreloadKeys<int> /*loadList*/) { return {}; }

    /// Calls `ResetToInitial` on every loaded entity.
    void ResetEntities();

    /// Lets each entity that is loaded now, unless it is permanent, be made anew when it is next asked for: a reset
    /// leaves its scale and its render mode as they are.
    void RenewEntities();

    /// Disposes of all entities, and cancels the loads under way and all later ones.
    void Dispose();

protected:
    using AnyEntity = Host::Ref<BaseEntity>;
    using Entry = std::pair<int, AnyEntity>;

    /// Makes the entity of an index.
    virtual Host::Task<AnyEntity> InternalInstantiateEntityAsync(int index, Host::CancellationToken token) = 0;

    /// Loads the template at `address`, and copies the entity that `entityOf` finds on it. Fails with
    /// `FailedToLoadVelinObjectException` when the address is unknown or there is no such entity.
    static Host::Task<AnyEntity> WrapperInstantiateEntityAsync(std::string address,
                                                               AnyEntity (*entityOf)(const Host::SceneObject&),
                                                               Host::CancellationToken token);

    /// A copy of the entity's template that survives scene changes.
    static AnyEntity Instantiate(const AnyEntity& original);

    // ---- Loading ----

    /// Fails with `IndexDuplicatedException` when the index is loaded or being loaded.
    Host::Task<AnyEntity> LoadInstantiatedEntityAsync(int index, Host::CancellationToken token);
    Host::Task<AnyEntity> FindOrLoadAsync(int index, Host::CancellationToken token);
    Host::Task<AnyEntity> FindOrWaitAsync(int index, Host::CancellationToken token);

    /// Loads side by side those of `indices` that are missing, and joins the loads under way. Ends when all are there,
    /// or with the first failure.
    Host::Task<> LoadMissingAsync(const std::vector<int>& indices);

    /// Ends when no load is under way.
    Host::Task<> WaitPendingLoadsAsync();

    // ---- What is loaded ----

    AnyEntity Find(int index) const;
    Host::ScratchList<Entry> Entries() const;

    /// These dispose of what they remove. Loads under way go on.
    void RemoveEntityAt(int index);
    void RemoveEntityAll();

    /// Wakes the entities that are listed, and puts the others to sleep.
    void SetSleepingFromLoadList(const std::vector<int>& loadList);

private:
    using Waiters = Host::TaskSource<AnyEntity>;

    Host::Task<> EnsureLoadedAsync(int index);
    void DropOutdated(int index);
    Waiters TakeWaiters(int index);

    std::vector<Entry> m_loadedEntities;
    std::vector<AnyEntity> m_outdated;  // those that have to be made anew
    std::set<int> m_pendingLoads;
    std::map<int, Waiters> m_waiters;  // for the load of an index that is under way, or else for its next one
    Host::CancellationSource m_disposal;
};

template <class TEntity>
class BaseEntityContainer : public AnyEntityContainer {
public:
    using Entities = Host::ScratchList<Host::Ref<TEntity>>;

    /// Never loads: empty when the index is not loaded.
    Host::Ref<TEntity> GetEntity(int index) const { return Find(index).template As<TEntity>(); }

    /// Loads the entity when it is missing. Who joins a load under way gets an empty reference if that fails, a frame
    /// after the failure has reached the one who began it.
    Host::Task<Host::Ref<TEntity>> GetOrLoadEntityAsync(int index, Host::CancellationToken token = {}) {
        co_return (co_await FindOrLoadAsync(index, std::move(token))).template As<TEntity>();
    }

    /// Waits until somebody else has loaded the entity. Empty when that load fails, or the container is disposed of.
    Host::Task<Host::Ref<TEntity>> GetEntityWaitableAsync(int index, Host::CancellationToken token = {}) {
        co_return (co_await FindOrWaitAsync(index, std::move(token))).template As<TEntity>();
    }

    /// Each loaded entity with its index.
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

    /// Those that do not sleep.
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
    /// The address of an index's template, or the key of its asset reference.
    virtual std::string GetAddress(int index) const = 0;

    Host::Task<Host::Ref<BaseEntity>> InternalInstantiateEntityAsync(int index, Host::CancellationToken token) final {
        const auto entityOf = [](const Host::SceneObject& object) -> Host::Ref<BaseEntity> {
            return object.Get<TEntity>();
        };
        return this->WrapperInstantiateEntityAsync(GetAddress(index), entityOf, std::move(token));
    }
};

/// A container whose templates are at hand, so that its loads end inside the call.
template <class TEntity>
class BaseEntityContainerPrefab : public BaseEntityContainer<TEntity> {
protected:
    virtual Host::Ref<TEntity> GetPrefab(int index) const = 0;

    Host::Task<Host::Ref<BaseEntity>> InternalInstantiateEntityAsync(int index, Host::CancellationToken) final {
        co_return this->Instantiate(GetPrefab(index));
    }
};

}  // namespace Fennic::Velin
