// What makes a scene react: keyed references, and things that follow the head.
#include "TestContent.h"
#include "content/Content.h"
#include "engine/entities/addons/EntityAddonBokesphere.h"
#include "engine/scenes/wiring/ReferenceResolver.h"

#include <fmt/ranges.h>
#include <gtest/gtest.h>

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;

CONTENT_RULE(ReferencedComponentsAreAuthoredActive) {
    for (const auto& [referenced, place] : content.All<Fennic::Reference::ReferencedComponent>()) {
        // The flag is the object's own, as authored in the file.
        if (!referenced.Self()->IsActiveSelf()) {
            content.Report(place, "On an inactive object it never registers. Use m_DisableOnAwake.");
        }
    }
}

CONTENT_RULE(BokespheresAreRoots) {
    for (const auto& [addon, place] : content.All<EntityAddonBokesphere>()) {
        // One parent is enough for a report, whatever that parent is or does.
        if (addon.Place()->Parent()) {
            content.Report(place, "It follows the head only on a root object.");
        }
    }
}

// The room breaks each wiring rule once. Its first child is inactive and holds a referenced
// component, and its second child carries the addon although it has the room as its parent.
TEST(Content, ReportsWiringThatCannotWork) {
    const TestContent files{
        {"project.json", "{}"},
        {"catalogue.json", R"([{"address": "Room", "file": "room.json", "type": "SceneObject"}])"},
        {"room.json", R"({"$children": [{"$active": false, "$components": [{"$type": "ReferencedComponent"}]},
            {"$components": [{"$type": "EntityProp"}, {"$type": "EntityAddonBokesphere"}]}]})"},
    };
    // All faults become one text, so neither their order nor further faults from other rules can
    // upset the test. The expected fragments have to stay part of the messages above.
    const std::string faults = fmt::format("{}", fmt::join(Content(files.Folder()).Faults(), "\n"));
    for (const char* const expected : {"never registers", "only on a root"}) {
        EXPECT_TRUE(faults.contains(expected)) << expected << " is not among:\n" << faults;
    }
}

}  // namespace
}  // namespace ContentCheck
