// The storyline itself: one node after the other, until the story ends.
#include "engine/core/contracts/IEntityPlayer.h"
#include "engine/core/contracts/ILocomotionController.h"
#include "engine/core/contracts/IPreloadController.h"
#include "engine/core/contracts/IVelinObjectController.h"
#include "engine/core/contracts/IVelinSceneController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/entities/loading/PreloadRegisterToken.h"
#include "engine/state/StateLocationUpdater.h"
#include "engine/state/StateStoryline.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "foundation/core/ReserveScope.h"
#include "host/base/Log.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin {
namespace {

// Looks the controller up at each call, so no caller here holds a reference to it from one node to
// the next.
IVelinSceneController& Scenes() {
    return Neighbours::Need<IVelinSceneController>();
}

/// Waits until nobody has anything left to prepare.
Host::Task<> WaitForOthersAsync(Host::CancellationToken token) {
    return VelinManager::Busy()->WaitBusyAsync(BusyPriorityType::MinorRoutine, std::move(token));
}

/// The last command of a sequence that was stopped may still load a scene, or save.
Host::Task<> WaitForSequenceBeforeAsync(Host::CancellationToken token) {
    // The processor is taken once, when the wait begins. One that replaces it later is not waited
    // for, and if there is none the wait ends at once.
    const auto isPlaying = [before = VelinManager::Sequence()->StorylineProcessor()] {
        return before && before->IsPlaying();
    };
    return CommandUtility::WaitWhileAsync(isPlaying, std::move(token));
}

}  // namespace

// Runs one storyline from its start to its end, its cancellation or its failure. Each of these
// three publishes its own `EndStatusType`, and the last two throw on to the caller. The two "owed"
// flags carry over from an earlier run that failed, which is why the clean-up comes before
// anything is unloaded.
Host::Task<> StorylineController::InternalMainProcessAsync(Token token) {
    // Reading the flag also clears it, so a compatibility cancellation counts for just the one
    // start that follows it.
    const bool keepsChanges = std::exchange(m_isCompatibilityCancellation, false);
    m_isNeedsAutoSave = m_isSkipPreload = m_isEndOfStory = false;
    m_isInProcess = m_isNodeLoading = true;
    // Runs after the handlers below, so whoever receives `m_obAfterMainProcess` still sees the
    // process as running.
    const Host::Finally ended([this] { m_isInProcess = false; });
    try {
        CleanUpAfterNode();
        co_await Scenes().UnloadAllSceneAsync();
        // The flag is not cleared at the start of a run. Until some node has finished loading
        // there is nothing to reset and no save is made.
        if (m_isFirstLoaded) {
            if (!keepsChanges) {
                RequestReset();  // again, for all that the old scenes have begun in their last frames
            }
            co_await AutoSaveAsync(token);
        }
        m_obBeforeStartMainProcess.Publish();
        // Each pass plays one node. The result is false once a story has ended with no storyline
        // below it to return to.
        while (co_await ProcessStorylineAsync(token)) {
        }
        m_obAfterMainProcess.Publish(EndStatusType::Finished);
    } catch (const Host::CancelledException&) {
        // Sends what the node has left open. After a compatibility cancellation both flags are
        // already down, so nothing is sent and the temporary changes stay.
        CleanUpAfterNode();
        m_obAfterMainProcess.Publish(EndStatusType::Canceled);
        throw;
    } catch (...) {
        VelinManager::Events()->RequsetGameExceptionThrown(std::current_exception());
        m_obAfterMainProcess.Publish(EndStatusType::Error);
        m_isResetOwed = true;  // the picture shows the failure until somebody stops or starts a storyline
        // With a cancelled token the storyline has been stopped as well, so the clean-up is done
        // here. Otherwise the flags stay up and the next start settles them before it unloads the
        // scenes.
        if (token.IsCancelled()) {
            CleanUpAfterNode();
        }
        throw;
    }
}

