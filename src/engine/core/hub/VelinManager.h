// The hub of the scenario engine: one component of the permanent scene. It creates the engine's controllers and gives
// access to them:
//
//     VelinManager::States()->SetFileSwitch(1, true);
//     VelinManager::Screen()->ReserveSystemSceneLayer(SystemSceneLayerType::InMenu, this);
//     VelinManager::Instance()->StartVelinGame({.Type = ParamStartGame::GameLoadType::NewGame});
//
// The dependency container injects what the hub needs while the scene loads; then the program's start awaits
// `InitializeVelinAsync()` once. Code that needs the engine from the beginning waits until it is ready:
//
//     VelinManager::InitializeCompletedAsObservable().Subscribe([this] { Open(); }).AddTo(this);
//
// Begin here to read the engine's core. Beside hub/, it has the commands of the story and what runs them (sequences/),
// the switches and variables that they read and write (values/), the tables of content (data/), and the interfaces of
// the parts around the core (contracts/).
#pragma once

#include "engine/core/data/VelinPrefabs.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

#include <memory>
#include <string>
#include <vector>

namespace Host {
class ScreenVolume;
struct Overlay;
}  // namespace Host

namespace Fennic::Module::Factory {
template <class... T>
class IFactory;
}

namespace Fennic::Platform {
class VRPlatformManager;
}

namespace Fennic::Velin {

class BaseGameMenuController;
class BaseInteractionSelectionController;
class BusyLocker;
class DataSceneConfig;
class DataVelin;
class ILocomotionController;
class LocomotionController;
struct ParamStartGame;
class PreloadController;
class SequenceController;
class SoundController;
class StorylineController;
class TextMessageController;
class VelinEvents;
class VelinInput;
class VelinInteractionController;
class VelinInterface;
class VelinObjectController;
class VelinSceneController;
class VelinScreenController;
class VelinStateController;
class VignetteContainer;
class VelinTextController;

class VelinManager final : public Host::Component {
    HOST_TYPE(VelinManager, Host::Component, HOST_FIELD(_prefabs), HOST_FIELD(_dataVelin), HOST_FIELD(m_locomotion),
              HOST_FIELD(_sceneConfig), HOST_FIELD(m_vignetteContainer), HOST_FIELD(m_OverlayVolume),
              HOST_FIELD(m_interface), HOST_FIELD(m_systemMenuController), HOST_FIELD(m_mainMenuController),
              HOST_FIELD(m_inventoryMenuController), HOST_INJECT(m_selectionFactory), HOST_OPERATION(ForceDisposeVelin))

    using Moment = Host::Observable<Host::Unit>;
    using Menu = Host::Ref<BaseGameMenuController>;

public:
    // ---- Access. All but the first three require that the hub exists ----

    static const Host::Ref<VelinManager>& Instance() { return m_instance; }
    static bool HasInstance() { return static_cast<bool>(m_instance); }
    static bool IsExistAndInitialized() { return m_instance && m_instance->m_isInitialized; }

    static const VelinPrefabs& Prefabs() { return m_instance->_prefabs; }
    static const Host::Ref<BusyLocker>& Busy() { return m_instance->_busy; }
    static const Host::Ref<VelinEvents>& Events() { return m_instance->_events; }
    static const Host::Ref<VelinInput>& Inputs() { return m_instance->_inputs; }
    static const Host::Ref<VelinStateController>& States() { return m_instance->_states; }
    static const Host::Ref<VelinScreenController>& Screen() { return m_instance->_screen; }
    static const Host::Ref<SoundController>& Sound() { return m_instance->_sound; }
    static const Host::Ref<VelinSceneController>& Scenes() { return m_instance->_scenes; }
    static const Host::Ref<PreloadController>& Preloads() { return m_instance->_preloads; }
    static const Host::Ref<StorylineController>& Storyline() { return m_instance->_storyline; }
    static const Host::Ref<VelinObjectController>& Objects() { return m_instance->_objects; }
    static const Host::Ref<VelinTextController>& Texts() { return m_instance->_texts; }
    static const Host::Ref<TextMessageController>& TextMessage() { return m_instance->_textMessage; }
    static const Host::Ref<SequenceController>& Sequence() { return m_instance->_sequence; }
    static const Host::Ref<VelinInteractionController>& Interaction() { return m_instance->_interaction; }

