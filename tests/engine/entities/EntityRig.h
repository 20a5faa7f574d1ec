// A running engine with a few templates to load, and functions that create props:
//
//     EntityRig engine;
//     const auto crate = engine.ShownProp("Crate", {0, 1, 0});
//     engine.LoadGlobalProps(1, {0, 2});              // the crate and the cup of sequence 1
//     engine.Run(4);                                  // half a second: one whole fade
//
// Sequence 1 lists the global props "Crate", "" and "Cup", sequence 2 only "Cup". The effects are "Sparks" and "Rain".
// The characters 2, 5, 7 and 9 have a template; 3 has none, that of 4 is unknown, and that of 6 is no entity.
#pragma once

#include "engine/EngineRig.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/BaseEntityProp.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/loading/PreloadController.h"

#include <algorithm>

namespace Fennic::Velin {

struct EntityRig : EngineRig {
    enum class Engine { Started, NotStarted };

    explicit EntityRig(Engine engine = Engine::Started) : EngineRig(WithTemplates()) {
        if (engine == Engine::Started) {
            Start();
        }
        log.clear();
    }

    /// Runs frames of an eighth of a second.
    void Run(int frames = 1) { world.Run(frames, 0.125); }

    /// Creates an entity on a root object at `position`.
    template <class T = EntityProp>
    static Host::Ref<T> Make(const std::string& name, const glm::vec3& position = {0, 0, 0}) {
        const auto object = Host::SceneObject::Create(name);
        object->Place()->SetPosition(position);
        return object->Add<T>();
    }

    /// Creates a prop that is spawned and fully visible. A reset despawns it.
    static Host::Ref<EntityProp> ShownProp(const std::string& name, const glm::vec3& position = {0, 0, 0}) {
        const auto prop = Make(name, position);
        prop->ForceSetVisible(true);
        prop->Spawn();
        return prop;
    }

    /// Makes `sequence` the current one, and starts to preload its props with these indices.
    Host::Task<> RequestGlobalProps(int sequence, const std::vector<int>& indices, Host::CancellationToken token = {}) {
        const auto set = std::make_shared<PreloadSet>();
        for (const int index : indices) {
            set->AddPreload(PreloadDefine::IntType::GlobalProp, {index, ReferenceFlag::LoadRequested});
        }
        Finish(VelinManager::Sequence()->LoadPrimarySequenceAsync(sequence));
        const auto registration = VelinManager::Preloads()->RegisterPreload(set, nullptr);
        const auto request = VelinManager::Preloads()->RequestPreloadAsync(std::move(token));
        registration->Dispose();
        return request;
    }
    void LoadGlobalProps(int sequence, const std::vector<int>& indices) {
        Finish(RequestGlobalProps(sequence, indices));
    }

    /// Returns the number of scene objects whose names begin with this text, including inactive ones.
    static int CountObjects(std::string_view name) {
        const auto all = Host::SceneObject::FindAll<Host::Transform>(Host::Inactive::Include);
        return static_cast<int>(
            std::ranges::count_if(all, [&](const auto& each) { return each->ObjectName().starts_with(name); }));
    }

private:
    static Platform::RigOptions WithTemplates() {
        Platform::RigOptions options;
        const auto add = [&](const std::string& address, std::string_view type, const std::string& json) {
            const std::string file = fmt::format("entities/{}.json", options.files.size());
            options.catalogue +=
                fmt::format(R"(, {{"address": "{}", "file": "{}", "type": "{}"}})", address, file, type);
            options.files.emplace_back(file, json);
        };
        add("Velin/Props/Crate", "SceneObject", R"({"$name": "Crate", "$position": [0, 2, 0],
            "$components": [{"$type": "EntityProp", "m_spawnOnStart": true, "m_customPivots": ["#lid", null]}],
            "$children": [{"$name": "Lid", "$id": "lid", "$position": [0, 1, 0]}]})");
        add("Velin/Props/Cup", "SceneObject", R"({"$name": "Cup", "$components": [{"$type": "EntityProp"}]})");
        add("Figure", "SceneObject", R"({"$name": "Figure",
            "$components": [{"$type": "EntityCharacter", "_animator": "#body", "m_pivotDummyHandRight": "#hand"}],
            "$children": [{"$name": "Body", "$id": "body", "$position": [0, 1, 0], "$components": [{"$type": "StateAnimator"}]},
                          {"$name": "Palm", "$id": "hand"}]})");
        add("Rock", "SceneObject", R"({"$name": "Rock"})");
        add("Velin/Effects/Sparks", "SceneObject", R"({"$name": "Sparks"})");
        add("Velin/Effects/Rain", "SceneObject", R"({"$name": "Rain"})");
        add("Street", "Scene", R"({"$objects": [{"$name": "Hook", "$position": [5, 0, 0]}]})");
        add("Velin/Scenes/Yard", "Scene", R"({"$objects": [
            {"$components": [{"$type": "SceneDescriptorEvent", "m_sceneEntities": ["#well"]}]},
            {"$name": "Well", "$id": "well", "$components": [{"$type": "EntityProp"}]}]})");
        add("Velin/Sequences/1", "DataSequence", R"({"GlobalProps": ["Crate", "", "Cup"]})");
        add("Velin/Sequences/2", "DataSequence", R"({"GlobalProps": ["Cup"]})");
        options.files.emplace_back("engine/characters.json", R"({"Params": [
            {"Index": 2, "RefCharacter": "Figure"}, {"Index": 5, "RefCharacter": "Figure"},
            {"Index": 7, "RefCharacter": "Figure"}, {"Index": 9, "RefCharacter": "Figure"},
            {"Index": 3}, {"Index": 4, "RefCharacter": "Nowhere"}, {"Index": 6, "RefCharacter": "Rock"}]})");
        return options;
    }
};

/// Returns the message of the exception that `work` throws, or an empty text if it throws none.
template <class Work>
std::string FailureOf(Work work) {
    try {
        work();
    } catch (const std::exception& failure) {
        return failure.what();
    }
    return {};
}

}  // namespace Fennic::Velin
