// Owns the scenes of the story: loads and unloads them, knows which one is active, and keeps the camera, laser and fog
// overrides that scenes and sequences apply.
//
//     co_await VelinManager::Scenes()->LoadAndUnloadSingleSceneWithBusyAsync("Title", token);
//     const auto street = co_await VelinManager::Scenes()->GetOrWaitManagedAndLoadedDescriptor("EvtStreet", token);
//     VelinManager::Scenes()->EnterThinFogInstant(Host::FogMode::Linear, 8, ColorDefine::White);
//
// A name among the configuration's `BuiltInScenes` is loaded from the build list, any other from the catalogue at
// "Velin/Scenes/NAME". A blank scene stays loaded at all times, and is the active one when no other is.
#pragma once

#include "engine/core/contracts/IVelinSceneController.h"
#include "engine/core/hub/BaseVelinController.h"
#include "engine/scenes/ManagedScene.h"
#include "engine/scenes/ParamSceneLocation.h"
#include "engine/scenes/SceneLoadOption.h"
#include "foundation/core/OverridableProperty.h"
#include "host/base/Color.h"
#include "host/objects/Identity.h"
#include "host/picture/Atmosphere.h"
#include "host/tweens/Sequence.h"
#include "platform/VRDefine.h"
#include "sound/game/engine_contract.h"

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

    /// For a load that names no option, and for a scene that somebody else has loaded: active, without overrides.
    static constexpr SceneLoadOption DefaultSceneLoadOption{true, false};

    explicit VelinSceneController(const DataSceneConfig& config);

    void OnVelinStart() override;
    void OnVelinClose() override;

    // ==== The scenes that are loaded: VelinSceneController.cpp ====

    /// Null when no scene of that name is managed.
    std::shared_ptr<ManagedScene> GetManagedScene(const std::string& name) const;
    bool TryGetManagedScene(const std::string& name, std::shared_ptr<ManagedScene>& record) const;

    /// Takes a scene that somebody else has loaded into care. The next scene change unloads it.
    std::shared_ptr<ManagedScene> GetOrCreateManagedScene(const Host::Scene& scene);

    /// The record of the current scene. Null when that scene is not managed.
    std::shared_ptr<ManagedScene> GetCurrentManagedScene() const;

    /// The living descriptors of all managed scenes, in the order in which their scenes arrived.
    std::vector<Descriptor> GetEnumerableDescriptors() const;

    /// The option with which the scene was loaded, or the default one.
    SceneLoadOption GetSceneLoadOption(const std::string& sceneName) const;

    /// Returns false, and changes nothing, when the scene has a living descriptor already.
    bool RegisterSceneDescriptor(const std::string& name, const Descriptor& descriptor);

    /// Returns false when no scene of that name is managed.
    bool RegisterBackground(const std::string& name, const Host::Ref<ObjBackground>& background);

    // ---- The active scene ----

    /// An empty name, and one that no loaded scene has, is ignored.
    void SetActiveScene(const std::string& sceneName) override;
    void SetActiveBlankScene() { SetActiveScene(m_blankSceneName); }

    /// Activates this descriptor, which may be empty, and deactivates all others but those of event scenes. In a
    /// sequence-based node its scene also becomes the active one.
    void ChangeActiveDescriptor(const Descriptor& descriptor);

    /// Waits until the scene's descriptor has announced that its load is complete. Fails with
    /// `InvalidOperationException` when the scene is not managed a frame after the call, when it has no descriptor, and
    /// when the descriptor's start-up fails or is cut short.
    Host::Task<Descriptor> GetOrWaitManagedAndLoadedDescriptor(std::string name, Token token = {});

    /// The same for a caller that keeps the engine busy meanwhile. It refuses an event scene, whose load completes only
    /// when the engine is no longer busy.
    Host::Task<Descriptor> GetOrWaitLoadedBackgroundDescriptor(std::string name, Token token = {});

    // ---- Events. Who subscribes later has missed them ----

    /// A scene change of either kind begins.
    Host::Observable<Host::Unit> OnBeforeLoadAndUnloadSceneAsObservable() const {
        return m_subjectOnBeforeLoadAndUnloadScene;
    }

    /// A descriptor has reached `LoadComplete`.
    Host::Observable<Descriptor> OnSceneLoadCompletedAsObservable() const { return m_obSceneLoadCompleted; }
    void RequestEventSceneLoadCompleted(const Descriptor& descriptor) { m_obSceneLoadCompleted.Publish(descriptor); }

    /// A descriptor has reached `Ready`, and has raised its ready event.
    Host::Observable<Descriptor> OnSceneAfterLoadedAsObservable() const { return m_obSceneAfterEventOnReady; }
    void RequestAfterEventOnReadyCompleted(const Descriptor& descriptor) {
        m_obSceneAfterEventOnReady.Publish(descriptor);
    }

    // ==== Loads, unloads and scene changes: VelinSceneControllerChanges.cpp ====
    //
    // The loads and unloads of one name run in the order in which they were asked for, and none is cut short. A token
    // stops a scene change between two of its steps.

    /// Whether a load would find a scene of that name, in the build list or the catalogue. Loads nothing.
    bool SceneExists(const std::string& sceneName) const;

    /// Ends when the scene's objects have started. Its descriptor is then still starting up.
    Host::Task<> LoadSceneAsync(std::string sceneName, bool changeActive,
                                SceneLoadOption loadOption = DefaultSceneLoadOption);

    /// Cancels the scene's start-up if that still runs. Does nothing when no scene of that name is managed.
    Host::Task<> UnloadSceneAsync(std::string sceneName) override;
    Host::Task<> UnloadScenesAsync(const std::vector<std::string>& sceneNames);

    /// Unloads all but the permanent scenes, also those that are still on their way.
    Host::Task<> UnloadAllSceneAsync() override;

    /// Unloads all but the permanent scenes, then loads this one as the active scene, with its overrides.
    Host::Task<> LoadAndUnloadSingleSceneAsync(std::string sceneName, Token token) override;
    Host::Task<> LoadAndUnloadSingleSceneWithBusyAsync(std::string sceneName, Token token) override;

    /// The same with the player's arrival at `place`. Ends when the engine is no longer busy. A change that fails or is
    /// cancelled leaves no reservation behind.
    Host::Task<> ChangeToLocationAsync(IParamSceneLocation place, Token token);

    /// Changes to these scenes, all inactive but the one at `activeIndex`, whose start-up it awaits. An index outside
    /// the list, or that of an empty entry, makes the blank scene active.
    Host::Task<> LoadAndUnloadScenesAsync(std::vector<std::string> sceneNames, int activeIndex, Token token) override;

    // ==== Camera, laser, fog and story flags: VelinSceneControllerOverrides.cpp ====
    //
    // The end of a node takes back the clip planes, the sequence's fog, and the layer modes that have no `source`.

    /// Distances are in metres.
    void SetCameraNearClip(float distance);
    void SetCameraFarClip(float distance);
    void ResetCameraNearClip();
    void ResetCameraFarClip();
    void ResetCameraClips();
    void SetCameraClearColor(const Host::Color& color);

    /// Each owner holds one mode, and the highest mode wins.
    void ReserveCameraLayerMode(LayerMode mode, const Host::Identity& source);
    void ReserveCameraLayerMode(int mode, const Host::Identity& source) {
        ReserveCameraLayerMode(static_cast<LayerMode>(mode), source);
    }
    void ReserveCameraLayerMode(LayerMode mode) { ReserveCameraLayerMode(mode, this); }
    void ReserveCameraLayerMode(int mode) { ReserveCameraLayerMode(mode, this); }
    void DisposeCameraLayerMode(const Host::Identity& source);
    void DisposeCameraLayerMode() { DisposeCameraLayerMode(this); }

    /// The same for what the laser pointers may hit.
    void ReserveLaserLayerMode(LaserLayerMode mode, const Host::Identity& source);
    void ReserveLaserLayerMode(LaserLayerMode mode) { ReserveLaserLayerMode(mode, this); }
    void DisposeLaserLayerMode(const Host::Identity& source);
    void DisposeLaserLayerMode() { DisposeLaserLayerMode(this); }

    // ---- The sequence's fog, which is off while a menu is shown. After the engine's close these do nothing ----

    bool IsFogActiveInSequence() const { return m_isFogActiveInSequence; }
    void SetIsFogActiveInSequence(bool isActive) { m_isFogActiveInSequence = isActive; }
    void SetFogEnable(bool flag);

    /// Switches the fog on. `density` is the end distance in metres for `FogMode::Linear`, and the density otherwise.
    void EnterThinFogInstant(Host::FogMode mode, float density, const Host::Color& color);
    void ExitThinFogInstant() { SetFogEnable(false); }

    /// The same as fades of `duration` seconds, which play once the stream is subscribed to. Ending the subscription
    /// stops the fade where it is or, with `skipOnDispose`, takes it to its end.
    Host::Observable<Host::Sequence> EnterThinFogObservable(Host::Ease easeType, float duration, Host::FogMode mode,
                                                            float density, const Host::Color& color,
                                                            bool skipOnDispose);
    Host::Observable<Host::Sequence> ExitThinFogObservable(Host::Ease easeType, float duration, bool skipOnDispose);

    // ---- The fog as it is drawn, whoever has set it ----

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

    /// Where the next event scene places the player. That scene clears the reservation.
    const std::optional<IParamSceneLocation>& ReservedSpawnLocation() const { return m_reservedSpawnLocation; }
    void ReserveSpawnLocation(const IParamSceneLocation& location) override { m_reservedSpawnLocation = location; }
    void ClearReservedSpawnLocation() { m_reservedSpawnLocation.reset(); }

    /// Whether the player is in the dream twin of an area.
    Host::ReadOnlyValue<bool> IsExtendDream() const { return m_isExtendDream.ReadOnly(); }
    void SetExtendedDream(bool isExtendedDream) { m_isExtendDream.Set(isExtendedDream); }

