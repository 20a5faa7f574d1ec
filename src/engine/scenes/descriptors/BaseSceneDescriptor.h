// Starts its scene up, activates and deactivates the scene's objects, places the player, and releases what the scene
// has loaded before the scene is unloaded. Every scripted scene has exactly one descriptor, on an active root object:
//
//     {"$name": "Descriptor", "$components": [{"$type": "SceneDescriptorBackground",
//         "m_playerSpawns": ["#pier"], "m_sceneEntities": ["#boat"],
//         "m_eventOnReady": [{"to": "#bell", "call": "Play"}]}]}
//
// The start-up keeps the engine busy (`BaseRoutine`) while it loads, in this order:
// `InternalInitializeSceneEarlyAsync`, templates, load components, sequence components, `InternalInitializeSceneAsync`.
// Then it announces `LoadComplete`, starts the on-load sequences, and announces `Ready` once no normal sequence is
// playing.
//
// The descriptor's own root object is never deactivated, so nothing visible should be below it.
#pragma once

#include "engine/core/contracts/IVelinSceneController.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/scenes/ParamSceneLocation.h"
#include "engine/scenes/SceneLoadOption.h"
#include "engine/scenes/descriptors/ParamSceneSequenceOnLoad.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/SceneObject.h"
#include "host/streams/Stream.h"

#include <optional>
#include <string>
#include <vector>

namespace Fennic::Velin {

class BaseEntity;
class BaseLoadComponent;

/// The progress of a descriptor's start-up. `Error` means that it failed, or was cancelled while it was loading.
HOST_ENUM(ProcessStateType, NotProcessed, InProgress, Error, LoadComplete, Ready)

class BaseSceneDescriptor : public Host::Component, public ISceneDescriptor {
    HOST_TYPE(BaseSceneDescriptor, Host::Component, HOST_FIELD(m_playerSpawns), HOST_FIELD(m_sceneEntities),
              HOST_FIELD(m_eventOnLoadCompleted), HOST_FIELD(m_sequencesToPlayOnLoad), HOST_FIELD(m_eventOnReady),
              HOST_OPERATION(SetPlayerToSpawn), HOST_OPERATION(ApplySceneOverrides),
              HOST_OPERATION(ActivateSceneObjects), HOST_OPERATION(DeactivateSceneObjects))

    using ObjectRef = Host::Ref<Host::SceneObject>;

public:
    using ProcessStateType = Velin::ProcessStateType;

    Host::Scene Scene() const { return Self()->InScene(); }

    /// Returns the name of the descriptor's scene, or "(destroyed)" after the descriptor was destroyed.
    std::string SceneName() const;

    const std::vector<Host::Ref<Host::Transform>>& PlayerSpawns() const { return m_playerSpawns; }

    /// The entities that sequences address as scene props, by index. Entries may be empty.
    const std::vector<Host::Ref<BaseEntity>>& SceneEntities() const { return m_sceneEntities; }

    /// Returns all components of a class on the object and below it, depth-first.
    template <class T>
    static Host::ScratchList<Host::Ref<T>> GetComponentsInArray(const Host::SceneObject& parent, bool includeInactive) {
        return parent.GetAllBelow<T>(includeInactive ? Host::Inactive::Include : Host::Inactive::Skip);
    }

    // ==== Start-up and unloading: BaseSceneDescriptorStartUp.cpp ====

    ProcessStateType InitializeState() const { return m_initializeState; }

    /// Publish one item together with the authored event of this step. Later subscribers get it immediately. Nothing is
    /// published after an error.
    Host::Observable<Host::Unit> OnLoadCompletedAsObservable();
    Host::Observable<Host::Unit> OnReadyAsObservable();

    /// Publish one item right after the load-completed event, after the start of the on-load sequences (with their
    /// progress id), and after the ready event. Later subscribers get it immediately.
    Host::Observable<Host::Unit> OnAfterEventOnLoadCompletedAsObservable() const { return m_subjectAfterLoadCompleted; }
    Host::Observable<int> OnAfterSequenceOnLoadedAsObservable() const { return m_subjectAfterSequenceOnLoaded; }
    Host::Observable<Host::Unit> OnAfterEventOnReadyAsObservable() const { return m_subjectAfterReady; }

    /// Returns true right after the load-completed event, or false if the start-up ends without it.
    Host::Task<bool> WaitLoadCompletedAsync(Host::CancellationToken token) const;

    /// Called before the scene is unloaded. Cancels a running start-up and waits for its end, then releases the laser
    /// and the load components. Never throws: a failure is logged, and sets the state `Error`.
    Host::Task<> OnBeforeSceneUnloadAsync();

    // ==== Active and inactive, and the player's place: BaseSceneDescriptor.cpp ====

    bool DescriptorActive() const { return m_descriptorActive; }

    /// Activates or deactivates the descriptor and, with `affectObjects`, the scene's objects. `applyOverrides` has an
    /// effect only on activation. Without `forceAction`, returns false and does nothing if the descriptor is in that
    /// state already.
    bool SetSceneDescriptorActive(bool flag, bool applyOverrides, bool affectObjects, bool forceAction);

