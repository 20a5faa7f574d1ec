// How entities are drawn.
#include "app/playthrough/Words.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/rendering/GraphicsDefine.h"
#include "host/picture/visuals/Visual.h"

#include <algorithm>

namespace Fennic::Solvane {
namespace {

// Tells how an entity is drawn, by way of its BaseEntityAddonRenderer. LookOf gets that component
// from a name, and the two findings question it; a name without an object or without the component
// gives an empty set.
Host::Ref<Velin::BaseEntityAddonRenderer> LookOf(const std::string& name) {
    const auto object = FindNamed(name);
    return object ? object->Self()->Get<Velin::BaseEntityAddonRenderer>() : nullptr;
}

bool IsDrawnDithered(const Host::Ref<Host::Visual>& renderer) {
    // Only an active and enabled renderer counts, so a hidden one whose material still has the
    // keyword is no fade.
    const auto material = renderer && renderer->IsActiveAndEnabled() ? renderer->SharedMaterial() : nullptr;
    return material && material->IsKeywordOn(GraphicsDefine::KEYWORD_ENABLE_DITHER_ALPHA);
}

Truths Fades(Arguments arguments) {
    const auto [name] = ReadArguments<std::string>(arguments);
    const auto look = LookOf(name);
    return look && std::ranges::any_of(look->TargetRenderers(), IsDrawnDithered) ? Truths{arguments} : Truths{};
}

Truths LooksLike(Arguments arguments) {
    const auto [name, mode] = ReadArguments<std::string, std::string>(arguments);
    const auto look = LookOf(name);
    // The answer holds the mode that is current, not the one asked for. On a mismatch the script
    // can thus show what the entity looks like instead.
    return look ? Truths{name + " " + Host::EnumText(look->CurrentComponentType())} : Truths{};
}

}  // namespace

void AddLookWords(Words& words) {
    words.AddFinding("fades", Fades);
    words.AddFinding("looks like", LooksLike);
}

}  // namespace Fennic::Solvane
