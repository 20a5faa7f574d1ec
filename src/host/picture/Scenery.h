// All that the renderer walks over: what is on, in the order of enabling. Only the picture module's sources use it.
#pragma once

#include <vector>

namespace Host {

class Camera;
class Light;
class ScreenVolume;
class Visual;

/// What moves by itself, after all of the frame's hooks.
class Simulated {
public:
    virtual void Advance(float seconds) = 0;

protected:
    ~Simulated() = default;
};

/// What puts its parts in place once a frame: after the last hooks, and before any camera draws.
class Arranged {
public:
    virtual void Arrange() = 0;

protected:
    ~Arranged() = default;
};

struct Scenery {
    /// Throws when no world is running.
    static Scenery& Running();

    std::vector<Camera*> cameras;
    std::vector<Light*> lights;
    std::vector<Visual*> visuals;
    std::vector<ScreenVolume*> volumes;
    std::vector<Simulated*> simulated;
    std::vector<Arranged*> arranged;
};

}  // namespace Host