// Takes the node at the current index through its whole life: parameter, loading, playing and the
// move to the next one. The reset counts as owed from the beginning, so a failure while loading is
// cleaned up too.
Host::Task<bool> StorylineController::ProcessStorylineAsync(Token token) {
    m_isNeedsAutoSave = false;
    m_isResetOwed = true;
    // An index without an entry gets an empty parameter of its own, so the steps below do not go
    // on with the one of the node before.
    if (!TryGetStorylineParameter(CurrentSequenceIndex(), m_currentParameter)) {
        m_currentParameter = ParamStoryline::CreateEmpty(CurrentSequenceIndex());
    }
    m_obBeforeInitialLoad.Publish(m_currentParameter);
    // Subscribers of the event above can hold the node back by keeping the engine busy.
    co_await WaitForOthersAsync(token);
    const int result = co_await ProcessNodeAsync(token);
    co_return co_await PrepareNextStoryline(result, token);
}

// Hands on the task of the matching kind of node. Its result is the number by which
// `PrepareNextStoryline` picks the next node. A mode without a case throws, and the main process
// then ends with an error.
Host::Task<int> StorylineController::ProcessNodeAsync(Token token) {
    switch (m_currentParameter->StoryProcessMode) {
        case StoryProcessModeType::SequenceBased:
            return ProcessSequenceAsync(std::move(token));
        case StoryProcessModeType::SceneBased:
            return ProcessSceneBasedAsync(std::move(token));
        default:
            throw InvalidSequenceReturnValueException(VelinDefine::InvalidIndex);
    }
}

// ---- Nodes with a sequence ----

Host::Task<int> StorylineController::ProcessSequenceAsync(Token token) {
    std::shared_ptr<PreloadRegisterToken> preloads;
    // `PreProcessSequenceAsync` fills `preloads` in. Releasing it here covers each way out, also a
    // cancellation right after the registration, and keeps it registered while the sequence plays
    // and its end is announced.
    const Host::Finally released([&] {
        if (preloads) {
            preloads->Dispose();
        }
    });
    co_await PreProcessSequenceAsync(preloads, token);
    co_await VelinManager::Busy()->WaitBusyAnyAsync(token);
    co_await WaitForSequenceBeforeAsync(token);
    // From here on the end of the node has to be announced. If it fails before this point, no end
    // event is sent for a sequence that never began.
    m_isNodeEndOwed = true;
    int result = 0;
    try {
        result = co_await PlayStorylineSequenceAsync(token);
    } catch (const Host::CancelledException&) {
        AnnounceCancelled();
        throw;
    }
    // The result is held back while a menu is open, so the next node does not start to load behind
    // it.
    co_await WaitWhileInMenu(token);
    // Decides how the move to the next node looks. When true, the stage keeps the picture, the
    // scenes are not unloaded and no reset is requested between the two nodes.
    m_isSkipPreload = VelinManager::Sequence()->IsNextSeemless(result);
    m_isNeedsAutoSave = VelinManager::Sequence()->IsAutoSaveAfterSequence();
    AnnounceCompleted(result);
    co_await WaitForOthersAsync(token);
    m_isEndOfStory |= VelinManager::Sequence()->IsEndOfStory(result);
    co_return result;
}

// Gets the node ready to play. A seamless node keeps the scenes that are there and just switches
// the active one; any other loads its scenes, places the player and waits for its preloads.
Host::Task<> StorylineController::PreProcessSequenceAsync(std::shared_ptr<PreloadRegisterToken>& preloads,
                                                          Token token) {
    constexpr int FramesForCleanUp = 6;
    // The level is chosen here, from the flag that the node before has left. Clearing the flag at
    // the end does not change the level of this token.
    const ReserveScope stage(VelinManager::Busy()->CreateToken(StageLevel(), this));
    const auto registerPreloads = [&] {
        preloads = Neighbours::Need<IPreloadController>().RegisterPreload(
            VelinManager::Sequence()->GetRequirePreloadSet(), this);
    };
    // Comes first, because the scenes and the preload set asked for below are those of the loaded
    // sequence.
    co_await WhileBusyAsync(VelinManager::Sequence()->LoadPrimarySequenceAsync(CurrentSequenceIndex(), token), this);
    if (m_isSkipPreload) {
        const auto& scenes = VelinManager::Sequence()->GetRequireScenes();
        // An index outside the list leaves the active scene as it is. With two scenes, 0 and 1 are
        // taken, -1 and 2 are not.
        if (const int active = CurrentBackgroundIndex(); active >= 0 && active < std::ssize(scenes)) {
            Scenes().SetActiveScene(scenes[active]);
        }
        registerPreloads();
    } else {
        co_await LoadScenesOfSequenceAsync(token);
        // Needs the new scenes, since the spawn point comes from the descriptor of the current
        // one.
        PlacePlayer();
        registerPreloads();
        co_await Neighbours::Need<IPreloadController>().RequestPreloadAsync(token);
        m_obAfterAdvSequencePreloads.Publish();
    }
    // Both flags change before the event, so its subscribers already find the node loaded.
    m_isFirstLoaded = true;
    m_isNodeLoading = false;
    m_obBeforeAdvSequence.Publish();
    co_await WaitForOthersAsync(token);
    VelinManager::Instance()->RequestCleanUp();
    co_await WhileBusyAsync(Host::Frames(FramesForCleanUp, token), this);
    // Has to stay last: `WhileBusyAsync` reads the flag, and without it the wait for the six
    // frames would hide the picture of a seamless node.
    m_isSkipPreload = false;
}

