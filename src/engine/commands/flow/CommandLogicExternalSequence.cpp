/*
 * Resolves which sequence to run, loads its reader when needed, and plays it through a nested
 * processor that the command keeps for later plays. After preload the processor is made ahead of
 * time if the reader is already there; otherwise PlayAsync makes it on demand. Both ways end in
 * CreateCachedProcessor, which replaces the kept reader and processor together.
 */
#include "engine/commands/flow/CommandLogicExternalSequence.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/core/sequences/SequenceReader.h"
#include "engine/state/ParamStoryline.h"

#include <fmt/format.h>

namespace Fennic::Velin {
namespace {

// A reader that is still missing after the request becomes an exception, so callers may
// dereference the result.
Host::Task<std::shared_ptr<SequenceReader>> GetOrLoadReaderAsync(int index, Host::CancellationToken token) {
    auto reader = VelinManager::Sequence()->GetReader(index);
    if (!reader) {
        reader = co_await VelinManager::Sequence()->RequestAdditionalSequenceAsync(index, std::move(token));
    }
    if (!reader) {
        throw Host::EmptyReferenceException(fmt::format("Sequence Reader[{}] is not found.", index));
    }
    co_return reader;
}

}  // namespace

// ---- Which sequence ----

int CommandLogicExternalSequence::GetTargetedSequenceIndex(const SequenceProcessor& processor) const {
    if (!UseNextList) {
        return SourceIndex;
    }
    const auto node = processor.ReaderStoryData();
    // With three next targets, 0 to 2 pass, while -1 and 3 throw.
    if (!node || SourceIndex < 0 || SourceIndex >= std::ssize(node->NextTarget)) {
        throw Host::IndexOutOfRangeException(fmt::format("{} has no next target {}.", processor.Name(), SourceIndex));
    }
    return node->NextTarget[SourceIndex];
}

int CommandLogicExternalSequence::GetTargetedSequenceIndexByParamStoryline(const ParamStoryline* paramStoryline) const {
    if (!UseNextList) {
        return SourceIndex;
    }
    return paramStoryline ? paramStoryline->GetNextSequenceIndex(SourceIndex) : VelinDefine::InvalidIndex;
}

// ---- The nested processor ----

/// Does nothing if the command has its processor already. Making a processor comes back here for the commands in it,
/// which would never end for sequences that run each other.
void CommandLogicExternalSequence::InternalOnAfterPreload(SequenceProcessor& processor) {
    if (m_cachedProcessor) {
        return;
    }
    const Reader loaded = VelinManager::Sequence()->GetReader(GetTargetedSequenceIndex(processor));
    // A sequence that names itself, or whose reader is running, gets no processor here. PlayAsync
    // makes it later, with separate commands if the reader is still running.
    if (loaded && !loaded->IsRunning() && loaded->SequenceIndex() != processor.SequenceIndex()) {
        CreateCachedProcessor(processor, loaded, loaded);
    }
}

auto CommandLogicExternalSequence::GetOrCreateProcessorAsync(const SequenceProcessor& caller,
                                                             Host::CancellationToken token) -> Host::Task<Processor> {
    const int index = GetTargetedSequenceIndex(caller);
    const Reader loaded = co_await GetOrLoadReaderAsync(index, token);
    if (CanReuseProcessor(caller, loaded)) {
        co_return m_cachedProcessor;
    }
    Reader toRun = loaded;
    if (loaded->IsRunning()) {  // it plays already, so this run needs commands of its own
        toRun = std::make_shared<SequenceReader>();
        co_await toRun->ProcessRawSequenceAsync(index, loaded->SequenceData(), token);
    }
    // The loaded reader is remembered even when a private copy runs, because the next play
    // compares with what GetOrLoadReaderAsync returns.
    co_return CreateCachedProcessor(caller, loaded, toRun);
}

/// The commands of the processor remember the objects that they have found, so it serves only a caller with the same
/// object references.
bool CommandLogicExternalSequence::CanReuseProcessor(const SequenceProcessor& caller, const Reader& loaded) const {
    // Keep the reader comparison first: a new command has a null m_cachedReader, which cannot
    // equal the loaded one, so the equally null m_cachedProcessor is not dereferenced.
    return m_cachedReader == loaded && m_cachedProcessor->IsPlayable() && !m_cachedProcessor->AreCommandsInUse() &&
           m_cachedProcessor->ObjectReferences() == caller.ObjectReferences();
}

auto CommandLogicExternalSequence::CreateCachedProcessor(const SequenceProcessor& caller, Reader loaded, Reader toRun)
    -> Processor {
    const auto nested = std::make_shared<SequenceProcessor>(std::move(toRun));
    nested->SetName(fmt::format("NestedSq.[{}]", nested->SequenceIndex()));
    // Must precede the preload request, since nested commands of this kind hand these references
    // on to the processors they make then.
    nested->SetGameObjectReference(caller.ObjectReferences());
    // Both members are stored before the preload request, which can lead back to this command.
    // When A runs B and B runs A, the second visit to A's command finds its processor and returns.
    m_cachedReader = std::move(loaded);
    m_cachedProcessor = nested;
    nested->RequestProcessAfterPreload();
    return nested;
}

// ---- Playing ----

Host::Task<> CommandLogicExternalSequence::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    // The local pointer keeps this processor alive until the run is over, even if the member is
    // replaced meanwhile.
    const Processor nested = co_await GetOrCreateProcessorAsync(processor, token);
    const Host::Subscription forwarding = nested->CustomEventAsObservable().Subscribe(
        [&processor](const CustomEvent& event) { processor.EmitCustomEvent(event.Name, event.Value); });
    const int result = co_await processor.ProcessNestedSequenceAsync(nested, GetInputValue(processor, *nested), token);
    if (IsSetResultValueToState) {
        TargetToSet.SetValue(&processor, result);
    }
}

int CommandLogicExternalSequence::GetInputValue(SequenceProcessor& caller, const SequenceProcessor& nested) const {
    if (IsChangeInitialReturnValue) {
        return InputOnPlay.GetValue(&caller);
    }
    // The default input comes from the node of the nested sequence, not the caller's, and is 0
    // without a node.
    const auto node = nested.ReaderStoryData();
    return node ? node->InputValue : 0;
}

}  // namespace Fennic::Velin
