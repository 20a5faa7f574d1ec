// The engine in a small scene with the player's rig:
//
//     EngineRig engine;
//     engine.Start();
//     VelinManager::States()->SetFileSwitch(1, true);
//     engine.Finish(VelinManager::States()->AutoSaveAsync());
//
// Each scope has the same switches and variables: switch 1, which is on at first, and switch 2, which is permanent;
// variable 1, which is 7 at first, and variable 9, which is permanent.
#pragma once

#include "engine/EngineTypes.h"
#include "engine/core/hub/VelinManager.h"
#include "host/frame/Waits.h"
#include "host/frame/Worker.h"
#include "platform/PlayerRig.h"

#include <gtest/gtest.h>

#include <functional>

namespace Fennic::Velin {

struct EngineRig : Platform::PlayerRig {
    /// `options` are added to the content of this rig.
    explicit EngineRig(Platform::RigOptions options = {}) : PlayerRig(WithEngine(std::move(options))) {}

    void Start() { Finish(VelinManager::Instance()->InitializeVelinAsync()); }

    /// Starts the engine again, as if the program had been closed and opened.
    void Restart() {
        Finish(Host::Scenes::LoadAsync("Rig", Host::Scenes::Mode::Replace));
        Start();
    }

    /// Runs frames until the task is done, and returns its result.
    template <class T>
    T Finish(const Host::Task<T>& task) {
        EXPECT_TRUE(WaitFor([&] { return task.IsDone(); }));
        return task.Result();
    }

    /// Runs frames until `test` returns true. Returns false if it still does not after 1000 frames.
    bool WaitFor(const std::function<bool()>& test) {
        for (int frame = 0; frame < 1000 && !test(); ++frame) {
            Host::FinishWork();
            world.Run(1, 1.0 / 64);
        }
        return test();
    }

    std::string SaveFolder() const { return content.Folder() + "/user/Savedata"; }

private:
    static Platform::RigOptions WithEngine(Platform::RigOptions options) {
        options.types.push_back(RegisterEngineTypes);
        options.objects += R"(, {"$name": "Engine", "$components": [{"$type": "VelinManager", "_dataVelin": "Main",
                                                               "_sceneConfig": "SceneConfig"}]})";
        options.scenes += R"(, "Blank", "Title")";
        options.catalogue += R"(,
            {"address": "Main", "file": "engine/main.json", "type": "DataVelin"},
            {"address": "SceneConfig", "file": "engine/scenes.json", "type": "DataSceneConfig"},
            {"address": "Characters", "file": "engine/characters.json", "type": "DataCharacters", "labels": ["Characters"]},
            {"address": "Switches", "file": "engine/switches.json", "type": "DataGameSwitches", "labels": ["Switches"]},
            {"address": "Variables", "file": "engine/variables.json", "type": "DataGameVariables", "labels": ["Variables"]},
            {"address": "Storyline", "file": "engine/storyline.json", "type": "DataStoryline", "labels": ["VelinStoryline"]})";
        options.files.insert(
            options.files.begin(),  // the test's own files come later, and replace these
            {{"engine/main.json", R"({
                  "LabelRefCharacters": "Characters",
                  "LabelRefGlobalSwitches": "Switches", "LabelRefGlobalVariables": "Variables",
                  "LabelRefFileSwitches": "Switches", "LabelRefFileVariables": "Variables",
                  "LabelRefLocalSwitches": "Switches", "LabelRefLocalVariables": "Variables",
                  "LabelRefEvtSwitches": "Switches", "LabelRefEvtVariables": "Variables",
                  "m_textLanguages": ["English", "French"], "m_defaultLanguageOnNoData": "Korean"})"},
             {"engine/scenes.json",
              R"({"BlankScene": {"_sceneName": "Blank"}, "BuiltInScenes": [{"_sceneName": "Title"}],
                                        "SceneNameTitle": "Title"})"},
             {"scenes/Blank.json", R"({"$objects": []})"},
             {"scenes/Title.json", R"({"$objects": []})"},
             {"engine/characters.json", R"({"Params": [{"Index": 0}]})"},
             {"engine/switches.json", R"({"Params": [{"Index": 1, "DisplayName": "Lamp", "InitialValue": true},
                                                     {"Index": 2, "SaveType": "Permanent"}]})"},
             {"engine/variables.json", R"({"Params": [{"Index": 1, "DisplayName": "Coins", "InitialValue": 7},
                                                      {"Index": 9, "SaveType": "Permanent"}]})"},
             {"engine/storyline.json", R"({"Params": [{"SequenceIndex": 100}]})"}});
        return options;
    }
};

}  // namespace Fennic::Velin
