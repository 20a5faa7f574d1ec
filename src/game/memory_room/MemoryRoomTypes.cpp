/*
 * Lists the memory room's classes for the host's type registry, in groups that roughly follow the
 * subfolders: installers, progress, travel, room, chart and carousel. The registry is given
 * concrete classes, not the interfaces under which the installers bind them. The many includes are
 * there because the template calls name classes from all over the folder.
 */
#include "game/memory_room/MemoryRoomTypes.h"

#include "engine/scenes/descriptors/SceneDescriptorBackground.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/interaction/object/InteractableObject.h"
#include "game/memory_room/MemoryRoomInstallers.h"
#include "game/memory_room/carousel/CurrentDayVisualizer.h"
#include "game/memory_room/carousel/DezuzadDailyCarousel.h"
#include "game/memory_room/carousel/DezuzadDailyNode.h"
#include "game/memory_room/carousel/RudderInteractable.h"
#include "game/memory_room/chart/ChartArea.h"
#include "game/memory_room/chart/DezuzadChapterBrowser.h"
#include "game/memory_room/chart/DezuzadChapterLineGenerator.h"
#include "game/memory_room/chart/DezuzadChapterViewerNode.h"
#include "game/memory_room/chart/DezuzadDirector.h"
#include "game/memory_room/chart/DezuzadSummaryVisualizer.h"
#include "game/memory_room/progress/DezuzadDtoConverter.h"
#include "game/memory_room/progress/MemoryRoomFlagSetter.h"
#include "game/memory_room/progress/MemoryRoomSaveDataLoader.h"
#include "game/memory_room/progress/MemoryRoomSpaceDayCalculator.h"
#include "game/memory_room/room/MemoryRoomBackgroundChanger.h"
#include "game/memory_room/room/MemoryRoomDirector.h"
#include "game/memory_room/room/MemoryRoomEntryPoint.h"
#include "game/memory_room/room/MemoryStoragePedestal.h"
#include "game/memory_room/room/MemoryStorageSystem.h"
#include "game/memory_room/travel/MemoryRoomTransitioner.h"
#include "game/memory_room/travel/PocketWatch.h"
#include "game/menus/pause/PauseType.h"
#include "game/save_state/StorylineSaveStateController.h"
#include "host/animation/states/StateAnimator.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/interaction/InteractionManager.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/LineVisual.h"
#include "host/services/TextBinder.h"

namespace Fennic::Solvane {

void RegisterMemoryRoomTypes(Host::TypeRegistry& types) {
    using namespace MemoryRoom;
    using namespace MemoryStorage;
    // One of these is an asset and the other a component. Both are set up in content rather than
    // created by code.
    types.Add<MemoryRoomInstaller, AdvMemoryRoomInstaller>();
    // `MemoryRoomSaveDataLoader` is listed because its installer puts it on a new scene object.
    // Services bound with a plain `To`, such as `MemoryRoomSceneJudger`, do not appear in these
    // lists.
    types.Add<DataDezuzad, MemoryRoomFlagSetter, MemoryRoomSaveDataLoader>();
    types.Add<MemoryRoomFadeProxy, MemoryRoomTransitioner, PocketWatch>();

    // `AdvMemoryRoomInstaller` looks for these three in the room's scene. A new class that is
    // bound with `FromScene` belongs in one of these lists as well.
    types.Add<MemoryRoomEntryPoint, MemoryRoomDirector, MemoryRoomBackgroundChanger>();
    types.Add<DataMemoryStorage, NormalStorageObject, ImportantStorageObject, MemoryStoragePedestal,
              MemoryStorageSystem>();

    types.Add<DezuzadActivationTrigger, DezuzadActivateVisualizer, DezuzadChapterBrowser, DezuzadSummaryVisualizer,
              DezuzadDirector>();
    // Nodes and lines stand next to their pools; a new kind of pooled object needs an entry for
    // both.
    types.Add<DezuzadChapterViewerNode, DezuzadChapterViewerPool, DezuzadChapterNode, DezuzadChapterPool,
              DezuzadChapterLine, DezuzadChapterLinePool, DezuzadChapterLineGenerator>();

    // `CurrentDayViewerParam` is absent although it has a `HOST_TYPE`: it is a plain value inside
    // `CurrentDayVisualizer`, not a component of its own.
    types.Add<DezuzadDailyCarousel, DezuzadDailyNode, DezuzadDailyPool, DezuzadHoverInteractable, CurrentDayViewer,
              CurrentDayVisualizer>();
    types.Add<RudderInteractable, RudderInteractableRotationPresenter, MemoryRoomRudderSoundPlayer>();
}

}  // namespace Fennic::Solvane
