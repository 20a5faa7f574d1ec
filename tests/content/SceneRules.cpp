// Descriptors, and which kind of scene may stand where in the story.
#include "TestContent.h"
#include "content/Content.h"
#include "engine/commands/scene/BaseCommandGameObject.h"
#include "engine/commands/scene/TransitionCommands.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/scenes/descriptors/SceneDescriptorEvent.h"
#include "engine/scenes/descriptors/SceneDescriptorHelper.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "engine/state/ParamStoryline.h"
#include "host/objects/Stage.h"

#include <gtest/gtest.h>

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;
using Descriptor = Host::Ref<BaseSceneDescriptor>;
using Names = std::vector<std::string>;

// Inactive objects are searched too. Without them a descriptor on an inactive object would not be
// found, and ScenesHaveOneDescriptorOnAnActiveRoot could not report it. The order is that of the
// roots, which decides what DescriptorOf takes as the first.
std::vector<Descriptor> DescriptorsIn(const Tree& tree) {
    std::vector<Descriptor> descriptors;
    for (const Host::Transform* const root : tree.objects->roots) {
        std::ranges::copy(root->Self()->GetAllBelow<BaseSceneDescriptor>(Host::Inactive::Include),
                          std::back_inserter(descriptors));
    }
    return descriptors;
}

/// Empty when there is no such scene, or it has no descriptor.
Descriptor DescriptorOf(const Content& content, const std::string& scene) {
    // Trees that are no scenes are skipped even if they have the same name. When a scene has
    // several descriptors the first one answers for it; the surplus is left to
    // ScenesHaveOneDescriptorOnAnActiveRoot.
    for (const Tree& tree : content.Trees()) {
        if (tree.isScene && tree.name == scene && !DescriptorsIn(tree).empty()) {
            return DescriptorsIn(tree).front();
        }
    }
    return nullptr;
}

/// For a scene whose start-up somebody awaits while he keeps the engine busy.
void RequireBackground(Content& content, const std::string& scene, const Place& place) {
    const Descriptor descriptor = DescriptorOf(content, scene);
    // A scene that does not exist is passed over here, since null from DescriptorOf cannot tell a
    // missing scene from one without a descriptor. The rules below ask HasScene for the same
    // reason.
    if (content.HasScene(scene) && (!descriptor || SceneDescriptorHelper::IsTypeEvent(descriptor))) {
        content.Report(place, fmt::format("The scene \"{}\" needs a descriptor, and none of an event scene.", scene));
    }
}

CONTENT_RULE(ScenesHaveOneDescriptorOnAnActiveRoot) {
    for (const Tree& tree : content.Trees()) {
        // A tree that is no scene gets an empty list, so a template may carry a descriptor
        // anywhere.
        const auto descriptors = tree.isScene ? DescriptorsIn(tree) : std::vector<Descriptor>();
        if (descriptors.size() > 1) {
            content.Report(tree.place, "A scene can have only one descriptor.");
        }
        for (const Descriptor& descriptor : descriptors) {
            // No parent means that the object is a root. For a root its own active flag is
            // decisive, as nothing stands above it that could switch it off.
            if (descriptor->Place()->Parent() || !descriptor->Self()->IsActiveSelf()) {
                content.Report(content.PlaceOf(*descriptor), "A descriptor has to be on an active root object.");
            }
        }
    }
}

CONTENT_RULE(EventScenesAddBackgrounds) {
    for (const auto& [descriptor, place] : content.All<SceneDescriptorEvent>()) {
        const auto& toggled = FieldOf<Names>(descriptor, "m_scenesToggledByStoryline");
        const auto& added = FieldOf<Names>(descriptor, "m_scenesToAdd");
        // Each toggled scene is checked, because the state of the story decides which of them is
        // used.
        for (const std::string& scene : toggled) {
            RequireBackground(content, scene, place / "m_scenesToggledByStoryline");
        }
        // The first added scene takes this part when no scene is toggled. The entries after it are
        // not checked, so they may be event scenes or have no descriptor.
        if (toggled.empty() && !added.empty()) {
            RequireBackground(content, added.front(), place / "m_scenesToAdd");
        }
        if (std::ranges::count(added, "") > 0) {
            content.Report(place / "m_scenesToAdd", "An empty entry fails the scene's start-up.");
        }
    }
}

