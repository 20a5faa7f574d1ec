/*
 * Subscribes to the screen controller's fade colours and writes each new value into the matching
 * volume effect. `OnStarted` sets up the three fades through `Follow`, which first makes the
 * effect transparent and connects it to the controller once the engine reports that it is
 * initialised.
 */
#include "engine/rendering/ScreenFadeReceiever.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "foundation/data/ColorDefine.h"
#include "host/picture/ScreenVolume.h"

#include <functional>

namespace Fennic::Velin {

template <class Effect>
void ScreenFadeReceiever::Follow(auto stack) {
    const std::shared_ptr<Effect> effect = m_FadeVolume ? m_FadeVolume->Find<Effect>() : nullptr;
    if (!effect) {
        return;
    }
    const auto show = [effect](const Host::Color& color) { effect->color.Override(ToLinear(color)); };
    show(ColorDefine::TransparentBlack);
    // The controller is fetched inside the callback, because this component can start before the
    // engine has a screen. `AddTo` ties both subscriptions to this component.
    VelinManager::InitializeRequestedAsObservable()
        .Subscribe([this, stack, show] { std::invoke(stack, *VelinManager::Screen()).Subscribe(show).AddTo(this); })
        .AddTo(this);
}

void ScreenFadeReceiever::OnStarted() {
    Follow<Host::ColorFade>(&VelinScreenController::ReactiveFadeColorNormal);
    Follow<Host::ColorFadeBlink>(&VelinScreenController::ReactiveFadeColorBlink);
    Follow<Host::ColorAutoFadeBlink>(&VelinScreenController::ReactiveAutoFadeColorBlink);
}

}  // namespace Fennic::Velin
