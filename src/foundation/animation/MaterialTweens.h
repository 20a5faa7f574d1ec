// Tweens of a material's properties. They start from the value that the property has at their first step:
//
//     TweenFloat(ring->OwnMaterial(), "_FillAmount", 1, 0.5f).LinkTo(this);
#pragma once

#include "host/picture/materials/Material.h"
#include "host/tweens/Tween.h"

namespace Fennic {

Host::ValueTween<float> TweenFloat(const Host::Ref<Host::Material>& material, Host::Property property, float end,
                                   float seconds);
Host::ValueTween<Host::Color> TweenColor(const Host::Ref<Host::Material>& material, Host::Property property,
                                         const Host::Color& end, float seconds);

}  // namespace Fennic
