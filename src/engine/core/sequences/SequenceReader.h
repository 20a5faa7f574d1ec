// Makes a sequence ready to run: copies its commands, brings them up to date, and finds out what else it needs.
//
//     const auto reader = std::make_shared<SequenceReader>();
//     co_await reader->LoadSequenceWithIndexAsync(105, token);
//     SequenceProcessor processor(reader);
//
// The `SequenceController` does this for the sequences of the story, and keeps their readers.
//
// While a sequence is being loaded, its commands look up their jump targets in the reader, and add what they will show
// to its preload set.
#pragma once

#include "engine/core/VelinException.h"
#include "engine/core/sequences/BaseCommand.h"
#include "engine/core/sequences/ParamSequencePointer.h"
#include "host/objects/Object.h"
#include "host/objects/Ref.h"

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace Fennic::Velin {

class DataSequence;
class ICommandContainer;
class ParamStoryline;
class PreloadSet;

class FailedToLoadSequenceException : public VelinException {
public:
    explicit FailedToLoadSequenceException(int index);
    FailedToLoadSequenceException(int index, const std::string& message);
};

class SequenceReader final : public Host::Object {
public:
    enum class StatusType { Invalid, Failed, Ready };

    /// Another sequence that has to be loaded.
    struct ParamRequestAdditionalSequence {
        enum class ReasonType { Nested, NextPreload, NextSeemless };

        /// Whether the sequence may follow this one. Otherwise it runs nested in this one.
        bool IsReasonByHeader() const { return Reason != ReasonType::Nested; }

        int Index;
        ReasonType Reason;
        friend bool operator==(const ParamRequestAdditionalSequence&, const ParamRequestAdditionalSequence&) = default;
    };

    SequenceReader();
    ~SequenceReader() override;

    // ---- Loading. Each of these sets the status to `Ready`, or fails and sets it to `Failed` ----

    /// Loads the story's sequence with this index. Fails with a `FailedToLoadSequenceException` if there is none.
    Host::Task<> LoadSequenceWithIndexAsync(int index, Host::CancellationToken token = {});

    /// Does the same for an asset that is already loaded.
    Host::Task<> ProcessRawSequenceAsync(int index, Host::Ref<DataSequence> data, Host::CancellationToken token = {});

    /// Loads the list of a component, whose own commands are run, or of an asset, whose commands are copied first.
    Host::Task<> LoadFromCommandContainerAsync(ICommandContainer& container, Host::CancellationToken token = {});

    /// Drops the commands. A run that is still going on keeps its list.
    void Unload();

    // ---- What was loaded ----

    StatusType Status() const { return m_sequenceStatus; }

    /// The index of the story's sequence; -1 for the list of a container.
    int SequenceIndex() const { return m_sequenceIndex; }

    const ListOfCommands& Commands() const { return *m_commands; }
    const std::shared_ptr<const ListOfCommands>& SharedCommands() const { return m_commands; }
    const std::vector<ParamRequestAdditionalSequence>& RequiredSequences() const { return m_requiredSequences; }

    /// What has to be preloaded. Commands add to it in `OnSequenceLoaded`.
    const std::shared_ptr<Velin::PreloadSet>& PreloadSet() const { return m_preloadSet; }

    /// The story's node with this sequence. Empty when there is none.
    const std::shared_ptr<ParamStoryline>& StoryData() const { return m_storyData; }

    /// Empty for the list of a component.
    const Host::Ref<DataSequence>& SequenceData() const { return m_sequenceData; }

    /// The table with the sequence's texts.
    int GetTargetScenarioTextIndex() const;

    // ---- Runs. Commands hold the state of their blocks and loops, so two runs at once disturb each other ----

    /// Called by each processor around its run.
    void BeginRun() { ++m_runCount; }
    void EndRun() { --m_runCount; }
    bool IsRunning() const { return m_runCount > 0; }

    // ---- What follows a result ----

    bool IsEndOfStory(int returnValue) const;
    bool IsNextSeemless(int returnValue) const;

    // ---- Positions in the list, with the blocks open there. The index is -1 if nothing was found ----

    using Predicate = std::function<bool(const BaseCommand&)>;

    /// Returns the position of the first label with that name.
    const ParamSequencePointer& GetLabelPointer(const std::string& label);

    ParamSequencePointer GetCommandPointer(const Predicate& predicate) const;

    /// Searches from the command `start` on, including `start` itself.
    ParamSequencePointer GetCommandPointerLater(const BaseCommand& start, const Predicate& predicate) const;

private:
    Host::Task<> FinishAsync(Host::Task<> reading);
    Host::Task<> ReadIndexAsync(int index, Host::CancellationToken token);
    Host::Task<> ReadAssetAsync(int index, Host::Ref<DataSequence> data, Host::CancellationToken token);
    Host::Task<> ReadContainerAsync(ICommandContainer& container, Host::CancellationToken token);

    Host::Task<ListOfCommands> ConvertSequenceAsync(Host::Ref<DataSequence> data, Host::CancellationToken token);
    Host::Task<> PrepareAsync(ListOfCommands commands, Host::CancellationToken token);
    Host::Task<> ProcessPreloadCommandsAsync(Host::CancellationToken token);
    void CheckRequiredSequences();
    void AddNextSequences();
    void AddNestedSequences();

    bool m_isConvertInProcess = false;
    StatusType m_sequenceStatus = StatusType::Invalid;
    int m_runCount = 0;
    int m_sequenceIndex = -1;
    int m_scenarioTextIndexOverride = -1;
    std::shared_ptr<const ListOfCommands> m_commands;
    std::vector<ParamRequestAdditionalSequence> m_requiredSequences;
    std::unordered_map<std::string, ParamSequencePointer> m_labelPointers;
    std::shared_ptr<Velin::PreloadSet> m_preloadSet;
    std::shared_ptr<ParamStoryline> m_storyData;
    Host::Ref<DataSequence> m_sequenceData;
};

}  // namespace Fennic::Velin
