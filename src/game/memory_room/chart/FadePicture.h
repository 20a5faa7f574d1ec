// The fade that chapter nodes and day nodes share.
#pragma once

#include "host/frame/RunSlot.h"
#include "host/objects/Ref.h"
#include "host/tweens/Tween.h"

namespace Host {
class SpriteVisual;
}

namespace Fennic::Solvane::MemoryRoom {

struct PictureFade {
    float alpha;
    float seconds;  // 0 sets the alpha inside the call
    std::optional<Host::Ease> ease{};
    Host::OnCancel onCancel = Host::OnCancel::JumpAndThrow;
};

/// Fades the picture's alpha. Gives false when a newer run of the same slot has taken over.
Host::Task<bool> FadePictureAsync(Host::Ref<Host::SpriteVisual> picture, PictureFade fade, Host::RunSlot::Run run);

}  // namespace Fennic::Solvane::MemoryRoom