CONTENT_RULE(NodesHaveTheRightKindOfScene) {
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        const std::string& scene = node.TargetScene;
        if (node.StoryProcessMode == StoryProcessModeType::SceneBased) {
            // A memory room never ends its node: the chart starts the next one.
            const bool isMemoryRoom = scene.starts_with("EvtMemoryRoom_");
            // As gives null for a descriptor of another class, so a SceneDescriptorTemplate fails
            // here just as a background descriptor does.
            if (content.HasScene(scene) && !isMemoryRoom && !DescriptorOf(content, scene).As<SceneDescriptorEvent>()) {
                content.Report(place / "TargetScene", "The scene of a node needs a SceneDescriptorEvent.");
            }
        } else if (const auto sequence =
                       content.Asset<DataSequence>(VelinAddress::GetAddressSequence(node.SequenceIndex))) {
            // Nodes of every mode but SceneBased come here, and those whose sequence is not found
            // are passed over. BackgroundIndex selects one entry of this list; the other scenes of
            // the sequence may be of any kind.
            const Names& scenes = sequence->SceneNamesToLoad;
            // std::ssize is signed, so a negative index is compared as a negative number. With one
            // scene in the list, 0 is the one index that passes; an index outside the list selects
            // no scene and gives no report from this rule.
            if (node.BackgroundIndex >= 0 && node.BackgroundIndex < std::ssize(scenes)) {
                RequireBackground(content, scenes[node.BackgroundIndex], place / "BackgroundIndex");
            }
        }
    }
}

CONTENT_RULE(TransitionsLeadToEventScenes) {
    for (const auto& [transition, place] : content.All<CommandSceneTransition>()) {
        const Descriptor descriptor = DescriptorOf(content, transition.TargetNameScene);
        // A target that does not exist is left to another check, so it does not get a second
        // report about its descriptor.
        if (content.HasScene(transition.TargetNameScene) &&
            !(descriptor && SceneDescriptorHelper::IsTypeEvent(descriptor))) {
            content.Report(place / "TargetNameScene", "Only the descriptor of an event scene places the player.");
        }
    }
}

CONTENT_RULE(TransitionsOutliveTheirComponent) {
    // Two commands can change the scene: a transition does so by itself, and a recall of the spawn
    // point does unless IgnoreSceneTransition is set. dynamic_cast of a null pointer gives null,
    // so an empty command counts as neither.
    const auto changesScene = [](const std::shared_ptr<BaseCommand>& command) {
        const auto* const recall = dynamic_cast<CommandRecallTmpSpawnPoint*>(command.get());
        return recall ? !recall->IgnoreSceneTransition
                      : dynamic_cast<CommandSceneTransition*>(command.get()) != nullptr;
    };
    for (const auto& [component, place] : content.All<SequenceComponentEmbed>()) {
        // The component belongs to the scene that the transition unloads. Its destruction cancels
        // the running commands, and the load that should follow is lost. One such command in the
        // list is enough for the report.
        if (FieldOf<bool>(component, "m_autoCancelOnDestroy") &&
            std::ranges::any_of(component.CommandList().List, changesScene)) {
            content.Report(place / "m_autoCancelOnDestroy", "This stops its transition between unload and load.");
        }
    }
}

CONTENT_RULE(NodesHaveNoObjectCommands) {
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        // The sequence is found by the node's number, whatever its mode. A node without a sequence
        // asset has no commands to check.
        const auto sequence = content.Asset<DataSequence>(VelinAddress::GetAddressSequence(node.SequenceIndex));
        // The cast is to the common base, so new commands derived from BaseCommandGameObject are
        // covered without a change here.
        if (sequence && std::ranges::any_of(sequence->CommandList().List, [](const auto& command) {
                return dynamic_cast<BaseCommandGameObject*>(command.get()) != nullptr;
            })) {
            content.Report(place / "SequenceIndex", "Its object commands do nothing: only a component has objects.");
        }
    }
}

