/*
 * Plays one pooled icon from its start to its return. `StartEmotion` puts it into a flat, opaque
 * state and runs a sequence of growing and fading, whose end requests the pool. `ForceDisappear`
 * takes the same exit early, and the pool's active and sleep events switch the visibility.
 */
#include "engine/entities/pictures/ObjEmotion.h"

#include "engine/player/PlayerMath.h"
#include "foundation/animation/TweenObservableExtension.h"
#include "foundation/data/ColorDefine.h"
#include "host/objects/Transform.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/tweens/TransformTweens.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Velin {

void ObjEmotion::OnCreated() {
    // Read once, before an animation has flattened the icon. Read at a later start, the height
    // could be that of an interrupted bounce.
    _startScale = Place()->LocalScale();
    SetVisible(false);
    OnActiveAsObservable().Subscribe([this] { SetVisible(true); }).AddTo(this);
    OnSleepAsObservable().Subscribe([this] { SetVisible(false); }).AddTo(this);
}

void ObjEmotion::StartEmotion(const Host::Ref<Host::Sprite>& sprite) {
    // Only the height starts at zero: an authored scale of (2, 2, 2) grows from (2, 0, 2).
    Place()->SetLocalScale({_startScale.x, 0, _startScale.z});
    UpdateLookAt();
    _renderer->SetSprite(sprite);
    // A reused icon comes back with the alpha at which its last fade ended, so the colour has to
    // be set anew.
    _renderer->SetColor(ColorDefine::White);
    SetVisible(true);

    const auto setAlpha = [this](float alpha) { _renderer->SetColor(_renderer->GetColor().WithAlpha(alpha)); };
    Host::Sequence show;
    // The steps run one after the other: with the default durations the icon has its full height
    // after 1 second, and is gone after 2.
    show.Append(Host::TweenScale(Place(), _startScale, _scaleDuration).Ease(_scaleEaseType))
        .Append(Host::Tween::To([this] { return _renderer->GetColor().a; }, setAlpha, 0, _fadeOutDuration))
        .LinkTo(this);
    _disposeTween = TweenObservableExtension::PlayAsObservable(show, false).Subscribe([this] { Disappear(); });
}

void ObjEmotion::SetVisible(bool flag) {
    _renderer->SetEnabled(flag);
}

void ObjEmotion::ForceDisappear() {
    // Ended first, so that the animation cannot request the pool a second time when the icon may
    // already be in use again.
    _disposeTween.End();
    Disappear();
}

void ObjEmotion::UpdateLookAt(const Host::Ref<Host::Transform>& target) {
    if (target) {
        Place()->SetRotation(target->Rotation());
    }
}

void ObjEmotion::UpdateLookAt() {
    // Without a platform manager the icon keeps the rotation it has.
    if (Platform::VRPlatformManager::HasInstance()) {
        const Host::Transform& head = *Platform::VRPlatformManager::Instance()->HeadObject()->Place();
        Place()->SetRotation(PlayerMath::Heading(head.Rotation()));
    }
}

}  // namespace Fennic::Velin
