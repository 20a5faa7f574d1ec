// The functions that the sound manager needs from the scenario engine. The engine implements them and registers itself:
//
//     SoundManagerSolvane::SetEngine(this);
#pragma once

#include "host/frame/Task.h"

#include <string>

namespace FNSound {

class IEngineForSound {
public:
    virtual ~IEngineForSound() = default;

    /// Whether the engine is loading or switching anything.
    virtual bool IsAnyBusy() const = 0;

    /// Load a scene in addition to the others, without making it the active one, and unload it again.
    virtual Host::Task<> LoadSceneAsync(std::string sceneName) = 0;
    virtual Host::Task<> UnloadSceneAsync(std::string sceneName) = 0;
};

}  // namespace FNSound
