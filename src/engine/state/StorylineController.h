// Plays the story node by node. It announces each step in a stream, and knows the node that is being played:
//
//     const auto& story = VelinManager::Storyline();
//     story->OnNextIndexDecidedAsObservable().Subscribe([this](int next) { Prepare(next); }).AddTo(this);
//     if (story->CurrentTimeZone() == TimeZone::Night) { ... }
//
// One storyline runs at a time. It starts at a given sequence, on top of the running storyline, or where the loaded
// game stands. A node without a sequence of its own lasts until something in its scene ends it:
//
//     VelinManager::Storyline()->StartStoryline(100);
//     VelinManager::Storyline()->EndCurrentStoryline(1);
//
// Events are not repeated for late subscribers. After an event, the storyline waits until the busy level is below
// `MinorRoutine`; code that has to prepare something at that moment holds this level meanwhile.
#pragma once

#include "engine/core/hub/BaseVelinController.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/state/ParamStoryline.h"
#include "host/frame/Task.h"
#include "host/objects/Ref.h"

#include <functional>
#include <memory>
#include <string>

namespace Fennic::Velin {

class DataStoryline;
class PreloadRegisterToken;
struct StateStoryline;

/// How the whole storyline has ended.
HOST_ENUM(EndStatusType, NotProcessed, Finished, Canceled, Error)

struct SequenceResult {
    int SequenceIndex;
    int Result;
};

class StorylineController final : public BaseVelinInGameController {
    using Unit = Host::Unit;
    template <class T>
    using Stream = Host::Observable<T>;
    using Node = std::shared_ptr<ParamStoryline>;
    using Token = Host::CancellationToken;

public:
    StorylineController();

    // ---- Starting and ending. A start cancels the storyline that runs, and waits until it has ended ----

    /// Starts a storyline at a sequence, and forgets all stacked ones. The tasks of this section end with the
    /// storyline, and fail if it fails.
    Host::Task<> StartStorylineAsync(int sequenceIndex, Token token = {});

    /// Starts a storyline on top of the current one. After it, the current node begins again at the place where the
    /// player stands now, or at its own starting place if it is still loading.
    Host::Task<> StartStackedStorylineAsync(int sequenceIndex, Token token = {});

    /// Starts the storyline where the loaded game stands.
    Host::Task<> StartStorylineByStateAsync(Token token = {});

    /// These do the same, but do not wait for the end of the storyline.
    void StartStoryline(int sequenceIndex) { StartStorylineAsync(sequenceIndex).Forget(); }
    void StartStackedStoryline(int sequenceIndex) { StartStackedStorylineAsync(sequenceIndex).Forget(); }
    void StartStorylineByState() { StartStorylineByStateAsync().Forget(); }

    /// Cancels the storyline, and all that wait to start, without waiting for their end. The next start does not save
    /// the game first. What a failed storyline has left behind stays until this call, or the next start.
    void StopAll();

    /// The next time that the storyline is cancelled, a `SceneBased` node does not announce its end.
    void MarkedAsCompatibilityCancellation(const Host::Identity& /*context*/) { m_isCompatibilityCancellation = true; }

    /// Stops all sequences, and has everybody reset what was changed for one node alone.
    void RequestReset();

    /// Ends the current node with this result. Does nothing while the node is still loading, or between nodes.
    void EndCurrentStoryline(int returnValue) { m_subjectEndCurrentStorylineRequested.Publish(returnValue); }

    // ---- What happens, in the order of a storyline ----

    /// Emits once, before the first node.
    Stream<Unit> OnBeforeStartMainProcessAsObservable() const { return m_obBeforeStartMainProcess; }

    /// The first emits before anything of a node is loaded. The second emits before its scenes are loaded, but not if
    /// the node goes on in the current scenes.
    Stream<Node> OnBeforeInitialLoadAsObservable() const { return m_obBeforeInitialLoad; }
    Stream<Unit> OnBeforeInitialSceneLoadAsObservable() const { return m_obBeforeInitialSceneLoad; }

    /// These are for nodes with a sequence. The first emits when everything new is loaded and the player stands in his
    /// place, the second just before the sequence plays.
    Stream<Unit> OnAfterAdvSequencePreloadsAsObservable() const { return m_obAfterAdvSequencePreloads; }
    Stream<Unit> OnBeforeAdvSequenceAsObservable() const { return m_obBeforeAdvSequence; }

    /// The first emits when a node has ended with a result. The second follows it, and also emits when a node was
    /// cancelled.
    Stream<SequenceResult> OnStorylineSceneCompletedAsObservable() const { return m_obStorylineSceneCompleted; }
    Stream<Unit> OnAfterStorylineSceneAnyStatusAsObservable() const { return m_obAfterStorylineSceneAnyStatus; }

    /// Emits when everything that was changed for one node alone has to be reset.
    Stream<Unit> OnResetTemporaryChangesRequestedAsObservable() const { return m_obResetTemporaryChangesRequested; }

    /// Emits the index of the node that comes next.
    Stream<int> OnNextIndexDecidedAsObservable() const { return m_obNextIndexDecided; }

    Stream<EndStatusType> OnAfterMainProcessAsObservable() const { return m_obAfterMainProcess; }

    /// Emits the result with which the current node is requested to end.
    Stream<int> OnEndCurrentStorylineRequestedAsObservable() const { return m_subjectEndCurrentStorylineRequested; }

    // ---- The same streams under their other names ----

