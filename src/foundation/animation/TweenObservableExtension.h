// Tweens as streams, whose subscription owns the tween:
//
//     TweenObservableExtension::OnCompleteAsObservable(fade, false).Subscribe([this] { Hide(); }).AddTo(this);
#pragma once

#include "host/streams/Stream.h"
#include "host/tweens/Sequence.h"
#include "host/tweens/Tween.h"

namespace Fennic::TweenObservableExtension {

/// Emits the tween when it completes. Ending the subscription stops the tween where it is, or at its end with
/// `completeOnDispose`. Only the last subscriber is notified.
Host::Observable<Host::Tween> OnCompleteAsObservable(Host::Tween tween, bool completeOnDispose);

/// Does the same for a sequence, which the subscription starts.
Host::Observable<Host::Sequence> PlayAsObservable(Host::Sequence sequence, bool completeOnDispose);

}  // namespace Fennic::TweenObservableExtension
