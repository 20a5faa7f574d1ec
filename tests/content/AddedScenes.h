// Helps with rules about what is there together at run time: an event scene brings others along, and a sequence plays
// in the scenes that load it.
#pragma once

#include "content/CheckAll.h"

#include <map>
#include <set>
#include <string>
#include <vector>

namespace ContentCheck {

using Names = std::set<std::string>;

/// Returns these scenes and those that their descriptors add.
Names WithAddedScenes(const Content& content, const std::vector<std::string>& scenes);

/// Returns for each file with commands the scenes that can be there while they play. A file that is not played by a
/// node or a component of a scene, such as a townsperson's talk, has no entry.
std::map<std::string, Names> ScenesDuringCommands(const Content& content);

}  // namespace ContentCheck
