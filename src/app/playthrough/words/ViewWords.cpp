// What the player sees, and what lies over all of it, as the last frame was drawn.
#include "app/playthrough/Words.h"
#include "effects/shading/ProjectionMappingFeature.h"
#include "effects/shading/ReproductionHologramParam.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/rendering/ShaderGlobalProperty.h"
#include "engine/rendering/VignetteContainer.h"
#include "engine/scenes/VelinSceneController.h"
#include "host/picture/Atmosphere.h"
#include "host/picture/Picture.h"
#include "host/picture/materials/Material.h"
#include "host/picture/visuals/Visual.h"

#include <algorithm>

namespace Fennic::Solvane {
namespace {

// Returns all looks that hold at this moment, not only the wanted one, so a caller also learns
// what the view is like instead. Several can hold at once, such as "foggy" and "faded".
Truths Looks(Arguments wanted) {
    constexpr float FaintestVignette = 0.05f;  // a vignette that has faded out may keep a trace
    const Host::ShaderValues& globals = Host::ShaderGlobals();
    const Host::Material& effects = *Host::Picture::FinalMaterial();
    const Host::ScreenLensFlare& flare = Host::ScreenLensFlare::Current();
    const auto& overlay = Velin::VelinManager::Instance()->VelinOverlayEffect();
    const auto& vignettes = Velin::VelinManager::VignetteContainer();
    // The table is both the list of known names and their present state, so a new look needs just
    // one more row. Rows that read an object which may be missing test for it first and count as
    // not shown without it. For "narrowed", an intensity of 0.04 does not count, while 0.06 does.
    const std::pair<std::string, bool> looks[] = {
        {"faded", effects.IsKeywordOn("_COLOR_FADE") || effects.IsKeywordOn("_COLOR_FADE_BLINK") ||
                      effects.IsKeywordOn("_COLOR_AUTO_FADE_BLINK")},
        {"foggy", Host::Atmosphere::Current().isFogOn},
        {"in thin fog", Velin::VelinManager::Scenes()->IsFogActiveInSequence()},
        {"covered", globals.GetFloat(ShaderGlobalProperty::TRANSITION_ENABLED) > 0},
        {"overlaid", overlay && overlay->intensity.value > 0},
        {"narrowed", vignettes && vignettes->InGameVignette()->intensity.value > FaintestVignette},
        {"flaring", flare.transform && flare.color.a > 0},
        {"monochrome", globals.GetFloat(ShaderGlobalProperty::GLOBAL_MONOCHROME_ID) > 0},
        {"projected on", globals.IsKeywordOn(ProjectionMappingPass::KEYWORD_ENABLE_GLOBAL_PROJECTION_MAPPING)},
        {"hologram", ReproductionHologramParam::Instance() != nullptr},
    };
    // An unknown name is an error of its own. Without this check a misspelt look would seem to be
    // one that is merely not shown, and a script that expects its absence would pass.
    if (std::ranges::find(looks, wanted, &std::pair<std::string, bool>::first) == std::end(looks)) {
        throw Host::FormatException("There is no such look.");
    }
    Truths truths;
    for (const auto& [look, isShown] : looks) {
        if (isShown) {
            truths.insert(look);
        }
    }
    return truths;
}

// One visible visual among all those of the object is enough. The truth returned is the argument
// as it was written, so it compares equal to what was asked for.
Truths Sees(Arguments arguments) {
    const auto object = FindNamed(arguments);
    // The object is tested first, so a name that finds nothing gives an empty answer, just as an
    // object does whose visuals are all invisible.
    const bool isSeen = object && std::ranges::any_of(object->Self()->GetAll<Host::Visual>(),
                                                      [](const auto& visual) { return visual->IsVisible(); });
    return isSeen ? Truths{arguments} : Truths{};
}

}  // namespace

void AddViewWords(Words& words) {
    words.AddFinding("sees", Sees);
    words.AddFinding("view is", Looks);
}

}  // namespace Fennic::Solvane
