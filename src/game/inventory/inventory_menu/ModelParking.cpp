/*
 * Puts item models away below a parking transform, and fetches them from the repository so that a
 * free one comes back switched off.
 */
#include "game/inventory/inventory_menu/ModelParking.h"

#include "game/inventory/items/IItem.h"
#include "host/interaction/Interactable.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::Inventory {

// A model without an interactable component counts as not held.
bool IsHeld(const Host::SceneObject& model) {
    const auto interactable = model.Get<Host::Interactable>();
    return interactable && interactable->IsSelected();
}

void Park(const Model& model, const Host::Ref<Host::Transform>& parking) {
    if (model) {
        model->SetActive(false);  // first, because whatever lets go of it may give it back to its old parent
        model->Place()->SetParent(parking);
    }
}

Host::Task<Model> GetOrParkAsync(Host::Ref<ItemResourceLoader::IItemInstanceRepository> repository,
                                 Host::Ref<Item::IItem> item, Host::Ref<Host::Transform> parking,
                                 Host::CancellationToken token) {
    const Model model = co_await repository->GetAsync(item, parking, token);
    // The repository gives no sign of whether the model is new, so its parent decides: directly
    // below `parking` it is switched off, anywhere else it stays active.
    if (model && model->Place()->Parent() == parking) {
        model->SetActive(false);
    }
    co_return model;
}

}  // namespace Fennic::Solvane::Inventory
