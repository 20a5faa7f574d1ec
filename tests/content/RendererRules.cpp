// Renderer addons, their modes, and the addons of backgrounds.
#include "content/CheckAll.h"
#include "content/Content.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/entities/looks/DataMaterialRendererParticleFade.h"
#include "engine/scenes/BaseBackgroundAddon.h"
#include "host/objects/Layers.h"
#include "host/picture/visuals/Visual.h"
#include "platform/CameraStateController.h"

#include <algorithm>

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;
using enum ObjectRenderMode;

// MonochromeHolo is left out: HasItsData gives it a case of its own, and it may stand first in a
// list without the report about fading. Adding a mode here changes both the data it needs and the
// place it may take.
bool IsHologram(ObjectRenderMode mode) {
    return mode == Holo || mode == DitherOutlineGlitch || mode == HoloCrack;
}

// As gives null for data of another class, so wrong data counts like missing data. MonochromeHolo
// is the exception that is asked for a filled list of materials. Modes that are neither named here
// nor holograms need no data.
bool HasItsData(const ParamAddonRendererComponent& mode) {
    switch (mode.ComponentType) {
        case MonochromeHolo:
            return mode.Data && !mode.Data->Materials.empty();
        case ParticleFadeIn:
            return bool(mode.Data.As<DataMaterialRendererParticleFadeIn>());
        case ParticleFadeOut:
            return bool(mode.Data.As<DataMaterialRendererParticleFadeOut>());
        default:
            return !IsHologram(mode.ComponentType) || mode.Data.As<DataMaterialRendererHolo>();
    }
}

CONTENT_RULE(RenderModesCanBeUsed) {
    for (const auto& [addon, place] : content.All<BaseEntityAddonRenderer>()) {
        const auto& modes = addon.AdditionalComponents();
        for (std::size_t index = 0; index < modes.size(); ++index) {
            const ObjectRenderMode mode = modes[index].ComponentType;
            const Place entry = place / "m_addtionalComponents" / index;
            // The count includes the entry itself, hence the 1. Each of the duplicates is reported
            // at its own index, so modes [1] and [2] with the same type give two reports.
            if (std::ranges::count(modes, mode, &ParamAddonRendererComponent::ComponentType) > 1) {
                content.Report(entry, "This mode is listed twice.");
            }
            if (!HasItsData(modes[index])) {
                content.Report(entry, "This mode does nothing without data of its own class.");
            }
            // A hologram that is the sole mode may stand first, since there is no other mode to
            // fade in.
            if (index == 0 && modes.size() > 1 && IsHologram(mode)) {
                content.Report(entry,
                               "An entity that begins as a hologram never fades in another mode: list Dither first.");
            }
        }
    }
}

CONTENT_RULE(RenderersAreListedOnce) {
    for (const auto& [addon, place] : content.All<BaseEntityAddonListRenderer>()) {
        for (const auto& renderer : addon.TargetRenderers()) {
            // Empty entries are skipped, so several of them do not count as one renderer listed
            // twice.
            if (renderer && std::ranges::count(addon.TargetRenderers(), renderer) > 1) {
                content.Report(place / "_targetRederers", "A renderer is listed twice.");
            }
        }
    }
}

CONTENT_RULE(FadeOutsHaveACurve) {
    for (const auto& [data, place] : content.All<DataMaterialRendererParticleFadeOut>()) {
        // A curve that gives 1 or more at time 0 has finished before it begins. Data without any
        // fields fails here too, so the curve has to be written out.
        if (data.ProcessCurve().Evaluate(0) >= 1) {
            content.Report(place,
                           "The body dissolves all at once: give it an m_ProcessCurve that rises from 0, in seconds.");
        }
    }
}

CONTENT_RULE(BackgroundAddonsHaveABackground) {
    for (const auto& [addon, place] : content.All<BaseBackgroundAddon>()) {
        if (!addon.Self()->Get<ObjBackground>()) {
            content.Report(place, "A background addon needs an ObjBackground on its object.");
        }
    }
}

CONTENT_RULE(AnEyeDrawsWhatHasALook) {
    // The masks of all eyes are joined, so a layer passes if at least one eye draws it.
    std::uint32_t drawn = 0;
    for (const auto& [eye, place] : content.All<Fennic::Platform::DataLayerMaskCamera>()) {
        for (const Host::LayerMask mask : eye.CameraLayerMasks()) {
            drawn |= mask;
        }
    }
    ForAll<Host::Visual>(content, [&](const Host::Visual& visual, const Tree& tree) {
        const int layer = visual.Self()->Layer();
        // Bit n stands for layer n. With layers 0 and 1 drawn the mask is 3, and layer 2 is
        // reported because 3 >> 2 is 0. A mask of 0 means that no eye data was found, and the rule
        // then stays silent instead of reporting every visual.
        if (drawn != 0 && (drawn >> layer & 1) == 0) {
            content.Report(tree.place, fmt::format("\"{}\" is never seen: no eye draws the layer \"{}\".",
                                                   visual.ObjectName(), Host::Layers::Name(layer)));
        }
    });
}

}  // namespace
}  // namespace ContentCheck
