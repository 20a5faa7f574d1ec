// Adds the game's sound manager to a rig of the engine, with the test's own cue sheets:
//
//     EngineRig engine(WithSound({{"voice_test.json", R"({"groups": [...], "waves": {...}})"}}));
//     engine.Start();
//     StartSound(engine);
#pragma once

#include "engine/EngineRig.h"
#include "sound/library/SoundWorld.h"

namespace Fennic::Velin {

// Writes the sheets into a project, builds its banks, and adds each file of the banks to the
// options under its path below the bank folder. What the caller's options already hold is kept.
inline Platform::RigOptions WithSound(const std::vector<std::pair<std::string, std::string>>& sheets,
                                      Platform::RigOptions options = {}) {
    namespace fs = std::filesystem;
    const TestContent project{{"sources/sound/project.json", R"({"folders": [
        {"name": "adx2", "settings": "Test", "kinds": ["bgm", "se"]},
        {"name": "voice_ja", "kinds": ["voice"]}, {"name": "voice_en", "kinds": ["voice"]}], "tags": ["Half"]})"}};
    for (const auto& [name, text] : sheets) {
        std::ofstream(project.Folder() + "/sources/sound/" + name) << text;
    }
    const std::string banks = project.Folder() + "/banks";
    SoundBank::WriteSoundProject(SoundBank::SoundSources(project.Folder() + "/sources"), {}, banks);
    // The contents are read now, because the project is a local of this function and the rig
    // starts later.
    for (const auto& file : fs::recursive_directory_iterator(banks)) {
        if (file.is_regular_file()) {
            options.files.emplace_back(fs::relative(file, banks), FNSound::SoundWorld::Read(file.path()));
        }
    }
    options.files.emplace_back("sound_manager.json", FNSound::SoundWorld::Read("content/boot/sound_manager.json"));
    // The entry begins with a comma since it is appended to a list. Its address is the one that
    // StartSound clones.
    options.catalogue += R"(, {"address": "SoundManager", "file": "sound_manager.json", "type": "SceneObject"})";
    options.types.push_back(FNSound::RegisterSoundTypes);
    return options;
}

/// Starts the sound. The listener is at the origin.
inline void StartSound(EngineRig& engine) {
    engine.world.MakeSound();
    // The clone brings the manager's instance into being, so it has to be finished before the next
    // line asks for that instance.
    engine.Finish(Host::Assets::CloneAsync("SoundManager").Async());
    engine.Finish(FNSound::SoundManager::Instance()->InitializeAsync());
    Host::SceneObject::Create("Ears")->Add<FNSound::FNSoundListener>();
}

}  // namespace Fennic::Velin
