/*
 * Runs the commands of a sequence one after another, with a pointer that logic commands can move
 * back or forward. PlayAsync enters RunAsync, which keeps the status and return value right around
 * ProcessCommandsAsync; that loop plays the command at the pointer and then calls Advance. Open
 * blocks lie on a stack in the pointer, and jumps are counted so that an endless loop ends in an
 * exception. Commands are to be loaded and given RequestProcessAfterPreload before a run. A nested
 * sequence runs in a processor of its own, which takes over the context and the count of commands
 * in a row.
 */
#include "engine/core/sequences/SequenceProcessor.h"

#include "engine/core/contracts/IEntityReferences.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/BaseCommand.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceReader.h"
#include "engine/state/StateValues.h"
#include "host/base/Guarded.h"
#include "host/base/Log.h"
#include "host/base/TypeText.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

namespace Fennic::Velin {
namespace {

constexpr int MaxJumps = 200;             // to one command, in one run
constexpr int MaxCommandsInRow = 10'000;  // without a wait, before other things get their turn
// The sequence that is played has level 0. One at level 32 can still run, but gets an exception
// when it tries to nest another.
constexpr int MaxNestLevel = 32;
// How long a second run waits for the first to let go of its commands.
constexpr double WaitReadyTimeout = 5;

}  // namespace

// Has no commands of its own until LoadFromCommandContainerAsync has filled a reader and set the
// status to Ready.
SequenceProcessor::SequenceProcessor() : m_reader(std::make_shared<SequenceReader>()) {}

// The name is made from `reader` before the pointer is moved away. Members are initialised in the
// order of their declaration, so m_name has to stay declared before m_reader.
SequenceProcessor::SequenceProcessor(std::shared_ptr<SequenceReader> reader)
    : m_name(fmt::format("SqNo.{}", reader->SequenceIndex())),
      m_status(StatusType::Ready),
      m_reader(std::move(reader)) {}

// Nobody destroys a processor: it ends with the last pointer to it. So its lifetime is ended here, which releases what
// its commands have reserved.
SequenceProcessor::~SequenceProcessor() {
    EmptyRefs();
    // An exception that left a destructor would end the program, so the clean-up goes through
    // Guarded.
    Host::Guarded([this] { EndLifetime(); });
}

// ---- Loading ----

Host::Task<> SequenceProcessor::LoadFromCommandContainerAsync(ICommandContainer& container,
                                                              Host::CancellationToken token) {
    // A new reader is made instead of refilling the old one, because a run in progress still uses
    // the old reader and its list. The flag is reset so that the new commands get their
    // OnAfterPreload too.
    m_reader = std::make_shared<SequenceReader>();
    m_isDoneAfterPreload = false;
    co_await m_reader->LoadFromCommandContainerAsync(container, token);
    std::vector<Host::AnyTask> nested;
    for (const auto& required : m_reader->RequiredSequences()) {
        // Sequences that are required by the header are not requested here. The others load side
        // by side, and the status becomes Ready only when all of them are through.
        if (!required.IsReasonByHeader()) {
            nested.push_back(VelinManager::Sequence()->RequestAdditionalSequenceAsync(required.Index, token));
        }
    }
    co_await Host::WhenAll(std::move(nested));
    m_status = StatusType::Ready;
}

void SequenceProcessor::RequestProcessAfterPreload() {
    // Only the first call after loading does anything. The flag is set before the commands are
    // called, so a call from within one of them returns at once.
    if (std::exchange(m_isDoneAfterPreload, true)) {
        return;
    }
    // The shared pointer keeps the list alive during the loop, even if a command causes a new
    // reader to be set.
    const auto commands = m_reader->SharedCommands();
    for (const auto& command : *commands) {
        if (command->IsEnabled()) {
            command->OnAfterPreload(*this);
        }
    }
}

// ---- A run ----

Host::Task<int> SequenceProcessor::PlayAsync(Host::CancellationToken token) {
    // The processor may have run nested before, with a higher level left over from that.
    m_nestLevel = 0;
    return RunAsync(0, std::move(token));
}

Host::Task<int> SequenceProcessor::RunAsync(int commandsInRow, Host::CancellationToken token) {
    m_commandsInRow = commandsInRow;
    // After a failure or before loading there is no run and no exception, only the result -1. A
    // processor that is playing is let through, to wait below for the end of that run.
    if (!IsPlayable() && !IsPlaying()) {
        m_returnValue = -1;
        co_return m_returnValue;
    }
    // Only to be called inside a catch block, since std::current_exception is empty elsewhere.
    const auto end = [this](StatusType status) {
        m_internalException = std::current_exception();
        m_returnValue = -1;
        m_status = status;
    };
    try {
        if (m_runningList) {
            co_await WaitWhilePlayingWithTimeoutAsync(token);
        }
        co_await ProcessCommandsAsync(token);
        m_status = StatusType::Completed;
    } catch (const Host::CancelledException&) {
        end(StatusType::Cancelled);
        throw;
    } catch (...) {
        end(StatusType::Failed);
        throw;
    }
    co_return m_returnValue;
}

Host::Task<> SequenceProcessor::WaitWhilePlayingWithTimeoutAsync(Host::CancellationToken token) const {
    const Host::Task<> timeout = Host::Delay(WaitReadyTimeout, token);
    // Ends at whichever comes first. If the list is free by then, the run goes on even when the
    // time is up as well.
    co_await Host::WaitUntil([&] { return !m_runningList || timeout.IsDone(); }, std::move(token));
    if (m_runningList) {
        throw Host::TimeoutException("Waiting Ready status is timed out.");
    }
}

Host::Task<> SequenceProcessor::ProcessCommandsAsync(Host::CancellationToken token) {
    m_internalException = nullptr;
    // The input is also the first return value: a sequence started with 3 returns 3 if nothing
    // sets another result during the run.
    m_returnValue = m_inputValue;
    m_status = StatusType::Playing;
    m_currentPointer.Reset();
    m_jumpCounters.clear();
    // The run holds on to this list, so loading other commands meanwhile does not pull it away.
    m_runningList = m_reader->SharedCommands();
    m_reader->BeginRun();
    // Runs after success, cancellation and failure alike. The reader is captured because m_reader
    // may be replaced during the run, and EndRun has to reach the one that got BeginRun. The
    // blocks are left while the list still exists, since their openers are commands in it.
    const Host::Finally ended([this, reader = m_reader] {
        LeaveAllBlocks();
        m_runningList = nullptr;
        reader->EndRun();
    });

    while (m_currentPointer.Index < Count()) {
        if (!VelinManager::HasInstance() || !VelinManager::Sequence()) {
            throw Host::CancelledException();  // the program is closing, which has ended the last command early
        }
        // A pause takes effect between two commands; one that is already playing is not held up
        // here.
        if (VelinManager::Events()->IsPaused()) {
            co_await VelinManager::Events()->UnpausedAsObservable().FirstAsync(token);
        }
        // A command that ends without waiting may never look at the token, so it is checked before
        // each one.
        token.ThrowIfCancelled();
        BaseCommand& command = GetCurrentCommand();
        // A command that is skipped here still reaches Advance below, so blocks and jumps keep
        // working during a hard skip.
        if (command.IsEnabled() && (command.ProcessInHardSkip() || !VelinManager::Sequence()->IsHardSkip())) {
            try {
                Host::Task<> playing = command.PlayAsync(*this, token);
                // A command that has to wait gives other things their turn, so the count starts
                // anew. One that is done at once keeps it, including what a nested sequence has
                // added.
                m_commandsInRow = playing.IsDone() ? m_commandsInRow : 0;
                co_await std::move(playing);
            } catch (const Host::CancelledException&) {
                token.ThrowIfCancelled();  // anything else has only ended the command
            } catch (...) {
                Host::Log::Info(fmt::format("{} has failed at its command {}, counted from 0: {}.", m_name,
                                            m_currentPointer.Index, command.ToString()));
                throw;
            }
        }
        Advance(command);
        // Without this, a long loop of commands that never wait would hold up the whole program.
        // Skipped and disabled commands count too.
        if (++m_commandsInRow >= MaxCommandsInRow) {
            co_await Host::NextFrame(token);
            m_commandsInRow = 0;
        }
    }
}

// Logic commands move the pointer themselves. A disabled one is also asked, since it may open or
// close a block and the stack has to stay right.
void SequenceProcessor::Advance(BaseCommand& command) {
    if (auto* const logic = dynamic_cast<ICommandLogic*>(&command); !logic) {
        IncrementPointerLogic(command);
    } else if (command.IsEnabled()) {
        logic->ProcessLogic(*this);
    } else {
        logic->ProcessLogicOnDisabled(*this);
    }
}

Host::Task<int> SequenceProcessor::ProcessNestedSequenceAsync(std::shared_ptr<SequenceProcessor> cachedProcessor,
                                                              int inputValue, Host::CancellationToken token) {
    // Checked before anything is changed, so a sequence that calls itself without end stops here
    // with an exception.
    if (m_nestLevel >= MaxNestLevel) {
        throw SequenceInfinityLoopException();
    }
    // Kept only for the time of the call, for GetDebugProcessorString. It is cleared on an
    // exception as well.
    m_nestedProcessor = cachedProcessor;
    const Host::Finally ended([this] { m_nestedProcessor = nullptr; });
    // RunAsync is called directly, because PlayAsync would set the level and the count back to 0.
    // Switches and variables are not handed over here.
    cachedProcessor->m_nestLevel = m_nestLevel + 1;
    cachedProcessor->m_isMarkedAsPararell = m_isMarkedAsPararell;
    cachedProcessor->m_sourceContext = m_sourceContext;
    cachedProcessor->m_objectReferences = m_objectReferences;
    cachedProcessor->m_inputValue = inputValue;
    const int result = co_await cachedProcessor->RunAsync(m_commandsInRow, std::move(token));
    // The count goes in and comes back, so nesting does not get round the limit. Entered with
    // 9,990, the nested run waits for a frame after 10 commands without a wait and begins again
    // from 0; after 5 more it returns 5.
    m_commandsInRow = cachedProcessor->m_commandsInRow;
    m_lastNestedSequenceResult = result;
    co_return result;
}

// The status Invalid makes RunAsync answer -1 until the processor is Ready again. The commands
// stay loaded.
void SequenceProcessor::ResetStates() {
    m_internalException = nullptr;
    m_inputValue = 0;
    m_returnValue = -1;
    m_status = StatusType::Invalid;
    m_currentPointer.Reset();
    m_jumpCounters.clear();
    m_stateValues = nullptr;
}

// A completed or cancelled sequence can be played again from its start. Failed is left out on
// purpose of the rule in RunAsync: it needs loading again first.
bool SequenceProcessor::IsPlayable() const {
    return m_status == StatusType::Ready || m_status == StatusType::Cancelled || m_status == StatusType::Completed;
}

bool SequenceProcessor::AreCommandsInUse() const {
    // The reader is asked, not this processor's status, because several processors can share one
    // reader.
    return m_reader->IsRunning();
}

// ---- The pointer ----

const SequenceProcessor::Commands& SequenceProcessor::List() const {
    return m_runningList ? *m_runningList : m_reader->Commands();
}

BaseCommand& SequenceProcessor::GetCurrentCommand() const {
    const Commands& list = List();
    // The pointer can rest outside the list, at Count() after ForcePointerToEnd or at -1 after
    // SetSequencePointerWithDecrement. The signed size makes the comparison with a negative index
    // work.
    if (m_currentPointer.Index < 0 || m_currentPointer.Index >= std::ssize(list)) {
        throw Host::IndexOutOfRangeException();
    }
    return *list[m_currentPointer.Index];
}

// Closes a block, opens one, or both, then moves on. Take If, A, Else, B, End at 0 to 4. If the
// check of If is true, A plays; Else at 2 then closes the block of If and opens its own. If its
// check is false, the pointer jumps to End at 4, which closes the block of Else and goes on to 5.
void SequenceProcessor::IncrementPointerLogic(BaseCommand& command) {
    ICommandIndenter* closed = nullptr;
    if (dynamic_cast<ICommandDeindenter*>(&command)) {
        const ParamSequencePointer::Block block = m_currentPointer.PopIndent();
        if (TryRepeat(block)) {
            return;
        }
        closed = block.Opener;
    }
    if (auto* const opener = AsBlockStart(command)) {
        m_currentPointer.PushIndent(*opener);
        // Has to come before CheckIndent, which may depend on the block that was just closed, as
        // with an "else".
        opener->SetLastIndenterBeforeThis(closed);
        // A disabled opener counts as false without being asked, so its whole block is skipped.
        opener->SetLastCheckIndent(command.IsEnabled() && opener->CheckIndent(*this));
        // The block is already on the stack, and the jump stops on its closing command without
        // passing it. That command then runs and takes the block off again.
        if (!opener->LastCheckIndent()) {
            JumpToNextDeindent();
            return;
        }
        if (auto* const loop = dynamic_cast<ICommandLoopIndenter*>(opener)) {
            loop->SetIsBreak(false);  // which may be left from the last time
        }
    }
    ++m_currentPointer.Index;
}

/// Goes back to the start of a loop that wants to, which then opens its block anew.
bool SequenceProcessor::TryRepeat(const ParamSequencePointer::Block& closed) {
    // A loop whose body was skipped has no true check and is not repeated. After a break,
    // CheckLoopOnDeindent is not asked any more.
    auto* const loop = closed.Opener->LastCheckIndent() ? dynamic_cast<ICommandLoopIndenter*>(closed.Opener) : nullptr;
    if (!loop || loop->IsBreak() || !loop->CheckLoopOnDeindent(*this)) {
        return false;
    }
    m_currentPointer.Index = closed.StartIndex;
    // The jump is counted for the opener, to which the pointer has just moved. A loop that does
    // not want this check may repeat without limit.
    if (loop->IsCheckInfinity()) {
        AddJumpCounter(GetCurrentCommand());
    }
    return true;
}

void SequenceProcessor::JumpToNextDeindent() {
    const Commands& list = List();
    // Starts at 1 for the block that the caller has just opened. With openers at 0 and 1 and
    // closers at 2 and 3, the count goes from 1 to 2, back to 1 and to 0, so the pointer ends at
    // 3. Closing is looked at before opening, so that an "else" of this block stops the search.
    for (int openBlocks = 1; openBlocks > 0;) {
        if (++m_currentPointer.Index >= std::ssize(list)) {
            throw Host::IndexOutOfRangeException("JumpToNextDeindent cannot find paired deindent.");
        }
        BaseCommand& command = *list[m_currentPointer.Index];
        if (dynamic_cast<ICommandDeindenter*>(&command)) {
            --openBlocks;
        }
        if (openBlocks > 0 && AsBlockStart(command)) {  // an "else" closes one block and opens another
            ++openBlocks;
        }
    }
}

// Leaves the blocks from the inside out until one is found that the target lies in too, and tells
// the loops left on the way. With A and B open and a target in A, B gets OnBreak if it is a loop
// and A does not. The target's own stack then replaces what remains.
void SequenceProcessor::SetSequencePointer(ParamSequencePointer target) {
    while (!m_currentPointer.StackLogicIndent().empty()) {
        const ParamSequencePointer::Block left = m_currentPointer.PopIndent();
        if (std::ranges::count(target.StackLogicIndent(), left) > 0) {
            break;
        }
        if (auto* const loop = dynamic_cast<ICommandLoopIndenter*>(left.Opener)) {
            loop->OnBreak(*this);
        }
    }
    m_currentPointer = std::move(target);
    // A jump into a block passes its opener by, so its check is set as if it had succeeded.
    // Otherwise TryRepeat would take a loop for a skipped one and not repeat it.
    for (const ParamSequencePointer::Block& entered : m_currentPointer.StackLogicIndent()) {
        entered.Opener->SetLastCheckIndent(true);
        if (auto* const loop = dynamic_cast<ICommandLoopIndenter*>(entered.Opener)) {
            loop->SetIsBreak(false);
        }
    }
    // Counts against the command at the target, so the target has to be an existing one; the
    // position just after the last command throws.
    AddJumpCounter(GetCurrentCommand());
}

void SequenceProcessor::SetSequencePointerWithDecrement(const ParamSequencePointer& pointer) {
    SetSequencePointer(pointer);
    // For callers after which the pointer still moves on by one: target 0 becomes -1 and then 0
    // again. It is lowered only after the jump, because the count there needs a valid index.
    --m_currentPointer.Index;
}

void SequenceProcessor::ForcePointerToEnd() {
    // Even if the pointer still moves on by one after this, the loop of the run ends. The blocks
    // are emptied here, so the clean-up of the run finds none and does not send OnBreak twice.
    m_currentPointer.Index = Count();
    LeaveAllBlocks();
}

void SequenceProcessor::LeaveAllBlocks() {
    while (!m_currentPointer.StackLogicIndent().empty()) {
        // The block is off the stack before OnBreak is called, so the loop sees the pointer as
        // already outside it.
        if (auto* const loop = dynamic_cast<ICommandLoopIndenter*>(m_currentPointer.PopIndent().Opener)) {
            loop->OnBreak(*this);
        }
    }
}

void SequenceProcessor::AddJumpCounter(const BaseCommand& command) {
    // A command not yet counted starts at 0. The 200th jump to it is still allowed and the 201st
    // throws; each run begins with empty counters.
    int& count = m_jumpCounters[&command];
    if (count >= MaxJumps) {
        throw SequenceInfinityLoopException();
    }
    ++count;
}

// ---- Switches and variables ----

bool SequenceProcessor::GetSwitch(int index) const {
    // Until something is set there are no state values, and each switch reads as false and each
    // variable as 0.
    return m_stateValues && m_stateValues->GetSwitch(index);
}

int SequenceProcessor::GetVariable(int index) const {
    return m_stateValues ? m_stateValues->GetVariable(index) : 0;
}

bool SequenceProcessor::SetSwitch(int index, bool flag) {
    // The values are created only when a switch is turned on. Turning one off that was never set
    // changes nothing, so it returns false and no event is sent.
    if (!m_stateValues && flag) {
        m_stateValues = std::make_shared<Velin::StateValues>();
    }
    const bool hasChanged = m_stateValues && m_stateValues->SetSwitch(index, flag);
    if (hasChanged) {
        m_subjectOnStateSwitchChanged.Publish({index, flag});
    }
    return hasChanged;
}

bool SequenceProcessor::SetVariable(int index, int value) {
    // The same for variables, with 0 as the value that needs no storage.
    if (!m_stateValues && value != 0) {
        m_stateValues = std::make_shared<Velin::StateValues>();
    }
    const bool hasChanged = m_stateValues && m_stateValues->SetVariable(index, value);
    if (hasChanged) {
        m_subjectOnStateVariableChanged.Publish({index, value});
    }
    return hasChanged;
}

Host::Observable<SwitchChange> SequenceProcessor::OnStateSwitchChangedAsObservable() const {
    return m_subjectOnStateSwitchChanged;
}

Host::Observable<VariableChange> SequenceProcessor::OnStateVariableChangedAsObservable() const {
    return m_subjectOnStateVariableChanged;
}

void SequenceProcessor::EmitCustomEvent(std::string name, int value) {
    m_subjectCustomEvent.Publish({std::move(name), value});
}

// ---- Objects ----

Host::Ref<Host::SceneObject> SequenceProcessor::RawReference(int index) const {
    // An index outside the list gives null instead of an exception, just like an empty place in
    // it.
    return index >= 0 && index < std::ssize(m_objectReferences) ? m_objectReferences[index] : nullptr;
}

Host::Ref<Host::SceneObject> SequenceProcessor::GetReferencedGameObject(int index) const {
    const Host::Ref<Host::SceneObject> object = RawReference(index);
    // IEntityReferences is needed only if there is something to resolve, so an empty place gives
    // null even without it.
    return object ? Neighbours::Need<IEntityReferences>().ResolveVelinGameObjectReference(object) : nullptr;
}

Host::Ref<BaseEntity> SequenceProcessor::GetEntity(int index) const {
    const Host::Ref<Host::SceneObject> object = RawReference(index);
    return object ? Neighbours::Need<IEntityReferences>().GetVelinEntity(object) : nullptr;
}

// ---- What it runs ----

int SequenceProcessor::SequenceIndex() const {
    return m_reader->SequenceIndex();
}

std::shared_ptr<ParamStoryline> SequenceProcessor::ReaderStoryData() const {
    return m_reader->StoryData();
}

std::shared_ptr<PreloadSet> SequenceProcessor::ReaderPreloads() const {
    // Gives nothing until the reader is Ready, so callers have to expect null.
    return m_reader->Status() == SequenceReader::StatusType::Ready ? m_reader->PreloadSet() : nullptr;
}

std::string SequenceProcessor::GetDebugProcessorString(int indentLevel, bool outputNestedData) const {
    const int index = m_currentPointer.Index;
    // After the end of a run the pointer is past the last command, and GetCurrentCommand would
    // throw there. The text then shows an unknown command.
    const BaseCommand* const current = index >= 0 && index < Count() ? &GetCurrentCommand() : nullptr;
    std::string text = fmt::format("<b>{}</b> ({}, [<b>{}</b>]<b>{}</b>)", m_name, Host::EnumText(m_status), index,
                                   current ? Host::ShortTypeText(typeid(*current)) : "UNKNOWN COMMAND");
    // The nested part is added only while the current command is one that runs a sequence. Each
    // level calls the next with a level number one higher, down to the innermost. The cast gives
    // null for a missing command, so no check of its own is needed.
    if (outputNestedData && m_nestedProcessor && dynamic_cast<const INestedSequenceCommand*>(current)) {
        text += fmt::format("\nNestLv{} - {}", indentLevel + 1,
                            m_nestedProcessor->GetDebugProcessorString(indentLevel + 1, true));
    }
    return text;
}

}  // namespace Fennic::Velin
