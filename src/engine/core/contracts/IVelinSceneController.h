// The scenes of the story: which are loaded, which one is active, and where the player stands in it.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Ref.h"

#include <string>
#include <vector>

namespace Fennic::Velin {

struct IParamSceneLocation;

/// The description that a scene contains of itself, such as its spawn points.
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

/// Loads and unloads the scenes of the story. The permanent scenes always stay loaded. Each of its tasks holds the busy
/// level `MinorRoutine` until it ends.
class IVelinSceneController {
public:
    virtual ~IVelinSceneController() = default;

    /// Returns the active scene; empty if it does not belong to the story.
    Host::Ref<IManagedScene> GetCurrentManagedScene() const { return CurrentRecord(); }

    /// Whether the story has a scene with this name.
    virtual bool SceneExists(const std::string& sceneName) const = 0;

    /// Makes a scene the active one. An empty name is ignored.
    virtual void SetActiveScene(const std::string& sceneName) = 0;

    /// Sets where the player is placed when the next scene is loaded.
    virtual void ReserveSpawnLocation(const IParamSceneLocation& location) = 0;

    virtual Host::Task<> UnloadAllSceneAsync() = 0;

    /// Unloads all scenes but those that `LoadAndUnloadScenesAsync` may keep.
    virtual Host::Task<> UnloadPassingScenesAsync() = 0;

    /// Loads these scenes and unloads the others. Scenes that are already loaded may stay. `activeIndex` is the
    /// position of the active scene in the list.
    virtual Host::Task<> LoadAndUnloadScenesAsync(std::vector<std::string> sceneNames, int activeIndex,
                                                  Host::CancellationToken token) = 0;

    /// Loads the scene anew, and unloads the others.
    virtual Host::Task<> LoadAndUnloadSingleSceneAsync(std::string sceneName, Host::CancellationToken token) = 0;

protected:
    virtual Host::Ref<IManagedScene> CurrentRecord() const = 0;
};

}  // namespace Fennic::Velin
