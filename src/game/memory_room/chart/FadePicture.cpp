/*
 * Fades from the picture's current alpha, so a fade that replaces another goes on from where that
 * one stopped.
 */
#include "game/memory_room/chart/FadePicture.h"

#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::MemoryRoom {

Host::Task<bool> FadePictureAsync(Host::Ref<Host::SpriteVisual> picture, PictureFade fade, Host::RunSlot::Run run) {
    const auto setAlpha = [picture](float alpha) { picture->SetColor(picture->GetColor().WithAlpha(alpha)); };
    if (fade.seconds <= 0) {
        setAlpha(fade.alpha);
        co_return true;
    }

    auto tween = Host::Tween::To([picture] { return picture->GetColor().a; }, setAlpha, fade.alpha, fade.seconds);
    if (fade.ease) {
        tween.Ease(*fade.ease);
    }
    try {
        co_await tween.LinkTo(picture.Get()).Async(run.Token(), fade.onCancel);
    } catch (const Host::CancelledException&) {
        // If a newer run caused the cancellation, the caller just gets false. A cancellation of
        // the newest run is passed on, so that the caller stops too.
        if (run.IsNewest()) {
            throw;
        }
    }
    co_return run.IsNewest();
}

}  // namespace Fennic::Solvane::MemoryRoom
