// Addresses and names of scenes that are looked up only when they are needed.
#include "content/Content.h"
#include "host/content/Scenes.h"
#include "host/services/Application.h"

namespace ContentCheck {
namespace {

CONTENT_RULE(AddressesAreListed) {
    for (const Text& text : content.Texts()) {
        if (text.isAddress && !content.HasAsset(text.value)) {
            content.Report(text.place, fmt::format("No catalogue lists an asset \"{}\".", text.value));
        }
    }
}

/// The fields that hold the name of a scene. "_sceneName" is that of `Fennic::SceneObject`.
const std::set<std::string> SceneFields{
    "$services",        "_sceneName",       "SceneNameTitle",
    "SceneNamesToLoad", "TargetScene",      "m_scenesToggledByStoryline",
    "m_scenesToAdd",    "m_scenesToAddEvt", "m_targetBackground",
    "m_nextScene",      "m_firstSceneName", "m_titleSceneName",
    "SceneName",        "TargetNameScene",  "TargetNameBackground",
};

CONTENT_RULE(ScenesExist) {
    const auto require = [&](const std::string& scene, const Place& place) {
        if (!content.HasScene(scene)) {
            content.Report(place, fmt::format("There is no scene \"{}\".", scene));
        }
    };
    if (!Host::Scenes::First().empty()) {
        require(Host::Scenes::First(), {Host::Application::ContentFolder() + "/project.json", "firstScene"});
    }
    for (const Text& text : content.Texts()) {
        if (SceneFields.contains(text.name)) {
            require(text.value, text.place);
        }
    }
}

/// Showrooms and memory rooms are also opened by the program itself.
CONTENT_RULE(ScenesOfChaptersAreOpened) {
    for (const Tree& tree : content.Trees()) {
        if (tree.isScene && tree.place.file.contains("/chapters/") && !tree.name.ends_with("_sound") &&
            std::ranges::none_of(content.Texts(), [&](const Text& text) { return text.value == tree.name; })) {
            content.Report(tree.place, fmt::format("Nobody opens the scene \"{}\".", tree.name));
        }
    }
}

}  // namespace
}  // namespace ContentCheck
