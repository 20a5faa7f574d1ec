// One emotion icon: a sprite that bounces up, fades out, and returns to the pool of the `EmotionContainer`. The hub's
// template `Emotion` carries it:
//
//     {"$type": "SpriteVisual"}, {"$type": "ObjEmotion", "_renderer": "#icon"}
#pragma once

#include "foundation/core/PoolableComponent.h"
#include "host/objects/Ref.h"
#include "host/tweens/Ease.h"

#include <glm/vec3.hpp>

namespace Host {
class Sprite;
class SpriteVisual;
}  // namespace Host

namespace Fennic::Velin {

class ObjEmotion final : public PoolableComponent {
    HOST_TYPE(ObjEmotion, PoolableComponent, HOST_FIELD(_renderer), HOST_FIELD(_scaleEaseType),
              HOST_FIELD(_scaleDuration), HOST_FIELD(_fadeOutDuration), HOST_OPERATION(StartEmotion),
              HOST_OPERATION(SetVisible), HOST_OPERATION(Disappear), HOST_OPERATION(ForceDisappear))

public:
    /// Shows the sprite from the beginning: flat, opaque, and turned as the player is.
    void StartEmotion(const Host::Ref<Host::Sprite>& sprite);

    void SetVisible(bool flag);

    /// Both return the icon to its pool. The second also stops its bounce or fade.
    void Disappear() { RequestPool(); }
    void ForceDisappear();

    /// Turns the icon as `target` is turned; an empty one changes nothing. Without a target, as the player's rig is.
    void UpdateLookAt(const Host::Ref<Host::Transform>& target);
    void UpdateLookAt();

protected:
    void OnCreated() override;

private:
    Host::Ref<Host::SpriteVisual> _renderer;
    Host::Ease _scaleEaseType = Host::Ease::OutBounce;
    float _scaleDuration = 1;    // seconds
    float _fadeOutDuration = 1;  // seconds

    glm::vec3 _startScale{1};
    Host::Subscription _disposeTween;  // ending it stops the show
};

}  // namespace Fennic::Velin
