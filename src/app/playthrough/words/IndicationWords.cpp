// How things show that they can be used: by a pulse, particles, a ghost hand, and in the search wave.
#include "app/playthrough/Words.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/rendering/ShaderGlobalProperty.h"
#include "game/interaction/guide/HandGuideManager.h"
#include "host/picture/particles/Particles.h"

#include <algorithm>

namespace Fennic::Solvane {
namespace {

// Reports the hints by which the game marks things as usable. Glows and Sparkles look up a named
// thing, search what lies below it and give the name back on the first match, or an empty set if
// the thing is not found. GhostHands and SearchWave ignore their arguments and ask the game as a
// whole.
bool IsHighlighted(const Host::Ref<Host::Material>& material) {
    constexpr const char* Highlight = "_InteractionHighlightColor";
    // White counts as no highlight. Has comes first, so that the colour is read only from a
    // material with that property.
    return material->Has(Highlight) && material->GetColor(Highlight) != Host::Color(1, 1, 1);
}

Truths Glows(Arguments name) {
    const auto thing = FindNamed(name);
    const auto look = thing ? thing->Self()->GetBelow<Velin::BaseEntityAddonRenderer>() : nullptr;
    return look && std::ranges::any_of(look->ManagedMaterials(), IsHighlighted) ? Truths{name} : Truths{};
}

Truths Sparkles(Arguments name) {
    const auto thing = FindNamed(name);
    const bool emits =
        thing && std::ranges::any_of(thing->Self()->GetAllBelow<Host::Particles>(), &Host::Particles::IsPlaying);
    return emits ? Truths{name} : Truths{};
}

Truths GhostHands(Arguments) {
    Truths hands;
    const auto& guides = Interaction::Guide::HandGuideManager::Instance();
    // Until there is a guide manager the answer is empty. The two hands are tested apart, so both
    // can be in the set at once.
    if (guides && guides->LeftHand.Ghost->IsActiveInHierarchy()) {
        hands.insert("left");
    }
    if (guides && guides->RightHand.Ghost->IsActiveInHierarchy()) {
        hands.insert("right");
    }
    return hands;
}

Truths SearchWave(Arguments) {
    return Host::ShaderGlobals().IsKeywordOn(ShaderGlobalProperty::KEYWORD_SEARCH_WAVE) ? Truths{""} : Truths{};
}

}  // namespace

void AddIndicationWords(Words& words) {
    words.AddFinding("glows", Glows);
    words.AddFinding("sparkles", Sparkles);
    words.AddFinding("ghost hand", GhostHands);
    words.AddFinding("search wave", SearchWave);
}

}  // namespace Fennic::Solvane
