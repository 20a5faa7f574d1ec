/*
 * Holds a sequence until a sound event arrives, and treats missing sound as a reason to go on
 * rather than to hang.
 */
#include "engine/commands/sound/SoundWaitCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceController.h"
#include "host/base/Log.h"
#include "sound/library/ADXEventHandler.h"
#include "sound/library/SoundManager.h"

#include <fmt/format.h>

namespace Fennic::Velin {

Host::Task<> CommandWaitADXEvent::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    // The wait is passed as a function because the helper hands it a token of its own, and the
    // wait has to listen to that one to end on a skip. The function keeps `this`, so the command
    // must outlive the task.
    return CommandUtility::SkippableTaskAsync(
        [this](Host::CancellationToken wanted) { return WaitForEventAsync(std::move(wanted)); }, std::move(token));
}

Host::Task<> CommandWaitADXEvent::WaitForEventAsync(Host::CancellationToken token) const {
    if (const auto events = FNSound::SoundManager::Events()) {
        co_await events->GetObservable(EventType).FirstAsync(token);
    } else {
        Host::Log::Warning(fmt::format("There is no sound, so the event \"{}\" is not waited for.", EventType));
    }
}

Host::Task<> CommandWaitAudio::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    if (!VelinManager::Sequence()->IsAnySkip()) {
        throw Host::NotImplementedException(ToString() + " is not implemented.");
    }
    return {};
}

}  // namespace Fennic::Velin