    /// Empty until the engine starts.
    static const Host::Ref<DataVelin>& Database() { return m_instance->_database; }

    /// The interface rig and the game's menus. Each is empty when the hub's scene has none.
    static const Host::Ref<VelinInterface>& Interface() { return m_instance->m_interface; }
    static const Menu& SystemMenuController() { return m_instance->m_systemMenuController; }
    static const Menu& MainMenuController() { return m_instance->m_mainMenuController; }
    static const Menu& InventoryMenuController() { return m_instance->m_inventoryMenuController; }

    /// Empty when the hub's scene has none.
    static const Host::Ref<LocomotionController>& Locomotion() { return m_instance->_locomotion; }

    /// Empty when the hub's scene has no vignettes.
    static const Host::Ref<Velin::VignetteContainer>& VignetteContainer() { return m_instance->m_vignetteContainer; }

    /// The strength of the "Overlay" layer over the picture. Empty until the engine starts, or if there is no such
    /// volume.
    const std::shared_ptr<Host::Overlay>& VelinOverlayEffect() const { return m_overlay; }

    // ---- The engine's life cycle. Late subscribers are notified at once ----

    /// Emits when the database and the save files are loaded. Components then initialize themselves.
    static const Moment& InitializeRequestedAsObservable() { return s_subjectInitializeRequested; }

    /// Emits when the whole engine is ready.
    static const Moment& InitializeCompletedAsObservable() { return s_subjectInitializeCompleted; }
    const Moment& VelinPreloadedAsObservable() const { return s_subjectInitializeCompleted; }

    /// These emit at once if the engine is already disposed of at this call. Otherwise they never emit.
    static Moment DisposeRequestedAsObservable() { return AnswerIfDisposed(); }
    static Moment DisposeCompletedAsObservable() { return AnswerIfDisposed(); }

    /// Emits once in each frame in which the hub is active.
    const Moment& VelinUpdateAsObservable() const { return m_obVelinUpdate; }

    /// Called by the dependency container, which creates the platform first. Fails if there is already a hub.
    void Construct(const Host::Ref<Platform::VRPlatformManager>& platformManager);

    /// Starts the engine. If that fails, the engine stays uninitialized, and `InitializationFailure` returns the
    /// reason.
    Host::Task<> InitializeVelinAsync();

    /// The exception that stopped the engine's start; empty if there was none.
    const std::exception_ptr& InitializationFailure() const { return m_initializationFailure; }

    /// Cancels the main process, fades to black, waits until no busy level is held, and then marks the engine as
    /// disposed.
    void ForceDisposeVelin();

    /// Unloads assets that nobody uses any more.
    void RequestCleanUp();

    // ==== Games: VelinManagerGame.cpp ====

    /// Ends the running game and starts another; when its story is over, the title comes back. If its save file cannot
    /// be loaded, this returns to the title without a failure. Fails with a `DuplicatedOperationException` while
    /// another start is running. A start cancels a running return to the title, and the other way round.
    Host::Task<> StartVelinGameAsync(ParamStartGame param);
    void StartVelinGame(const ParamStartGame& param);

    /// Whether the last start has led back to the title because its saved game cannot be read, or belongs to another
    /// version of the story. The next save to that slot sets the file aside.
    bool IsSavedGameRefused() const { return m_isSavedGameRefused; }

    /// Cancels the main process, so that the title does not come back when the current story is over.
    void ForceStopCurrentMainProcess() { m_ctsMainProcess.Cancel(); }

