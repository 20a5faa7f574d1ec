// A running engine with the test's own assets, and objects that are created from them:
//
//     LookRig rig({{"Crate", "SceneObject", R"({"$components": [...]})"}});
//     const auto look = rig.Make<BaseEntityAddonRenderer>("Crate");
//     rig.Run(4);                                     // half a second: one whole fade
//
// The content has the mesh "Box", and the materials "Red" (outlined) and "Blue". The characters 1 and 2 are copies of
// the template "Character". The engine also uses the templates "Emotion" and "SpeakerFollower", if the test defines
// them.
#pragma once

#include "engine/EngineRig.h"
#include "engine/entities/BaseEntityProp.h"
#include "engine/entities/VelinObjectController.h"
#include "host/content/AssetStore.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Velin {

struct LookRig : EngineRig {
    struct Asset {
        std::string address;
        std::string type;
        std::string json;
    };

    explicit LookRig(std::vector<Asset> assets) : EngineRig(With(std::move(assets))) {
        auto& prefabs = const_cast<VelinPrefabs&>(VelinManager::Prefabs());
        prefabs.Emotion = Get<Host::SceneObject>("Emotion");
        prefabs.SpeakerFollower = Get<Host::SceneObject>("SpeakerFollower");
        Start();
        log.clear();
    }

    /// Runs frames of an eighth of a second.
    void Run(int frames = 1) { world.Run(frames, 0.125); }

    /// Returns an asset without a handle, or an empty reference if there is none.
    template <class T>
    static Host::Ref<T> Get(const std::string& address) {
        return Host::Assets::BuiltIn<T>(address);
    }

    /// Copies a template, and returns the component of this class on its root.
    template <class T>
    static Host::Ref<T> Make(const std::string& address) {
        return Host::Clone(Get<Host::SceneObject>(address))->Get<T>();
    }

    template <class T>
    static int HandlesOf(const std::string& address) {
        return Host::AssetStore::Running().Require(address, typeid(T)).handles;
    }

    /// Returns a child object as JSON: a box with these materials. Its name is also its id.
    static std::string Box(std::string_view name, std::string_view materials) {
        return fmt::format(R"({{"$name": "{0}", "$id": "{0}",
            "$components": [{{"$type": "MeshVisual", "m_mesh": "Box", "m_materials": [{1}]}}]}})",
                           name, materials);
    }

private:
    static Platform::RigOptions With(std::vector<Asset> assets) {
        assets.push_back({"Box", "Mesh", R"({"shapes": [{"shape": "box", "size": 1}]})"});
        assets.push_back({"Red", "Material", R"({"m_colors": {"_Color": "#FF0000"}, "m_floats": {"_Outline": 0.5}})"});
        assets.push_back({"Blue", "Material", R"({"m_colors": {"_Color": "#0000FF"}})"});
        Platform::RigOptions options;
        for (const auto& [address, type, json] : assets) {
            const std::string file = fmt::format("looks/{}.json", options.files.size());
            options.catalogue +=
                fmt::format(R"(, {{"address": "{}", "file": "{}", "type": "{}"}})", address, file, type);
            options.files.emplace_back(file, json);
        }
        options.files.emplace_back("engine/characters.json", R"({"Params": [{"Index": 0},
            {"Index": 1, "RefCharacter": "Character"}, {"Index": 2, "RefCharacter": "Character"}]})");
        return options;
    }
};

}  // namespace Fennic::Velin
