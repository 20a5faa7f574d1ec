// A host for tests, without window and sound device. The test lets frames pass, with exact times:
//
//     TestWorld world;
//     world.Know<Lamp>();                             // test classes with HOST_TYPE
//     const auto lamp = Host::SceneObject::Create("Lamp")->Add<Lamp>();
//     world.Run(4);                                   // four frames of a quarter of a second
#pragma once

#include "TestContent.h"
#include "host/World.h"
#include "host/content/Assets.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/sound/SoundBoot.h"

class TestWorld : public Host::World {
public:
    explicit TestWorld(Host::WorldOptions options = {}) : World(std::move(options)) {
        Host::Assets::SetLoadBudget(std::nullopt);  // every load ends in the next frame
    }
    explicit TestWorld(const TestContent& content) : TestWorld({.application = {.contentFolder = content.Folder()}}) {}

    /// Makes test classes known by name.
    template <class... T>
    void Know() {
        Host::Types().Add<T...>();
    }

    /// Lets sound go on with the frames.
    void MakeSound() { Host::SceneObject::Create("Sound")->Add<Host::SoundRuntime>(); }

    void Run(int frames = 1, double seconds = 0.25) {
        for (int i = 0; i < frames; ++i) {
            World::Run(seconds);
        }
    }
};
