// Decides whether a press may open the system menu, the info menu or the inventory, and whether a refused press makes a
// sound:
//
//     if (m_menuStopper->CheckIsMainMenuNotAvailable()) {
//         m_menuStopper->TellWhetherHandIsFull();
//         if (!m_menuStopper->CheckIsInGameMenuSilentScenes()) { m_notAvailableSound->PlaySound(); }
//         return;
//     }
//
// There is one `MenuStopper`, in the permanent scene. The objects of that scene have it injected, and other scenes
// refer to it as "Permanent#menuStopper". In a game without a memory room or a pause system, their checks never refuse
// a menu.
#pragma once

#include "host/frame/Task.h"
#include "host/injection/Installer.h"
#include "host/objects/Component.h"

#include <string>
#include <vector>

namespace Host {
class Interactor;
}

namespace Fennic::Solvane::MemoryRoom {
class IMemoryRoomTransitioner;
}

namespace Fennic::Solvane::Pause {
class IPauseValidator;
}

namespace Fennic::Solvane {

class MenuStopper final : public Host::Component {
    HOST_TYPE(MenuStopper, Host::Component, HOST_FIELD(m_inGameMenuDisableScenes), HOST_FIELD(m_inGameMenuSilentScenes),
              HOST_FIELD(m_inGameMenuDisableSequences), HOST_FIELD(m_outGameMenuDisableScenes),
              HOST_FIELD(m_outGameMenuDisableSequences), HOST_FIELD(m_outGameMenuSilentScenes),
              HOST_FIELD(m_enableItemGroupLabels), HOST_FIELD(m_handFullSign), HOST_INJECT(m_memoryRoomTransitioner),
              HOST_INJECT(m_pauseValidator), HOST_OPERATION(SetInitializedPreTitle))

public:
    /// Call this when the program's start-up is over. Until then every menu is refused without a sound.
    void SetInitializedPreTitle() { m_isInitPreTitle = true; }

    /// Whether the info menu may open inside the running sequence, as a tutorial needs it. The system menu is refused
    /// meanwhile. Unloading any scene sets this back to false.
    bool IsOpenMainMenuInSequence() const { return m_isOpenMainMenuInSequence; }
    void SetIsOpenMainMenuInSequence(bool isOpen) { m_isOpenMainMenuInSequence = isOpen; }

    // ---- True when the menu must not open ----

    bool CheckIsSystemMenuNotAvailable() const;
    bool CheckIsMainMenuNotAvailable() const;
    bool CheckIsInventoryMenuNotAvailable() const;

    /// Call this when the info menu or the inventory is refused. If only what the player holds is in the way, a sign
    /// says so for a moment.
    void TellWhetherHandIsFull();

    // ---- True when a refused press makes no sound: for the info menu and the inventory, and for the system menu ----

    bool CheckIsInGameMenuSilentScenes() const;
    bool CheckIsOutGameMenuSilentScenes() const;

protected:
    void OnStarted() override { FollowScenesAsync().Forget(); }
    void OnFrame() override;

private:
    Host::Task<> FollowScenesAsync();

    bool IsStartingOrBusy() const;
    bool IsEveryMenuRefused() const;

    // All reasons but a full hand.
    bool IsInGameMenuOutOfPlace() const;
    bool IsMainMenuOutOfPlace() const;

    bool IsAnyHandFull() const;

    /// Whether the hand holds anything but items of the enabled groups.
    bool CheckGrabbableInteractor(const Host::Ref<Host::Interactor>& interactor) const;

    // "In-game" are the info menu and the inventory, "out-game" is the system menu. A scene counts while it is loaded,
    // and a sequence while it is the storyline's current one.
    std::vector<std::string> m_inGameMenuDisableScenes;
    std::vector<std::string> m_inGameMenuSilentScenes;
    std::vector<int> m_inGameMenuDisableSequences;
    std::vector<std::string> m_outGameMenuDisableScenes;
    std::vector<int> m_outGameMenuDisableSequences;
    std::vector<std::string> m_outGameMenuSilentScenes;
    std::vector<std::string> m_enableItemGroupLabels;  // such items may be in a hand when an in-game menu opens
    Host::Ref<Host::SceneObject> m_handFullSign;       // may be missing

    Host::Ref<MemoryRoom::IMemoryRoomTransitioner> m_memoryRoomTransitioner;
    Host::Ref<Pause::IPauseValidator> m_pauseValidator;

    bool m_isInitPreTitle = false;
    bool m_isOpenMainMenuInSequence = false;
    float m_secondsOfSign = 0;  // for which the sign may still show
};

/// Whether the engine is running and manages a scene with this name.
bool IsSceneLoaded(const std::string& sceneName);

namespace Menu::Infrastructures {

/// Binds the scene's `MenuStopper`.
class MenuCommonInstaller final : public Host::InstallerComponent {
    HOST_TYPE(MenuCommonInstaller, Host::InstallerComponent, HOST_FIELD(m_menuStopper))

protected:
    void InstallBindings() override;

private:
    Host::Ref<MenuStopper> m_menuStopper;
};

}  // namespace Menu::Infrastructures
}  // namespace Fennic::Solvane
