/*
 * Wraps a tween in a stream that leaves it alone until someone subscribes, and that stops it when
 * the subscription ends.
 */
#include "foundation/animation/TweenObservableExtension.h"

namespace Fennic::TweenObservableExtension {
namespace {

template <class AnyTween>
Host::Observable<AnyTween> Follow(AnyTween tween, bool completeOnDispose, bool isStarted) {
    return Host::Observable<AnyTween>::Create([=](const Host::Emitter<AnyTween>& emitter) {
        AnyTween followed = tween;
        // Set before `Play`, so that a sequence which ends at once is still reported.
        followed.OnComplete([tween, emitter] {
            emitter.Publish(tween);
            emitter.Complete();
        });
        if (isStarted) {
            followed.Play();
        }
        return [tween, completeOnDispose] {
            if (completeOnDispose) {
                // Comes before `Kill`, after which there is no tween left to bring to its end.
                tween.Complete();
            }
            tween.Kill();
        };
    });
}

}  // namespace

Host::Observable<Host::Tween> OnCompleteAsObservable(Host::Tween tween, bool completeOnDispose) {
    return Follow(std::move(tween), completeOnDispose, false);
}

Host::Observable<Host::Sequence> PlayAsObservable(Host::Sequence sequence, bool completeOnDispose) {
    return Follow(std::move(sequence), completeOnDispose, true);
}

}  // namespace Fennic::TweenObservableExtension
