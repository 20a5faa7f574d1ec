// Numbers that name an entry of a list elsewhere. Beyond the end of that list there is nothing, and nothing happens.
#include "content/AddedScenes.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/entities/ParamEntityTarget.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "engine/state/ParamStoryline.h"
#include "game/commands/InventoryCommands.h"
#include "game/inventory/items/InventoryItemCollector.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;

// Checks that the numbers by which commands, targets and story nodes pick something stay within
// the list they point into. RequireObjects compares a command's targets with the objects of the
// component that holds it, since the command itself does not know that list. The other rules first
// work out which scene a target or node belongs to, and then measure the number against that
// scene's descriptor or its calls. Sizes are taken as signed numbers, so that a negative index is
// not mistaken for a huge one.
void RequireObjects(Content& content, const BaseSequenceComponent& component, const ListOfCommands& commands,
                    const Place& list) {
    const auto& objects = component.ObjectReferences();
    for (std::size_t i = 0; i < commands.size(); ++i) {
        const auto* const command = dynamic_cast<const BaseCommandGameObject*>(commands[i].get());
        const auto* const giving = dynamic_cast<const CommandInventoryItemSetter*>(command);
        // A command of another kind fails the cast and gets an empty list here, so the body is
        // skipped for it.
        for (const int index : command ? command->TargetIndexes : std::vector<int>()) {
            // With 3 objects, 3 is reported, while 2 goes on to the item check. A negative index
            // passes this test, and index >= 0 then keeps it from being used as a subscript.
            if (index >= std::ssize(objects)) {
                content.Report(list / i / "TargetIndexes",
                               fmt::format("There is no object {} in m_objectReferences. The first one is 0.", index));
            } else if (const auto collector = giving && index >= 0 && objects[index]
                                                  ? objects[index]->Get<InventoryItemCollector>()
                                                  : nullptr;
                       collector && giving->InventoryItemIndex >= std::ssize(collector->CommandInventoryItemList())) {
                content.Report(list / i / "InventoryItemIndex",
                               fmt::format("\"{}\" has no item {} in m_commandInventoryItemList. The first one is 0.",
                                           collector->ObjectName(), giving->InventoryItemIndex));
            }
        }
    }
}

CONTENT_RULE(CommandsFindTheirObjects) {
    for (const auto& [component, place] : content.All<SequenceComponentEmbed>()) {
        RequireObjects(content, component, component.CommandList().List, place / "m_commands");
    }
    for (const auto& [component, place] : content.All<SequenceComponentScriptable>()) {
        // The commands come from the component's data, but the objects from the component itself,
        // so the same commands can be right in one place and wrong in another.
        if (component.Data()) {
            RequireObjects(content, component, component.Data()->CommandList().List, place / "m_dataSequence");
        }
    }
}

/// The most entities that one of these scenes lists.
int MostEntities(const Content& content, const Names& scenes) {
    int most = 0;
    ForAll<BaseSceneDescriptor>(content, [&](const auto& descriptor, const Tree& tree) {
        // Taking the largest count makes the check lenient: with scenes of 4 and 7 entities, index
        // 5 passes although the first scene lacks it. If no descriptor matches, the result stays
        // 0.
        if (tree.isScene && scenes.contains(tree.name)) {
            most = std::max(most, static_cast<int>(descriptor.SceneEntities().size()));
        }
    });
    return most;
}

CONTENT_RULE(TargetsAreAmongTheEntitiesOfTheirScene) {
    const auto scenes = ScenesDuringCommands(content);
    for (const auto& [target, place] : content.All<ParamEntityTarget>()) {
        const auto known = scenes.find(place.file);
        // A target whose file has no known scene cannot be measured against anything, so it is
        // passed over, not reported.
        if (target.Type != EntityTargetType::PropScene || known == scenes.end()) {
            continue;
        }
        const int entities = MostEntities(content, known->second);
        // Here a negative index is a fault too. With a count of 0, no index is right.
        if (target.PrimaryIndex < 0 || target.PrimaryIndex >= entities) {
            content.Report(place,
                           fmt::format("The scene has no entity {}: m_sceneEntities lists {}, and the first one is 0.",
                                       target.PrimaryIndex, entities));
        }
    }
}

CONTENT_RULE(NodesBeginAtASpawnOfTheirScene) {
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        const auto sequence = content.Asset<DataSequence>(VelinAddress::GetAddressSequence(node.SequenceIndex));
        std::string scene = node.TargetScene;
        if (node.StoryProcessMode == StoryProcessModeType::SequenceBased && sequence) {
            const auto& scenes = sequence->SceneNamesToLoad;
            // Index 0 is let through even when the list is empty. Beyond the end there is no scene
            // whose spawns could be compared, hence the continue.
            if (node.BackgroundIndex > 0 && node.BackgroundIndex >= std::ssize(scenes)) {
                content.Report(place / "BackgroundIndex",
                               "Its sequence has fewer SceneNamesToLoad. The first one is 0.");
                continue;
            }
            // A negative index counts as 0: of two scenes, -1 and 0 both choose the first, and 1
            // the second.
            scene = scenes.empty() ? "" : scenes[std::max(node.BackgroundIndex, 0)];
        }
        ForAll<BaseSceneDescriptor>(content, [&](const auto& descriptor, const Tree& tree) {
            // Spawn 0 passes even if the scene lists no spawns. With 2 spawns, 2 is the first
            // number reported.
            if (tree.isScene && tree.name == scene && node.SpawnIndex > 0 &&
                node.SpawnIndex >= std::ssize(descriptor.PlayerSpawns())) {
                content.Report(place / "SpawnIndex",
                               fmt::format("The scene {} has fewer m_playerSpawns. The first one is 0.", scene));
            }
        });
    }
}

/// For nodes with a scene, which ends them by an authored call.
CONTENT_RULE(ResultsLeadToANode) {
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        for (const Tree& tree : content.Trees()) {
            if (!tree.isScene || tree.name != node.TargetScene || node.NextTarget.empty()) {
                continue;
            }
            for (const Call& call : content.Calls()) {
                // With two entries in NextTarget, the argument "2" is reported and "1" is not. An
                // argument that does not begin with a number is read as 0, which passes because
                // the list is not empty here. A scene that serves several nodes has its calls
                // compared with the list of each.
                if (call.place.file == tree.place.file && call.operation == "RequestQuitSceneToStoryline" &&
                    std::atoi(call.argument.c_str()) >= std::ssize(node.NextTarget)) {
                    content.Report(call.place,
                                   fmt::format("It ends node {} with the result {}, for which its NextTarget "
                                               "has no entry. The first one is 0.",
                                               node.SequenceIndex, call.argument));
                }
            }
        }
    }
}

}  // namespace
}  // namespace ContentCheck
