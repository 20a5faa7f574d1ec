// Makes a sequence ready to run: copies its commands, brings them up to date, and finds out what else it needs.
//
//     const auto reader = std::make_shared<SequenceReader>();
//     co_await reader->LoadSequenceWithIndexAsync(105, token);
//     SequenceProcessor processor(reader);
//
// The `SequenceController` does this for the sequences of the story, and keeps their readers.
//
// While a sequence is loaded, its commands ask the reader for the places to which they jump, and add to its preload set
// what they will show.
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

        /// It may follow this one. Otherwise it runs inside it.
        bool IsReasonByHeader() const { return Reason != ReasonType::Nested; }

        int Index;
        ReasonType Reason;
        friend bool operator==(const ParamRequestAdditionalSequence&, const ParamRequestAdditionalSequence&) = default;
    };

    SequenceReader();
    ~SequenceReader() override;

    // ---- Loading. Each of these ends as `Ready`, or as `Failed` with the failure ----

    /// The sequence of the story with this index. Fails with `FailedToLoadSequenceException` when there is none.
    Host::Task<> LoadSequenceWithIndexAsync(int index, Host::CancellationToken token = {});

    /// The same for an asset that is there already.
    Host::Task<> ProcessRawSequenceAsync(int index, Host::Ref<DataSequence> data, Host::CancellationToken token = {});

    /// The list of a component, whose own commands run, or that of an asset, of which copies run.
    Host::Task<> LoadFromCommandContainerAsync(ICommandContainer& container, Host::CancellationToken token = {});

    /// Drops the commands. A run that still goes on keeps its list.
    void Unload();

    // ---- What was loaded ----

    StatusType Status() const { return m_sequenceStatus; }

    /// -1 for a container.
    int SequenceIndex() const { return m_sequenceIndex; }

    const ListOfCommands& Commands() const { return *m_commands; }
    const std::shared_ptr<const ListOfCommands>& SharedCommands() const { return m_commands; }
    const std::vector<ParamRequestAdditionalSequence>& RequiredSequences() const { return m_requiredSequences; }

    /// What has to be preloaded. Commands add to it while they hear that their sequence is loaded.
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

    // ---- Places in the list, with the blocks that are open there. The index is -1 when there is none ----

    using Predicate = std::function<bool(const BaseCommand&)>;

    /// The first label with that name.
    const ParamSequencePointer& GetLabelPointer(const std::string& label);

    ParamSequencePointer GetCommandPointer(const Predicate& predicate) const;

    /// Looks from the command `start` on, itself included.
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
