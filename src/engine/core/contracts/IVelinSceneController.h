// The scenes of the story: which are loaded, which one is active, and where the player stands in it.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Ref.h"

#include <string>
#include <vector>

namespace Fennic::Velin {

struct IParamSceneLocation;

/// What a scene knows of itself.
class ISceneDescriptor {
public:
    virtual ~ISceneDescriptor() = default;

    /// Puts the player at one of the scene's spawn points, or at the origin when it has none of that index.
    virtual void SetPlayerToSpawn(int targetSpawnIndex) = 0;
};

class IManagedScene {
public:
    virtual ~IManagedScene() = default;
    virtual const std::string& Name() const = 0;

    /// Empty when the scene has none.
    Host::Ref<ISceneDescriptor> Descriptor() const { return RegisteredDescriptor(); }

protected:
    virtual Host::Ref<ISceneDescriptor> RegisteredDescriptor() const = 0;
};

/// All loads leave the permanent scenes alone.
class IVelinSceneController {
public:
    virtual ~IVelinSceneController() = default;

    /// The active one. Empty when it is none of the story's.
    Host::Ref<IManagedScene> GetCurrentManagedScene() const { return CurrentRecord(); }

    /// An empty name is ignored.
    virtual void SetActiveScene(const std::string& sceneName) = 0;

    /// The next scene that is loaded puts the player there.
    virtual void ReserveSpawnLocation(const IParamSceneLocation& location) = 0;

    virtual Host::Task<> UnloadAllSceneAsync() = 0;

    /// Changes to these scenes. Those that are there already may stay. `activeIndex` counts in the list.
    virtual Host::Task<> LoadAndUnloadScenesAsync(std::vector<std::string> sceneNames, int activeIndex,
                                                  Host::CancellationToken token) = 0;

    /// Loads the scene anew, as the only one.
    virtual Host::Task<> LoadAndUnloadSingleSceneAsync(std::string sceneName, Host::CancellationToken token) = 0;

    /// The same while the engine is busy with `MinorRoutine`.
    virtual Host::Task<> LoadAndUnloadSingleSceneWithBusyAsync(std::string sceneName,
                                                               Host::CancellationToken token) = 0;

protected:
    virtual Host::Ref<IManagedScene> CurrentRecord() const = 0;
};

}  // namespace Fennic::Velin