// Hall has no descriptor, so the transition back to Hall is reported, while Attic is in no list of
// scenes and is reported as missing. The component cancels on destroy with both transitions in its
// list. Node 2 finds 2.json through its address and meets an object command there.
TEST(Content, ReportsSceneCommandsThatCannotWork) {
    const TestContent files{
        {"project.json", R"({"scenes": ["Hall"]})"},
        {"scenes/Hall.json", R"({"$objects": [{"$components": [
            {"$type": "SequenceComponentEmbed", "m_autoCancelOnDestroy": true, "m_commands": [
                {"$type": "CommandSceneTransition", "TargetNameScene": "Hall"},
                {"$type": "CommandSceneTransition", "TargetNameScene": "Attic"}]}]}]})"},
        {"catalogue.json", R"([{"address": "Story", "file": "story.json", "type": "DataStoryline"},
                               {"address": "Velin/Sequences/2", "file": "2.json", "type": "DataSequence"}])"},
        {"story.json", R"({"Params": [{"SequenceIndex": 2, "StoryProcessMode": "SequenceBased"}]})"},
        {"2.json", R"({"m_commandList": [{"$type": "CommandGameObjectSetActive"}]})"},
    };
    // The faults are joined into one text and searched for parts. Their order does not matter, and
    // further faults do not fail the test.
    const std::string faults = fmt::format("{}", fmt::join(Content(files.Folder()).Faults(), "\n"));
    for (const char* const expected :
         {"places the player", "no scene \"Attic\"", "between unload and load", "only a component has objects"}) {
        EXPECT_TRUE(faults.contains(expected)) << expected << " is not among:\n" << faults;
    }
}

// Event adds itself as its first scene and is an event scene, which is the wrong kind for that
// place. Its second entry is empty. Twice has a descriptor on the root and another on the child,
// so it has one too many and one that is not on a root. Node 1 wants an event scene and gets
// Twice; node 2 takes Event as its background.
TEST(Content, ReportsDescriptorsInTheWrongPlace) {
    const TestContent files{
        {"project.json", R"({"scenes": ["Event", "Twice"]})"},
        {"scenes/Event.json", R"({"$objects": [{"$components": [
            {"$type": "SceneDescriptorEvent", "m_scenesToAdd": ["Event", ""]}]}]})"},
        {"scenes/Twice.json", R"({"$objects": [{"$components": [{"$type": "SceneDescriptorTemplate"}],
            "$children": [{"$components": [{"$type": "SceneDescriptorTemplate"}]}]}]})"},
        {"catalogue.json", R"([{"address": "Story", "file": "story.json", "type": "DataStoryline"},
                               {"address": "Velin/Sequences/2", "file": "2.json", "type": "DataSequence"}])"},
        {"story.json", R"({"Params": [{"SequenceIndex": 1, "StoryProcessMode": "SceneBased", "TargetScene": "Twice"},
                                      {"SequenceIndex": 2, "StoryProcessMode": "SequenceBased"}]})"},
        {"2.json", R"({"SceneNamesToLoad": ["Event"]})"},
    };
    const std::string faults = fmt::format("{}", fmt::join(Content(files.Folder()).Faults(), "\n"));
    // Some parts begin with the name of the field, because the same message about the scene
    // "Event" arises at m_scenesToAdd and at BackgroundIndex. Without the field, one report would
    // satisfy both expectations.
    for (const char* const expected : {"only one descriptor", "active root", "m_scenesToAdd: The scene \"Event\"",
                                       "An empty entry", "TargetScene: The scene of a node", "BackgroundIndex: The"}) {
        EXPECT_TRUE(faults.contains(expected)) << expected << " is not among:\n" << faults;
    }
}

// The ghost lists Holo first and without data, then two entries of the default mode, so three
// reports come from one list. Its "#it" names the object itself, twice. The empty out.json shows
// that a fade-out without a curve is reported.
TEST(Content, ReportsAddonsThatCannotWork) {
    const TestContent files{
        {"project.json", "{}"},
        {"catalogue.json", R"([{"address": "Ghost", "file": "ghost.json", "type": "SceneObject"},
                               {"address": "Out", "file": "out.json", "type": "DataMaterialRendererParticleFadeOut"}])"},
        {"ghost.json",
         R"({"$id": "it", "$components": [{"$type": "MeshVisual"}, {"$type": "BackgroundAddonInteraction"},
            {"$type": "EntityAddonRendererGeneral", "_targetRederers": ["#it", "#it"],
             "m_addtionalComponents": [{"ComponentType": "Holo"}, {}, {}]}]})"},
        {"out.json", "{}"},
    };
    const std::string faults = fmt::format("{}", fmt::join(Content(files.Folder()).Faults(), "\n"));
    for (const char* const expected :
         {"needs an entity", "needs an ObjBackground", "renderer is listed twice", "[2]: This mode is listed twice",
          "without data", "list Dither first", "all at once"}) {
        EXPECT_TRUE(faults.contains(expected)) << expected << " is not among:\n" << faults;
    }
}

}  // namespace
}  // namespace ContentCheck
