// The engine with the test's own scenes, templates and sequences, all written as texts:
//
//     SceneRig rig({.scenes = {{"Street", Descriptor("SceneDescriptorBackground") + R"(, {"$name": "Lamp"})"}}});
//     rig.Enter("Street");
//     EXPECT_TRUE(IsShown("Lamp"));
//
// The player is a test version that stays where he is put. Steps (see Script.h) and notes write their names into the
// trace.
#pragma once

#include "FindByName.h"
#include "engine/Stage.h"
#include "engine/core/SequenceRig.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "engine/state/VelinStateController.h"
#include "host/content/AssetStore.h"
#include "platform/CameraStateController.h"
#include "platform/laser/LaserInputModule.h"

#include <fmt/ranges.h>

namespace Fennic::Velin {

/// Writes texts into the trace when authored events call it.
class Notebook final : public Host::Component {
    HOST_TYPE(Notebook, Host::Component, HOST_OPERATION(Note))
public:
    void Note(const std::string& text) { trace += text + " "; }
};

/// Returns an authored event as JSON, which writes this text into the trace. Its scene or template needs a `Notebook`
/// with the id "notes".
inline std::string Notes(const std::string& text) {
    return R"([{"to": "#notes", "call": "Note", "with": ")" + text + R"("}])";
}

/// Returns a root object as JSON, with a descriptor of that class and a `Notebook`.
inline std::string Descriptor(const std::string& type, const std::string& fields = "") {
    return fmt::format(R"({{"$name": "Descriptor", "$id": "notes", "$components": [{{"$type": "{}"{}{}}},
                                                                                   {{"$type": "Notebook"}}]}})",
                       type, fields.empty() ? "" : ", ", fields);
}

/// Returns a condition as JSON that is true while the file switch is on. At first switch 1 is on, and switch 2 is off.
inline std::string IfSwitch(int index) {
    return fmt::format(R"({{"Comparisons": [{{"ConditionRight": {{"Index": 1}},
        "ConditionLeft": {{"StateType": "Switch", "SourceType": "StateFile", "Index": {}}}}}]}})",
                       index);
}

struct SceneRigContent {
    struct Asset {
        std::string address;
        std::string text;
        std::string type = "SceneObject";
    };

    std::vector<std::pair<std::string, std::string>> scenes{};  // names and objects; "Title" is in the build list
    std::vector<Asset> assets{};
    SequenceRig::Texts sequences{};
    std::string nodes{};
    void (*types)(Host::TypeRegistry&) = nullptr;
};

struct SceneRig : SequenceRig {
    explicit SceneRig(const SceneRigContent& content)
        : SequenceRig(content.sequences, content.nodes, WithScenes(content)) {
        Neighbours::Enter<IVelinObjectController>(stage);
        Neighbours::Enter<ILocomotionController>(stage->locomotion);
        stage->player->MyTransform()->Self()->Survive();
        VelinManager::States()->InitializeFileState();
    }

    static VelinSceneController& Scenes() { return *VelinManager::Scenes(); }

    /// Changes to the scene, waits until its descriptor is ready, and returns that.
    Host::Ref<BaseSceneDescriptor> Enter(const std::string& name) {
        Finish(Scenes().LoadAndUnloadSingleSceneAsync(name, {}));
        return WaitUntilReady(name);
    }

    Host::Ref<BaseSceneDescriptor> WaitUntilReady(const std::string& name) {
        EXPECT_TRUE(WaitFor([&] {
            return DescriptorOf(name) && DescriptorOf(name)->InitializeState() == ProcessStateType::Ready;
        })) << name;
        return DescriptorOf(name);
    }

    static Host::Ref<BaseSceneDescriptor> DescriptorOf(const std::string& name) {
        const auto scene = Scenes().GetManagedScene(name);
        return scene ? scene->Descriptor() : nullptr;
    }

    static void StartNode(int index) {
        VelinManager::Instance()->StartVelinGame({ParamStartGame::GameLoadType::LoadSequence, index});
    }

    /// Returns the loaded scenes except that of the rig. The active one has a star: "Blank Street*".
    static std::string Loaded() {
        std::vector<std::string> names;
        for (const Host::Scene& scene : Host::Scenes::All()) {
            if (scene.Name() != "Rig") {
                names.push_back(scene.Name() + (scene == Host::Scenes::Active() ? "*" : ""));
            }
        }
        return fmt::format("{}", fmt::join(names, " "));
    }

    /// Returns the number of asset handles that have not been released.
    static int Handles() {
        int handles = 0;
        for (const auto& entry : Host::AssetStore::Running().Entries()) {
            handles += entry->handles;
        }
        return handles;
    }

    static float FarClip() { return Platform::VRPlatformManager::CameraState()->FarClip(); }
    static auto LaserMode() { return Platform::LaserInputModule::Instance()->CurrentLayerMode(); }

    glm::vec3 PlayerPosition() const { return stage->player->MyTransform()->Position(); }

    std::shared_ptr<Stage> stage = std::make_shared<Stage>();

    static Platform::RigOptions WithScenes(const SceneRigContent& content) {
        Platform::RigOptions options;
        const auto add = [&](const std::string& address, const std::string& file, const std::string& type,
                             const std::string& text) {
            options.files.emplace_back(file, text);
            options.catalogue +=
                fmt::format(R"(, {{"address": "{}", "file": "{}", "type": "{}"}})", address, file, type);
        };
        for (const auto& [name, objects] : content.scenes) {
            add("Velin/Scenes/" + name, "scenes/" + name + ".json", "Scene", R"({"$objects": [)" + objects + "]}");
        }
        for (const auto& [address, text, type] : content.assets) {
            add(address, "assets/" + address + ".json", type, text);
        }
        options.types.push_back([](Host::TypeRegistry& types) { types.Add<Notebook>(); });
        if (content.types) {
            options.types.push_back(content.types);
        }
        return options;
    }
};

}  // namespace Fennic::Velin
