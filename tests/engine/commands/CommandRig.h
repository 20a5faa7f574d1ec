// The engine with the real player. It plays commands, and creates objects that the test defines as JSON:
//
//     CommandRig rig;
//     const auto crate = rig.Prop();
//     rig.Finish(rig.Play({On("CommandEntityScale", {0}, R"("Scale": [2, 2, 2])")}, {crate}));
//
// The content has the mesh "Box", and the materials "Red" and "Blue". Steps (see Script.h) write their names into the
// trace.
#pragma once

#include "engine/player/WalkingRig.h"
#include "engine/scenes/SceneRig.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"

#include <fstream>

namespace Fennic::Velin {

/// Returns a command as JSON.
inline std::string Command(std::string_view type, std::string_view fields = "") {
    return fmt::format(R"({{"$type": "{}"{}{}}})", type, fields.empty() ? "" : ", ", fields);
}

/// Returns an entity command as JSON. Its targets are the object references with these indices.
inline std::string On(std::string_view type, const std::vector<int>& references, std::string_view fields = "") {
    std::vector<std::string> targets;
    for (const int index : references) {
        targets.push_back(fmt::format(R"({{"Type": "Processor", "PrimaryIndex": {}}})", index));
    }
    return Command(type, fmt::format(R"("TargetEntities": [{}]{}{})", fmt::join(targets, ", "),
                                     fields.empty() ? "" : ", ", fields));
}

struct CommandRig : WalkingRig {
    using Object = Host::Ref<Host::SceneObject>;
    using Commands = std::vector<std::string>;
    using Playing = Host::Task<int>;

    /// File variable 3, as the variable to which a command writes its result.
    static constexpr std::string_view Result = R"({"SourceType": "StateFile", "Index": 3})";

    explicit CommandRig(const SceneRigContent& content = {}) : WalkingRig({.rig = With(content)}) {
        VelinManager::States()->InitializeFileState();
        log.clear();
    }

    static int ResultValue() { return VelinManager::States()->GetFileVariable(3); }
    static void SetResultValue(int value) { VelinManager::States()->SetFileVariable(3, value); }

    /// Loads the commands as a sequence, and returns a processor that is ready to play it.
    std::shared_ptr<SequenceProcessor> Load(const Commands& commands, SequenceProcessor::GameObjects objects = {}) {
        const int index =
            FirstOwnSequence +
            Write("sequence", m_sequences, fmt::format(R"({{"m_commandList": [{}]}})", fmt::join(commands, ", ")));
        const auto processor = std::make_shared<SequenceProcessor>(
            Finish(VelinManager::Sequence()->RequestAdditionalSequenceAsync(index)));
        processor->SetGameObjectReference(std::move(objects));
        processor->RequestProcessAfterPreload();
        return processor;
    }

    Playing Play(const Commands& commands, SequenceProcessor::GameObjects objects = {},
                 Host::CancellationToken token = {}) {
        return Load(commands, std::move(objects))->PlayAsync(std::move(token));
    }

    /// Waits for the end of the run. Returns the message of its failure, or an empty text.
    std::string FailureOf(const Playing& playing) {
        try {
            Finish(playing);
        } catch (const std::exception& failure) {
            return failure.what();
        }
        return {};
    }

    /// Creates an object with these JSON members, in which "#it" refers to the object itself.
    Object Make(std::string_view members) {
        const int index = Write("object", m_objects, fmt::format(R"({{"$name": "It", "$id": "it", {}}})", members));
        const Object object = Host::Clone(Host::Assets::BuiltIn<Host::SceneObject>(fmt::format("Object{}", index)));
        object->SetObjectName("It");
        return object;
    }

    /// Creates a visible prop with these further components and children.
    Object Prop(std::string_view components = "", std::string_view children = "") {
        const Object prop = Make(fmt::format(R"("$components": [{{"$type": "EntityProp"}}{}{}], "$children": [{}])",
                                             components.empty() ? "" : ", ", components, children));
        prop->Get<BaseEntity>()->SetInitialSpawnFlag(true, true);
        return prop;
    }

private:
    // The number of files of each kind in the catalogue. They are written when a test needs them.
    static constexpr int Files = 96;
    static constexpr int FirstOwnSequence = 1000;

    int Write(std::string_view kind, int& count, const std::string& text) {
        std::ofstream(fmt::format("{}/{}{}.json", content.Folder(), kind, count)) << text;
        return count++;
    }

    static Platform::RigOptions With(SceneRigContent content) {
        content.assets.push_back({"Box", R"({"shapes": [{"shape": "box", "size": 1}]})", "Mesh"});
        content.assets.push_back({"Red", R"({"m_colors": {"_Color": "#FF0000"}})", "Material"});
        content.assets.push_back({"Blue", R"({"m_colors": {"_Color": "#0000FF"}})", "Material"});
        auto options = SequenceRig::WithSequences(content.sequences, content.nodes, SceneRig::WithScenes(content));
        for (int i = 0; i < Files; ++i) {
            options.catalogue += fmt::format(R"(,
                {{"address": "Velin/Sequences/{1}", "file": "sequence{0}.json", "type": "DataSequence"}},
                {{"address": "Object{0}", "file": "object{0}.json", "type": "SceneObject"}})",
                                             i, FirstOwnSequence + i);
        }
        return options;
    }

    int m_sequences = 0;
    int m_objects = 0;
};

}  // namespace Fennic::Velin
