// Owns the scenes of the story: loads and unloads them, decides which one is active, and manages the camera, laser and
// fog settings that scenes and sequences override.
//
//     co_await VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync("Title", token);
//     const auto street = co_await VelinManager::Scenes()->GetOrWaitManagedAndLoadedDescriptor("EvtStreet", token);
//     VelinManager::Scenes()->EnterThinFogInstant(Host::FogMode::Linear, 8, ColorDefine::White);
//
// Scenes in the configuration's `BuiltInScenes` are loaded from the build list, all others from the catalogue at
// "Velin/Scenes/NAME". A blank scene always stays loaded, and is active when no other scene is.
//
// Begin here to read this folder. In `descriptors/` is the component that starts a scene up, in `placed/` are those
// that load entities and play sequences, and in `wiring/` those that connect a scene's objects without code.
#pragma once

#include "engine/core/contracts/IVelinSceneController.h"
#include "engine/core/hub/BaseVelinController.h"
#include "engine/scenes/ManagedScene.h"
#include "engine/scenes/ParamSceneLocation.h"
#include "engine/scenes/SceneLoadOption.h"
#include "foundation/core/OverridableProperty.h"
#include "host/base/Color.h"
#include "host/frame/RunSlot.h"
#include "host/objects/Identity.h"
#include "host/picture/Atmosphere.h"
#include "host/tweens/Sequence.h"
#include "platform/VRDefine.h"
#include "sound/game/IEngineForSound.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace Fennic::Velin {

class DataSceneConfig;