    Stream<Unit> OnBeforeStartStorylineAsObservable() const { return m_obBeforeStartMainProcess; }
    Stream<Node> OnBeforeInitialSequenceLoadAsObservable() const { return m_obBeforeInitialLoad; }
    Stream<Unit> OnAfterGeneralPreloadsAsObservable() const { return m_obAfterAdvSequencePreloads; }
    Stream<Unit> OnBeforeSequenceAsObservable() const { return m_obBeforeAdvSequence; }
    Stream<SequenceResult> OnStorylineSequenceCompletedAsObservable() const { return m_obStorylineSceneCompleted; }
    Stream<Unit> OnAfterSequenceAsObservable() const { return m_obAfterStorylineSceneAnyStatus; }
    Stream<Unit> SequenceResetRequestedAsObservable() const { return m_obResetTemporaryChangesRequested; }
    Stream<int> OnNextSequenceDecidedAsObservable() const { return m_obNextIndexDecided; }
    Stream<EndStatusType> OnAfterStorylineAsObservable() const { return m_obAfterMainProcess; }

    // ---- The node that is being played, or was the last ----

    /// -1 before the first storyline.
    int CurrentSequenceIndex() const;
    StoryProcessModeType CurrentStoryProcessMode() const { return m_currentParameter->StoryProcessMode; }
    int CurrentInputValue() const { return m_currentParameter->InputValue; }
    int CurrentBackgroundIndex() const { return m_currentParameter->BackgroundIndex; }
    DayType CurrentDayType() const { return m_currentParameter->TargetDayType; }
    TimeZone CurrentTimeZone() const { return m_currentParameter->TargetTimeZone; }

    /// For the debug screen.
    std::string DumpCurrentLocation() const;

    // ---- All nodes ----

    /// Empty until they are loaded.
    const Host::Ref<DataStoryline>& DebugCurrentStoryline() const { return m_currentStoryline; }

    /// Empty when there is no such node.
    Node GetStorylineParameter(int index) const;
    bool TryGetStorylineParameter(int index, Node& param) const;

    /// Whether this story has every node and scene to which a saved game leads. One of another version may not fit.
    bool HasPlacesOf(const StateStoryline& saved) const;

    std::string ToString() const { return "Storyline Controller"; }

    void OnVelinStart() override;
    void OnVelinClose() override;

private:
    Host::Task<> LoadStorylineAsync();
    void KeepPlaceOfPlayer() const;
    Host::Task<> StartAsync(std::function<void()> setLocation, Token token);

    // ---- The steps of a storyline: StorylineControllerProcess.cpp. Those that give a bool tell whether to go on ----

    Host::Task<> InternalMainProcessAsync(Token token);
    Host::Task<bool> ProcessStorylineAsync(Token token);
    Host::Task<int> ProcessNodeAsync(Token token);

    Host::Task<int> ProcessSequenceAsync(Token token);
    Host::Task<> PreProcessSequenceAsync(std::shared_ptr<PreloadRegisterToken>& preloads, Token token);
    Host::Task<> LoadScenesOfSequenceAsync(Token token);
    Host::Task<int> PlayStorylineSequenceAsync(Token token);

    Host::Task<int> ProcessSceneBasedAsync(Token token);
    Host::Task<> PreProcessSceneBasedAsync(Token token);
    Host::Task<> LoadSceneBasedSceneAsync(Token token);

    Host::Task<bool> PrepareNextStoryline(int result, Token token);
    Host::Task<bool> EndStorylineAsync(Token token);
    Host::Task<> AdvanceAsync(int next, Token token);

    Host::Task<> AutoSaveAsync(Token token);
    Host::Task<> WaitWhileInMenu(Token token) const;
    BusyPriorityType StageLevel() const;
    Host::Task<> WhileBusyAsync(Host::Task<> task, const Host::Identity& owner) const;
    void PlacePlayer() const;
    void AnnounceCompleted(int result);
    void AnnounceCancelled();
    void AnnounceNodeEnded();
    void CleanUpAfterNode();

    Host::Ref<DataStoryline> m_currentStoryline;
    Node m_currentParameter = std::make_shared<ParamStoryline>();
    std::shared_ptr<StateStoryline> m_stateStoryline;  // that of the save file; empty before the first storyline

    bool m_isInProcess = false;
    Host::CancellationSource m_ctsProcess;
    Host::CancellationSource m_ctsStarts;  // also of those that still wait for their turn
    bool m_isNeedsAutoSave = false;        // after the current node
    bool m_isSkipPreload = false;          // the next node goes on in the scenes that are there
    bool m_isEndOfStory = false;           // for all storylines that are stacked
    bool m_isFirstLoaded = false;          // a node was loaded since the last stop
    bool m_isCompatibilityCancellation = false;
    bool m_isNodeLoading = false;  // the player has not arrived at the current location yet
    bool m_isNodeEndOwed = false;  // a node has begun to play, and its end was not announced yet
    bool m_isResetOwed = false;    // there may be temporary changes since the last reset

    Host::Subject<Unit> m_obBeforeStartMainProcess;
    Host::Subject<Node> m_obBeforeInitialLoad;
    Host::Subject<Unit> m_obBeforeInitialSceneLoad;
    Host::Subject<Unit> m_obAfterAdvSequencePreloads;
    Host::Subject<Unit> m_obBeforeAdvSequence;
    Host::Subject<SequenceResult> m_obStorylineSceneCompleted;
    Host::Subject<Unit> m_obAfterStorylineSceneAnyStatus;
    Host::Subject<Unit> m_obResetTemporaryChangesRequested;
    Host::Subject<int> m_obNextIndexDecided;
    Host::Subject<EndStatusType> m_obAfterMainProcess;
    Host::Subject<int> m_subjectEndCurrentStorylineRequested;
};

}  // namespace Fennic::Velin
