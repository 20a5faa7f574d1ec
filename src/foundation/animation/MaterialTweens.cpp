/*
 * Tweens one property of a material through a getter and a setter.
 */
#include "foundation/animation/MaterialTweens.h"

namespace Fennic {

Host::ValueTween<float> TweenFloat(const Host::Ref<Host::Material>& material, Host::Property property, float end,
                                   float seconds) {
    // The lambdas copy the reference and the property, so the caller's own variables may go out of
    // scope while the tween runs.
    return Host::Tween::To([=] { return material->GetFloat(property); },
                           [=](float value) { material->SetFloat(property, value); }, end, seconds);
}

Host::ValueTween<Host::Color> TweenColor(const Host::Ref<Host::Material>& material, Host::Property property,
                                         const Host::Color& end, float seconds) {
    return Host::Tween::To([=] { return material->GetColor(property); },
                           [=](const Host::Color& value) { material->SetColor(property, value); }, end, seconds);
}

}  // namespace Fennic
