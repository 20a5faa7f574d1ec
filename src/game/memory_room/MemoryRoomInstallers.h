// The two installers of the memory room: one of the project, for what outlives a room, and one in each room scene.
#pragma once

#include "host/injection/Installer.h"

namespace Fennic::Solvane::MemoryRoom {

/// Offers `IMemoryRoomTransitioner`, `MemoryRoomFadeProxy`, `IMemoryRoomSaveDataLoader`, `IMemoryRoomSceneJudger`,
/// `IMemoryRoomSpaceDayCalculator` and `IDezuzadDataRepository`, and makes the flag setter. The transitioner needs the
/// `SaveStateInstaller` and the `PauseInstaller` in the same container.
class MemoryRoomInstaller final : public Host::InstallerAsset {
    HOST_TYPE(MemoryRoomInstaller, Host::InstallerAsset, HOST_FIELD(m_memoryRoomTransitioner),
              HOST_FIELD(m_memoryRoomFlagSetter), HOST_FIELD(m_memoryRoomFadeProxy), HOST_FIELD(m_titleSceneName),
              HOST_FIELD(m_pocketWatchSceneName), HOST_FIELD(m_investigationSceneName),
              HOST_FIELD(m_afterThemeSongSceneName), HOST_FIELD(m_dataDezuzadLabelName))

protected:
    void InstallBindings() override;

private:
    Host::Ref<Host::SceneObject> m_memoryRoomTransitioner;  // three templates
    Host::Ref<Host::SceneObject> m_memoryRoomFlagSetter;
    Host::Ref<Host::SceneObject> m_memoryRoomFadeProxy;
    std::string m_titleSceneName = "Title";
    std::string m_pocketWatchSceneName = "EvtMemoryRoom_PocketWatch";
    std::string m_investigationSceneName = "EvtMemoryRoom_Investigation";
    std::string m_afterThemeSongSceneName = "EvtMemoryRoom_AfterThemeSong";
    std::string m_dataDezuzadLabelName = "DataDezuzad";
};

/// Offers the room's components, which it finds in its scene, and makes the converter and the presenter.
class AdvMemoryRoomInstaller final : public Host::InstallerComponent {
    HOST_TYPE(AdvMemoryRoomInstaller, Host::InstallerComponent)

protected:
    void InstallBindings() override;

private:
    void BindDomainLayer() const;
    void BindUIViewLayer() const;
};

}  // namespace Fennic::Solvane::MemoryRoom