class VelinSceneController final : public BaseVelinInGameController,
                                   public IVelinSceneController,
                                   public FNSound::IEngineForSound {
    using Token = Host::CancellationToken;
    using Descriptor = Host::Ref<BaseSceneDescriptor>;
    using LayerMode = Platform::VRDefine::LayerMode;
    using LaserLayerMode = Platform::VRDefine::LaserLayerMode;

public:
    using ManagedScene = Velin::ManagedScene;
    using SceneLoadOption = Velin::SceneLoadOption;

    /// The option of a load without one, and of a scene that other code has loaded: active, without overrides.
    static constexpr SceneLoadOption DefaultSceneLoadOption{true, false};

    explicit VelinSceneController(const DataSceneConfig& config);

    void OnVelinStart() override;
    void OnVelinClose() override;

    // ==== The scenes that are loaded: VelinSceneController.cpp ====

    /// Returns the record of a managed scene, or null if no scene of this name is managed.
    std::shared_ptr<ManagedScene> GetManagedScene(const std::string& name) const;
    bool TryGetManagedScene(const std::string& name, std::shared_ptr<ManagedScene>& record) const;

    /// Returns the record of a loaded scene, and starts to manage the scene if other code has loaded it. The next scene
    /// change then unloads it.
    std::shared_ptr<ManagedScene> GetOrCreateManagedScene(const Host::Scene& scene);

    /// Returns the record of the current scene, or null if that scene is not managed.
    std::shared_ptr<ManagedScene> GetCurrentManagedScene() const;

    /// Returns the descriptors of all managed scenes, in the order in which the scenes were loaded.
    std::vector<Descriptor> GetEnumerableDescriptors() const;

    /// Returns the option with which the scene was loaded, or the default option.
    SceneLoadOption GetSceneLoadOption(const std::string& sceneName) const;

    /// Registers the descriptor of a scene. Returns false and changes nothing if the scene has a descriptor already.
    bool RegisterSceneDescriptor(const std::string& name, const Descriptor& descriptor);

    /// Registers the background of a scene. Returns false if no scene of this name is managed.
    bool RegisterBackground(const std::string& name, const Host::Ref<ObjBackground>& background);

    // ---- The active scene ----

    /// Makes a loaded scene the active one. Does nothing if no loaded scene has this name.
    void SetActiveScene(const std::string& sceneName) override;
    void SetActiveBlankScene() { SetActiveScene(m_blankSceneName); }

    /// Activates this descriptor, if it is not empty, and deactivates all others except for those of event scenes. In a
    /// sequence-based node, the descriptor's scene also becomes the active scene.
    void ChangeActiveDescriptor(const Descriptor& descriptor);

    /// Waits until the scene's descriptor has reached `LoadComplete`, and returns it. Fails with
    /// `InvalidOperationException` if the scene is still not managed one frame after the call, if it has no descriptor,
    /// or if the descriptor's start-up fails or is cancelled.
    Host::Task<Descriptor> GetOrWaitManagedAndLoadedDescriptor(std::string name, Token token = {});

    /// Like `GetOrWaitManagedAndLoadedDescriptor`, for callers that keep the engine busy while they wait. Also fails
    /// for an event scene, because its load completes only when the engine is no longer busy.
    Host::Task<Descriptor> GetOrWaitLoadedBackgroundDescriptor(std::string name, Token token = {});

    // ---- Events. Later subscribers do not get earlier items ----

    /// Publishes one item when a scene change begins, with one or with several scenes.
    Host::Observable<Host::Unit> OnBeforeLoadAndUnloadSceneAsObservable() const {
        return m_subjectOnBeforeLoadAndUnloadScene;
    }

    /// Publishes each descriptor that has reached `LoadComplete`.
    Host::Observable<Descriptor> OnSceneLoadCompletedAsObservable() const { return m_obSceneLoadCompleted; }
    void RequestEventSceneLoadCompleted(const Descriptor& descriptor) { m_obSceneLoadCompleted.Publish(descriptor); }

    /// Publishes each descriptor that has reached `Ready`, after its ready event.
    Host::Observable<Descriptor> OnSceneAfterLoadedAsObservable() const { return m_obSceneAfterEventOnReady; }
    void RequestAfterEventOnReadyCompleted(const Descriptor& descriptor) {
        m_obSceneAfterEventOnReady.Publish(descriptor);
    }

    // ==== Loads, unloads and scene changes: VelinSceneControllerChanges.cpp ====
    //
    // Loads and unloads of the same scene run one after another, in the order of the calls, and always to their end. A
    // token cancels a scene change between two of its steps.
    //
    // Whatever replaces or unloads all scenes keeps the engine busy meanwhile. Loading or unloading one scene beside
    // the others does not.

    /// Whether the build list or the catalogue has a scene of this name. Loads nothing.
    bool SceneExists(const std::string& sceneName) const override;

    /// Loads a scene, and completes when its objects have started. Its descriptor is still starting up then.
    Host::Task<> LoadSceneAsync(std::string sceneName, bool changeActive,
                                SceneLoadOption loadOption = DefaultSceneLoadOption);

    /// Unloads a scene, and cancels its start-up if that is still running. Does nothing if no scene of this name is
    /// managed.
    Host::Task<> UnloadSceneAsync(std::string sceneName) override;
    Host::Task<> UnloadScenesAsync(const std::vector<std::string>& sceneNames);

    /// Unloads all scenes except for permanent ones, including those that are still loading.
    Host::Task<> UnloadAllSceneAsync() override;
    Host::Task<> UnloadPassingScenesAsync() override;

    /// Unloads all scenes except for permanent ones, then loads this one as the active scene and applies its overrides.
    Host::Task<> LoadAndUnloadSingleSceneAsync(std::string sceneName, Token token) override;

    /// Changes to the scene of `place`, and puts the player there. Completes when the engine is no longer busy. If the
    /// change fails or is cancelled, the reservation of the place is removed.
    Host::Task<> ChangeToLocationAsync(IParamSceneLocation place, Token token);

    /// Replaces the loaded scenes by these. Only the scene at `activeIndex` becomes active, and the task waits for its
    /// start-up. If `activeIndex` is outside the list or names an empty entry, the blank scene becomes active.
    Host::Task<> LoadAndUnloadScenesAsync(std::vector<std::string> sceneNames, int activeIndex, Token token) override;

    // ==== Camera, laser, fog and story flags: VelinSceneControllerOverrides.cpp ====
    //
    // The end of a node resets the clip planes, the sequence's fog, and the layer modes that were reserved without a
    // `source`.

    /// Distances are in metres.
    void SetCameraNearClip(float distance);
    void SetCameraFarClip(float distance);
    void ResetCameraNearClip();
    void ResetCameraFarClip();
    void ResetCameraClips();
    void SetCameraClearColor(const Host::Color& color);

    /// Reserves what the camera shows. Each `source` holds one mode, and the highest reserved mode applies.
    void ReserveCameraLayerMode(LayerMode mode, const Host::Identity& source);
    void ReserveCameraLayerMode(int mode, const Host::Identity& source) {
        ReserveCameraLayerMode(static_cast<LayerMode>(mode), source);
    }
    void ReserveCameraLayerMode(LayerMode mode) { ReserveCameraLayerMode(mode, this); }
    void ReserveCameraLayerMode(int mode) { ReserveCameraLayerMode(mode, this); }
    void DisposeCameraLayerMode(const Host::Identity& source);
    void DisposeCameraLayerMode() { DisposeCameraLayerMode(this); }

    /// Reserves what the laser pointers can hit, in the same way.
    void ReserveLaserLayerMode(LaserLayerMode mode, const Host::Identity& source);
    void ReserveLaserLayerMode(LaserLayerMode mode) { ReserveLaserLayerMode(mode, this); }
    void DisposeLaserLayerMode(const Host::Identity& source);
    void DisposeLaserLayerMode() { DisposeLaserLayerMode(this); }

    // ---- The sequence's fog, which is off while a menu is shown. These do nothing after the engine has closed ----

    bool IsFogActiveInSequence() const { return m_isFogActiveInSequence; }
    void SetIsFogActiveInSequence(bool isActive) { m_isFogActiveInSequence = isActive; }
    void SetFogEnable(bool flag);

    /// Switches the fog on. `density` is the end distance in metres for `FogMode::Linear`, and the density otherwise.
    void EnterThinFogInstant(Host::FogMode mode, float density, const Host::Color& color);
    void ExitThinFogInstant() { SetFogEnable(false); }

    /// Fade the fog in or out over `duration` seconds. The fade starts when the stream is subscribed to. Disposing of
    /// the subscription stops the fade halfway or, with `skipOnDispose`, jumps to its end.
    Host::Observable<Host::Sequence> EnterThinFogObservable(Host::Ease easeType, float duration, Host::FogMode mode,
                                                            float density, const Host::Color& color,
                                                            bool skipOnDispose);
    Host::Observable<Host::Sequence> ExitThinFogObservable(Host::Ease easeType, float duration, bool skipOnDispose);

    // ---- The fog as it is drawn now, whatever has set it ----

    bool IsFogActiveInRenderer() const { return Air().isFogOn; }
    void SetIsFogActiveInRenderer(bool isActive) { Air().isFogOn = isActive; }
    Host::Color FogColor() const { return Air().fogColor; }
    void SetFogColor(const Host::Color& color) { Air().fogColor = color; }
    Host::FogMode FogDrawMode() const { return Air().fogMode; }
    void SetFogDrawMode(Host::FogMode mode) { Air().fogMode = mode; }
    float FogDensity() const { return Air().fogDensity; }
    void SetFogDensity(float density) { Air().fogDensity = density; }
    float FogStartDistance() const { return Air().fogStart; }
    void SetFogStartDistance(float distance) { Air().fogStart = distance; }
    float FogEndDistance() const { return Air().fogEnd; }
    void SetFogEndDistance(float distance) { Air().fogEnd = distance; }

    // ---- Story flags ----

    /// The location where the next event scene will place the player. That scene then clears the reservation.
    const std::optional<IParamSceneLocation>& ReservedSpawnLocation() const { return m_reservedSpawnLocation; }
    void ReserveSpawnLocation(const IParamSceneLocation& location) override { m_reservedSpawnLocation = location; }
    void ClearReservedSpawnLocation() { m_reservedSpawnLocation.reset(); }

    /// Whether the player is in the dream twin of an area.
    Host::ReadOnlyValue<bool> IsExtendDream() const { return m_isExtendDream.ReadOnly(); }
    void SetExtendedDream(bool isExtendedDream) { m_isExtendDream.Set(isExtendedDream); }

private:
    static constexpr int OVERRIDE_PRIORITY_SEQUENCE = 1;  // the sequence's fog is on
    static constexpr int OVERRIDE_PRIORITY_SYSTEM = 2;    // a menu switches the fog off

    static Host::Atmosphere& Air() { return Host::Atmosphere::Current(); }

    // Used by the core of the engine and by the game's sound.
    Host::Ref<IManagedScene> CurrentRecord() const override { return GetCurrentManagedScene(); }
    bool IsAnyBusy() const override;
    Host::Task<> LoadSceneAsync(std::string sceneName) override { return LoadSceneAsync(std::move(sceneName), false); }

    Host::Task<Descriptor> FindDescriptorAsync(std::string name, Token token);

    Host::Task<> InTurnAsync(std::string sceneName, std::function<Host::Task<>()> request);
    Host::Task<> LoadBlankSceneAsync();
    Host::Task<> InternalLoadSceneAsync(std::string sceneName, bool changeActive, SceneLoadOption loadOption);
    Host::Task<> InternalUnloadSceneAsync(std::string sceneName);
    Host::Task<> UnloadAllButAsync(std::vector<std::string> wanted);
    std::vector<std::string> NamesToUnload(const std::vector<std::string>& wanted) const;
    Host::Task<> LoadMissingScenesAsync(std::vector<std::string> sceneNames, Token token);
    Host::Task<> SetActiveDescriptorAsync(std::string sceneName, Token token);
    std::vector<Host::Ref<ObjBackground>> Backgrounds() const;
    void SetupContinuedScenes() const;

    void SubscribeOverrides();
    void ResetTemporaryChanges();
    void ReleaseOverrides();
    Host::Sequence FadeFog(const Host::RunSlot::Run& change, Host::Ease easeType, float duration, float target);

    std::string m_blankSceneName;
    std::set<std::string> m_builtInScenesHash;
    std::vector<std::shared_ptr<ManagedScene>> m_currentManagedScenes;  // one for each name, in the order of arrival
    std::map<std::string, SceneLoadOption> m_loadOptions;
    std::map<std::string, Host::Task<>> m_latestRequests;  // by name: the last load or unload
    Host::Subject<Descriptor> m_obSceneLoadCompleted;
    Host::Subject<Host::Unit> m_subjectOnBeforeLoadAndUnloadScene;
    Host::Subject<Descriptor> m_obSceneAfterEventOnReady;

    bool m_isClosed = false;
    bool m_isFogActiveInSequence = false;
    OverridableProperty<bool> m_overrideFogEnable{false};
    Host::RunSlot m_fogChanging;
    std::optional<IParamSceneLocation> m_reservedSpawnLocation;
    Host::ReactiveValue<bool> m_isExtendDream{false};
};

}  // namespace Fennic::Velin
