/*
 * Drives a trial from a sequence through three separate routes. Boards are changed directly, as
 * targeted entities, and the sequence can wait for them. The two numbers go through
 * `TrialStateUtils`, with amounts either from the command's fields or from a replay row. Topics
 * are reached by a global message, so their command needs no target.
 */
#include "game/commands/TrialCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/BaseEntityProp.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "game/investigation/trial/TrialStateUtils.h"
#include "host/streams/Messages.h"

namespace Fennic::Velin {

Host::Task<> CommandFactTable::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    // The token is copied, not moved, because the lambda can run for several targets and each call
    // needs it.
    return ForEachTargetAsync(processor, [this, token](Host::Ref<BaseEntity> entity) -> Host::Task<> {
        const auto board = entity.As<ICommandFactTable>();
        if (!board) {
            return {};
        }
        // The preset's address must be in place before `ChangeModeAsync` starts the load. In other
        // modes the prop keeps the argument it has.
        if (const auto prop = entity.As<BaseEntityProp>(); prop && Mode == FactTableMode::Load) {
            prop->SetArgumentString(ArgumentString);
        }
        return board->ChangeModeAsync(Mode, token);
    });
}

Host::Task<> CommandChangeTrialParameter::PlayAsync(SequenceProcessor& /*processor*/,
                                                    Host::CancellationToken /*token*/) {
    // The two switches are independent, so one command can change either number alone. An amount
    // of 25 means 2.5 percent.
    if (ShouldChangeRetryRate) {
        TrialStateUtils::UpdateRetryRate(RetryRateChangeAmount);
    }
    if (ShouldChangeMental) {
        TrialStateUtils::UpdateMental(MentalType, MentalChangeAmount);
    }
    co_return;
}

Host::Task<> CommandUpdateTrialParamInReplay::PlayAsync(SequenceProcessor& /*processor*/,
                                                        Host::CancellationToken /*token*/) {
    const auto& table = VelinManager::Interaction()->Examine()->Replay();
    // The table is tested first, so the lookup is not tried without one. `row` is read only after
    // `TryGetParam` has reported a match.
    if (DataReplay::Row row; table && table->TryGetParam(TrialId, Id, DependentId, row)) {
        TrialStateUtils::UpdateRetryRate(row->Sympathy);
        TrialStateUtils::UpdateMental(row->MentalType, row->MentalValue);
    }
    co_return;
}

Host::Task<> CommandTrialTopicSetter::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    // The message is built before it is published, so an unknown mode fails without any board
    // hearing of it.
    Host::GlobalMessages<TrialTopicArgs>().Publish(Message());
    co_return;
}

// Only the fields that a mode uses go into the message: `Complete` takes the index and the text
// key, `Activate` just the index, and the other three neither.
TrialTopicArgs CommandTrialTopicSetter::Message() const {
    using enum TrialTopicArgs::Mode;
    switch (Mode) {
        case Activate:
            return TrialTopicArgs::CreateActivate(HudIndex);
        case Complete:
            return TrialTopicArgs::CreateComplete(HudIndex, LocalizeStringId);
        case Enable:
            return TrialTopicArgs::CreateEnable();
        case Disable:
            return TrialTopicArgs::CreateDisable();
        case OpenAll:
            return TrialTopicArgs::CreateOpenAll();
    }
    throw Host::ArgumentOutOfRangeException("Mode", std::to_underlying(Mode));
}

}  // namespace Fennic::Velin
