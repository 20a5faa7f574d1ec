/*
 * Starts, stacks, resumes and stops the storyline, and looks up its nodes. Each kind of start
 * gives StartAsync a small function that chooses the location; it runs once the storyline before
 * has ended, and then the main process begins. Lookups use the merged table that OnVelinStart
 * begins to load, and find nothing before it is there.
 */
#include "engine/state/StorylineController.h"

#include "engine/core/contracts/IVelinSceneController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/state/DataStoryline.h"
#include "engine/state/StateLocationUpdater.h"
#include "engine/state/StateStoryline.h"
#include "engine/state/VelinStateController.h"
#include "host/content/Assets.h"
#include "host/frame/Waits.h"

#include <algorithm>

namespace Fennic::Velin {

StorylineController::StorylineController() {
    m_currentParameter->StoryProcessMode = StoryProcessModeType::Invalid;  // there is no node yet
}

void StorylineController::OnVelinStart() {
    VelinManager::Busy()->ProcessBusyForget(LoadStorylineAsync(), BusyPriorityType::MinorRoutine, this);
}

Host::Task<> StorylineController::LoadStorylineAsync() {
    const auto parts = Host::Assets::LoadByLabelAsync<DataStoryline>(std::string(VelinAddressLabel::Storyline));
    m_currentStoryline = DataStoryline::CreateMergedDataStoryline(co_await parts.Async());
}

void StorylineController::OnVelinClose() {
    m_obBeforeInitialSceneLoad.Complete();
    m_obAfterAdvSequencePreloads.Complete();
    m_obBeforeAdvSequence.Complete();
    m_obAfterStorylineSceneAnyStatus.Complete();
    m_obResetTemporaryChangesRequested.Complete();
    m_obNextIndexDecided.Complete();
    m_subjectEndCurrentStorylineRequested.Complete();
}

// ---- Starting and ending ----

Host::Task<> StorylineController::StartStorylineAsync(int sequenceIndex, Token token) {
    return StartAsync(
        [this, sequenceIndex] {
            // A new object has an empty stack: if 10 and 20 were stacked, a start at 100 leaves
            // 100 as the current sequence and nothing to return to.
            m_stateStoryline = std::make_shared<StateStoryline>(sequenceIndex);
            VelinManager::States()->SetFileStoryline(m_stateStoryline);
        },
        std::move(token));
}

Host::Task<> StorylineController::StartStackedStorylineAsync(int sequenceIndex, Token token) {
    return StartAsync(
        [this, sequenceIndex] {
            m_stateStoryline = VelinManager::States()->GetFileStoryline();
            // This has to come before stacking, because it writes to the current location.
            // Afterwards that would be the new sequence's, and the old node would return to an
            // outdated place.
            KeepPlaceOfPlayer();
            m_stateStoryline->StackLocation(std::make_shared<StateLocation>(sequenceIndex));
        },
        std::move(token));
}

/// While a node loads, the player stands in no scene or in that of the node before, which is no place to return to.
void StorylineController::KeepPlaceOfPlayer() const {
    if (!m_isNodeLoading && Neighbours::Need<IVelinSceneController>().GetCurrentManagedScene()) {
        StateLocationUpdater::SetStartParameterByPlayerPosition(*m_stateStoryline->CurrentLocation);
    }
}

Host::Task<> StorylineController::StartStorylineByStateAsync(Token token) {
    return StartAsync([this] { m_stateStoryline = VelinManager::States()->GetFileStoryline(); }, std::move(token));
}

// A start cancels the storyline that runs when it is called. Several starts in a row do not cancel each other: each
// waits until the one before it has ended.
Host::Task<> StorylineController::StartAsync(std::function<void()> setLocation, Token token) {
    m_ctsProcess.Cancel();
    // A waiting start also listens to m_ctsStarts, so StopAll ends it before its turn. It does not
    // listen to m_ctsProcess, which the next start cancels; otherwise a row of starts would cancel
    // each other.
    const auto caller = Host::CancellationSource::Linked(token, Lifetime(), m_ctsStarts.Token());
    co_await Host::WaitWhile([this] { return m_isInProcess; }, caller.Token());
    // The old source may be cancelled already, and a storyline linked to it would end at once.
    m_ctsProcess = {};
    const auto linked = Host::CancellationSource::Linked(caller.Token(), m_ctsProcess.Token());
    // Called only after the wait, so the storyline before keeps its own locations until its end.
    setLocation();
    co_await InternalMainProcessAsync(linked.Token());
}

void StorylineController::StopAll() {
    // The running storyline is linked to this source as well, so one cancel reaches it and those
    // that wait. The fresh source is in place before the cancel, so later starts are not affected.
    std::exchange(m_ctsStarts, {}).Cancel();
    m_isFirstLoaded = false;
    // While a storyline is still ending, its node may be in use, so the cleanup is done here only
    // when none is in process.
    if (!m_isInProcess) {
        CleanUpAfterNode();
    }
}

// ---- Questions ----

int StorylineController::CurrentSequenceIndex() const {
    return m_stateStoryline ? m_stateStoryline->CurrentLocation->SequenceIndex : VelinDefine::InvalidIndex;
}

std::string StorylineController::DumpCurrentLocation() const {
    return m_stateStoryline ? m_stateStoryline->ToStringDetailed() : "NULL";
}

std::shared_ptr<ParamStoryline> StorylineController::GetStorylineParameter(int index) const {
    return m_currentStoryline ? m_currentStoryline->DictParams->Find(index) : nullptr;
}

bool StorylineController::TryGetStorylineParameter(int index, Node& param) const {
    param = GetStorylineParameter(index);
    return param != nullptr;
}

bool StorylineController::HasPlacesOf(const StateStoryline& saved) const {
    const auto isThere = [this](const std::shared_ptr<StateLocation>& place) {
        const Node node = GetStorylineParameter(place->SequenceIndex);
        if (!node) {  // it plays the sequence of this number
            const std::string address = VelinAddress::GetAddressSequence(place->SequenceIndex);
            return Host::Assets::KnowsAsync<DataSequence>(address).Result();
        }
        // Only a scene-based node depends on the saved scene. Other modes pass with any scene
        // name, and an empty name passes too, as Reset leaves it.
        return node->StoryProcessMode != StoryProcessModeType::SceneBased || place->VelinSceneName.empty() ||
               Neighbours::Need<IVelinSceneController>().SceneExists(place->VelinSceneName);
    };
    // The story returns to each stacked place later, so a single one that does not fit rejects the
    // whole saved game.
    return isThere(saved.CurrentLocation) && std::ranges::all_of(saved.StackedLocations, isThere);
}

}  // namespace Fennic::Velin
