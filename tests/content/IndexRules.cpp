// Numbers that name an entry of a list elsewhere. Beyond the end of that list there is nothing, and nothing happens.
#include "content/AddedScenes.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/entities/ParamEntityTarget.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "game/commands/InventoryCommands.h"
#include "game/inventory/items/InventoryItemCollector.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;

void RequireObjects(Content& content, const BaseSequenceComponent& component, const ListOfCommands& commands,
                    const Place& list) {
    const auto& objects = component.ObjectReferences();
    for (std::size_t i = 0; i < commands.size(); ++i) {
        const auto* const command = dynamic_cast<const BaseCommandGameObject*>(commands[i].get());
        const auto* const giving = dynamic_cast<const CommandInventoryItemSetter*>(command);
        for (const int index : command ? command->TargetIndexes : std::vector<int>()) {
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
        if (component.Data()) {
            RequireObjects(content, component, component.Data()->CommandList().List, place / "m_dataSequence");
        }
    }
}

/// The most entities that one of these scenes lists.
int MostEntities(const Content& content, const Names& scenes) {
    int most = 0;
    ForAll<BaseSceneDescriptor>(content, [&](const auto& descriptor, const Tree& tree) {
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
        if (target.Type != EntityTargetType::PropScene || known == scenes.end()) {
            continue;
        }
        if (const int entities = MostEntities(content, known->second); target.PrimaryIndex >= entities) {
            content.Report(place,
                           fmt::format("The scene has no entity {}: m_sceneEntities lists {}, and the first one is 0.",
                                       target.PrimaryIndex, entities));
        }
    }
}

}  // namespace
}  // namespace ContentCheck
