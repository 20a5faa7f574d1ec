/*
 * Fades the box in and out and keeps its size steady for the viewer. Both tweens go through
 * `TweenTo`, which moves `_tweenValue` and passes each value to `TweenOpen`. `SetStatus` uses the
 * opacity stored there, so a change of colour does not disturb a running fade.
 */
#include "engine/player/examine/ObjExamineBox.h"

#include "engine/text/windows/UISkins.h"
#include "foundation/animation/BaseTweenHelper.h"
#include "host/base/Math.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Velin {

// A box that returns to its pool while it is open must not flash up around the next thing.
void ObjExamineBox::OnPopupAwake() {
    OnActiveAsObservable()
        .Subscribe([this] {
            // `TweenOpen` does not change `_tweenValue`, so both have to be reset; otherwise the
            // next tween would start from the old value.
            _tweenValue = 0;
            TweenOpen(0);
        })
        .AddTo(this);
}

void ObjExamineBox::OnSetVisible(bool flag) {
    _content->SetActive(flag);
}

void ObjExamineBox::OnFrame() {
    constexpr float LeastScale = 0.001f;
    constexpr float GreatestScale = 2048;
    BaseObjPoolablePopup::OnFrame();
    if (const auto head = HeadPosition()) {
        // With a base length of 10, the scale is 0.5 at 5 metres and 2 at 20.
        const float scale = glm::distance(_contentTransform->Position(), *head) / _scalingBaseLength;
        _contentTransform->SetLocalScale(glm::vec3(Host::Clamp(scale, LeastScale, GreatestScale)));
    }
}

void ObjExamineBox::SetStatus(ExamineDefine::ObjectStatus status) {
    _skinFrames->SetSkinColor(_skinSet->Get(status).StatusColor.WithAlpha(_alpha));
}

void ObjExamineBox::TweenOpen(float f) {
    _alpha = f;
    _skinFrames->SetSkinAlpha(f);
    for (const auto& part : _tweenersSelect) {
        part->SetWeight(f);
    }
}

Host::Sequence ObjExamineBox::GetTweenSequenceOpen() {
    return Host::Sequence().Append(TweenTo(1));
}

Host::Sequence ObjExamineBox::GetTweenSequenceClose() {
    // Hidden only after the fade, which would otherwise not be seen.
    return Host::Sequence().Append(TweenTo(0)).Call([this] { SetVisible(false); });
}

Host::Tween ObjExamineBox::TweenTo(float value) {
    const auto show = [this](float f) {
        _tweenValue = f;
        TweenOpen(f);
    };
    // The duration shrinks with the distance left: opening from 0.25 takes three quarters of
    // `_openDuration`.
    return Host::Tween::To([this] { return _tweenValue; }, show, value, _openDuration * std::abs(value - _tweenValue));
}

}  // namespace Fennic::Velin
