// Brings its scene up, and then serves it: switches its objects on and off, places the player, and releases what the
// scene has loaded before it goes. Every scripted scene has exactly one descriptor, on an active root object:
//
//     {"$name": "Descriptor", "$components": [{"$type": "SceneDescriptorBackground",
//         "m_playerSpawns": ["#pier"], "m_sceneEntities": ["#boat"],
//         "m_eventOnReady": [{"to": "#bell", "call": "Play"}]}]}
//
// The start-up holds the busy level `BaseRoutine` while it loads, in this order: the kind's early step, templates, load
// components, sequence components, the kind's late step. Then it announces `LoadComplete`, starts the on-load
// sequences, and announces `Ready` once no normal sequence plays.
//
// The descriptor's own root is never switched off, so nothing visible should hang below it.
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

/// How far a descriptor's start-up has come. `Error` means that it failed, or was cancelled while it was loading.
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

    /// The name of its scene, or "(destroyed)" after its end.
    std::string SceneName() const;

    const std::vector<Host::Ref<Host::Transform>>& PlayerSpawns() const { return m_playerSpawns; }

    /// The entities that sequences address as scene props, by their index. Entries may be empty.
    const std::vector<Host::Ref<BaseEntity>>& SceneEntities() const { return m_sceneEntities; }

    /// All components of a class on the object and below it, depth-first.
    template <class T>
    static Host::ScratchList<Host::Ref<T>> GetComponentsInArray(const Host::SceneObject& parent, bool includeInactive) {
        return parent.GetAllBelow<T>(includeInactive ? Host::Inactive::Include : Host::Inactive::Skip);
    }

    // ==== Start-up and unloading: BaseSceneDescriptorStartUp.cpp ====

    ProcessStateType InitializeState() const { return m_initializeState; }

    /// One item with the authored event of that milestone, or at once when it has passed. None after an error.
    Host::Observable<Host::Unit> OnLoadCompletedAsObservable();
    Host::Observable<Host::Unit> OnReadyAsObservable();

    /// One item right after the load-completed event, the start of the on-load sequences (it carries their progress
    /// id), and the ready event. Who subscribes later is answered at once.
    Host::Observable<Host::Unit> OnAfterEventOnLoadCompletedAsObservable() const { return m_subjectAfterLoadCompleted; }
    Host::Observable<int> OnAfterSequenceOnLoadedAsObservable() const { return m_subjectAfterSequenceOnLoaded; }
    Host::Observable<Host::Unit> OnAfterEventOnReadyAsObservable() const { return m_subjectAfterReady; }

    /// Gives true right after the load-completed event, or false when the start-up ends without it.
    Host::Task<bool> WaitLoadCompletedAsync(Host::CancellationToken token) const;

    /// Cancels a start-up that still runs and awaits its end, then releases the laser and the load components. It never
    /// fails: a failure is logged, and sets the state `Error`.
    Host::Task<> OnBeforeSceneUnloadAsync();

    // ==== Active and inactive, and the player's place: BaseSceneDescriptor.cpp ====

    bool DescriptorActive() const { return m_descriptorActive; }

    /// Activates or deactivates the descriptor, with `affectObjects` also the scene's objects. Overrides are applied
    /// only on activation. Returns false when the state is `flag` already, unless `forceAction` is set.
    bool SetSceneDescriptorActive(bool flag, bool applyOverrides, bool affectObjects, bool forceAction);

    /// Switches the scene's root objects off. Scripted objects among them sleep, so that they stay off.
    void DeactivateSceneObjects();

    /// Restores the roots that were switched off. A scripted object decides by itself whether it comes back.
    void ActivateSceneObjects();

    /// Tells of an object that has just been put into the scene. As a root of a deactivated scene it is switched off.
    void AdoptObject(const ObjectRef& object);

    /// Roots that a deactivation leaves alone. Both return whether the set has changed.
    bool RegisterObjectIgnoreDeactivation(const ObjectRef& object);
    bool UnregisterObjectIgnoreDeactivation(const ObjectRef& object);

    /// Objects of any scene that are switched on and off with this one. Both return whether the set has changed.
    bool RegisterObjectToChangeActiveOnEnable(const ObjectRef& object);
    bool UnregisterObjectToChangeActiveOnEnable(const ObjectRef& object);

    /// Applies the scene's camera and render overrides.
    virtual void ApplySceneOverrides() = 0;

    /// A negative index means spawn 0. Without such a spawn point, the player goes to the world's origin.
    void SetPlayerToSpawn(int targetSpawnIndex) override;

    /// Puts the player at the location's spawn point, or at its exact pose. No location means spawn 0.
    void SetPlayerToLocation(const std::optional<IParamSceneLocation>& location);

protected:
    using Token = Host::CancellationToken;

    void OnStarted() override;
    void OnDestroyed() override;

    /// The load is complete only once the engine's busy level is below this one. `COUNT` is never held.
    virtual BusyPriorityType WaitBusyPriorityBeforeComplete() const { return BusyPriorityType::COUNT; }

    /// The kind's own steps of the start-up: before the templates are loaded, and after the sequence components.
    virtual Host::Task<> InternalInitializeSceneEarlyAsync(SceneLoadOption, Token) { return {}; }
    virtual Host::Task<> InternalInitializeSceneAsync(SceneLoadOption, Token) { return {}; }

    virtual void InternalOnSceneDescriptorActivated() {}
    virtual void InternalOnSceneDescriptorDeactivated() {}
    virtual void InternalAfterActivateSceneObjects() {}
    virtual void InternalAfterDeactivateSceneObjects() {}
    virtual void OnDescriptorDestroy() {}

    /// What the start-up has found in the scene. Entries are empty once their components are destroyed.
    const std::vector<Host::Ref<BaseLoadComponent>>& AssetLoaders() const { return m_assetLoaders; }
    const std::vector<Host::Ref<BaseSequenceComponent>>& Sequences() const { return m_sequences; }

    /// Holds the busy level `MinorRoutine` until the task has ended.
    static Host::Task<> WhileBusyAsync(Host::Task<> task);

    /// Lets the game's sound change to the sound scene that belongs to this scene, if there is one.
    void ChangeSoundScene() const;

private:
    struct SwitchedOffRoot {
        ObjectRef root;
        bool isPutToSleep;
    };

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
    Host::CancellationSource m_ctsStartUp;  // fires when the scene is unloaded or the descriptor is destroyed
    Host::TaskSource<> m_startUpEnded;
    std::vector<Host::Ref<BaseLoadComponent>> m_assetLoaders;
    std::vector<Host::Ref<BaseSequenceComponent>> m_sequences;
    Host::OneShot<Host::Unit> m_subjectAfterLoadCompleted;
    Host::OneShot<int> m_subjectAfterSequenceOnLoaded;
    Host::OneShot<Host::Unit> m_subjectAfterReady;

    bool m_descriptorActive = true;
    bool m_areObjectsDeactivated = false;
    std::vector<SwitchedOffRoot> m_objectsLastActive;
    std::vector<ObjectRef> m_objectsIgnoreDeactivation;
    std::vector<ObjectRef> m_objectsToChangeActiveOnEnable;
};

}  // namespace Fennic::Velin
