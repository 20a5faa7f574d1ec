// Fades, fog and light: settings that load without complaint, and then show something else than their author meant.
#include "content/CheckAll.h"
#include "effects/shading/Caustics.h"
#include "engine/commands/StorylineCommands.h"
#include "engine/commands/scene/SystemCommands.h"
#include "engine/commands/scene/TransitionCommands.h"
#include "engine/commands/screen/CommandScreenFade.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/rendering/EnvironmentLightSetting.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "engine/state/ParamStoryline.h"
#include "host/panel/PanelImage.h"
#include "host/panel/PanelRect.h"
#include "host/panel/TextVisual.h"
#include "host/picture/Light.h"
#include "host/picture/meshes/Mesh.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/services/Localisation.h"
#include "host/services/TextBinder.h"

#include <nlohmann/json.hpp>

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;
using namespace Fennic::Solvane::Graphics;

// Checks the pictures that authored settings lead to: fades at the start and end of sequences,
// fog, ambient light, lamps, sprites, caustics, and texts on their plates. The rules for fades
// share FadesIn and FadesOut, which judge a command by the alpha of its end colour alone;
// TalksDoNotEndInBlack adds LeavesScene to them. Some rules read the loaded objects, while others
// read the source, where it matters whether a field was written at all. SignsFitOntoTheirPlate
// goes further and lays out the texts in each language in order to measure them.
bool FadesIn(const std::shared_ptr<BaseCommand>& command) {
    const auto* const fade = dynamic_cast<const CommandScreenFade*>(command.get());
    return fade && fade->IsEnabled() && fade->FadeEndColor.GetColor().a <= 0;
}

CONTENT_RULE(SequencesOfNodesFadeIn) {
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        const auto sequence = content.Asset<DataSequence>(VelinAddress::GetAddressSequence(node.SequenceIndex));
        // One such fade anywhere in the list is enough; its position is not checked. The report
        // points at the sequence and not at the node, since the command has to be added there.
        if (node.StoryProcessMode == StoryProcessModeType::SequenceBased && sequence &&
            std::ranges::none_of(sequence->CommandList().List, FadesIn)) {
            content.Report(content.PlaceOfAsset(*sequence) / "m_commandList",
                           "The node begins in black: it needs a CommandScreenFade to Transparent.");
        }
    }
}

bool FadesOut(const std::shared_ptr<BaseCommand>& command) {
    const auto* const fade = dynamic_cast<const CommandScreenFade*>(command.get());
    // A fade that ends at alpha 0.5 is neither a fade in nor a fade out, and a disabled one counts
    // as neither.
    return fade && fade->IsEnabled() && fade->FadeEndColor.GetColor().a >= 1;
}

CONTENT_RULE(SequencesOfNodesFadeOut) {
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        const auto sequence = content.Asset<DataSequence>(VelinAddress::GetAddressSequence(node.SequenceIndex));
        // A node whose next targets are all negative, or that has none, leads to no other node and
        // need not fade out.
        const bool goesOn = std::ranges::any_of(node.NextTarget, [](int next) { return next >= 0; });
        // A Seemless change to what follows is meant to be visible, so such a sequence is exempt
        // as well.
        if (node.StoryProcessMode == StoryProcessModeType::SequenceBased && sequence && goesOn &&
            sequence->DefaultNextOptions.NextPreload != ParamNextOptions::NextType::Seemless &&
            std::ranges::none_of(sequence->CommandList().List, FadesOut)) {
            content.Report(content.PlaceOfAsset(*sequence) / "m_commandList",
                           "The node ends in plain sight: it needs a CommandScreenFade to Black.");
        }
    }
}