    /// Ends the game and loads the title scene: `titleName`, or the configured one if the name is empty. Does nothing
    /// while a return to the title is already running.
    void ForceTitle(std::string titleName = {});
    Host::Task<> ForceTitleAsync(std::string titleName, Host::CancellationToken token);

    /// The time in each frame, in milliseconds, for building loaded assets. It is longer while the engine is busy.
    int AsyncTimeSlice() const { return m_asyncTimeSlice; }

private:
    static constexpr int AsyncTimeSliceOnLoad = 8;
    static constexpr int AsyncTimeSliceDefault = 2;

    static Moment AnswerIfDisposed();

    void MakeControllers();  // in engine/VelinControllers.cpp
    template <class T, class... Arguments>
    Host::Ref<T> Make(const Arguments&... arguments);
    void DestroyControllers();

    Host::Task<> StartControllersAsync();
    void OnBusyChanged(bool isLoading);
    Host::Task<> DisposeAsync();

    Host::Task<bool> PrepareGameAsync(ParamStartGame param, Host::CancellationToken token);
    Host::Task<> SetNewGameStateAsync(ParamStartGame param);
    void StartMainProcess();
    Host::Task<> MainProcessAsync(Host::CancellationToken token);
    void StartStoryline();
    void StopThisAllRelated();

    static inline Host::Ref<VelinManager> m_instance;
    static inline Host::OneShot<Host::Unit> s_subjectInitializeRequested;
    static inline Host::OneShot<Host::Unit> s_subjectInitializeCompleted;

    VelinPrefabs _prefabs;
    Host::Ref<DataVelin> _dataVelin;
    Host::Ref<ILocomotionController> m_locomotion;
    Host::Ref<DataSceneConfig> _sceneConfig;
    Host::Ref<Velin::VignetteContainer> m_vignetteContainer;
    Host::Ref<Host::ScreenVolume> m_OverlayVolume;
    Host::Ref<VelinInterface> m_interface;
    Menu m_systemMenuController;
    Menu m_mainMenuController;
    Menu m_inventoryMenuController;
    Host::Ref<Module::Factory::IFactory<BaseInteractionSelectionController>> m_selectionFactory;  // may be unbound

    bool m_isInitialized = false;
    std::exception_ptr m_initializationFailure;
    bool m_isDisposed = false;
    int m_asyncTimeSlice = AsyncTimeSliceDefault;
    Moment m_obVelinUpdate;
    std::shared_ptr<Host::Overlay> m_overlay;

    bool m_isInStartProcess = false;
    bool m_isInMainProcess = false;
    bool m_isGameToStop = false;          // a game was started and not stopped since; it can outlast its main process
    int m_titleReturnCount = 0;           // returns to the title under way, with cancelled ones that have not ended yet
    bool m_isStorylineLoadState = false;  // the game begins where the loaded file stands
    bool m_isSavedGameRefused = false;
    Host::CancellationSource m_ctsStart;
    Host::CancellationSource m_ctsMainProcess;
    Host::CancellationSource m_ctsForceTitle;

    std::vector<std::shared_ptr<Host::Object>> m_controllers;  // in the order in which they start
    Host::Ref<BusyLocker> _busy;
    Host::Ref<VelinEvents> _events;
    Host::Ref<VelinInput> _inputs;
    Host::Ref<VelinStateController> _states;
    Host::Ref<VelinScreenController> _screen;
    Host::Ref<SoundController> _sound;
    Host::Ref<VelinSceneController> _scenes;
    Host::Ref<PreloadController> _preloads;
    Host::Ref<StorylineController> _storyline;
    Host::Ref<VelinObjectController> _objects;
    Host::Ref<VelinTextController> _texts;
    Host::Ref<TextMessageController> _textMessage;
    Host::Ref<SequenceController> _sequence;
    Host::Ref<VelinInteractionController> _interaction;
    Host::Ref<LocomotionController> _locomotion;  // `m_locomotion` as its own class
    Host::Ref<DataVelin> _database;
};

}  // namespace Fennic::Velin
