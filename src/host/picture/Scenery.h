// All that the renderer walks over: what is on, in the order of enabling. Only the picture module's sources use it.
#pragma once

#include <vector>

namespace Host {

class Camera;
class Light;
class ScreenVolume;
class Visual;

struct Scenery {
    /// Throws when no world is running.
    static Scenery& Running();

    std::vector<Camera*> cameras;
    std::vector<Light*> lights;
    std::vector<Visual*> visuals;
    std::vector<ScreenVolume*> volumes;
};

}  // namespace Host
