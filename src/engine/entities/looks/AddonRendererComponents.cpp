#include "engine/entities/looks/AddonRendererComponents.h"

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "host/picture/materials/Material.h"
#include "host/tweens/Tween.h"

namespace Fennic::Velin {

void AddonRendererTransitionableComponent::PlayTransitionEffect(const ParamRendererComponentTransitionEffect& param) {
    static const int transition = Host::PropertyId("_Transition");
    for (const auto& material : Owner().ManagedMaterials()) {
        Host::Tween::To([start = param.StartValue] { return start; },
                        [material](float value) { material->SetFloat(transition, value); }, param.EndValue,
                        param.Duration)
            .Ease(Host::Ease::InOutSine)
            .LinkTo(material->Changing(transition).Start().Token())
            .LinkTo(&Owner());
    }
}

}  // namespace Fennic::Velin
