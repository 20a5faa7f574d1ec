// Plays one command outside any sequence:
//
//     const auto moving = Play<CommandMoveToTarget>([](auto& it) { it.TargePosition = {0, 0, 3}; });
#pragma once

#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/entities/ParamEntityTarget.h"

#include <functional>

namespace Fennic::Velin {

/// Plays a command whose parameters `author` sets. The command and its processor are destroyed when it has ended.
template <class TCommand>
Host::Task<> Play(std::function<void(TCommand&)> author = {}, Host::CancellationToken token = {}) {
    TCommand command;
    if (author) {
        author(command);
    }
    const auto processor = std::make_shared<SequenceProcessor>();
    co_await command.PlayAsync(*processor, token);
}

inline ParamEntityTarget TargetOf(const Host::Ref<Host::Transform>& place) {
    return {EntityTargetType::Direct, 0, -1, place};
}

}  // namespace Fennic::Velin