CONTENT_RULE(ScenesFadeOutBeforeTheyEnd) {
    const auto require = [&](const auto& component, const ListOfCommands& commands, const Place& place) {
        // The whole event is searched as text, so the call is found however deeply it is nested.
        // The same name in another field of the event would count too.
        const bool endsTheNode = content.Source(place / "m_eventOnEnd").dump().contains("RequestQuitSceneToStoryline");
        if (endsTheNode && std::ranges::none_of(commands, FadesOut)) {
            content.Report(place,
                           fmt::format("\"{}\" ends the scene in plain sight: it needs a CommandScreenFade to Black.",
                                       component.ObjectName()));
        }
    };
    for (const auto& [component, place] : content.All<SequenceComponentEmbed>()) {
        require(component, component.CommandList().List, place);
    }
    for (const auto& [component, place] : content.All<SequenceComponentScriptable>()) {
        // Without data the list is empty, and none_of holds for an empty list. So a component that
        // ends the node is reported even if it has no sequence.
        require(component, component.Data() ? component.CommandList().List : ListOfCommands(), place);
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
        // A sky colour equal to the default counts as not authored, and such a setting is passed
        // over.
        const bool isAuthored = light.m_SkyColor != Host::Color();
        if (isAuthored && light.LightmapColors().empty() && !light.IsNoLightmapColors()) {
            content.Report(place, "Without light maps or m_IsNoLightmapColors, the ambient light turns flat grey.");
        }
    }
}

CONTENT_RULE(LightsDoNotBlind) {
    constexpr float Blinding = 10;  // a full day has 1
    for (const auto& [light, place] : content.All<Host::Light>()) {
        // The limit itself is a fault: 10 is reported and 9.9 is not.
        if (light.Intensity() >= Blinding) {
            content.Report(place / "m_intensity",
                           "All that it lights is plain white. Daylight has 1, a lamp about as much.");
        }
    }
}

