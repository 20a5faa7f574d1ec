// Fades the pictures of chapter nodes and day nodes.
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
    float seconds;  // with 0, the alpha is set before the call returns
    std::optional<Host::Ease> ease{};
    Host::OnCancel onCancel = Host::OnCancel::JumpAndThrow;
};

/// Fades the picture's alpha. Returns false if a newer run of the same slot has taken over.
Host::Task<bool> FadePictureAsync(Host::Ref<Host::SpriteVisual> picture, PictureFade fade, Host::RunSlot::Run run);

}  // namespace Fennic::Solvane::MemoryRoom
