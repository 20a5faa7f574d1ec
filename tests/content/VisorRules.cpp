// The triggers of the extended dream.
#include "content/Content.h"
#include "game/exploration/dream/ExtendedDreamArea.h"
#include "host/objects/Layers.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"

namespace ContentCheck {
namespace {

CONTENT_RULE(DreamAreasAreTriggersOnTheirLayer) {
    for (const auto& [area, place] : content.All<Fennic::Solvane::Visor::ExtendedDreamArea>()) {
        const auto collider = area.Self()->Get<Host::Collider>();
        // The order matters: a missing collider ends the test before it is asked whether it is a
        // trigger. Collider and layer are both read from the area's own object, and however many
        // conditions fail, an area gets one report.
        if (!collider || !collider->IsTrigger() || Host::Layers::Name(area.Self()->Layer()) != "ExtendedDreamArea") {
            content.Report(place, "The dream notices only a trigger on the layer \"ExtendedDreamArea\".");
        }
    }
}

}  // namespace
}  // namespace ContentCheck
