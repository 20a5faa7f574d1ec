// Starts or stops a vibration of the controllers after a delay. The sequence goes on meanwhile:
//
//     { "$type": "CommandVibrate", "TargetFlagBegin": true, "TargetHandType": "Both", "TargetDelaySecond": 1,
//       "TargetVibrationSecond": 0.3, "TargetVibrationPower": 0.8, "TargetVibrationFrequency": 0.5 }
//
// A sequence that is cancelled during the delay drops it.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "platform/VRDefine.h"

namespace Fennic::Velin {

class CommandVibrate final : public BaseCommand {
    HOST_TYPE(CommandVibrate, BaseCommand, HOST_FIELD(TargetFlagBegin), HOST_FIELD(TargetHandType),
              HOST_FIELD(TargetDelaySecond), HOST_FIELD(TargetVibrationSecond), HOST_FIELD(TargetVibrationPower),
              HOST_FIELD(TargetVibrationFrequency))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::Vibrate; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool TargetFlagBegin = false;  // true starts a vibration, false stops it
    Platform::VRDefine::HandType TargetHandType = Platform::VRDefine::HandType::Left;
    float TargetDelaySecond = 0;  // seconds of scaled time before the start or stop
    float TargetVibrationSecond = 0;
    float TargetVibrationPower = 0;      // from 0 to 1
    float TargetVibrationFrequency = 0;  // from 0 to 1
};

}  // namespace Fennic::Velin
