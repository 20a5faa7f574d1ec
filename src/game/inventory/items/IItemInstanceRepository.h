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

    /// Makes a new model below `parent`, or as a root of the active scene. Gives null for an absent item, and, with an
    /// error in the log, for a template that no catalogue lists.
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

    /// Gives the item's model: inside the call and wherever it is when it exists, else new and active below `parent`.
    /// Empty when there is none to be had. All who ask while a model is being made get that one, and `token` ends only
    /// the caller's own wait.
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

    /// Destroys all models. One that is still being made arrives afterwards.
    virtual void ForceReleaseAll() = 0;
};

}  // namespace Fennic::Solvane::ItemResourceLoader
