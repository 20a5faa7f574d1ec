/*
 * Fills two injection containers with the memory room's services. The first installer takes
 * components from templates and hands scene names to the services that need them; the second looks
 * up the components of a room scene and adds the plain objects that work with them. Users ask
 * mostly for interfaces, so an implementation can be exchanged here alone.
 */
#include "game/memory_room/MemoryRoomInstallers.h"

#include "game/memory_room/carousel/DezuzadDailyCarousel.h"
#include "game/memory_room/carousel/RudderInteractable.h"
#include "game/memory_room/chart/ChartArea.h"
#include "game/memory_room/chart/DezuzadChapterBrowser.h"
#include "game/memory_room/chart/DezuzadPresenter.h"
#include "game/memory_room/progress/DezuzadDtoConverter.h"
#include "game/memory_room/progress/MemoryRoomFlagSetter.h"
#include "game/memory_room/progress/MemoryRoomSaveDataLoader.h"
#include "game/memory_room/progress/MemoryRoomSceneJudger.h"
#include "game/memory_room/progress/MemoryRoomSpaceDayCalculator.h"
#include "game/memory_room/room/MemoryRoomBackgroundChanger.h"
#include "game/memory_room/room/MemoryRoomDirector.h"
#include "game/memory_room/room/MemoryRoomEntryPoint.h"
#include "game/memory_room/room/MemoryStorageSystem.h"
#include "game/memory_room/travel/IMemoryRoomTransitioner.h"
#include "game/memory_room/travel/MemoryRoomFadeProxy.h"

namespace Fennic::Solvane::MemoryRoom {

void MemoryRoomInstaller::InstallBindings() {
    // The template is the scene object assigned in the installer's fields, so these three
    // components bring their own authored settings.
    Bind<IMemoryRoomTransitioner>().FromTemplate(m_memoryRoomTransitioner);
    Bind<MemoryRoomFlagSetter>().FromTemplate(m_memoryRoomFlagSetter);
    Bind<MemoryRoomFadeProxy>().FromTemplate(m_memoryRoomFadeProxy);
    Bind<IMemoryRoomSaveDataLoader>().OnNewObject<MemoryRoomSaveDataLoader>();
    // All four arguments are strings, so the compiler does not notice if two are swapped. Their
    // order has to match the constructor of `MemoryRoomSceneJudger`.
    Bind<IMemoryRoomSceneJudger>().To<MemoryRoomSceneJudger>(m_titleSceneName, m_pocketWatchSceneName,
                                                             m_investigationSceneName, m_afterThemeSongSceneName);
    Bind<IMemoryRoomSpaceDayCalculator>().To<MemoryRoomSpaceDayCalculator>();
    Bind<IDezuzadDataRepository>().To<AddressableDezuzadDataRepository>(m_dataDezuzadLabelName);
}

void AdvMemoryRoomInstaller::InstallBindings() {
    BindDomainLayer();
    BindUIViewLayer();
    // Bound under the two host interfaces only, not under its own type, so other classes cannot
    // ask for the presenter by name.
    Bind<Host::EntryPoint, Host::Disposable>().To<DezuzadPresenter>();
    Bind<MemoryRoomEntryPoint>().FromScene<MemoryRoomEntryPoint>();
}

void AdvMemoryRoomInstaller::BindDomainLayer() const {
    using namespace MemoryStorage;
    Bind<IDezuzadDtoConverter>().To<DezuzadDtoConverter>();
    Bind<MemoryStorageSystem>().FromScene<MemoryStorageSystem>();
    Bind<IMemoryStorageObjectLoader>().To<MemoryStorageObjectLoader>();
}

void AdvMemoryRoomInstaller::BindUIViewLayer() const {
    Bind<IDezuzadActivationTrigger>().FromScene<DezuzadActivationTrigger>();
    // One binding with two interfaces: whoever spawns chapter nodes and whoever browses them share
    // the same component, and with it the same nodes.
    Bind<IDezuzadChapterViewerNodeSpawner, IDezuzadChapterNodeBrowser>().FromScene<DezuzadChapterBrowser>();
    // The carousel likewise serves three interfaces from one component. `Spawn`, the show and hide
    // calls and `RotateAsync` rely on shared nodes and a shared slip, so these interfaces must not
    // be split over several objects.
    Bind<IDezuzadDailyNodesViewer, IDezuzadDailyNodeSpawner, IDezuzadCarouselRotator>()
        .FromScene<DezuzadDailyCarousel>();
    Bind<RudderInteractable>().FromScene<RudderInteractable>();
    Bind<IDezuzadActivateVisualizer>().FromScene<DezuzadActivateVisualizer>();
    Bind<IMemoryRoomDirector>().FromScene<MemoryRoomDirector>();
    Bind<MemoryRoomBackgroundChanger>().FromScene<MemoryRoomBackgroundChanger>();
}

}  // namespace Fennic::Solvane::MemoryRoom
