// Lasers among many things to point at.
#include "Bench.h"
#include "host/objects/Clone.h"
#include "host/panel/Panel.h"
#include "host/panel/PanelImage.h"
#include "host/panel/PanelRect.h"
#include "host/physics/Collider.h"
#include "host/picture/Picture.h"
#include "host/pointer/InterfaceEvents.h"
#include "platform/PlayerRig.h"
#include "platform/laser/LaserInputModule.h"

namespace Fennic::Platform {
namespace {

/// Things with `T` on them in a curved wall around the player.
template <class... T>
void MakeTargets(int count, float distance, int layer) {
    for (int i = 0; i < count; ++i) {
        const auto target = Host::SceneObject::Create("Target");
        (target->Add<T>(), ...);
        target->SetLayer(layer);
        // Runs from 0 to just below 1 radian, so the wall covers about 57 degrees however many
        // targets there are. With 100 of them at a distance of 5, neighbours are about 0.05 apart.
        const float angle = static_cast<float>(i) / static_cast<float>(count);
        target->Place()->SetPosition({distance * std::sin(angle), 0, distance * std::cos(angle)});
        // Targets that have only a collider have no panel and skip this.
        if (const auto panel = target->Get<Host::Panel>()) {
            panel->SetEventCamera(LaserInputModule::ModuleCamera());
        }
    }
}

MEASURE(LasersAmong200TargetsAgainstTheirRayCasts, "at most 2") {
    PlayerRig rig({.device = "oculus"});
    Host::Clone(rig.RightLaser());
    MakeTargets<Host::Collider>(100, 5, Host::Layers::Index("Prop"));
    // At a distance of 3 these stand in front of the colliders at 5, and the two hundreds make up
    // the 200 targets.
    MakeTargets<Host::PanelRect, Host::Panel, Host::PanelImage>(100, 3, Host::Layers::Index("UI"));
    rig.world.Run(3);

    const auto pointer = std::make_shared<Host::PointerRecord>();
    pointer->position = Host::Picture::Size() / 2;
    // Lives outside the measured work, so the casts share one list instead of creating one each.
    std::vector<Host::PointerHit> hits;
    return Bench::Ratio([&] { LaserInputModule::Instance()->Process(); },
                        [&] {
                            // Two casts, one for each laser, make the bare cost that Process is
                            // compared with.
                            for (int laser = 0; laser < 2; ++laser) {
                                Host::InterfaceEvents::Cast(*pointer, hits);
                                Bench::Keep(hits.size());
                            }
                        });
}

}  // namespace
}  // namespace Fennic::Platform
