// The models that stand for items inside an inventory box. There is one for each item, made at the first request:
//
//     const auto model = co_await m_itemInstanceRepository->GetAsync(item, m_shelf, Lifetime());
//
// The repository owns the models. Callers move, show and hide them, and never destroy them. A model is not the prop
// that lies in a scene, the "scene copy", even when both are made from one template.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Ref.h"

#include <memory>
#include <vector>

namespace Host {
class SceneObject;
class Transform;
}  // namespace Host

namespace Fennic::Solvane::Item {
class IItem;
}

namespace Fennic::Solvane::ItemResourceLoader {

using Model = Host::Ref<Host::SceneObject>;

class IItemInstance {
public:
    virtual ~IItemInstance() = default;

    /// Empty once the model has been destroyed, by whomever.
    virtual Model ModelObject() const = 0;

    /// Destroys the model and releases its template. Call it once.
    virtual void Dispose() = 0;
};

class IItemResourceLoader {
public:
    virtual ~IItemResourceLoader() = default;

    /// Creates a new model below `parent`, or as a root of the active scene without one. Returns null if the item is
    /// empty. Logs an error and returns null if no catalogue lists the item's template.
    virtual Host::Task<std::shared_ptr<IItemInstance>> InstantiateAsync(Host::Ref<Item::IItem> item,
                                                                        Host::Ref<Host::Transform> parent,
                                                                        Host::CancellationToken token) = 0;

    Host::Task<std::shared_ptr<IItemInstance>> InstantiateAsync(Host::Ref<Item::IItem> item,
                                                                Host::CancellationToken token) {
        return InstantiateAsync(std::move(item), nullptr, std::move(token));
    }
};

class IItemInstanceRepository {
public:
    virtual ~IItemInstanceRepository() = default;

    /// Returns the item's model. An existing model is returned at once and stays where it is. Otherwise a new one is
    /// created, active and below `parent`. Empty if that is not possible. Calls during the creation of a model all
    /// return that model, and `token` cancels only the caller's own wait.
    virtual Host::Task<Model> GetAsync(Host::Ref<Item::IItem> item, Host::Ref<Host::Transform> parent,
                                       Host::CancellationToken token) = 0;

    Host::Task<Model> GetAsync(Host::Ref<Item::IItem> item, Host::CancellationToken token) {
        return GetAsync(std::move(item), nullptr, std::move(token));
    }

    /// Appends all models to `outList`.
    virtual void ConvertTo(std::vector<Model>& outList) const = 0;
};

class IItemInstanceCleaner {
public:
    virtual ~IItemInstanceCleaner() = default;

    /// Destroys the models of the items that no inventory lists.
    virtual void Release() = 0;

    /// Destroys all models, except one that is still being created.
    virtual void ForceReleaseAll() = 0;
};

}  // namespace Fennic::Solvane::ItemResourceLoader
