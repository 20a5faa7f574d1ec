// The commands that run a trial: its board, its topics, and its two numbers (see TrialStateUtils.h).
// content/chapters/hearing/sequences/1203.json uses them all. A hard skip plays none of them.
#pragma once

#include "engine/commands/entity/BaseCommandEntity.h"
#include "engine/investigation/DataReplay.h"
#include "game/investigation/trial/ICommandFactTable.h"
#include "game/investigation/trial/TrialTopicArgs.h"

#include <string>

namespace Fennic::Velin {

/// Changes the mode of each targeted board in turn. Other entities are ignored.
class CommandFactTable final : public BaseCommandEntity {
    HOST_TYPE(CommandFactTable, BaseCommandEntity, HOST_FIELD(Mode), HOST_FIELD(ArgumentString))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    FactTableMode Mode = FactTableMode::Step;
    std::string ArgumentString;  // for `Load`: the address of the preset
};

/// Changes the retry rate, and then the mental value.
class CommandChangeTrialParameter final : public BaseCommand {
    HOST_TYPE(CommandChangeTrialParameter, BaseCommand, HOST_FIELD(ShouldChangeRetryRate),
              HOST_FIELD(RetryRateChangeAmount), HOST_FIELD(ShouldChangeMental), HOST_FIELD(MentalType),
              HOST_FIELD(MentalChangeAmount))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool ShouldChangeRetryRate = true;
    int RetryRateChangeAmount = 0;  // in tenths of a percent
    bool ShouldChangeMental = true;
    Velin::MentalType MentalType = Velin::MentalType::Relative;
    int MentalChangeAmount = 0;
};

/// Changes the retry rate and the mental value by the amounts in a row of "Velin/Data/Replay". Without such a row
/// nothing changes.
class CommandUpdateTrialParamInReplay final : public BaseCommand {
    HOST_TYPE(CommandUpdateTrialParamInReplay, BaseCommand, HOST_FIELD(TrialId), HOST_FIELD(Id),
              HOST_FIELD(DependentId))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    // These three are the row's key.
    std::string TrialId;
    std::string Id;
    std::string DependentId;
};

/// Sends a message to the topic boards. An unknown mode fails with `ArgumentOutOfRangeException`.
class CommandTrialTopicSetter final : public BaseCommand {
    HOST_TYPE(CommandTrialTopicSetter, BaseCommand, HOST_FIELD(Mode), HOST_FIELD(HudIndex),
              HOST_FIELD(LocalizeStringId))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    TrialTopicArgs::Mode Mode = TrialTopicArgs::Mode::Activate;
    int HudIndex = -1;             // the topic's board, for `Activate` and `Complete`
    std::string LocalizeStringId;  // for `Complete`: the key of the solved topic's text

private:
    TrialTopicArgs Message() const;
};

}  // namespace Fennic::Velin
