// Runs the whole program in a scene with three items and a socket within the player's reach:
//
//     InventoryRig rig;
//     rig.Take("LampRoomKey");
//     rig.LetGo();
//     EXPECT_EQ(rig.Listed(), "110381");
//
// The scene's `InventoryItemCollector` can give and take the key (0) and the glass (1).
#pragma once

#include "engine/core/hub/VelinManager.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/state/VelinStateController.h"
#include "game/interaction/ControlRig.h"
#include "game/inventory/inventory_menu/InventoryMenuController.h"
#include "game/inventory/inventory_menu/InventoryMenuDataManager.h"
#include "game/inventory/inventory_menu/InventoryMenuObjectController.h"
#include "game/inventory/items/InventoryItemCollector.h"
#include "game/inventory/items/ItemQueries.h"
#include "host/content/Scenes.h"
#include "host/injection/Container.h"
#include "host/interaction/Interactable.h"

#include <fmt/ranges.h>

namespace Fennic::Solvane::Inventory {

// These numbers are both the indices that Listed() prints and the file switches that tell whether
// the item is owned.
inline constexpr int Wick = 110280;
inline constexpr int Key = 110381;
inline constexpr int Glass = 110382;

// The helpers look up what they need on every call and keep no reference between calls. Each
// accessor dereferences its result at once, so the object must exist when a test asks for it.
class InventoryRig : public Interaction::ControlRig {
public:
    // Repeats the position of the socket in Objects below, so the two must change together.
    static constexpr glm::vec3 SocketPlace{0.4f, 1.1f, 0.1f};

    // The scene text in Objects ends with a comma, so something has to follow it; the default is
    // an empty object. Further objects are given without a leading comma, and with commas between
    // them.
    explicit InventoryRig(std::vector<Edit> edits = {}, const std::string& moreObjects = "{}")
        : ControlRig(Objects + moreObjects, Interaction::Device::Headset, std::move(edits)) {}

    // ---- Finding ----

    static InventoryMenuController& Menu() { return *The<InventoryMenuController>(); }
    static InventoryMenuDataManager& Manager() { return *The<InventoryMenuDataManager>(); }
    // Found by its path as well as by its type, unlike the controllers above.
    static InventoryMenuObjectController& Box() { return *The<InventoryMenuObjectController>("InventoryMenu/Box"); }
    static Velin::InventoryItemCollector& Collector() { return *The<Velin::InventoryItemCollector>(); }

    template <class T>
    static Host::Ref<T> Service() {
        // Looks in the services of the "Permanent" scene, not in those of the scene that holds the
        // table.
        return Host::Scenes::Find("Permanent").Services()->Get<T>();
    }

    static bool Owns(int index) { return Velin::VelinManager::States()->GetFileSwitch(index); }

    /// Returns the indices of the items in all inventories, group by group.
    static std::string Listed() {
        // The order is that of the bundle's group list, then the position within each group, so it
        // also shows how a group is sorted. Without items the result is an empty string.
        const auto bundle = Service<InventoryBundle::IInventoryBundle>();
        std::vector<int> indices;
        for (const auto& group : bundle->GetItemGroupsList()) {
            for (int position = 0; position < bundle->Get(group)->Count(); ++position) {
                indices.push_back((*bundle->Get(group))[position]->Index());
            }
        }
        return fmt::format("{}", fmt::join(indices, " "));
    }

    /// Returns the objects of the item: the repository's model with `isModel`, otherwise the copies in the scene.
    static std::vector<Host::Ref<Host::SceneObject>> ObjectsOf(int index, bool isModel) {
        std::vector<Host::Ref<Host::SceneObject>> objects;
        // Inactive holders are included, since otherwise Whereabouts() could not report "off".
        for (const auto& holder : Host::SceneObject::FindAll<Item::AssetItemHolder>(Host::Inactive::Include)) {
            // Compares two truths: with `isModel` the holder must be in "Permanent", and without
            // it the holder must be in another scene.
            if (holder->Value()->Index() == index && (holder->Self()->InScene().Name() == "Permanent") == isModel) {
                objects.push_back(holder->Self());
            }
        }
        return objects;
    }

    /// "off", "in hand", "in socket", "in slot" or "loose" for each of those objects.
    static std::string Whereabouts(int index, bool isModel) {
        // Gives one entry per object, so two copies may read "in hand, off", and an item without
        // objects gives an empty string. Each object needs an Interactable, which is dereferenced
        // unchecked.
        std::vector<std::string> places;
        for (const auto& object : ObjectsOf(index, isModel)) {
            const auto holder = object->Get<Host::Interactable>()->FirstSelecting();
            const auto parent = object->Place()->Parent();
            // The first match wins: an inactive object is "off" even if something still selects
            // it, and one that is held is never "in slot", whatever its parent. The parent may be
            // null and is tested before its name is read.
            places.push_back(!object->IsActiveSelf() ? "off"
                             : holder                ? (holder->ObjectName() == "Socket" ? "in socket" : "in hand")
                             : parent && parent->ObjectName() == "Mount" ? "in slot"
                                                                         : "loose");
        }
        return fmt::format("{}", fmt::join(places, ", "));
    }
    static std::string ModelOf(int index) { return Whereabouts(index, true); }
    static std::string CopyOf(int index) { return Whereabouts(index, false); }

    // Any other kind of reservation counts as being able to move; only the system's own one makes
    // this false.
    static bool CanMove() {
        return Velin::VelinManager::Locomotion()->ReservesLocomotion().Value() !=
               static_cast<int>(Velin::LocomotionController::ModeReserveType::DisableBySystem);
    }

    // ---- Doing ----

    void Take(std::string_view name, Host::Hand hand = Host::Hand::Right) {
        // The hand has to be at the thing before it closes, or the grip would find nothing there.
        PutHand(Named(name).Position(), hand);
        Play(hand == Host::Hand::Right ? "grip: right" : "grip: left");
    }
    // Opens the right hand alone, although Take() can also use the left one.
    void LetGo() { Play("let go: right"); }

    void OpenBox() {
        Menu().Open();
        // Gives the box time to open before the test looks at it.
        Wait(0.4);
    }

private:
    // The collector's list sets the numbers by which items are given and taken: key first, glass
    // second. The wick lies on the table but is not in that list.
    static constexpr const char* Objects = R"(
        {"$components": [{"$type": "InventoryItemCollector",
                          "m_commandInventoryItemList": ["Case/Items/LampRoomKey", "Case/Items/SpareGlass"]}]},
        {"$name": "Table", "$position": [0, 1.1, 0.3], "$children": [
            {"$template": "Case/Wick", "$position": [-0.3, 0, 0]},
            {"$template": "Case/LampRoomKey"},
            {"$template": "Case/SpareGlass", "$position": [0.2, 0, 0]}]},
        {"$template": "Controls/Socket", "$position": [0.4, 1.1, 0.1], "$components": [
            {"$type": "InteractionTagFilteredSocketInteractor", "$part": true, "m_tagLimited": false}]}, )";
};

}  // namespace Fennic::Solvane::Inventory
