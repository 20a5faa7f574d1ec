/*
 * Turns a stored list of commands, from the story or from a component, into one that can be run.
 * Each public loader hands its coroutine to `FinishAsync`, which sets the status, and each path
 * ends in `PrepareAsync`, which installs the list, lets the enabled commands register what they
 * need, and then collects further sequences. The list is shared and is replaced as a whole, so
 * whoever holds the old one can go on with it. Label positions are cached for one list and dropped
 * with it. Searches replay the nesting of blocks from the first command on, since a position
 * includes the blocks open there.
 */
#include "engine/core/sequences/SequenceReader.h"

#include "engine/commands/flow/CommandLogicLabel.h"
#include "engine/core/VelinDefine.h"
#include "engine/core/contracts/PreloadSet.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandCopyJob.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/state/StorylineController.h"
#include "host/base/Log.h"
#include "host/content/Assets.h"
#include "host/frame/Finally.h"
#include "host/frame/FrameBudget.h"
#include "host/frame/Waits.h"
#include "host/frame/Worker.h"

#include <fmt/format.h>

#include <algorithm>

namespace Fennic::Velin {

using enum SequenceReader::ParamRequestAdditionalSequence::ReasonType;

FailedToLoadSequenceException::FailedToLoadSequenceException(int index)
    : VelinException(fmt::format("Sequence '{}' not found.", index)) {}

FailedToLoadSequenceException::FailedToLoadSequenceException(int index, const std::string& message)
    : VelinException(fmt::format("Sequence '{}' loading failed. ({})", index, message)) {}

namespace {

Host::Task<Host::Ref<DataSequence>> LoadAssetAsync(int index, Host::CancellationToken token) {
    try {
        const auto loading = Host::Assets::LoadAsync<DataSequence>(VelinAddress::GetAddressSequence(index));
        const Host::Ref<DataSequence> data = co_await loading.Async(std::move(token));
        loading.Release();  // it stays for as long as the reader names it
        co_return data;
    } catch (const Host::MissingAssetException&) {
        // Callers get one exception type that names the sequence. Other failures, such as a
        // cancellation, pass through unchanged.
        throw FailedToLoadSequenceException(index, "Sequence is not found.");
    }
}

/// The commands of a component are run as they are. Those of an asset are copied, because a worker may be reading them
/// at the same time.
ListOfCommands CommandsToRun(const CommandListSource& source) {
    // This copies the list but shares its commands, so for a component the state that a command
    // keeps is that of the component's own object.
    ListOfCommands commands = source.List;
    if (source.IsOfAsset) {
        // Null entries stay null and keep their place, so that `PrepareAsync` can report the right
        // position.
        std::ranges::transform(commands, commands.begin(),
                               [](const auto& command) { return command ? command->CloneCommand() : nullptr; });
    }
    return commands;
}

/// A command whose check fails runs as it is.
void CheckAll(const ListOfCommands& commands, const std::string& sequenceName) {
    for (const auto& command : commands) {
        try {
            if (command) {
                // The check is made for each command separately, so one that throws costs a
                // warning and the rest are still checked. Null entries are skipped here and
                // rejected later in `PrepareAsync`.
                command->CheckParameters();
            }
        } catch (...) {
            Host::Log::Warning(fmt::format("{}: {} is not up to date: {}", sequenceName, command->ToString(),
                                           Host::Describe(std::current_exception())));
        }
    }
}

}  // namespace

// Both pointers are set from the start, so `Commands()` can be dereferenced before anything is
// loaded and gives an empty list.
SequenceReader::SequenceReader()
    : m_commands(std::make_shared<ListOfCommands>()), m_preloadSet(std::make_shared<Velin::PreloadSet>()) {}

SequenceReader::~SequenceReader() = default;

// ---- Loading ----

Host::Task<> SequenceReader::LoadSequenceWithIndexAsync(int index, Host::CancellationToken token) {
    return FinishAsync(ReadIndexAsync(index, std::move(token)));
}

Host::Task<> SequenceReader::ProcessRawSequenceAsync(int index, Host::Ref<DataSequence> data,
                                                     Host::CancellationToken token) {
    return FinishAsync(ReadAssetAsync(index, std::move(data), std::move(token)));
}

Host::Task<> SequenceReader::LoadFromCommandContainerAsync(ICommandContainer& container,
                                                           Host::CancellationToken token) {
    return FinishAsync(ReadContainerAsync(container, std::move(token)));
}

// Until `reading` ends, the status keeps its previous value, so a reader that is loaded again
// still shows the old result meanwhile. A cancellation that arrives as an exception also counts as
// `Failed`, and the caller gets the original exception.
Host::Task<> SequenceReader::FinishAsync(Host::Task<> reading) {
    try {
        co_await std::move(reading);
        m_sequenceStatus = StatusType::Ready;
    } catch (...) {
        m_sequenceStatus = StatusType::Failed;
        throw;
    }
}

Host::Task<> SequenceReader::ReadIndexAsync(int index, Host::CancellationToken token) {
    const Host::Ref<DataSequence> data = co_await LoadAssetAsync(index, token);
    co_await ReadAssetAsync(index, data, token);
}

Host::Task<> SequenceReader::ReadAssetAsync(int index, Host::Ref<DataSequence> data, Host::CancellationToken token) {
    // Conversion comes first: if it throws, the index, the asset, the story node and the commands
    // of the previous load are still in place.
    ListOfCommands commands = co_await ConvertSequenceAsync(data, token);
    m_sequenceIndex = index;
    m_sequenceData = data;
    // The node must be set before `PrepareAsync`, which reads its targets. A node is only ever set
    // together with an asset, and the functions below rely on this when they use `m_sequenceData`
    // after testing only `m_storyData`.
    m_storyData = VelinManager::Storyline()->GetStorylineParameter(index);
    co_await PrepareAsync(std::move(commands), token);
}

Host::Task<> SequenceReader::ReadContainerAsync(ICommandContainer& container, Host::CancellationToken token) {
    m_sequenceIndex = VelinDefine::InvalidIndex;
    // The cast gives null for a container that is not an asset. Without a story node, no following
    // sequences are collected.
    m_sequenceData = dynamic_cast<DataSequence*>(&container);
    m_storyData = nullptr;
    m_scenarioTextIndexOverride = container.ScenarioTextIndex();
    ListOfCommands commands = CommandsToRun(container.CommandList());
    CheckAll(commands, container.SequenceName());
    co_await PrepareAsync(std::move(commands), std::move(token));
}

Host::Task<ListOfCommands> SequenceReader::ConvertSequenceAsync(Host::Ref<DataSequence> data,
                                                                Host::CancellationToken token) {
    // The test stands before the flag is set and before `converted` exists, so a refused second
    // call does not clear the flag of the first.
    if (m_isConvertInProcess) {
        throw DuplicatedOperationException("SequenceReader: ConvertSequenceAsync () cancelled due to duprication.");
    }
    m_isConvertInProcess = true;
    const Host::Finally converted([this] { m_isConvertInProcess = false; });

    const Host::Ref<DataInsertToSequence>& insert = data->InsertSequence();
    // The job works with pointers into the insert's lists while this coroutine is suspended, so
    // the asset and its insert are both pinned until the worker is done.
    const Host::Pin pins[] = {PinOf(*data), insert ? PinOf(*insert) : nullptr};
    CommandCopyJob job{.SequenceName = fmt::format("Sequence {}", data->ObjectName()),
                       .Commands = data->CommandList().List,
                       .Inserted = insert ? &insert->CommandList().List : nullptr,
                       .InsertedAt = insert ? &insert->CommandIndexList() : nullptr,
                       .Token = token};
    co_await Host::OnWorker([&job] { job.Run(); }, token);
    co_return std::move(job.Copies);
}

Host::Task<> SequenceReader::PrepareAsync(ListOfCommands commands, Host::CancellationToken token) {
    // Later loops dereference each command without a test, so a null must be stopped here, before
    // the old list is replaced. The position counts from zero: in a list of three whose last entry
    // is null, the message names command 2.
    if (const auto unknown = std::ranges::find(commands, nullptr); unknown != commands.end()) {
        throw CommandException(fmt::format("Command {} is of an unknown kind.", unknown - commands.begin()));
    }
    // The list must be in place before the preload step, because commands search it for labels
    // from `OnSequenceLoaded`. Cached positions belong to the old list and have to go first.
    m_commands = std::make_shared<ListOfCommands>(std::move(commands));
    m_labelPointers.clear();
    co_await ProcessPreloadCommandsAsync(std::move(token));
    CheckRequiredSequences();
}

// Each command may search for labels and assets, so a long list is spread over several frames.
Host::Task<> SequenceReader::ProcessPreloadCommandsAsync(Host::CancellationToken token) {
    m_preloadSet = std::make_shared<Velin::PreloadSet>();
    if (const int avatar = m_sequenceData ? m_sequenceData->GeneralOption.DefaultAvatarIndex : -1; avatar >= 0) {
        m_preloadSet->AddPreload(PreloadDefine::IntType::Avatar,
                                 {avatar, ReferenceFlag::Referenced | ReferenceFlag::LoadRequested});
    }
    // This copy of the pointer keeps the list alive across the waits below. `Unload` or another
    // load may replace `m_commands` in the meantime, which would otherwise end the list under the
    // loop.
    const auto commands = m_commands;
    Host::FrameBudget budget(VelinDefine::AsyncBusyThresholdMillseconds);
    for (const auto& command : *commands) {
        token.ThrowIfCancelled();
        if (!command->IsEnabled()) {
            continue;
        }
        command->OnSequenceLoaded(*this);
        co_await budget.YieldIfSpentAsync(token);
    }
}

void SequenceReader::Unload() {
    // A new empty list is installed instead of null, so `Commands()` stays usable.
    m_commands = std::make_shared<ListOfCommands>();
    m_labelPointers.clear();
}

// ---- Further sequences ----

void SequenceReader::CheckRequiredSequences() {
    m_requiredSequences.clear();
    // Following sequences go first, because the nested ones are added only if their index is not
    // yet there. If 7 is both a reserved target and nested, the one entry is 7 with `NextPreload`.
    AddNextSequences();
    AddNestedSequences();
}

void SequenceReader::AddNextSequences() {
    using enum ParamNextOptions::NextType;
    if (!m_storyData) {
        return;
    }
    // The position in `NextTarget` is the return value that leads there. Targets 7, -1 and 9 with
    // the options `Reserve`, `Reserve` and `Seemless` give two entries: 7 as `NextPreload` and 9
    // as `NextSeemless`.
    for (int result = 0; result < std::ssize(m_storyData->NextTarget); ++result) {
        const auto option = m_sequenceData->GetReturnOption(result).NextPreload;
        const int next = m_storyData->NextTarget[result];  // -1 where the story ends
        if (next >= 0 && (option == Reserve || option == Seemless)) {
            m_requiredSequences.push_back({next, option == Reserve ? NextPreload : NextSeemless});
        }
    }
}

void SequenceReader::AddNestedSequences() {
    // With `UseNextList`, `SourceIndex` is looked up through the story node; otherwise it is the
    // sequence's index itself.
    const auto indexOf = [this](const NestedSequence& nested) {
        if (!nested.UseNextList) {
            return nested.SourceIndex;
        }
        return m_storyData ? m_storyData->GetNextSequenceIndex(nested.SourceIndex) : VelinDefine::InvalidIndex;
    };
    for (const auto& command : *m_commands) {
        const auto* const nesting =
            command->IsEnabled() ? dynamic_cast<INestedSequenceCommand*>(command.get()) : nullptr;
        for (const NestedSequence& nested : nesting ? nesting->GetNestedSequences() : std::vector<NestedSequence>()) {
            const int index = indexOf(nested);
            if (std::ranges::count(m_requiredSequences, index, &ParamRequestAdditionalSequence::Index) == 0) {
                m_requiredSequences.push_back({index, Nested});
            }
        }
    }
}

// ---- What follows ----

int SequenceReader::GetTargetScenarioTextIndex() const {
    // The container's own value wins, then the asset's, then the sequence index. With -1 for the
    // first two and sequence 105, the result is 105.
    if (m_scenarioTextIndexOverride >= 0) {
        return m_scenarioTextIndexOverride;
    }
    const int ofAsset = m_sequenceData ? m_sequenceData->ScenarioTextIndex() : VelinDefine::InvalidIndex;
    return ofAsset >= 0 ? ofAsset : m_sequenceIndex;
}

// A result beyond the node's targets is a mistake, and ends nothing: the story goes on at the first target.
bool SequenceReader::IsEndOfStory(int returnValue) const {
    // The order matters: the node is tested before its targets and before the asset is used, which
    // is null for a component's list.
    return returnValue < 0 || !m_storyData || m_storyData->NextTarget.empty() ||
           m_sequenceData->GetReturnOption(returnValue).NextPreload == ParamNextOptions::NextType::GameOver;
}

bool SequenceReader::IsNextSeemless(int returnValue) const {
    return m_storyData && !m_storyData->IsEndOfStory(returnValue) &&
           m_sequenceData->GetReturnOption(returnValue).NextPreload == ParamNextOptions::NextType::Seemless;
}

// ---- Places ----

const ParamSequencePointer& SequenceReader::GetLabelPointer(const std::string& label) {
    if (const auto known = m_labelPointers.find(label); known != m_labelPointers.end()) {
        return known->second;
    }
    const ParamSequencePointer pointer = GetCommandPointer([&](const BaseCommand& command) {
        const auto* const found = dynamic_cast<const CommandLogicLabel*>(&command);
        return found && found->LabelName == label;
    });
    // A failed search is cached too, with index -1, so a missing label is searched for only once
    // per list. The returned reference survives later insertions, but not `Unload` or the next
    // load.
    return m_labelPointers.emplace(label, pointer).first->second;
}

ParamSequencePointer SequenceReader::GetCommandPointer(const Predicate& predicate) const {
    ParamSequencePointer pointer;
    for (; pointer.Index < std::ssize(*m_commands); ++pointer.Index) {
        BaseCommand& command = *(*m_commands)[pointer.Index];
        // Closing comes before opening, so a command that does both leaves the previous block and
        // enters its own. The predicate is asked last: the position of an opening command already
        // contains its block, and that of a closing one no longer contains the block it ends.
        if (dynamic_cast<ICommandDeindenter*>(&command)) {
            pointer.PopIndent();
        }
        if (auto* const opener = AsBlockStart(command)) {
            pointer.PushIndent(*opener);
        }
        if (predicate(command)) {
            return pointer;
        }
    }
    // Only the index is reset. The blocks still open at the end of the list remain in the pointer,
    // so callers must test the index first.
    pointer.Index = VelinDefine::InvalidIndex;
    return pointer;
}

ParamSequencePointer SequenceReader::GetCommandPointerLater(const BaseCommand& start,
                                                            const Predicate& predicate) const {
    // The search still walks from the first command, so that blocks opened before `start` are
    // counted. With `start` at 4 and matches at 2 and 6, it returns 6. `start` is recognized by
    // address: a copy of it, or a command of another list, is not found, and the index is -1.
    return GetCommandPointer([&, hasStarted = false](const BaseCommand& command) mutable {
        hasStarted = hasStarted || &command == &start;
        return hasStarted && predicate(command);
    });
}

}  // namespace Fennic::Velin
