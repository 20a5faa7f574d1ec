// The games that the hub starts, and the way back to the title.
#include "engine/core/VelinException.h"
#include "engine/core/contracts/ILocomotionController.h"
#include "engine/core/contracts/ISoundController.h"
#include "engine/core/contracts/IVelinSceneController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/data/DataSceneConfig.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/state/StateFileDefine.h"
#include "engine/state/StateStoryline.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "foundation/core/ReserveScope.h"
#include "host/base/Log.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"

#include <fmt/format.h>

namespace Fennic::Velin {

std::string ParamStartGame::ToString() const {
    return fmt::format("ParamStartGame[{}.{}]", Host::EnumText(Type), Index);
}

namespace {

// Used twice: between the engine's start and the first game, and between the stop of a game and
// the unloading of its scenes on the way to the title.
constexpr int FramesToSettle = 6;

// Each part is looked up on its own and left out when it is absent, so the others are still
// silenced.
void StopAllSound() {
    if (const auto& voices = Neighbours::Find<ISoundController>()) {
        voices->StopAllVoice();
    }
    if (const auto music = FNSound::SoundManager::Music()) {
        music->Stop(0.1f, FNSound::FadeType::Volume);
    }
    if (const auto effects = FNSound::SoundManager::SE()) {
        effects->Stop();
    }
}

/// Ends all that belongs to the game that was played.
void EndGame() {
    VelinManager::Events()->EndGameLifetime();
    if (FNSound::SoundManager::HasInstance()) {
        FNSound::SoundManager::Instance()->ResetModes();
    }
}

/// Unloads the scenes of a game that was stopped. Then it ends whatever they have begun in their last frames.
Host::Task<> UnloadGameAsync() {
    // No token is passed, so a cancelled caller does not break off the unloading through its
    // token. Therefore both callers test their token right after it.
    co_await Neighbours::Need<IVelinSceneController>().UnloadAllSceneAsync();
    VelinManager::Storyline()->StopAll();
    VelinManager::States()->ClearAutoSaveLocks();
    EndGame();
    VelinManager::Storyline()->RequestReset();
}

}  // namespace

// ---- The start of a game ----

void VelinManager::StartVelinGame(const ParamStartGame& param) {
    StartVelinGameAsync(param).Forget();
}

Host::Task<> VelinManager::StartVelinGameAsync(ParamStartGame param) {
    if (!m_isInitialized) {
        co_await s_subjectInitializeCompleted.FirstAsync(Lifetime());
        co_await Host::Frames(FramesToSettle, Lifetime());
    }
    // Tested after the wait, since another start may have begun meanwhile. Nothing is awaited
    // between this test and the first line of `PrepareGameAsync`, which sets the flag, so two
    // starts cannot both pass.
    if (m_isInStartProcess) {
        throw DuplicatedOperationException("StartVelinGameAsync called during another running process.");
    }
    m_ctsStart = Host::CancellationSource::Linked(Lifetime());
    const auto token = m_ctsStart.Token();
    const bool isPrepared = co_await PrepareGameAsync(param, token);
    // `ForceTitleAsync` cancels `m_ctsStart`. If that happens while a file is loading,
    // `PrepareGameAsync` still returns its result, and this line keeps the start from opening a
    // game on top of the title.
    token.ThrowIfCancelled();
    if (isPrepared) {
        StartMainProcess();
    } else {
        ForceTitle();  // the picture is black by now, and the title brings it back
    }
}

/// Ends the running game, or a return to the title that is under way, and loads the state for the new game. Returns
/// false when there is none, and logs the reason.
Host::Task<bool> VelinManager::PrepareGameAsync(ParamStartGame param, Host::CancellationToken token) {
    m_isInStartProcess = true;
    const Host::Finally ended([this] { m_isInStartProcess = false; });
    const ReserveScope busy(_busy->CreateToken(BusyPriorityType::BaseRoutine, this));
    if (m_isGameToStop || m_titleReturnCount > 0) {
        m_ctsForceTitle.Cancel();
        StopThisAllRelated();
        // Cancelled work has ended only when its own `Finally` has run. `MainProcessAsync` throws
        // if the old one is still active, and a return to the title must not go on beside the new
        // game, so both must be gone first.
        co_await Host::WaitWhile([this] { return m_isInMainProcess || m_titleReturnCount > 0; }, token);
        co_await UnloadGameAsync();
        token.ThrowIfCancelled();
    } else {
        EndGame();  // and keep what the title has locked for the new game
    }
    m_isSavedGameRefused = false;
    try {
        co_await SetNewGameStateAsync(param);
        co_return true;
    } catch (...) {
        using enum ParamStartGame::GameLoadType;
        // Only a saved game can be refused. For `Continue` the slot is the autosave index,
        // whatever `param.Index` holds.
        if (param.Type == Continue || param.Type == LoadFile) {
            m_isSavedGameRefused = true;
            _states->KeepFile(param.Type == Continue ? StateFileDefine::AutoSaveIndex : param.Index);
        }
        Host::Log::Error(fmt::format("There is no game to start for {}. {}", param.ToString(),
                                     Host::Describe(std::current_exception())));
        co_return false;
    }
}

Host::Task<> VelinManager::SetNewGameStateAsync(ParamStartGame param) {
    using enum ParamStartGame::GameLoadType;
    switch (param.Type) {
        case NewGame:
            _states->InitializeFileState();
            _states->SetCurrentSequenceIndex(_database->SequenceNewGame);
            break;
        case Continue:
            co_await _states->LoadFileAsync(StateFileDefine::AutoSaveIndex);
            break;
        case LoadFile:
            co_await _states->LoadFileAsync(param.Index);
            break;
        case LoadSequence:
            // Only the local state is cleared here. `InitializeFileState` is not called, so this
            // is a jump within the present file state and not a new game.
            _states->LocalState().Clear();
            _states->SetCurrentSequenceIndex(param.Index);
            break;
        default:
            throw Host::ArgumentOutOfRangeException("param.Type", Host::EnumText(param.Type),
                                                    "Unknown type of GameLoadType.");
    }
    m_isStorylineLoadState = param.Type == Continue || param.Type == LoadFile;
    // A loaded file must stand at a sequence above 0 and at places that the story has. With index
    // 0 it fails at once, with index 5 only if `HasPlacesOf` says no. The exception ends in
    // `PrepareGameAsync`, which marks the file as refused and returns false.
    if (m_isStorylineLoadState &&
        (_states->CurrentSequenceIndex() <= 0 || !_storyline->HasPlacesOf(*_states->GetFileStoryline()))) {
        throw Host::InvalidOperationException("Invalid storyline state detected.");
    }
}

// ---- The game ----

void VelinManager::StartMainProcess() {
    m_isGameToStop = true;
    // A cancelled source stays cancelled, so each game gets a new one.
    m_ctsMainProcess = Host::CancellationSource::Linked(Lifetime());
    MainProcessAsync(m_ctsMainProcess.Token()).Forget();
}

/// Goes to the title when the storyline has finished. When it is cancelled or fails, this goes on waiting until
/// somebody starts a game or goes to the title.
Host::Task<> VelinManager::MainProcessAsync(Host::CancellationToken token) {
    constexpr int FramesToTitle = 2;
    if (m_isInMainProcess) {
        throw DuplicatedOperationException("Main process called during another main process is still active!");
    }
    m_isInMainProcess = true;
    const Host::Finally ended([this] { m_isInMainProcess = false; });
    // Set up before the storyline starts and awaited afterwards, so that an early end can still be
    // noticed.
    const auto finished = _storyline->OnAfterMainProcessAsObservable()
                              .Where([](EndStatusType status) { return status == EndStatusType::Finished; })
                              .FirstAsync(token);
    StartStoryline();
    _busy->ProcessBusyForget(Host::NextFrame(), BusyPriorityType::BaseRoutine, this);  // it begins a frame later
    co_await finished;
    co_await Host::Frames(FramesToTitle, token);
    // `ForceTitle` runs on the hub's lifetime and not on `token`: the return cancels
    // `m_ctsMainProcess` as one of its first steps and would otherwise cancel itself.
    ForceTitle();
}

void VelinManager::StartStoryline() {
    if (m_isStorylineLoadState) {
        _storyline->StartStorylineByState();
    } else {
        _storyline->StartStoryline(_states->CurrentSequenceIndex());
    }
}

// This stops the game but leaves its scenes loaded. Both callers go on to `UnloadGameAsync` for
// those.
void VelinManager::StopThisAllRelated() {
    m_isGameToStop = false;
    m_ctsMainProcess.Cancel();
    _storyline->StopAll();
    _sequence->StopAll();
    _states->ClearAutoSaveLocks();
}

// ---- Back to the title ----

void VelinManager::ForceTitle(std::string titleName) {
    ForceTitleAsync(std::move(titleName), Lifetime()).Forget();
}

Host::Task<> VelinManager::ForceTitleAsync(std::string titleName, Host::CancellationToken token) {
    // A return that is running and not cancelled makes this call needless. One that is cancelled
    // but has not ended yet does not count: the new return goes ahead, and `m_titleReturnCount`
    // stands at 2 until the old one ends.
    if (m_titleReturnCount > 0 && !m_ctsForceTitle.IsCancelled()) {
        co_return;
    }
    m_ctsForceTitle = Host::CancellationSource::Linked(token);
    token = m_ctsForceTitle.Token();
    ++m_titleReturnCount;
    const Host::Finally ended([this] { --m_titleReturnCount; });
    const ReserveScope busy(_busy->CreateToken(BusyPriorityType::BaseRoutine, this));
    m_ctsStart.Cancel();
    StopThisAllRelated();
    EndGame();
    StopAllSound();
    if (const auto& locomotion = Neighbours::Find<ILocomotionController>()) {
        locomotion->ForceResetToInitialState();
    }
    co_await Host::Frames(FramesToSettle, token);
    // The level asked for is `MinorRoutine`, because this return holds `BaseRoutine` itself until
    // it ends.
    co_await _busy->WaitBusyAsync(BusyPriorityType::MinorRoutine, token);
    co_await UnloadGameAsync();
    // A game may have been started during the unloading, and then the title scene must not be
    // loaded.
    token.ThrowIfCancelled();
    const std::string& name = titleName.empty() ? _sceneConfig->SceneNameTitle : titleName;
    co_await Neighbours::Need<IVelinSceneController>().LoadAndUnloadSingleSceneAsync(name, token);
}

}  // namespace Fennic::Velin
