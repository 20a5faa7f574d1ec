/*
 * Sets a fog command's defaults and plays it, with `IsFogStart` choosing the start or the end
 * routine.
 */
#include "engine/commands/screen/FogCommands.h"

#include "foundation/data/ColorDefine.h"

namespace Fennic::Velin {

void CommandScreenFog::InternalInitializeParameters(int /*initializeMode*/) {
    IsWaitUntilFogEnd = true;
    IsWaitDither = false;
    IsForce2DVoice = true;
    TargetColor = ColorDefine::Black;
    TargetDistance = IsFogStart ? 40 : 0;
    // `IsFogStart` must be set before this runs: a start gets distance 40 and duration 1, an end
    // distance 0 and its present duration.
    if (IsFogStart) {
        Duration = 1;
    }
}

Host::Task<> CommandScreenFog::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken token) {
    return IsFogStart ? CommandProcessorFog::ProcessStartAsync(*this, std::move(token))
                      : CommandProcessorFog::ProcessEndAsync(*this, std::move(token));
}

}  // namespace Fennic::Velin
