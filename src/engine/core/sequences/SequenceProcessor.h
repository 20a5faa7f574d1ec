// Runs a list of commands from the first to the last: into and out of blocks, through jumps, waits and nested runs.
//
//     const auto processor = std::make_shared<SequenceProcessor>(reader);
//     processor->SetInputValue(1);
//     processor->RequestProcessAfterPreload();
//     const int result = co_await processor->PlayAsync(token);
//
// To play a sequence in the story, use the `SequenceController`, which calls `PlayAsync`. Commands get the processor
// with every call: they move its pointer, and read and write the switches and variables of its run.
#pragma once

#include "engine/core/VelinException.h"
#include "engine/core/sequences/ParamSequencePointer.h"
#include "host/frame/Task.h"
#include "host/objects/Object.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Enum.h"
#include "host/streams/Stream.h"

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace Host {
class SceneObject;
}

namespace Fennic::Velin {

class BaseCommand;
class BaseEntity;
class ICommandContainer;
class ParamStoryline;
class PreloadSet;
class SequenceReader;
class StateValues;
struct SwitchChange;
struct VariableChange;

class SequenceInfinityLoopException : public VelinException {
public:
    SequenceInfinityLoopException() : VelinException("Infinity sequence loop detected.") {}
};

struct CustomEvent {
    std::string Name;
    int Value;
    friend bool operator==(const CustomEvent&, const CustomEvent&) = default;
};

class SequenceProcessor final : public Host::Object {
public:
    HOST_INNER_ENUM(StatusType, Invalid, Ready, Playing, Failed, Cancelled, Completed)

    using GameObjects = std::vector<Host::Ref<Host::SceneObject>>;

    /// Creates a processor without commands. Call `LoadFromCommandContainerAsync` before playing it.
    SequenceProcessor();
    explicit SequenceProcessor(std::shared_ptr<SequenceReader> reader);
    ~SequenceProcessor() override;

    /// Loads the list of a component or asset, and waits until the sequences nested in it are loaded.
    Host::Task<> LoadFromCommandContainerAsync(ICommandContainer& container, Host::CancellationToken token = {});

    /// Notifies the commands that everything they need has been preloaded. This happens once for each loaded list.
    void RequestProcessAfterPreload();

    // ---- A run ----

    /// Runs the commands and returns the return value, or -1 at once if there is nothing to play. Waits first for the
    /// end of a previous run, and fails with a `TimeoutException` after five seconds.
    Host::Task<int> PlayAsync(Host::CancellationToken token = {});

    /// Runs another processor inside a command of this one. Runs nest 32 levels deep; one more fails with a
    /// `SequenceInfinityLoopException`.
    Host::Task<int> ProcessNestedSequenceAsync(std::shared_ptr<SequenceProcessor> cachedProcessor, int inputValue,
                                               Host::CancellationToken token = {});

    /// Forgets the last run and all switches and variables. Nothing can be played until something is loaded.
    void ResetStates();

    StatusType Status() const { return m_status; }
    bool IsPlaying() const { return m_status == StatusType::Playing; }
    bool IsPlayable() const;

    /// Whether this processor, or another one with the same reader, is running the commands now.
    bool AreCommandsInUse() const;

    /// The exception that ended the last run early; empty if there was none.
    const std::exception_ptr& InternalException() const { return m_internalException; }

    /// The value with which a run begins. The run also returns it, unless a command sets another return value.
    int InputValue() const { return m_inputValue; }
    void SetInputValue(int value) { m_inputValue = value; }
    int ReturnValue() const { return m_returnValue; }
    void SetReturnValue(int value) { m_returnValue = value; }

    /// The result of the last nested run that was completed.
    const std::optional<int>& LastNestedSequenceResult() const { return m_lastNestedSequenceResult; }
    void SetLastNestedSequenceResult(std::optional<int> result) { m_lastNestedSequenceResult = result; }

    // ---- For commands that shape the flow ----

    const ParamSequencePointer& CurrentPointer() const { return m_currentPointer; }
    ParamSequencePointer& CurrentPointer() { return m_currentPointer; }

    BaseCommand& GetCurrentCommand() const;

    /// Moves the pointer on after `command`: to the next one, into its block or past it, or back to the start of a
    /// loop.
    void IncrementPointerLogic(BaseCommand& command);
    void IncrementPointerWithoutCheck() { ++m_currentPointer.Index; }

    /// Moves the pointer to the end of the innermost open block.
    void JumpToNextDeindent();

    /// Jumps to a position that the reader has found. The command there runs next.
    void SetSequencePointer(ParamSequencePointer target);

    /// Jumps to the command before `pointer`, for callers that then increment the pointer themselves.
    void SetSequencePointerWithDecrement(const ParamSequencePointer& pointer);

