/*
 * Starts or stops a vibration after a delay, in a detached task that the sequence does not wait
 * for. The sequence's token is handed to the delay alone.
 */
#include "engine/commands/sound/CommandVibrate.h"

#include "host/frame/Waits.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

namespace Fennic::Velin {
namespace {

// It works on a copy of the command, which may be unloaded during the delay.
Host::Task<> VibrateLaterAsync(CommandVibrate command, Host::CancellationToken token) {
    co_await Host::Delay(command.TargetDelaySecond, token);
    // Looked up after the delay, so the platform is the one present when the vibration is due.
    // Without one, the command has no effect.
    const auto platform = Platform::VRPlatformManager::Platform();
    if (!platform) {
        co_return;
    }
    if (command.TargetFlagBegin) {
        platform->Vibrate(command.TargetHandType, command.TargetVibrationSecond, command.TargetVibrationPower,
                          command.TargetVibrationFrequency);
    } else {
        platform->ForceStopVibrate(command.TargetHandType);
    }
}

}  // namespace

Host::Task<> CommandVibrate::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    VibrateLaterAsync(*this, std::move(token)).Forget();
    return {};
}

}  // namespace Fennic::Velin
