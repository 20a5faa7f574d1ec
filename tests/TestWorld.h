// A host for tests, without a window or a sound device. The test runs each frame, with an exact frame time:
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
        Host::Assets::SetLoadBudget(std::nullopt);  // every load is completed in the next frame
    }
    explicit TestWorld(const TestContent& content) : TestWorld({.application = {.contentFolder = content.Folder()}}) {}

    /// Registers test classes, so that content can name them.
    template <class... T>
    void Know() {
        Host::Types().Add<T...>();
    }

    /// Updates the sound in each frame from now on.
    void MakeSound() { Host::SceneObject::Create("Sound")->Add<Host::SoundRuntime>(); }

    void Run(int frames = 1, double seconds = 0.25) {
        for (int i = 0; i < frames; ++i) {
            World::Run(seconds);
        }
    }
};
