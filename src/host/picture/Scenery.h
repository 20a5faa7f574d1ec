// Lists everything that takes part in rendering: the enabled cameras, lights and visuals, in the order in which they
// were enabled. Only the host's own sources use it.
#pragma once

#include <vector>

namespace Host {

class Camera;
class Light;
class ScreenVolume;
class Visual;

/// The interface of visuals that simulate their own movement, such as particles. Called after all hooks of the frame.
class Simulated {
public:
    virtual void Advance(float seconds) = 0;

protected:
    ~Simulated() = default;
};

/// The interface of what lays out its parts once a frame: after the last hooks, and before any camera draws.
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
