// Lists everything that takes part in rendering: the enabled cameras, lights and visuals, in the order in which they
// were enabled. Only the host's own sources use it.
#pragma once

#include "host/picture/visuals/Visual.h"

#include <vector>

namespace Host {

class Camera;
class CloudVisual;
class Light;
class ScreenVolume;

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
    Visual::List visuals;
    std::vector<ScreenVolume*> volumes;
    std::vector<CloudVisual*> clouds;
    std::vector<Arranged*> arranged;
};

}  // namespace Host
