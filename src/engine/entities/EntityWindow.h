// A picture that floats in the scene and turns to the player. The component that draws it subscribes to the requested
// sprites:
//
//     window->SpriteChangeRequestedAsObservable().Subscribe([this](const auto& sprite) { Show(sprite); }).AddTo(this);
#pragma once

#include "engine/entities/BaseEntity.h"

namespace Host {
class Sprite;
}

namespace Fennic::Velin {

class EntityWindow : public BaseEntity {
    HOST_TYPE(EntityWindow, BaseEntity, HOST_FIELD(IsUpdateLookAt), HOST_OPERATION(RequestChangeSprite),
              HOST_OPERATION(RequestChangeSpriteWithDither))

public:
    /// Publishes the sprite immediately.
    void RequestChangeSprite(const Host::Ref<Host::Sprite>& sprite);

    /// Fades the window out, publishes the sprite while it is unseen, and fades it in again.
    void RequestChangeSpriteWithDither(const Host::Ref<Host::Sprite>& sprite);

    /// Publishes each requested sprite. Completes at disposal.
    Host::Observable<Host::Ref<Host::Sprite>> SpriteChangeRequestedAsObservable() const {
        return _subjectSpriteChangeRequested;
    }

    /// Whether the window points its forward axis at the player's head while it is visible.
    bool IsUpdateLookAt = true;

protected:
    void OnEntityUpdate() override;
    void OnEntityDispose() override { _subjectSpriteChangeRequested.Complete(); }

private:
    Host::Subject<Host::Ref<Host::Sprite>> _subjectSpriteChangeRequested;
};

}  // namespace Fennic::Velin
