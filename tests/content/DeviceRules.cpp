// Devices that load without complaint, and then cannot be reached.
#include "content/Content.h"
#include "engine/player/interaction/InteractionTrigger.h"
#include "game/devices/props/BaseHandProp.h"
#include "game/devices/props/holo_viewer/TouchablePoint.h"
#include "game/devices/scene/monitors/SelectableMonitor.h"
#include "host/objects/Layers.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Solvane;

// Reports each device of class T whose own object has a Collider but is not on the layer "Prop". A
// device without a Collider on its object is passed over, as there is no trigger to reach.
template <class T>
void ExpectLayerProp(Content& content) {
    for (const auto& [device, place] : content.All<T>()) {
        // The type of `device` depends on T, so `template` is needed for the compiler to read
        // Get<...> as a call.
        if (device.Self()->template Get<Host::Collider>() && device.Self()->Layer() != Host::Layers::Index("Prop")) {
            content.Report(place, "The mouse reaches this trigger only on the layer \"Prop\".");
        }
    }
}

}  // namespace

CONTENT_RULE(TheMouseReachesHandPropsAndMonitorLines) {
    ExpectLayerProp<Fennic::Velin::BaseHandProp>(content);
    ExpectLayerProp<MonitorInteraction::SelectableMonitor>(content);
}

// The trigger is looked for on the point's own object, so one on another object does not count.
CONTENT_RULE(AHologramsPointHasATrigger) {
    for (const auto& [point, place] : content.All<SphereHoloViewer::TouchablePoint>()) {
        if (!point.Self()->Get<Fennic::Velin::InteractionTrigger>()) {
            content.Report(place, "Without an InteractionTrigger beside it, this point never gets its button.");
        }
    }
}

}  // namespace ContentCheck