Host::Task<> StorylineController::LoadScenesOfSequenceAsync(Token token) {
    m_obBeforeInitialSceneLoad.Publish();
    // Lets the subscribers of the event finish their work before the scenes are exchanged.
    co_await WaitForOthersAsync(token);
    co_await Scenes().LoadAndUnloadScenesAsync(VelinManager::Sequence()->GetRequireScenes(), CurrentBackgroundIndex(),
                                               token);
}

// Uses the spawn point of the node if the current scene has a descriptor. Without a scene or a
// descriptor the player is warped to the origin, unrotated and with the crouched view undone.
void StorylineController::PlacePlayer() const {
    const auto scene = Scenes().GetCurrentManagedScene();
    if (const auto descriptor = scene ? scene->Descriptor() : nullptr) {
        descriptor->SetPlayerToSpawn(m_currentParameter->SpawnIndex);
        return;
    }
    if (const auto& locomotion = Neighbours::Find<ILocomotionController>()) {
        locomotion->SetViewDownedForCrouch(false);
    }
    Neighbours::Need<IVelinObjectController>().Player()->MoveToPositionRotation({0, 0, 0}, glm::identity<glm::quat>(),
                                                                                IEntityPlayer::WarpMode::ForceWarp);
}

/// Plays the sequence of the node. It ends early when somebody calls `EndCurrentStoryline`.
Host::Task<int> StorylineController::PlayStorylineSequenceAsync(Token token) {
    // Cancelled by the caller's token or by leaving this method, so whichever of the two tasks has
    // lost the race is told to stop.
    const auto playing = Host::CancellationSource::Linked(token);
    const Host::Finally stopped([&] { playing.Cancel(); });
    const auto request = m_subjectEndCurrentStorylineRequested.FirstAsync(playing.Token());
    const auto sequence = VelinManager::Sequence()->PlayStorylineSequenceAsync(m_currentParameter, playing.Token());
    // `first` is the position of the task that finished first, 0 for the request and 1 for the
    // sequence, and `result` is its value. A request that carries 2 thus makes the node end with
    // 2, whatever the sequence was doing.
    const auto [first, result] = co_await Host::WhenAny(request, sequence);
    const bool isRequested = first == 0;
    // The status matters just when the sequence returned by itself; after a request it may well
    // still be playing. A sequence that stopped without being completed has no result to go on
    // with, so it counts as cancelled.
    if (!isRequested &&
        VelinManager::Sequence()->StorylineProcessor()->Status() != SequenceProcessor::StatusType::Completed) {
        AnnounceCancelled();
        throw Host::CancelledException();
    }
    co_return result;
}

// ---- Nodes with a scene ----

Host::Task<int> StorylineController::ProcessSceneBasedAsync(Token token) {
    co_await PreProcessSceneBasedAsync(token);
    m_isNodeEndOwed = true;
    int result = 0;
    try {
        // A scene has no end of its own. The node lasts until somebody requests it, and the value
        // of the request is its result.
        result = co_await m_subjectEndCurrentStorylineRequested.FirstAsync(token);
        co_await WaitWhileInMenu(token);
    } catch (const Host::CancelledException&) {
        // A compatibility cancellation keeps the temporary changes. With both flags down,
        // `CleanUpAfterNode` sends neither the end of the node nor a reset.
        if (m_isCompatibilityCancellation) {
            m_isNodeEndOwed = m_isResetOwed = false;
        }
        throw;
    }
    m_isNeedsAutoSave = true;
    AnnounceCompleted(result);
    co_await WaitForOthersAsync(token);
    co_return result;
}

