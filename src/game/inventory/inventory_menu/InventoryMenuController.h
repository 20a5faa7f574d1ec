// The engine's inventory menu. The right controller's menu button, or X, opens the box at the first free place where
// the player looks, and closes it again. He cannot move while it is open. The `MenuStopper` decides when it may be
// open.
//
//     VelinManager::InventoryMenuController()->ForceClose();
//
// Author it active: the engine's start waits for the box's first forced close.
#pragma once

#include "engine/text/interface/BaseGameMenuController.h"
#include "host/objects/Layers.h"
#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

#include <optional>
#include <string>
#include <vector>

namespace Fennic::Solvane {
class MenuStopper;
}

namespace Fennic::Solvane::Inventory {

class InventoryMenuObjectController;

class InventoryMenuController final : public Velin::BaseGameMenuController {
    HOST_TYPE(InventoryMenuController, Velin::BaseGameMenuController, HOST_FIELD(m_content),
              HOST_FIELD(m_menuAnimationController), HOST_FIELD(m_menuCanceledOpenMenuSeName), HOST_FIELD(m_root),
              HOST_FIELD(m_attachList), HOST_FIELD(n_layerMask), HOST_FIELD(m_menuStopper))

public:
    /// A place at which the box may open. Its transforms lie below `m_root`.
    struct AttachInfo {
        HOST_TYPE(AttachInfo, void, HOST_FIELD(m_pivot), HOST_FIELD(m_boxCheckPivot), HOST_FIELD(m_raycastBoxHalfSize),
                  HOST_FIELD(m_isEase))

        Host::Ref<Host::Transform> m_pivot;          // the pose that the box takes
        Host::Ref<Host::Transform> m_boxCheckPivot;  // the centre and rotation of the space that must be free
        glm::vec3 m_raycastBoxHalfSize{0};           // half the size of that space, in metres
        bool m_isEase = false;                       // the box slides here from the first place
    };

    /// The arguments with which the box is opened.
    struct Placement {
        bool isEase = false;
        Host::Ref<Host::Transform> orig;
        Host::Ref<Host::Transform> to;
    };

    void UpdateOpenability(bool isOpenable) override { m_isOpenable = isOpenable; }

    /// True from the beginning of the opening to the end of the closing.
    bool IsOpen() const override { return m_isOpenMenu; }

    /// Closes the info menu and opens the box. If the menu is not allowed to open, at most a sound is played, and a
    /// sign tells him if his hand is full.
    void Open() override;
    void Close() override;
    void ForceClose() override;

    Host::Ref<Host::Transform> MenuParent() const;

    /// Returns the first place that is free and in sight of `m_root`, if there is one.
    std::optional<Placement> CalcInventoryPosition() const;

protected:
    Host::Task<> InitializeAsync() override;
    Host::Task<> DisposeAsync() override { return {}; }

private:
    void MenuInputSubscribe();
    void OnBoxOpenChanged(bool isOpen);
    bool TryOpen();

    Host::Ref<Host::SceneObject> m_content;
    Host::Ref<InventoryMenuObjectController> m_menuAnimationController;  // the box
    std::string m_menuCanceledOpenMenuSeName = "SE_cmn_inventory_ng";
    Host::Ref<Host::Transform> m_root;     // in the player's eyes, below a `MenuAnchor`
    std::vector<AttachInfo> m_attachList;  // in order of preference
    Host::LayerMask n_layerMask;           // solid colliders on these layers block a place
    Host::Ref<MenuStopper> m_menuStopper;

    bool m_isOpenMenu = false;
    bool m_isOpenable = true;
};

}  // namespace Fennic::Solvane::Inventory