CONTENT_RULE(PlainSpritesHaveTheSizeOfTheirPicture) {
    for (const auto& [sprite, place] : content.All<Host::SpriteVisual>()) {
        // The mode comes from the loaded object, so a sprite that leaves m_mode out is judged by
        // its default. The size is looked up in the source, because the loaded value does not tell
        // whether someone wrote it.
        if (FieldOf<Host::SpriteMode>(sprite, "m_mode") == Host::SpriteMode::Plain &&
            content.Source(place).contains("m_size")) {
            content.Report(place / "m_size", "It has no effect without \"m_mode\": \"Sliced\".");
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

/// Whether the command leads to another scene, a node or the title, which fade in themselves.
bool LeavesScene(const std::shared_ptr<BaseCommand>& command) {
    return dynamic_cast<const BaseCommandTransition*>(command.get()) != nullptr ||
           dynamic_cast<const CommandStorylineStart*>(command.get()) != nullptr ||
           dynamic_cast<const CommandForceReturnTitle*>(command.get()) != nullptr;
}

CONTENT_RULE(TalksDoNotEndInBlack) {
    const auto require = [&](const ListOfCommands& commands, const Place& place) {
        // The search runs from the end, so only the last command that fades or leaves decides. Out
        // and then in passes, as does out and then a transition; in and then out is reported.
        // Other commands after the fade change nothing.
        const auto last = std::find_if(commands.rbegin(), commands.rend(), [](const auto& command) {
            return FadesIn(command) || FadesOut(command) || LeavesScene(command);
        });
        if (last != commands.rend() && FadesOut(*last)) {
            content.Report(place, "It ends in black: it needs a CommandScreenFade to Transparent.");
        }
    };
    for (const auto& [component, place] : content.All<SequenceComponentEmbed>()) {
        // A component with an event at its end is exempt, because that event may go on to
        // something else.
        if (!content.Source(place).contains("m_eventOnEnd")) {
            require(component.CommandList().List, place / "m_commands");
        }
    }
    std::set<const DataSequence*> nodes;  // these fade out before the next one
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        // A node without a sequence may add a null pointer here. That does no harm, since the
        // address of a talk is never null.
        nodes.insert(content.Asset<DataSequence>(VelinAddress::GetAddressSequence(node.SequenceIndex)).Get());
    }
    for (const auto& [talk, place] : content.All<DataSequence>()) {
        if (!nodes.contains(&talk)) {
            require(talk.CommandList().List, place / "m_commandList");
        }
    }
}

/// Returns the plate on which a text is written, in the text's own space. Empty if there is none.
Host::Bounds PlateOf(const Host::TextVisual& text) {
    // An image on the text's own object shares its space, so the frame serves without conversion:
    // x and y are the low corner, z and w the high one.
    if (text.Self()->Get<Host::PanelImage>()) {
        const glm::vec4 frame = text.Self()->Get<Host::PanelRect>()->Frame();
        return {{frame.x, frame.y, 0}, {frame.z, frame.w, 0}};
    }
    const auto sprite = text.Self()->GetAbove<Host::SpriteVisual>(Host::Inactive::Include);
    const auto mesh = text.Self()->GetAbove<Host::MeshVisual>(Host::Inactive::Include);
    // A sprite is preferred to a mesh if both are found. A visual that has no mesh assigned offers
    // no surface and counts as no plate.
    if (!sprite && !(mesh && mesh->GetMesh())) {
        return {};
    }
    const Host::Transform& place = sprite ? *sprite->Place() : *mesh->Place();
    const Host::Bounds plate = sprite ? Host::Bounds::Around({}, {sprite->Size(), 0}) : mesh->GetMesh()->LocalBounds();
    Host::Bounds seen;
    for (int corner = 0; corner < 8; ++corner) {
        // The three bits of the number choose low or high for x, y and z. Corner 5 is binary 101,
        // which gives high x, low y and high z.
        const glm::vec3 point = glm::mix(plate.low, plate.high, glm::vec3(corner & 1, corner >> 1 & 1, corner >> 2));
        // The way leads through world space, as plate and text may be moved, turned or scaled
        // differently. After a turn any corner can be the outermost, so all eight are included.
        // The result is a box along the text's axes, which is larger than a plate that stands
        // askew.
        seen.Include(text.Place()->PointToLocal(place.PointToWorld(point)));
    }
    return seen;
}

/// Whether the text, as it is laid out now, begins on the plate and stands over its edge.
bool StandsOver(const Host::TextVisual& text, const Host::Bounds& plate) {
    constexpr float Tolerance = 0.005f;
    const Host::Bounds bounds = text.LocalBounds();
    const auto isInside = [&](const glm::vec3& point, float more) {
        return glm::all(glm::greaterThanEqual(glm::vec2(point), glm::vec2(plate.low) - more)) &&
               glm::all(glm::lessThanEqual(glm::vec2(point), glm::vec2(plate.high) + more));
    };
    // The text's origin has to lie on the plate, without tolerance; otherwise the text is taken to
    // stand beside it and is not judged. With the plate's edge at 1, a text reaching 1.004 passes
    // and one reaching 1.006 is reported. Depth is ignored.
    return isInside({}, 0) && !(isInside(bounds.low, Tolerance) && isInside(bounds.high, Tolerance));
}

CONTENT_RULE(SignsFitOntoTheirPlate) {
    // The tables are read once, before the walk through the texts, and not again for each sign.
    std::map<std::string, Host::Localisation::Tables> languages;
    for (const Host::Locale& locale : Host::Localisation::Locales()) {
        languages[locale.code] = Host::Localisation::ReadTables(locale);
    }
    ForAll<Host::TextVisual>(content, [&](const Host::TextVisual& visual, const Tree& tree) {
        const auto text = visual.Self()->Get<Host::TextVisual>();
        const auto binder = visual.Self()->Get<Host::TextBinder>();
        const Host::Bounds plate = PlateOf(visual);
        if (!tree.isScene || plate.IsEmpty()) {
            return;
        }
        // The text is measured first as it was authored, and a fault there is reported without a
        // language. An empty string means that no fault has been found so far.
        std::string where = StandsOver(*text, plate) ? "." : "";
        for (auto& [code, tables] : languages) {
            // Once a language overflows, the rest are skipped, so the report names only the first
            // in the order of the codes: if "de" and "fr" are both too long, it says "de". A text
            // without a binder is the same in all languages and is not measured again.
            if (binder && where.empty()) {
                // This changes the loaded object, which keeps the last text tried. Rules that need
                // the authored text cannot rely on it afterwards. A key that the table lacks gives
                // an empty text.
                text->SetText(tables[binder->Reference().table][binder->Reference().key]);
                where = StandsOver(*text, plate) ? fmt::format(" in \"{}\".", code) : "";
            }
        }
        if (!where.empty()) {
            content.Report(content.PlaceOf(visual),
                           fmt::format("The text \"{}\" is larger than its plate{}", visual.ObjectName(), where));
        }
    });
}

}  // namespace
}  // namespace ContentCheck