Host::Task<> StorylineController::PreProcessSceneBasedAsync(Token token) {
    const ReserveScope stage(VelinManager::Busy()->CreateToken(StageLevel(), this));
    // After a seamless node the scene is already there and nothing is loaded. The flag is cleared
    // afterwards, as the level of the stage and this test both depend on it.
    if (!m_isSkipPreload) {
        co_await LoadSceneBasedSceneAsync(token);
    }
    m_isSkipPreload = false;
    m_isFirstLoaded = true;
    m_isNodeLoading = false;
}

/// Loads the scene that the saved location names or, if it names none, the scene of the node.
Host::Task<> StorylineController::LoadSceneBasedSceneAsync(Token token) {
    // A copy, so that filling in the node's scene below leaves the saved location untouched.
    IParamSceneLocation place = *m_stateStoryline->CurrentLocation;
    if (place.VelinSceneName.empty()) {
        place = {.VelinSceneName = m_currentParameter->TargetScene, .SpawnIndex = m_currentParameter->SpawnIndex};
    }
    // Reserved before the loading starts, so the spawn place is known by the time the scene
    // appears.
    Scenes().ReserveSpawnLocation(place);
    m_obBeforeInitialSceneLoad.Publish();
    co_await WaitForOthersAsync(token);
    co_await Scenes().LoadAndUnloadSingleSceneAsync(place.VelinSceneName, token);
}

// ---- From node to node ----

Host::Task<bool> StorylineController::PrepareNextStoryline(int result, Token token) {
    const ReserveScope stage(VelinManager::Busy()->CreateToken(StageLevel(), this));
    // Thrown before anything is recorded, so a negative result never reaches the saved game.
    if (result < 0) {
        throw InvalidSequenceReturnValueException(result);
    }
    // Recorded before the move, while the current index still names the node that has ended.
    VelinManager::States()->SetGlobalSequenceReaded(CurrentSequenceIndex(), true);
    VelinManager::States()->SetFileSequenceResult(CurrentSequenceIndex(), result);
    int next = m_currentParameter->GetNextSequenceIndex(result);
    const auto& targets = m_currentParameter->NextTarget;
    const bool isStacked = !m_stateStoryline->StackedLocations.empty();  // it then returns to the storyline below
    // Covers a result the node has no target for, although it has targets. With the targets 12 and
    // 15 and a result that fits neither, the story goes on at 12.
    if (!m_isEndOfStory && !isStacked && !targets.empty() && m_currentParameter->IsEndOfStory(result)) {
        next = targets.front();
        Host::Log::Error(
            fmt::format("Node {} has ended with the result {}, for which its \"NextTarget\" has no entry. "
                        "The story goes on at the first entry, {}.",
                        CurrentSequenceIndex(), result, next));
    }
    // The end of the story wins even over a valid next index. A negative index leads to the same
    // branch.
    if (!m_isEndOfStory && next >= 0) {
        co_await AdvanceAsync(next, token);
    } else if (!co_await EndStorylineAsync(token)) {
        // Leaves the last scenes loaded; the reset has already been requested in
        // `EndStorylineAsync`.
        co_return false;
    }
    if (!m_isSkipPreload) {
        co_await Scenes().UnloadPassingScenesAsync();
        // The unloading takes no token, so a cancellation in the meantime takes effect here.
        token.ThrowIfCancelled();
        RequestReset();  // again, for all that the old scenes have begun in their last frames
    }
    co_return true;
}

