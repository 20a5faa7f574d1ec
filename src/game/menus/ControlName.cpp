/*
 * Fits help texts and objects to the device in use. `ControlName` looks up a key each frame, by
 * control and controller kind, and rebinds the text when the key differs from the bound one.
 * `DeviceOnly` decides once, at its creation, whether its object stays.
 */
#include "game/menus/ControlName.h"

#include "host/headset/Headset.h"
#include "host/objects/SceneObject.h"
#include "host/services/TextBinder.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

#include <array>

namespace Fennic::Solvane {
namespace {

using Platform::VRPlatformManager;

constexpr const char* Table = "Menus";
constexpr const char* None = "HELP_NO_BUTTON";
constexpr const char* OwnButton = "HELP_HEADSET_BUTTON";

/// The keys of the names, in the order of `Control`, and in each row in that of `Host::ControllerKind`.
constexpr std::array<std::array<const char*, 3>, 9> Names{{
    {"HELP_LEFT_STICK", "HELP_LEFT_STICK", None},
    {"HELP_RIGHT_STICK", "HELP_RIGHT_STICK", None},
    {"HELP_STICK_CLICK", "HELP_STICK_CLICK", None},
    {"HELP_TRIGGER", "HELP_TRIGGER", "HELP_SELECT"},
    {"HELP_GRIP", "HELP_GRIP", "HELP_RIGHT_MENU"},
    {"HELP_BOX_BUTTON", "HELP_RIGHT_B", None},
    {"HELP_INFO_BUTTON", "HELP_LEFT_B", None},
    {"HELP_MENU_BUTTON", "HELP_TRACKPAD", "HELP_LEFT_MENU"},
    {"HELP_HOLD_STICK", "HELP_HOLD_STICK", OwnButton},
}};

}  // namespace

void ControlName::OnCreated() {
    m_binder = Self()->Get<Host::TextBinder>();
}

// He may switch on other controllers at any time.
void ControlName::OnFrame() {
    const auto& hub = VRPlatformManager::Instance();
    // The order matters: `key` is set only once the hub and the headset are known to be there, and
    // is not read otherwise.
    if (const char* key; hub && hub->IsVRLoaded() && (key = KeyInHeadset()) != m_binder->Reference().key) {
        m_binder->SetReference({Table, key});
    }
}

const char* ControlName::KeyInHeadset() const {
    // This comes before the table because it depends on the platform, whatever controllers are in
    // use.
    if (m_control == Control::Recentre && !VRPlatformManager::Platform()->IsAvailableRecenter()) {
        return OwnButton;
    }
    // Row, then column: `Box` is row 5, which gives HELP_BOX_BUTTON, HELP_RIGHT_B or `None`. An
    // index outside the table throws, so a new control needs its row.
    return Names.at(std::to_underlying(m_control)).at(std::to_underlying(Host::Headset::Controllers()));
}

void DeviceOnly::OnCreated() {
    const auto& hub = VRPlatformManager::Instance();
    // Without a hub the device is unknown, and the object stays active.
    if (hub && hub->IsVRLoaded() != m_isForHeadset) {
        Self()->SetActive(false);
    }
}

}  // namespace Fennic::Solvane
