// An item's model that is in no slot and no hand is "parked": inactive, below a place that stays. Left active, it would
// float in the world and could be grabbed.
#pragma once

#include "game/inventory/items/IItemInstanceRepository.h"

namespace Fennic::Solvane::Inventory {

using ItemResourceLoader::Model;

/// Deactivates the model and moves it below `parking`. Does nothing for an empty model.
void Park(const Model& model, const Host::Ref<Host::Transform>& parking);

/// Whether a hand or a socket holds the model. It stays there then, whatever the box shows.
bool IsHeld(const Host::SceneObject& model);

/// Returns the item's model. A new model is parked, and an existing one stays where it is.
Host::Task<Model> GetOrParkAsync(Host::Ref<ItemResourceLoader::IItemInstanceRepository> repository,
                                 Host::Ref<Item::IItem> item, Host::Ref<Host::Transform> parking,
                                 Host::CancellationToken token);

}  // namespace Fennic::Solvane::Inventory
