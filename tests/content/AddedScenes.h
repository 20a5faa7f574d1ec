// Helps with rules about what is in a scene at run time: an event scene brings others along.
#pragma once

#include "content/CheckAll.h"
#include "engine/scenes/descriptors/BaseEventSceneDescriptor.h"

namespace ContentCheck {

/// Returns these scenes and those that their descriptors add.
inline std::set<std::string> WithAddedScenes(const Content& content, const std::vector<std::string>& scenes) {
    std::set<std::string> all(scenes.begin(), scenes.end());
    ForAll<Fennic::Velin::BaseEventSceneDescriptor>(content, [&](const auto& descriptor, const Tree& tree) {
        if (tree.isScene && std::ranges::count(scenes, tree.name)) {
            for (const char* const list : {"m_scenesToggledByStoryline", "m_scenesToAdd", "m_scenesToAddEvt"}) {
                const auto& added = FieldOf<std::vector<std::string>>(descriptor, list);
                all.insert(added.begin(), added.end());
            }
        }
    });
    return all;
}

}  // namespace ContentCheck
