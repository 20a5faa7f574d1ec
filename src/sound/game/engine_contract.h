// What the game's sound needs of the scenario engine, which implements it and hands itself over:
//
//     SoundManagerSolvane::SetEngine(this);
#pragma once

#include "host/frame/Task.h"

#include <string>

namespace FNSound {

class IEngineForSound {
public:
    virtual ~IEngineForSound() = default;

    /// Does the engine load or switch anything right now?
    virtual bool IsAnyBusy() const = 0;

    /// Adds a scene to those that are loaded, which does not become the active one, and takes it away.
    virtual Host::Task<> LoadSceneAsync(std::string sceneName) = 0;
    virtual Host::Task<> UnloadSceneAsync(std::string sceneName) = 0;
};

}  // namespace FNSound
