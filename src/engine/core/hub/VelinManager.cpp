/*
 * Builds the engine's controllers, starts them, and takes the engine down again. `Construct` must
 * run first: it sets the static instance and makes the controllers, with which
 * `StartControllersAsync` then loads the database and the saved states. Two static one-shot
 * streams report the progress, one when the data is there and one when the start is complete. Once
 * the data is loaded, changes of the busy level steer the camera's layers and the time for loading
 * assets. `ForceDisposeVelin` ends the engine's work but leaves the controllers, which go when the
 * hub itself is destroyed.
 */
#include "engine/core/hub/VelinManager.h"

#include "engine/core/contracts/ILocomotionController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/state/DataStoryline.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "foundation/core/GameUpdateManager.h"
#include "foundation/core/Singleton.h"
#include "foundation/data/ColorDefine.h"
#include "host/base/Log.h"
#include "host/content/Assets.h"
#include "host/frame/Waits.h"
#include "host/headset/Headset.h"
#include "host/objects/Destruction.h"
#include "host/picture/ScreenVolume.h"
#include "platform/CameraStateController.h"
#include "platform/VRPlatformManager.h"

#include <fmt/format.h>

#include <ranges>

namespace Fennic::Velin {
namespace {

/// "2 characters, 0 global switches, ..."
std::string CountRows(const DataVelin& database, const Host::Ref<DataStoryline>& storyline) {
    // A table that is not set counts as 0 rows, so the report also works with a partly filled
    // database.
    const auto count = [](const auto& table) { return table ? table->Params.size() : 0; };
    return fmt::format(
        "{} characters; {} global, {} file, {} local and {} event switches; {} global, {} file, {} local and {} event "
        "variables; {} nodes of the story",
        count(database.Characters), count(database.GlobalSwitches), count(database.FileSwitches),
        count(database.LocalSwitches), count(database.EvtSwitches), count(database.GlobalVariables),
        count(database.FileVariables), count(database.LocalVariables), count(database.EvtVariables), count(storyline));
}

}  // namespace

// ---- The controllers ----

void VelinManager::Construct(const Host::Ref<Platform::VRPlatformManager>& /*platformManager*/) {
    constexpr int HighestCpuLevel = 4;
    // The check comes before any change, so a second hub leaves the first one as `m_instance`. It
    // does not register the cleanup below either, which would reset the streams of the hub that is
    // running.
    if (m_instance) {
        throw SingletonDuplicationException("VelinManager was duplicated");
    }
    m_instance = this;
    Host::Headset::Picture().cpuLevel = HighestCpuLevel;
    WhenDestroyed([this] { DestroyControllers(); });
    m_obVelinUpdate = VelinEventHelper::TakeWhileVelin(GameUpdateManager::BehaviorUpdateAsObservable(this)).Share();
    if (m_locomotion) {
        Neighbours::Enter(m_locomotion);
    }
    MakeControllers();
}

// The hub is destroyed only when the program ends, so the controllers are not closed first. The two streams are static,
// and the next hub of a test needs new ones.
void VelinManager::DestroyControllers() {
    // The list is in starting order, so the controller that starts last goes first, while those
    // before it still exist.
    for (const auto& controller : m_controllers | std::views::reverse) {
        Host::DestroyNow(controller.get());
    }
    s_subjectInitializeRequested = {};
    s_subjectInitializeCompleted = {};
}

// ---- The engine's life ----

Host::Task<> VelinManager::InitializeVelinAsync() {
    m_initializationFailure = nullptr;
    try {
        co_await StartControllersAsync();
    } catch (...) {
        // Kept for later callers of `InitializationFailure`, and also thrown on to whoever awaits
        // the start.
        m_initializationFailure = std::current_exception();
        throw;
    }
}

Host::Task<> VelinManager::StartControllersAsync() {
    if (!_database) {
        _database = _dataVelin;
        co_await _database->LoadAllDataAsync();
    }
    co_await _states->CheckAndLoadGlobalAsync();
    co_await _states->CheckAndLoadConfigAsync();
    co_await _states->CheckAndLoadFileAutoSaveAsync();
    if (const auto& locomotion = Neighbours::Find<ILocomotionController>()) {
        locomotion->Initialize();
    }
    m_overlay = m_OverlayVolume ? m_OverlayVolume->Find<Host::Overlay>() : nullptr;
    if (m_overlay) {
        m_overlay->intensity.Override(0);
    }
    // Subscribed before the request goes out, so a loading screen that a component raises in
    // answer to it is already handled.
    _busy->BusyPriorityChangedAsObservable()
        .Subscribe([this](BusyPriorityType level) { OnBusyChanged(level >= BusyPriorityType::LoadingScreen); })
        .AddTo(this);
    s_subjectInitializeRequested.Fire();
    co_await _busy->WaitBusyAsync(BusyPriorityType::BaseRoutine);  // a loading screen stays up for the first scene
    // Set before the completion is told, so that a listener which calls `StartVelinGameAsync` at
    // once does not wait for it again.
    m_isInitialized = true;
    Host::Log::Info(
        fmt::format("The engine is ready: {}.", CountRows(*_database, _storyline->DebugCurrentStoryline())));
    s_subjectInitializeCompleted.Fire();
}

// Each reported change of level leads here, so either branch can run several times in a row. At
// `LoadingScreen` and above, the camera's layer mode is `Nothing` and assets get 8 ms of each
// frame; below it they get 2 ms.
void VelinManager::OnBusyChanged(bool isLoading) {
    const auto camera = Platform::VRPlatformManager::CameraState();
    if (isLoading) {
        camera->ReserveLayerMode(Platform::VRDefine::LayerMode::Nothing, this);
        m_asyncTimeSlice = AsyncTimeSliceOnLoad;
    } else {
        camera->DisposeLayerMode(this);
        m_asyncTimeSlice = AsyncTimeSliceDefault;
    }
    Host::Assets::RequestLoadBudget(m_asyncTimeSlice);
}

void VelinManager::ForceDisposeVelin() {
    if (!m_isDisposed) {
        ForceStopCurrentMainProcess();
        DisposeAsync().Forget();
    }
}

Host::Task<> VelinManager::DisposeAsync() {
    constexpr int FramesInBlack = 6;
    co_await _screen->FadeScreenSystemNormalAsync(ColorDefine::Black, 0);
    co_await Host::Frames(FramesInBlack, Lifetime());
    co_await _busy->WaitBusyAnyAsync(Lifetime());
    m_isDisposed = true;
}

Host::Observable<Host::Unit> VelinManager::AnswerIfDisposed() {
    // Without a hub the answer is the stream that never emits, so callers need not ask
    // `HasInstance` first.
    return m_instance && m_instance->m_isDisposed ? Moment::Return({}) : Moment::Never();
}

void VelinManager::RequestCleanUp() {
    Host::Assets::CleanUp();
}

}  // namespace Fennic::Velin
