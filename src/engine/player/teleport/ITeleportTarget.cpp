/*
 * Ties a target's marker to the aiming: once initialization has completed, each change of the
 * teleport mode shows or hides the marker.
 */
#include "engine/player/teleport/ITeleportTarget.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/player/teleport/BaseVisualTeleport.h"

namespace Fennic::Velin {

void ITeleportTarget::FollowTeleportMode(Host::Component& self) {
    // Holds a raw `this`, so both subscriptions below must end with `self`.
    const auto show = [this](bool isAiming) {
        if (const auto visual = Visual()) {
            visual->UpdateVisuals(isAiming);
        }
    };
    VelinManager::InitializeCompletedAsObservable()
        .Subscribe([show, &self] {
            if (const auto locomotion = LocomotionController::Find()) {
                locomotion->OnTeleportModeChangedAsObservable().Subscribe(show).AddTo(&self);
            }
        })
        .AddTo(&self);
}

}  // namespace Fennic::Velin