/// Returns to the storyline below, if there is one. Otherwise the location stays on the last node.
Host::Task<bool> StorylineController::EndStorylineAsync(Token token) {
    // Kept before the pop, after which the current location is that of the resumed storyline.
    const int ended = CurrentSequenceIndex();
    RequestReset();
    std::shared_ptr<StateLocation> resumed;
    const bool isResumed = m_stateStoryline->TryPopLocation(resumed);
    if (isResumed) {
        m_isNodeLoading = true;
        m_isSkipPreload = false;  // the scenes that are there belong to the storyline that has ended
        VelinManager::States()->SetFileSequenceLastCalledIndex(resumed->SequenceIndex, ended);
        m_obNextIndexDecided.Publish(resumed->SequenceIndex);
    }
    if (m_isNeedsAutoSave) {
        co_await AutoSaveAsync(token);
    }
    co_return isResumed;
}

/// The location moves before the game is saved, so that a loaded game begins at the next node.
Host::Task<> StorylineController::AdvanceAsync(int next, Token token) {
    // A seamless move carries the temporary changes over into the next node.
    if (!m_isSkipPreload) {
        RequestReset();
    }
    // Must come before the index changes, since it notes the current node as the one that led to
    // `next`.
    VelinManager::States()->SetFileSequenceLastCalledIndex(next, CurrentSequenceIndex());
    m_obNextIndexDecided.Publish(next);
    // Subscribers learn the next index while the location is still the old one, and it does not
    // change until they are done.
    co_await WaitForOthersAsync(token);
    StateLocationUpdater::Reset(*m_stateStoryline->CurrentLocation);
    m_stateStoryline->SetSequenceIndex(next);
    m_isNodeLoading = true;
    VelinManager::States()->SetFileStoryline(m_stateStoryline);
    if (m_isNeedsAutoSave) {
        co_await AutoSaveAsync(token);
    }
}

/// A save that has begun is never cut short.
Host::Task<> StorylineController::AutoSaveAsync(Token token) {
    co_await WhileBusyAsync(VelinManager::States()->AutoSaveAsync(), {});
    // The save itself gets no token. A cancellation that arrived during it stops the storyline
    // here, once the save is complete.
    token.ThrowIfCancelled();
}

Host::Task<> StorylineController::WaitWhileInMenu(Token token) const {
    const auto isInGame = [] {
        return VelinManager::Screen()->IsSystemSceneLayerCurrentCompletely(SystemSceneLayerType::InGame);
    };
    // Returns a finished task when the game is already in front, so nothing is delayed in the
    // usual case.
    return isInGame() ? Host::Task<>() : Host::WaitUntil(isInGame, std::move(token));
}

/// The picture stays visible when the next node goes on in the same scenes.
BusyPriorityType StorylineController::StageLevel() const {
    return m_isSkipPreload ? BusyPriorityType::NoBlackout : BusyPriorityType::BaseRoutine;
}

/// Keeps the engine busy during one step of a stage. The step hides the picture only if the stage does.
Host::Task<> StorylineController::WhileBusyAsync(Host::Task<> task, const Host::Identity& owner) const {
    // Chosen when the step begins; a change of the flag during the step has no effect on it.
    const auto level = m_isSkipPreload ? BusyPriorityType::NoBlackout : BusyPriorityType::MinorRoutine;
    return VelinManager::Busy()->ProcessBusyAsync(std::move(task), level, owner);
}

// Sends the result first and then the event that follows any kind of end. It has to run before the
// location moves, because the index is read here.
void StorylineController::AnnounceCompleted(int result) {
    m_obStorylineSceneCompleted.Publish({CurrentSequenceIndex(), result});
    AnnounceNodeEnded();
}

void StorylineController::AnnounceCancelled() {
    AnnounceNodeEnded();
    RequestReset();
}

// The flag goes down before the event is sent. If a subscriber throws, the clean-up does not send
// the same event again. `RequestReset` keeps the same order.
void StorylineController::AnnounceNodeEnded() {
    m_isNodeEndOwed = false;
    m_obAfterStorylineSceneAnyStatus.Publish();
}

void StorylineController::RequestReset() {
    m_isResetOwed = false;
    m_obResetTemporaryChangesRequested.Publish();
}

/// Sends the events that a node still owes because it failed, or was cancelled on its way to the next one.
void StorylineController::CleanUpAfterNode() {
    if (m_isNodeEndOwed) {
        AnnounceNodeEnded();
    }
    if (m_isResetOwed) {
        RequestReset();
    }
}

}  // namespace Fennic::Velin
