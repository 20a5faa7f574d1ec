/*
 * Works out which scenes can be there together, and from that which scenes surround the commands
 * of a file. WithAddedScenes widens a list of scenes by what their descriptors add;
 * ScenesDuringCommands calls it for sequence-based nodes and for single scenes, and collects the
 * results as groups. Beside then joins the groups that share a scene, so the groups have to be
 * complete before it is called. Sequences played by a component come last, because they take over
 * what was found for the scene of that component.
 */
#include "content/AddedScenes.h"

#include "engine/core/data/VelinAddress.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/scenes/descriptors/BaseEventSceneDescriptor.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "engine/state/ParamStoryline.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;

/// Returns the scenes that can be there together with this one.
Names Beside(const std::string& scene, const std::vector<Names>& groups) {
    Names all;
    for (const Names& group : groups) {
        if (group.contains(scene)) {
            all.insert(group.begin(), group.end());
        }
    }
    return all;
}

Host::Ref<BaseDataSequence> SequenceOf(const Content& content, const BaseSequenceComponentOfAsset& player) {
    const auto* const loading = dynamic_cast<const SequenceComponentAddressable*>(&player);
    return loading ? content.Asset<BaseDataSequence>(loading->ReferenceSequence().key)
                   : static_cast<const SequenceComponentScriptable&>(player).Data();
}

}  // namespace

// Goes one step only: descriptors of the added scenes are not followed, unless those scenes are in
// the given list too.
Names WithAddedScenes(const Content& content, const std::vector<std::string>& scenes) {
    Names all(scenes.begin(), scenes.end());
    ForAll<BaseEventSceneDescriptor>(content, [&](const auto& descriptor, const Tree& tree) {
        if (tree.isScene && std::ranges::count(scenes, tree.name)) {
            for (const char* const list : {"m_scenesToggledByStoryline", "m_scenesToAdd", "m_scenesToAddEvt"}) {
                const auto& added = FieldOf<std::vector<std::string>>(descriptor, list);
                all.insert(added.begin(), added.end());
            }
        }
    });
    return all;
}

std::map<std::string, Names> ScenesDuringCommands(const Content& content) {
    std::map<std::string, Names> scenes;
    std::map<const Host::Object*, std::string> files;
    std::vector<Names> groups;
    for (const auto& [sequence, place] : content.All<BaseDataSequence>()) {
        files[&sequence] = place.file;
    }
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        const auto sequence = content.Asset<DataSequence>(VelinAddress::GetAddressSequence(node.SequenceIndex));
        if (node.StoryProcessMode == StoryProcessModeType::SequenceBased && sequence) {
            groups.push_back(WithAddedScenes(content, sequence->SceneNamesToLoad));
            // The copy is needed because merge moves names out of its source, and Beside still
            // reads this group later.
            scenes[files[sequence.Get()]].merge(Names(groups.back()));
        }
    }
    for (const Tree& tree : content.Trees()) {
        if (tree.isScene) {
            groups.push_back(WithAddedScenes(content, {tree.name}));
        }
    }
    // With the groups {A, B} and {B, C}, B gets all three scenes, but A gets only A and B.
    for (const Tree& tree : content.Trees()) {
        if (tree.isScene) {
            scenes[tree.place.file] = Beside(tree.name, groups);
        }
    }
    ForAll<BaseSequenceComponentOfAsset>(content, [&](const auto& player, const Tree& tree) {
        if (const auto sequence = SequenceOf(content, player); sequence && tree.isScene) {
            scenes[files[sequence.Get()]].merge(Names(scenes[tree.place.file]));
        }
    });
    return scenes;
}

}  // namespace ContentCheck
