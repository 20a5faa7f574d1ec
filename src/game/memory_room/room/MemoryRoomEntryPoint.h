// Builds the room when its scene has loaded: its look, the chart and the exhibits. The descriptor starts it:
//
//     "m_eventOnLoadCompleted": [ { "to": "#room", "call": "Initialize" } ]
//
// That descriptor must not be of an event kind. Those wait for the title's loading screen, which waits for the room.
//
// A part that cannot be built is logged and stays empty. The room becomes ready all the same, because the title, and
// with it every start of a game, waits for that.
#pragma once

#include "engine/state/ParamStoryline.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Fennic::Solvane::MemoryStorage {
class MemoryStorageSystem;
}

namespace Fennic::Solvane::MemoryRoom {

class IDezuzadChapterViewerNodeSpawner;
class IDezuzadDailyNodeSpawner;
class IDezuzadDailyNodesViewer;
class IDezuzadDataRepository;
class IDezuzadDtoConverter;
class IMemoryRoomDirector;
class IMemoryRoomSceneJudger;
class IMemoryRoomSpaceDayCalculator;
class MemoryRoomBackgroundChanger;

class MemoryRoomEntryPoint final : public Host::Component {
    HOST_TYPE(MemoryRoomEntryPoint, Host::Component, HOST_INJECT(m_dezuzadDataRepository),
              HOST_INJECT(m_dezuzadDailyNodeSpawner), HOST_INJECT(m_dezuzadChapterViewerNodeSpawner),
              HOST_INJECT(m_dezuzadDailyNodesViewer), HOST_INJECT(m_dezuzadDtoConverter), HOST_INJECT(m_sceneJudger),
              HOST_INJECT(m_memoryRoomSpaceDayCalculator), HOST_INJECT(m_memoryRoomDirector),
              HOST_INJECT(m_backgroundChanger), HOST_INJECT(m_memoryStorageSystem), HOST_OPERATION(Initialize))

public:
    /// Builds the room under the busy level `MinorRoutine`, plays the opening in the title, and then opens the chart to
    /// the hands. Outside the title it also shows the exhibits. Call it once.
    void Initialize() { InitializeAsync(Lifetime()).Forget(); }

    /// Whether the room is built. In the title the opening plays from the same frame on.
    bool IsReady() const { return m_isReady; }

private:
    using Token = Host::CancellationToken;

    Host::Task<> InitializeAsync(Token token);
    Host::Task<> InitializeMemoryRoomAsync(Token token);
    Host::Task<> BuildChartAsync(Velin::DayType currentDay, Token token);
    Host::Task<> LogFailureAsync(Host::Task<> part, Token token) const;

    Host::Ref<IDezuzadDataRepository> m_dezuzadDataRepository;
    Host::Ref<IDezuzadDailyNodeSpawner> m_dezuzadDailyNodeSpawner;
    Host::Ref<IDezuzadChapterViewerNodeSpawner> m_dezuzadChapterViewerNodeSpawner;
    Host::Ref<IDezuzadDailyNodesViewer> m_dezuzadDailyNodesViewer;
    Host::Ref<IDezuzadDtoConverter> m_dezuzadDtoConverter;
    Host::Ref<IMemoryRoomSceneJudger> m_sceneJudger;
    Host::Ref<IMemoryRoomSpaceDayCalculator> m_memoryRoomSpaceDayCalculator;
    Host::Ref<IMemoryRoomDirector> m_memoryRoomDirector;
    Host::Ref<MemoryRoomBackgroundChanger> m_backgroundChanger;
    Host::Ref<MemoryStorage::MemoryStorageSystem> m_memoryStorageSystem;
    bool m_isReady = false;
};

}  // namespace Fennic::Solvane::MemoryRoom
