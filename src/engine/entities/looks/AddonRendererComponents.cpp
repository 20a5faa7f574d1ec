/*
 * Eases "_Transition" on the managed materials with one tween for each, and puts the authored
 * values back on a reset. Both go through the material's `Changing(Transition)` slot, so a new
 * transition or a reset ends the tween that still writes there.
 */
#include "engine/entities/looks/AddonRendererComponents.h"

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "host/picture/materials/Material.h"
#include "host/tweens/Tween.h"

namespace Fennic::Velin {
namespace {

const int Transition = Host::PropertyId("_Transition");

}  // namespace

void AddonRendererTransitionableComponent::PlayTransitionEffect(const ParamRendererComponentTransitionEffect& param) {
    for (const auto& material : Owner().ManagedMaterials()) {
        Host::Tween::To([start = param.StartValue] { return start; },
                        [material](float value) { material->SetFloat(Transition, value); }, param.EndValue,
                        param.Duration)
            .Ease(Host::Ease::InOutSine)
            .LinkTo(material->Changing(Transition).Start().Token())
            .LinkTo(&Owner());
    }
}

void AddonRendererTransitionableComponent::OnEntityReset() {
    for (const auto& original : Owner().OriginalMaterials()) {
        const auto material = Owner().MaterialsDictionary().Find(original);
        // Cancelled first, or a running tween would overwrite the restored value. An empty
        // original slot has no authored value and gives 0.
        material->Changing(Transition).Cancel();
        material->SetFloat(Transition, original ? original->GetFloat(Transition) : 0);
    }
}

}  // namespace Fennic::Velin
