// One emotion icon: a sprite that bounces up, fades out, and returns to the pool of the `EmotionContainer`. It is a
// component of the template `Emotion` in `VelinPrefabs`:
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
    /// Shows the sprite and starts its animation: it begins opaque, with no height, and faces the way the player's rig
    /// does.
    void StartEmotion(const Host::Ref<Host::Sprite>& sprite);

    void SetVisible(bool flag);

    /// Both return the icon to its pool. `ForceDisappear` also stops its animation.
    void Disappear() { RequestPool(); }
    void ForceDisappear();

    /// Gives the icon the rotation of `target` or, without an argument, of the player's rig. An empty `target` changes
    /// nothing.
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
    Host::Subscription _disposeTween;  // disposing of it stops the animation
};

}  // namespace Fennic::Velin
