// The memory room is a place beside the story. The player looks at the chart of its chapters there, starts one again,
// and handles exhibits. Begin with room/MemoryRoomEntryPoint.h, which builds a room, and with
// travel/IMemoryRoomTransitioner.h, which leads into it and out of it.
//
// This header has the folder's two installers: one for the services of the project, which outlive a room, and one for
// each room scene.
#pragma once

#include "host/injection/Installer.h"

namespace Fennic::Solvane::MemoryRoom {

/// Binds `IMemoryRoomTransitioner`, `MemoryRoomFadeProxy`, `IMemoryRoomSaveDataLoader`, `IMemoryRoomSceneJudger`,
/// `IMemoryRoomSpaceDayCalculator`, `IDezuzadDataRepository` and the `MemoryRoomFlagSetter`. The transitioner needs the
/// `SaveStateInstaller` and the `PauseInstaller` in the same container.
class MemoryRoomInstaller final : public Host::InstallerAsset {
    HOST_TYPE(MemoryRoomInstaller, Host::InstallerAsset, HOST_FIELD(m_memoryRoomTransitioner),
              HOST_FIELD(m_memoryRoomFlagSetter), HOST_FIELD(m_memoryRoomFadeProxy), HOST_FIELD(m_titleSceneName),
              HOST_FIELD(m_pocketWatchSceneName), HOST_FIELD(m_investigationSceneName),
              HOST_FIELD(m_afterThemeSongSceneName), HOST_FIELD(m_dataDezuzadLabelName))

protected:
    void InstallBindings() override;

private:
    Host::Ref<Host::SceneObject> m_memoryRoomTransitioner;  // the templates of the three components
    Host::Ref<Host::SceneObject> m_memoryRoomFlagSetter;
    Host::Ref<Host::SceneObject> m_memoryRoomFadeProxy;
    std::string m_titleSceneName = "Title";
    std::string m_pocketWatchSceneName = "EvtMemoryRoom_PocketWatch";
    std::string m_investigationSceneName = "EvtMemoryRoom_Investigation";
    std::string m_afterThemeSongSceneName = "EvtMemoryRoom_AfterThemeSong";
    std::string m_dataDezuzadLabelName = "DataDezuzad";
};

/// Binds the components that it finds in the room's scene, and creates the chart's converter and presenter.
class AdvMemoryRoomInstaller final : public Host::InstallerComponent {
    HOST_TYPE(AdvMemoryRoomInstaller, Host::InstallerComponent)

protected:
    void InstallBindings() override;

private:
    void BindDomainLayer() const;
    void BindUIViewLayer() const;
};

}  // namespace Fennic::Solvane::MemoryRoom
