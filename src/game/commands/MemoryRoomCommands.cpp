#include "game/commands/MemoryRoomCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "game/memory_room/chart/BaseDezuzadDirector.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin {

Host::Task<> CommandDezuzadDirector::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken token) {
    co_await Solvane::MemoryRoom::BaseDezuzadDirector::Instance()->PlayStepOverSecondDayAsync(token);
}

Host::Task<> CommandForceLoadAfterThemeSong::PlayAsync(SequenceProcessor& /*processor*/,
                                                       Host::CancellationToken /*token*/) {
    Platform::VRPlatformManager::Instance()->Recenter();
    VelinManager::Instance()->ForceTitle("EvtMemoryRoom_AfterThemeSong");
    return {};
}

}  // namespace Fennic::Velin
