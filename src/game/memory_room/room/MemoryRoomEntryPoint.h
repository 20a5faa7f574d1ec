// Builds the room when its scene has loaded: its look, the chart and the exhibits. The descriptor starts it:
//
//     "m_eventOnLoadCompleted": [ { "to": "#room", "call": "Initialize" } ]
//
// The scene's descriptor must not be of an event kind: event scenes wait for the title's loading screen, which itself
// waits for the room.
//
// If a part cannot be built, the failure is logged and the part stays empty. The room still becomes ready, because the
// title waits for it, and no game could be started otherwise.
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
    /// Builds the room under the busy level `MinorRoutine`, plays the opening if this is the title, and then lets the
    /// player use the chart. Outside the title it also shows the exhibits. Call it only once.
    void Initialize() { InitializeAsync(Lifetime()).Forget(); }

    /// Whether the room is built. In the title, the opening starts in the same frame.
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
