// Fades, fog and light: settings that load without complaint, and then show something else than their author meant.
#include "content/Content.h"
#include "effects/shading/Caustics.h"
#include "engine/commands/screen/CommandScreenFade.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/rendering/EnvironmentLightSetting.h"
#include "engine/state/ParamStoryline.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;
using namespace Fennic::Solvane::Graphics;

bool FadesIn(const std::shared_ptr<BaseCommand>& command) {
    const auto* const fade = dynamic_cast<const CommandScreenFade*>(command.get());
    return fade && fade->IsEnabled() && fade->FadeEndColor.GetColor().a <= 0;
}

CONTENT_RULE(SequencesOfNodesFadeIn) {
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        const auto sequence = content.Asset<DataSequence>(VelinAddress::GetAddressSequence(node.SequenceIndex));
        if (node.StoryProcessMode == StoryProcessModeType::SequenceBased && sequence &&
            std::ranges::none_of(sequence->CommandList().List, FadesIn)) {
            content.Report(place, "Its sequence begins in black, and has no CommandScreenFade to Transparent.");
        }
    }
}

CONTENT_RULE(FogsHaveAMode) {
    for (const auto& [fog, place] : content.All<DepthFogSetting>()) {
        if (fog.Enabled() && fog.Mode() == Host::FogMode::None) {
            content.Report(place / "m_Mode", "A fog without a mode is not drawn.");
        }
    }
}

CONTENT_RULE(AmbientColorsAreShown) {
    for (const auto& [light, place] : content.All<EnvironmentLightSetting>()) {
        const bool isAuthored = light.m_SkyColor != Host::Color();
        if (isAuthored && light.LightmapColors().empty() && !light.IsNoLightmapColors()) {
            content.Report(place, "Without light maps or m_IsNoLightmapColors, the ambient light turns flat grey.");
        }
    }
}

CONTENT_RULE(CausticsHaveATexture) {
    for (const auto& [caustics, place] : content.All<Fennic::CausticsData>()) {
        if (!caustics.Texture) {
            content.Report(place / "Texture", "A projector that starts without it stays off through cross-fades.");
        }
    }
}

}  // namespace
}  // namespace ContentCheck
