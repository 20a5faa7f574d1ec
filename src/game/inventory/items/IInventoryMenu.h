// The three ways in which scenes and hands change the inventory. All are components on the object of the engine's
// inventory menu, which a game may lack:
//
//     if (const auto setter = FindOnInventoryMenu<IInventoryMenuSetter>()) { ... }
#pragma once

#include "host/frame/Task.h"
#include "host/objects/SceneObject.h"

#include <vector>

namespace Fennic::Solvane::Item {
class IItem;
}

namespace Fennic::Solvane::Inventory {

/// Lets a collected object fly into a small box before the player's face.
class IInventoryItemGetEffectController {
public:
    virtual ~IInventoryItemGetEffectController() = default;

    /// Plays the effect on `obj`, after those that were asked for earlier. Ends when the object is hidden and back in
    /// its place, or has been destroyed.
    virtual Host::Task<> AddToInventryEffectAsync(Host::Ref<Host::SceneObject> obj) = 0;

    /// The object in flight. Empty while no effect plays.
    virtual Host::Ref<Host::SceneObject> TargetObject() const = 0;

    /// Sets the world pose from which the object of the next `AddToInventryEffectAsync` starts.
    virtual void SetInitialPositionRotation(const glm::vec3& pos, const glm::quat& rot) = 0;
};

/// Adds and removes items as the player's hands collect and use them.
class IInventoryMenuSetter {
public:
    virtual ~IInventoryMenuSetter() = default;

    /// Call this when a hand has let go of `itemObject` in the air. The box's own model returns to its slot; a scene
    /// copy is hidden, after the effect if the item is new. Returns true if the player owns the item only since this
    /// call.
    virtual Host::Task<bool> AddInventoryMenuItemAsync(
        Host::Ref<Item::IItem> item, Host::Ref<Host::SceneObject> itemObject,
        Host::Ref<IInventoryItemGetEffectController> itemGetEffecter) = 0;

    /// Call this when a hand has put `itemObject` into the socket on `sceneObject`, where it stays. Returns true if the
    /// player owned the item, which this call has taken from him.
    virtual Host::Task<bool> RemoveInventoryMenuItemAsync(Host::Ref<Item::IItem> item,
                                                          Host::Ref<Host::SceneObject> itemObject,
                                                          Host::Ref<Host::SceneObject> sceneObject) = 0;
};

/// Lets a scene prepare the models of its items, and lets the story give and take items. See InventoryItemCollector.h.
class IInventorySceneItemNotifier {
public:
    virtual ~IInventorySceneItemNotifier() = default;

    /// Begins to load the models of the items that a scene can hand out. Entries may be empty.
    virtual void OnSceneLoadInitInventoryData(std::vector<Host::Ref<Item::IItem>> sceneItems) = 0;

    /// Destroys the models of the items that the player does not carry.
    virtual void OnUnloadSceneInventoryData() = 0;

    /// Give the player an item, or take it away, without effect or sound. The story's commands use these. The item's
    /// file switch changes at once.
    virtual Host::Task<> OnSceneLoadGetItemCommandAsync(Host::Ref<Item::IItem> item) = 0;
    virtual Host::Task<> OnSceneLoadRemoveItemCommandAsync(Host::Ref<Item::IItem> item) = 0;
};

/// Returns the object of the engine's inventory menu. Empty if there is no engine or no such menu.
Host::Ref<Host::SceneObject> InventoryMenuObject();

template <class T>
Host::Ref<T> FindOnInventoryMenu() {
    const auto object = InventoryMenuObject();
    return object ? object->Get<T>() : nullptr;
}

}  // namespace Fennic::Solvane::Inventory