private:
    static constexpr int OVERRIDE_PRIORITY_SEQUENCE = 1;  // a sequence has switched the fog on
    static constexpr int OVERRIDE_PRIORITY_SYSTEM = 2;    // a menu keeps it off

    static Host::Atmosphere& Air() { return Host::Atmosphere::Current(); }

    // For the core of the engine, and for the game's sound.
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
    Host::Sequence FadeFog(Host::Ease easeType, float duration, float target);

    std::string m_blankSceneName;
    std::set<std::string> m_builtInScenesHash;
    std::vector<std::shared_ptr<ManagedScene>> m_currentManagedScenes;  // one for each name, in the order of arrival
    std::map<std::string, SceneLoadOption> m_loadOptions;
    std::map<std::string, Host::Task<>> m_latestRequests;  // by name: ends with the last load or unload asked for
    Host::Subject<Descriptor> m_obSceneLoadCompleted;
    Host::Subject<Host::Unit> m_subjectOnBeforeLoadAndUnloadScene;
    Host::Subject<Descriptor> m_obSceneAfterEventOnReady;

    bool m_isClosed = false;
    bool m_isFogActiveInSequence = false;
    OverridableProperty<bool> m_overrideFogEnable{false};
    int m_fogChanges = 0;  // tells a fade whether a later one has begun
    std::optional<IParamSceneLocation> m_reservedSpawnLocation;
    Host::ReactiveValue<bool> m_isExtendDream{false};
};

}  // namespace Fennic::Velin
