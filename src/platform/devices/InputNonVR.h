// The input actions for playing without a headset, with keyboard, mouse and other devices:
//
//     InputNonVR input;
//     input.Asset().SetBindingMask("Keyboard&Mouse");
//     input.Asset().Enable();
//     input.Player.Menu->PerformedAsObservable().Subscribe([this] { OpenMenu(); }).AddTo(this);
#pragma once

#include "host/input/ActionSheet.h"

namespace Fennic::Platform {

class InputNonVR {
    class Actions {
    public:
        explicit Actions(std::shared_ptr<Host::ActionMap> map) : m_map(std::move(map)) {}

        /// Returns the map, for example to switch only its actions on or off.
        Host::ActionMap& Get() const { return *m_map; }

    protected:
        Host::InputActionPtr Find(std::string_view name) const { return m_map->FindAction(name, true); }

    private:
        std::shared_ptr<Host::ActionMap> m_map;
    };

public:
    InputNonVR();

    /// Returns the action sheet with both maps.
    Host::ActionSheet& Asset() const { return *m_asset; }

    /// The actions for the controllers' buttons, and for walking and looking.
    struct PlayerActions : Actions {
        using Actions::Actions;

        const Host::InputActionPtr UnlockMouse = Find("UnlockMouse");
        const Host::InputActionPtr AxisMove = Find("AxisMove");
        const Host::InputActionPtr Look = Find("Look");
        const Host::InputActionPtr DebugScreen = Find("DebugScreen");
        const Host::InputActionPtr TriggerAction = Find("TriggerAction");
        const Host::InputActionPtr GripAction = Find("GripAction");
        const Host::InputActionPtr Cancel = Find("Cancel");
        const Host::InputActionPtr Menu = Find("Menu");
        const Host::InputActionPtr Teleport = Find("Teleport");
        const Host::InputActionPtr MoveUp = Find("MoveUp");
        const Host::InputActionPtr MoveDown = Find("MoveDown");
        const Host::InputActionPtr MoveLeft = Find("MoveLeft");
        const Host::InputActionPtr MoveRight = Find("MoveRight");
        const Host::InputActionPtr Decide = Find("Decide");
    };

    /// The actions for navigating menus.
    struct UIActions : Actions {
        using Actions::Actions;

        const Host::InputActionPtr Navigate = Find("Navigate");
        const Host::InputActionPtr Submit = Find("Submit");
        const Host::InputActionPtr Cancel = Find("Cancel");
        const Host::InputActionPtr Point = Find("Point");
        const Host::InputActionPtr Click = Find("Click");
        const Host::InputActionPtr ScrollWheel = Find("ScrollWheel");
        const Host::InputActionPtr MiddleClick = Find("MiddleClick");
        const Host::InputActionPtr RightClick = Find("RightClick");
        const Host::InputActionPtr TrackedDevicePosition = Find("TrackedDevicePosition");
        const Host::InputActionPtr TrackedDeviceOrientation = Find("TrackedDeviceOrientation");
    };

private:
    std::shared_ptr<Host::ActionSheet> m_asset;

public:
    const PlayerActions Player;
    const UIActions UI;
};

}  // namespace Fennic::Platform
