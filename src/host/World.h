// The running host, whole: whoever makes a world has scenes, frames and all services, until it goes.
//
//     Host::World world({.application = facts, .types = {RegisterGameTypes}});
//     while (Host::Application::IsRunning()) {
//         world.Run(SecondsSinceLastTime());
//     }
//
// What it is made of stands at the top of World.cpp, where each module of the host has its line.
#pragma once

#include "host/device/Devices.h"
#include "host/services/Application.h"

#include <memory>
#include <vector>

namespace Host {

class TypeRegistry;

struct WorldOptions {
    ApplicationFacts application{};

    PictureOptions picture{};

    /// The functions that list the types of the modules above the host.
    std::vector<void (*)(TypeRegistry&)> types{};
};

/// There is one at a time.
class World {
public:
    explicit World(WorldOptions options = {});
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    /// Ends all scenes, newest first, then the survivors, then the services. Tasks release what they hold.
    ~World();

    /// Runs one frame that lasts so long.
    void Run(double seconds);

private:
    struct Modules;
    std::unique_ptr<Modules> m_modules;
};

}  // namespace Host
