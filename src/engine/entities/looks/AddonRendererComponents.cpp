#include "engine/entities/looks/AddonRendererComponents.h"

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "host/picture/materials/ShaderValues.h"
#include "host/tweens/Tween.h"

namespace Fennic::Velin {

void AddonRendererTransitionableComponent::PlayTransitionEffect(const ParamRendererComponentTransitionEffect& param) {
    static const int transition = Host::PropertyId("_Transition");
    Host::Tween::To([start = param.StartValue] { return start; },
                    [this](float value) { SetParamFloat(transition, value); }, param.EndValue, param.Duration)
        .Ease(Host::Ease::InOutSine)
        .LinkTo(&Owner());
}

}  // namespace Fennic::Velin
