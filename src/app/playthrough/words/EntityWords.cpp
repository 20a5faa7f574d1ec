// Which entities the player sees, and where.
#include "app/playthrough/Words.h"
#include "engine/entities/BaseEntity.h"

namespace Fennic::Solvane {
namespace {

// Confirms that a named entity is fully visible and stands at a named place. When both hold, the
// script's own arguments come back as the one truth; an unknown name or a failed check gives an
// empty set.
Truths ShownAt(Arguments arguments) {
    constexpr float Tolerance = 0.02f;  // metres
    const auto [name, placeName] = ReadArguments<std::string, std::string>(arguments);
    const auto object = FindNamed(name);
    const auto place = FindNamed(placeName);
    const auto entity = object ? object->Self()->Get<Velin::BaseEntity>() : nullptr;
    // The alpha must equal its maximum exactly, so an entity that is still halfway through a fade
    // does not count as shown.
    const bool isShown = entity && entity->CurrentTargetFlagVisible() && entity->LocalAlpha() == entity->MaxAlpha();
    if (isShown && place && glm::distance(object->Position(), place->Position()) < Tolerance) {
        return {arguments};
    }
    return {};
}

}  // namespace

void AddEntityWords(Words& words) {
    words.AddFinding("shown at", ShownAt);
}

}  // namespace Fennic::Solvane
