// How a descriptor brings its scene up, and takes it down again.
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/placed/BaseLoadComponent.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/scenes/placed/TemplatePrefabBulkLoader.h"
#include "engine/scenes/placed/TemplatePrefabObject.h"
#include "engine/scenes/placed/WhenAllOf.h"
#include "engine/state/VelinStateController.h"
#include "foundation/core/ReserveScope.h"
#include "host/base/Log.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/physics/Body.h"

#include <fmt/format.h>

namespace Fennic::Velin {
namespace {

constexpr int FramesForCleanUp = 6;

/// All components of a class in the scene, inactive ones included, root by root.
template <class T>
std::vector<Host::Ref<T>> Gather(const Host::Scene& scene) {
    std::vector<Host::Ref<T>> components;
    for (const auto& root : scene.Roots()) {
        // Inactive objects have to be included, because the start-up may have deactivated the
        // scene's roots before it gathers anything.
        std::ranges::copy(BaseSceneDescriptor::GetComponentsInArray<T>(*root, true), std::back_inserter(components));
    }
    return components;
}

}  // namespace

void BaseSceneDescriptor::OnCreated() {
    // The hold ends after the early start-up step, at the end of the start-up or on destruction,
    // whichever comes first, so a failed start-up does not leave the bodies held.
    m_bodyHold = Host::HoldBodies();
}

void BaseSceneDescriptor::OnStarted() {
    // Nobody awaits this task. Its end is told through m_startUpEnded, and its outcome through the
    // state and the subjects.
    StartAsync(m_ctsStartUp.Token()).Forget();
}

Host::Task<> BaseSceneDescriptor::WhileBusyAsync(Host::Task<> task) {
    return VelinManager::Busy()->ProcessBusyAsync(std::move(task), BusyPriorityType::MinorRoutine, {});
}

void BaseSceneDescriptor::LogFailure(std::string_view step) const {
    // Call this only from a catch block, as the message describes the exception being handled.
    Host::Log::Error(
        fmt::format("The scene {} failed to {}. {}", SceneName(), step, Host::Describe(std::current_exception())),
        this);
}

// ---- The start-up ----

Host::Task<> BaseSceneDescriptor::StartAsync(Token token) {
    // Runs on each way out, failure and cancellation included. Without it, WaitLoadCompletedAsync
    // and OnBeforeSceneUnloadAsync could wait forever for a start-up that failed.
    const Host::Finally ended([this] {
        m_bodyHold.End();
        m_startUpEnded.SetResult();
    });
    m_initializeState = ProcessStateType::InProgress;
    try {
        co_await LoadAsync(token);
    } catch (const Host::CancelledException&) {
        m_initializeState = ProcessStateType::Error;
        co_return;
    } catch (...) {
        m_initializeState = ProcessStateType::Error;
        LogFailure("start up");
        co_return;
    }
    // Stands outside the try block, so a cancellation during the announcements does not set
    // `Error`; the state stays at the milestone reached.
    co_await AnnounceAsync(token);
}

/// The loads of the scene's components end normally when they are cancelled, so the token is checked after each step.
Host::Task<> BaseSceneDescriptor::LoadAsync(Token token) {
    // The managers used below are ready only after this.
    co_await VelinManager::InitializeCompletedAsObservable().FirstAsync(token);
    // Held until this method returns, and thus released before AnnounceAsync waits for the busy
    // level to fall.
    const ReserveScope busy(VelinManager::Busy()->CreateToken(BusyPriorityType::BaseRoutine, this));

    const SceneLoadOption option = Register();
    // Forced, because the descriptor already counts as active and a plain call with true would
    // skip the hooks. The overrides wait until everything is loaded, further down.
    SetSceneDescriptorActive(option.IsEnableOnAwake(), false, true, true);
    co_await InternalInitializeSceneEarlyAsync(option, token);
    m_bodyHold.End();
    token.ThrowIfCancelled();
    co_await InitializeTemplatesAsync(token);
    co_await InitializeLoaderAsync(token);
    co_await InitializeSceneSequenceAsync(token);
    co_await InternalInitializeSceneAsync(option, token);
    token.ThrowIfCancelled();
    // A scene that starts inactive must not change the camera and rendering of the one being
    // shown.
    if (option.IsEnableOnAwake() && option.IsApplyOverrides()) {
        ApplySceneOverrides();
    }
    // The busy token is still held while the clean-up gets its frames, so the load does not count
    // as complete before.
    VelinManager::Instance()->RequestCleanUp();
    co_await WhileBusyAsync(Host::Frames(FramesForCleanUp, token));
}

SceneLoadOption BaseSceneDescriptor::Register() {
    if (!VelinManager::Scenes()->RegisterSceneDescriptor(SceneName(), this)) {
        // StartAsync catches this, logs it and sets `Error`, so a second descriptor in a scene
        // loads nothing.
        throw Host::InvalidOperationException("It has another descriptor already.");
    }
    return VelinManager::Scenes()->GetSceneLoadOption(SceneName());
}

Host::Task<> BaseSceneDescriptor::InitializeTemplatesAsync(Token token) {
    using namespace Components;
    const auto load = [&](auto& loader) { return loader.RequestLoadAsync(this, token); };
    // Each step gathers anew, after the previous one has ended. Loaders and template objects that
    // a bulk loader puts into the scene are therefore found by the steps that follow.
    co_await WhileBusyAsync(WhenAllOf(Gather<TemplatePrefabBulkLoader>(Scene()), load));
    token.ThrowIfCancelled();
    co_await WhileBusyAsync(WhenAllOf(Gather<TemplatePrefabLoader>(Scene()), load));
    token.ThrowIfCancelled();
    for (const auto& object : Gather<TemplatePrefabObject>(Scene())) {
        object->OnLoaderCompleted(nullptr, this);
    }
}

Host::Task<> BaseSceneDescriptor::InitializeLoaderAsync(Token token) {
    // Gathered after the templates, so load components inside them are included. The list is kept
    // because the unload has to release the same components.
    m_assetLoaders = Gather<BaseLoadComponent>(Scene());
    co_await WhileBusyAsync(WhenAllOf(m_assetLoaders, [&](auto& each) { return each.RequestLoadAssetAsync(token); }));
    token.ThrowIfCancelled();
}

Host::Task<> BaseSceneDescriptor::InitializeSceneSequenceAsync(Token token) {
    // Needs the load components to have finished, since a character's instance can be looked at
    // only once it is loaded.
    m_sequences = Gather<BaseSequenceComponent>(Scene());
    // A placed character belongs to no scene, but the lines that it brings along have to be loaded too.
    for (const auto& loader : m_assetLoaders) {
        const auto character = loader ? loader->InstanceObject().As<EntityCharacter>() : nullptr;
        // A character within this scene was already found by the gathering above, and adding it
        // again would list its sequences twice.
        if (character && character->Self()->InScene() != Scene()) {
            std::ranges::copy(GetComponentsInArray<BaseSequenceComponent>(*character->Self(), true),
                              std::back_inserter(m_sequences));
        }
    }
    co_await WhileBusyAsync(WhenAllOf(m_sequences, [&](auto& each) { return each.LoadCommandsAsync(token); }));
    token.ThrowIfCancelled();
}

/// A listener of any announcement may unload the scene, which ends the start-up before the next milestone.
Host::Task<> BaseSceneDescriptor::AnnounceAsync(Token token) {
    token.ThrowIfCancelled();
    co_await VelinManager::Busy()->WaitBusyAsync(WaitBusyPriorityBeforeComplete(), token);
    // Set before the event, so that anyone who subscribes from now on gets the item at once
    // instead of waiting for an event that has passed.
    m_initializeState = ProcessStateType::LoadComplete;
    VelinManager::Scenes()->RequestEventSceneLoadCompleted(this);
    m_eventOnLoadCompleted.Invoke();
    // If a listener of the event cancels the start-up, this throws before the subject fires.
    // WaitLoadCompletedAsync then returns false, because the end of the start-up comes first.
    token.ThrowIfCancelled();
    m_subjectAfterLoadCompleted.Fire();

    token.ThrowIfCancelled();
    // Read once, so that the sequences played and the id published agree even if a sequence moves
    // the progress on.
    const int progressID = VelinManager::States()->CurrentSequenceIndex();
    m_sequencesToPlayOnLoad.PlayMatching(progressID);
    m_subjectAfterSequenceOnLoaded.Fire(progressID);

    // When all sequences are stopped, the node or the game is over, and the scene about to go.
    const auto wanted = Host::CancellationSource::Linked(token, VelinManager::Sequence()->NextStop());
    co_await Host::WaitWhile([] { return VelinManager::Sequence()->IsNormalPlaying(); }, wanted.Token());
    // Reserved under this descriptor as the source, which ReleaseLaser names again to give it
    // back. It precedes the ready event, so listeners find the laser's layers set.
    VelinManager::Scenes()->ReserveLaserLayerMode(Platform::VRDefine::LaserLayerMode::Normal, this);
    m_initializeState = ProcessStateType::Ready;
    m_eventOnReady.Invoke();
    token.ThrowIfCancelled();
    m_subjectAfterReady.Fire();
    VelinManager::Scenes()->RequestAfterEventOnReadyCompleted(this);
}

// ---- Waiting for the milestones ----

Host::Observable<Host::Unit> BaseSceneDescriptor::OnLoadCompletedAsObservable() {
    // Relies on the order of the enum: `Error` stands below `LoadComplete`, so a failed start-up
    // does not count as passed and its subscribers get nothing.
    const bool hasPassed = m_initializeState >= ProcessStateType::LoadComplete;
    return hasPassed ? Host::Observable<Host::Unit>::Return({}) : m_eventOnLoadCompleted.AsObservable().Take(1);
}

Host::Observable<Host::Unit> BaseSceneDescriptor::OnReadyAsObservable() {
    const bool hasPassed = m_initializeState == ProcessStateType::Ready;
    return hasPassed ? Host::Observable<Host::Unit>::Return({}) : m_eventOnReady.AsObservable().Take(1);
}

Host::Task<bool> BaseSceneDescriptor::WaitLoadCompletedAsync(Token token) const {
    const auto waiting = Host::CancellationSource::Linked(token);
    // Whichever of the two waits loses is cancelled on the way out, so that it does not linger
    // after the result is known.
    const Host::Finally stopped([&] { waiting.Cancel(); });
    const auto completed = m_subjectAfterLoadCompleted.FirstAsync(waiting.Token());
    // Index 0 is the load-completed subject and gives true; index 1 is the end of the start-up and
    // gives false.
    co_return co_await Host::WhenAny(completed, m_startUpEnded.Async(waiting.Token())) == 0;
}

// ---- The end ----

Host::Task<> BaseSceneDescriptor::OnBeforeSceneUnloadAsync() {
    try {
        m_ctsStartUp.Cancel();
        // If the start-up has never begun, nothing would set m_startUpEnded, and the unload would
        // hang here.
        if (m_initializeState != ProcessStateType::NotProcessed) {
            co_await m_startUpEnded.Async();
        }
        // Only after the start-up has ended, or it could still reserve the laser after this
        // release.
        ReleaseLaser();
        co_await WhenAllOf(m_assetLoaders, [](auto& each) { return each.RequestUnloadAssetAsync(); });
        // The objects are left alone, since they go with the scene. Only the hook runs, and only
        // if the descriptor is still active.
        SetSceneDescriptorActive(false, false, false, false);
    } catch (...) {
        m_initializeState = ProcessStateType::Error;
        LogFailure("prepare its unload");
    }
}

// Repeats the release for a descriptor that is destroyed without OnBeforeSceneUnloadAsync. After a
// regular unload the descriptor is already inactive, so the last call does nothing.
void BaseSceneDescriptor::OnDestroyed() {
    m_bodyHold.End();
    m_ctsStartUp.Cancel();
    ReleaseLaser();
    OnDescriptorDestroy();
    SetSceneDescriptorActive(false, false, false, false);
}

void BaseSceneDescriptor::ReleaseLaser() const {
    // At the end of the program the manager or its scene controller may be gone before the
    // descriptor.
    if (VelinManager::HasInstance() && VelinManager::Scenes()) {
        VelinManager::Scenes()->DisposeLaserLayerMode(this);
    }
}

}  // namespace Fennic::Velin