    /// Moves the pointer past the last command, so that the run ends after the current one.
    void ForcePointerToEnd();

    /// Counts a jump to `command`. More than 200 jumps to the same command in one run are taken for an endless loop,
    /// and throw a `SequenceInfinityLoopException`.
    void AddJumpCounter(const BaseCommand& command);

    // ---- Switches and variables of the sequence ----

    bool GetSwitch(int index) const;
    int GetVariable(int index) const;

    /// Both return whether the value changed.
    bool SetSwitch(int index, bool flag);
    bool SetVariable(int index, int value);

    /// The storage of these values, which outlasts the processor if it belongs to a saved game. Empty until something
    /// is written.
    const std::shared_ptr<Velin::StateValues>& StateValues() const { return m_stateValues; }
    void SetStateValues(std::shared_ptr<Velin::StateValues> values) { m_stateValues = std::move(values); }

    Host::Observable<SwitchChange> OnStateSwitchChangedAsObservable() const;
    Host::Observable<VariableChange> OnStateVariableChangedAsObservable() const;

    void EmitCustomEvent(std::string name, int value);
    Host::Observable<CustomEvent> CustomEventAsObservable() const { return m_subjectCustomEvent; }

    // ---- Objects of the scene, to which the commands refer by index ----

    const GameObjects& ObjectReferences() const { return m_objectReferences; }
    void SetGameObjectReference(GameObjects references) { m_objectReferences = std::move(references); }

    /// Return the object or entity that the reference stands for. Both are empty if there is none.
    Host::Ref<Host::SceneObject> GetReferencedGameObject(int index) const;
    Host::Ref<BaseEntity> GetEntity(int index) const;

    // ---- What it runs, and for whom ----

    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }

    /// The engine's hub for the story itself, otherwise the component that owns the list.
    const Host::Ref<Host::Object>& SourceContext() const { return m_sourceContext; }
    void SetSourceContext(Host::Ref<Host::Object> context) { m_sourceContext = std::move(context); }

    /// It runs beside other sequences, so its texts do not wait for the player.
    bool IsMarkedAsPararell() const { return m_isMarkedAsPararell; }
    void SetIsMarkedAsPararell(bool isPararell) { m_isMarkedAsPararell = isPararell; }

    /// -1 for a list that belongs to a component.
    int SequenceIndex() const;

    /// The story's node with this sequence. May be empty.
    std::shared_ptr<ParamStoryline> ReaderStoryData() const;

    /// What has to be preloaded for the sequence. Null until its list is loaded.
    std::shared_ptr<PreloadSet> ReaderPreloads() const;

    /// For the debug screen: name, status and current command, and those of the nested run if wanted.
    std::string GetDebugProcessorString(int indentLevel, bool outputNestedData) const;
    std::string ToString() const { return GetDebugProcessorString(0, false); }

private:
    using Commands = std::vector<std::shared_ptr<BaseCommand>>;

    const Commands& List() const;
    int Count() const { return static_cast<int>(List().size()); }

    Host::Task<int> RunAsync(int commandsInRow, Host::CancellationToken token);
    Host::Task<> WaitWhilePlayingWithTimeoutAsync(Host::CancellationToken token) const;
    Host::Task<> ProcessCommandsAsync(Host::CancellationToken token);
    void Advance(BaseCommand& command);
    bool TryRepeat(const ParamSequencePointer::Block& closed);
    void LeaveAllBlocks();
    Host::Ref<Host::SceneObject> RawReference(int index) const;

    std::string m_name;
    bool m_isDoneAfterPreload = false;
    int m_inputValue = -1;
    int m_returnValue = -1;
    StatusType m_status = StatusType::Invalid;
    std::exception_ptr m_internalException;
    std::shared_ptr<SequenceReader> m_reader;
    std::shared_ptr<const Commands> m_runningList;  // while it runs; stays whatever becomes of the reader
    std::shared_ptr<SequenceProcessor> m_nestedProcessor;
    ParamSequencePointer m_currentPointer;
    std::unordered_map<const BaseCommand*, int> m_jumpCounters;
    int m_nestLevel = 0;      // how many runs enclose this one
    int m_commandsInRow = 0;  // since the last wait, with those of outer and nested runs
    std::shared_ptr<Velin::StateValues> m_stateValues;
    GameObjects m_objectReferences;
    Host::Ref<Host::Object> m_sourceContext;
    bool m_isMarkedAsPararell = false;
    std::optional<int> m_lastNestedSequenceResult;
    Host::Subject<CustomEvent> m_subjectCustomEvent;
    Host::Subject<SwitchChange> m_subjectOnStateSwitchChanged;
    Host::Subject<VariableChange> m_subjectOnStateVariableChanged;
};

}  // namespace Fennic::Velin
