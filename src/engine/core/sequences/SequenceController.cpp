/*
 * Loads sequences together with those they require, and keeps their readers until they are
 * unloaded. A load walks from a sequence to its requirements, lets `LoadReaderAsync` find or
 * create each reader, and collects scenes and preloads on the way. `m_requestedSequenceIndexes`
 * records what was asked for since the last reset, `m_loadings` what is under way and
 * `m_loadedReaders` what is ready. The primary load resets the requests first and drops
 * unrequested readers last, so that sequences needed both before and after are not read again.
 */
#include "engine/core/sequences/SequenceController.h"

#include "engine/core/contracts/PreloadSet.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/core/sequences/SequenceReader.h"
#include "engine/state/StorylineController.h"
#include "host/content/Assets.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"

#include <algorithm>

namespace Fennic::Velin {

// The filter asks `IsAnySkip` when the signal fires, so the new mode has to be in place before
// `m_subjectForwardModeChanged` emits. `m_cancelOrSkipRequested` is built from
// `m_obSkipRequested`, which therefore has to be declared before it.
SequenceController::SequenceController()
    : m_preloadSet(std::make_shared<PreloadSet>()),
      m_obSkipRequested(m_subjectForwardModeChanged.Where([this] { return IsAnySkip(); }).AsUnit().Share()),
      m_cancelOrSkipRequested(m_subjectForceCancelWait.Merge(m_obSkipRequested).Share()) {
    // The others begin to follow this signal when the engine starts, so sequences are stopped before anything is reset.
    // Otherwise the end of a fade would let its sequence go on, and what a command does last would stay.
    VelinManager::Storyline()
        ->OnResetTemporaryChangesRequestedAsObservable()
        .Subscribe([this] {
            StopAll();
            UnsetAllOverrides();
            VelinManager::Events()->CancelSpoiler(this);
        })
        .AddTo(this);
}

// Commands hold the readers of the sequences that they run. Sequences that run each other would never be freed, so all
// readers are emptied here.
SequenceController::~SequenceController() {
    ForceUnloadAll();
}

// ---- Loading ----

Host::Task<> SequenceController::LoadPrimarySequenceAsync(int index, Host::CancellationToken token) {
    ResetLoadRequests();
    co_await LoadSequenceAsync(index, SequenceAdditionalType::Initial, std::make_shared<Visited>(), std::move(token));
    // Reached only if the whole load succeeded. After a failure or a cancellation the former
    // reader stays the story's, though the requests are already reset.
    m_storylineReader = GetReader(index);
    UnloadUnnessarySequence();
}

Host::Task<SequenceController::Reader> SequenceController::RequestAdditionalSequenceAsync(
    int index, Host::CancellationToken token) {
    co_await LoadSequenceAsync(index, SequenceAdditionalType::IgnoreHeader, std::make_shared<Visited>(),
                               std::move(token));
    // Empty if the sequence was requested earlier and has been unloaded since, because
    // `LoadSequenceAsync` skips it then.
    co_return GetReader(index);
}

/// Each request walks through all that it requires itself, so it relies on no other request, which may be cancelled.
Host::Task<> SequenceController::LoadSequenceAsync(int index, SequenceAdditionalType addType,
                                                   std::shared_ptr<Visited> visited, Host::CancellationToken token) {
    using enum SequenceAdditionalType;
    const bool wasUnloaded = m_requestedSequenceIndexes.contains(index) && !GetReader(index);  // and stays unloaded
    // `visited` is shared by the whole walk and ends cycles: if 1 requires 2 and 2 requires 1, the
    // second visit to 1 returns here.
    if (wasUnloaded || !visited->insert(index).second) {
        co_return;
    }
    const Reader reader = co_await LoadReaderAsync(index, token);
    // The insertion comes first, so the index is recorded in either case. A repeated
    // `IgnoreHeader` request adds nothing, but an `Additional` one still has to, because the
    // earlier request may have left out the scenes.
    if (m_requestedSequenceIndexes.insert(index).second || addType != IgnoreHeader) {
        AddRequirements(addType, *reader);
    }
    // Kept in a local, so that an unload during the awaits below does not change the list under
    // the loop.
    const auto requiredSequences = reader->RequiredSequences();
    for (const auto& required : requiredSequences) {
        // Nested sequences are always followed, but as `IgnoreHeader`, so what their own headers
        // require is left out. Header requirements are followed only from an `Initial` or
        // `Additional` sequence.
        if (!required.IsReasonByHeader()) {
            co_await LoadSequenceAsync(required.Index, IgnoreHeader, visited, token);
        } else if (addType != IgnoreHeader) {
            co_await LoadSequenceAsync(required.Index, Additional, visited, token);
        }
    }
}

Host::Task<SequenceController::Reader> SequenceController::LoadReaderAsync(int index, Host::CancellationToken token) {
    // Tests again after each wait: if the load was cancelled, another waiter may already have
    // begun a new one.
    while (m_loadings.contains(index)) {
        co_await WaitForLoadAsync(index, token);
    }
    if (Reader reader = GetReader(index)) {
        co_return reader;
    }
    const auto reader = std::make_shared<SequenceReader>();
    const Host::Task<> loading = reader->LoadSequenceWithIndexAsync(index, std::move(token));
    m_loadings.insert_or_assign(index, loading);
    // Removes the entry on failure and cancellation too; otherwise later callers would wait for a
    // dead load forever. On success it runs after the reader is stored, so a caller who finds no
    // entry finds the reader.
    const Host::Finally ended([&] { m_loadings.erase(index); });
    co_await loading;
    m_loadedReaders.insert_or_assign(index, reader);
    co_return reader;
}

/// Throws when that load fails, but not when the one who began it has cancelled it.
Host::Task<> SequenceController::WaitForLoadAsync(int index, Host::CancellationToken token) const {
    // A copy of the task, because the entry is erased from `m_loadings` while this waits.
    const Host::Task<> loading = m_loadings.at(index);
    // The token ends only this wait. The load belongs to the caller who began it and goes on.
    co_await Host::WaitUntil([&] { return loading.IsDone(); }, std::move(token));
    try {
        loading.Result();
    } catch (const Host::CancelledException&) {  // the caller loads the sequence itself then
    }
}

void SequenceController::AddRequirements(SequenceAdditionalType addType, const SequenceReader& reader) {
    const std::vector<std::string>& scenes = reader.SequenceData()->SceneNamesToLoad;
    // The first sequence replaces the scenes and gets a new preload set, so whoever still holds
    // the former set does not see the new entries.
    if (addType == SequenceAdditionalType::Initial) {
        m_requireScenes = scenes;
        m_preloadSet = std::make_shared<PreloadSet>();
    }
    // Preloads are added for every type, scenes only for `Initial` and `Additional`.
    m_preloadSet->AddPreloadFromSetAll(reader.PreloadSet());
    if (addType == SequenceAdditionalType::Additional) {
        // The count sees what was just appended, so repeats within `scenes` are dropped as well:
        // with A required, the scenes A, B, B add a single B.
        std::ranges::copy_if(scenes, std::back_inserter(m_requireScenes),
                             [&](const auto& scene) { return std::ranges::count(m_requireScenes, scene) == 0; });
    }
}

// ---- Readers ----

void SequenceController::ResetLoadRequests() {
    m_requestedSequenceIndexes.clear();
    m_requireScenes.clear();
    m_preloadSet->ClearPreloads();
}

void SequenceController::UnloadUnnessarySequence() {
    std::erase_if(m_loadedReaders, [this](const auto& loaded) {
        const bool isUnnecessary = !m_requestedSequenceIndexes.contains(loaded.first);
        if (isUnnecessary) {
            // Commands may still hold the reader, so removing it from the map alone would not free
            // its contents.
            loaded.second->Unload();
        }
        return isUnnecessary;
    });
}

void SequenceController::Unload(int index) {
    // Does nothing for an unknown index. The index stays requested, so `LoadSequenceAsync` does
    // not bring the sequence back before the next reset.
    if (const auto loaded = m_loadedReaders.extract(index)) {
        loaded.mapped()->Unload();
    }
}

void SequenceController::ForceUnloadAll() {
    // The map is emptied before the first `Unload`, so `GetReader` finds none of these readers
    // while they are being emptied.
    for (const auto& [index, reader] : std::exchange(m_loadedReaders, {})) {
        reader->Unload();
    }
}

void SequenceController::ForgetFiles() {
    ForceUnloadAll();
    m_storylineReader = nullptr;
    m_storylineProcessor = nullptr;
    // Comes last, when this controller no longer holds any reader or the story's processor.
    Host::Assets::CleanUp();
}

SequenceController::Reader SequenceController::GetReader(int index) const {
    const auto found = m_loadedReaders.find(index);
    return found == m_loadedReaders.end() ? nullptr : found->second;
}

// ---- The story's sequence ----

const SequenceReader& SequenceController::StorylineReader() const {
    if (!m_storylineReader) {
        throw Host::InvalidOperationException("No sequence of the story is loaded.");
    }
    return *m_storylineReader;
}

const DataSequence& SequenceController::StorylineData() const {
    return *StorylineReader().SequenceData();
}

std::vector<std::string> SequenceController::CurrentListGlobalProps() const {
    // Tests the reader itself, because `StorylineData` would throw without one.
    return m_storylineReader ? StorylineData().GlobalProps : std::vector<std::string>();
}

int SequenceController::StartingAvatarIndex() const {
    // Throws without a sequence of the story. A -1, the option's default, is passed on as it is.
    return StorylineData().GeneralOption.DefaultAvatarIndex;
}

}  // namespace Fennic::Velin