    /// Deactivates the scene's root objects. A scripted object among them becomes active again as soon as it asks for
    /// it anew, such as a background whose scene becomes the current one.
    void DeactivateSceneObjects();

    /// Activates the root objects that `DeactivateSceneObjects` has deactivated. A scripted object decides itself
    /// whether it becomes active again.
    void ActivateSceneObjects();

    /// Call this after moving an object into the scene. If the scene's objects are deactivated and it is a root object,
    /// it is deactivated too.
    void AdoptObject(const ObjectRef& object);

    /// Excludes a root object from `DeactivateSceneObjects` and `ActivateSceneObjects`, or includes it again. Both
    /// return whether anything has changed.
    bool RegisterObjectIgnoreDeactivation(const ObjectRef& object);
    bool UnregisterObjectIgnoreDeactivation(const ObjectRef& object);

    /// Adds or removes an object of any scene that is activated and deactivated together with this scene. While the
    /// scene is active, adding it activates it immediately. Both return whether anything has changed.
    bool RegisterObjectToChangeActiveOnEnable(const ObjectRef& object);
    bool UnregisterObjectToChangeActiveOnEnable(const ObjectRef& object);

    /// Applies the scene's camera and render overrides.
    virtual void ApplySceneOverrides() = 0;

    /// Moves the player to a spawn point. A negative index means spawn point 0. If there is no such spawn point, the
    /// player is moved to the world's origin.
    void SetPlayerToSpawn(int targetSpawnIndex) override;

    /// Moves the player to the location's spawn point or exact pose. Without a location, moves him to spawn point 0.
    void SetPlayerToLocation(const std::optional<IParamSceneLocation>& location);

protected:
    using Token = Host::CancellationToken;

    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

    /// The load completes only when the engine's busy level is below this one. The default `COUNT` means no wait.
    virtual BusyPriorityType WaitBusyPriorityBeforeComplete() const { return BusyPriorityType::COUNT; }

    /// The start-up steps of a subclass: the first runs before the templates are loaded, the second after the sequence
    /// components.
    virtual Host::Task<> InternalInitializeSceneEarlyAsync(SceneLoadOption, Token) { return {}; }
    virtual Host::Task<> InternalInitializeSceneAsync(SceneLoadOption, Token) { return {}; }

    virtual void InternalOnSceneDescriptorActivated() {}
    virtual void InternalOnSceneDescriptorDeactivated() {}
    virtual void InternalAfterActivateSceneObjects() {}
    virtual void InternalAfterDeactivateSceneObjects() {}
    virtual void OnDescriptorDestroy() {}

    /// The load components and sequence components that the start-up has found in the scene. Entries become empty when
    /// their component is destroyed.
    const std::vector<Host::Ref<BaseLoadComponent>>& AssetLoaders() const { return m_assetLoaders; }
    const std::vector<Host::Ref<BaseSequenceComponent>>& Sequences() const { return m_sequences; }

    /// Keeps the engine busy (`MinorRoutine`) until the task has ended.
    static Host::Task<> WhileBusyAsync(Host::Task<> task);

    /// Switches the game's sound to the sound scene of this scene, if there is one.
    void ChangeSoundScene() const;

private:
    Host::Task<> StartAsync(Token token);
    Host::Task<> LoadAsync(Token token);
    SceneLoadOption Register();
    Host::Task<> InitializeTemplatesAsync(Token token);
    Host::Task<> InitializeLoaderAsync(Token token);
    Host::Task<> InitializeSceneSequenceAsync(Token token);
    Host::Task<> AnnounceAsync(Token token);
    void ReleaseLaser() const;
    void LogFailure(std::string_view step) const;

    void SwitchOff(const ObjectRef& root);

    std::vector<Host::Ref<Host::Transform>> m_playerSpawns;
    std::vector<Host::Ref<BaseEntity>> m_sceneEntities;
    Host::AuthoredEvent<> m_eventOnLoadCompleted;
    ParamSceneSequenceOnLoad m_sequencesToPlayOnLoad;
    Host::AuthoredEvent<> m_eventOnReady;

    ProcessStateType m_initializeState = ProcessStateType::NotProcessed;
    Host::Subscription m_bodyHold;          // until the sub-scenes are there, and with them the floors for the bodies
    Host::CancellationSource m_ctsStartUp;  // cancelled when the scene is unloaded or the descriptor destroyed
    Host::TaskSource<> m_startUpEnded;
    std::vector<Host::Ref<BaseLoadComponent>> m_assetLoaders;
    std::vector<Host::Ref<BaseSequenceComponent>> m_sequences;
    Host::OneShot<Host::Unit> m_subjectAfterLoadCompleted;
    Host::OneShot<int> m_subjectAfterSequenceOnLoaded;
    Host::OneShot<Host::Unit> m_subjectAfterReady;

    bool m_descriptorActive = true;
    bool m_areObjectsDeactivated = false;
    std::vector<ObjectRef> m_objectsLastActive;
    std::vector<ObjectRef> m_objectsIgnoreDeactivation;
    std::vector<ObjectRef> m_objectsToChangeActiveOnEnable;
};

}  // namespace Fennic::Velin
