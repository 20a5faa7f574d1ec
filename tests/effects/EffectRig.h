// A world for tests of the effects, with one scene whose objects the test defines:
//
//     EffectRig rig(EffectRig::Thing("Box", R"("Red")", R"({"$type": "DitherActivator", "m_renderer": "#Box"})"));
//
// The content has the materials "Red" and "Blue", and the asset "Own", whose type and text the test may set.
#pragma once

#include "TestWorld.h"
#include "effects/EffectTypes.h"
#include "host/content/Scenes.h"
#include "host/objects/Destruction.h"
#include "host/picture/visuals/Visual.h"

#include <fmt/format.h>

namespace Fennic {

struct EffectRig {
    static constexpr double FrameSeconds = 0.25;

    explicit EffectRig(const std::string& objects, const std::string& ownType = "Material",
                       const std::string& own = "{}")
        : content{{"project.json", R"({"scenes": ["Room"]})"},
                  {"catalogue.json", R"([{"address": "Red", "file": "red.json", "type": "Material"},
                                         {"address": "Blue", "file": "blue.json", "type": "Material"},
                                         {"address": "Own", "file": "own.json", "type": ")" +
                                         ownType + R"("}])"},
                  {"red.json", R"({"m_colors": {"_Color": "#FF0000"}, "m_floats": {"_Outline": 2}})"},
                  {"blue.json", R"({"m_colors": {"_Color": "#0000FF"}, "m_floats": {"_Outline": 4}})"},
                  {"own.json", own},
                  {"scenes/Room.json", R"({"$objects": [)" + objects + "]}"}} {
        Host::Scenes::LoadAsync("Room").Forget();
        Frames(1);
    }

    void Frames(int count) { world.Run(count, FrameSeconds); }

    /// Returns an object as JSON, with a visual of these materials and further components. Its name is also its id.
    static std::string Thing(std::string_view name, std::string_view materials, std::string_view components = "") {
        return fmt::format(R"({{"$name": "{0}", "$id": "{0}",
                               "$components": [{{"$type": "MeshVisual", "m_materials": [{1}]}}{2}{3}]}})",
                           name, materials, components.empty() ? "" : ", ", components);
    }

    template <class T = Host::Visual>
    static Host::Ref<T> Find(std::string_view name) {
        for (const auto& found : Host::SceneObject::FindAll<T>()) {
            if (found->ObjectName() == name) {
                return found;
            }
        }
        return nullptr;
    }

    static Host::Ref<Host::Material> Asset(const std::string& address) {
        return Host::Assets::BuiltIn<Host::Material>(address);
    }

    const TestContent content;
    TestWorld world{{.application = {.contentFolder = content.Folder()}, .types = {RegisterEffectTypes}}};
};

}  // namespace Fennic
