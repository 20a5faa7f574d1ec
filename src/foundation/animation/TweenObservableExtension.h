// Tweens as streams, whose subscription owns the tween:
//
//     TweenObservableExtension::OnCompleteAsObservable(fade, false).Subscribe([this] { Hide(); }).AddTo(this);
#pragma once

#include "host/streams/Stream.h"
#include "host/tweens/Sequence.h"
#include "host/tweens/Tween.h"

namespace Fennic::TweenObservableExtension {

/// Gives the tween when it completes. Ending the subscription kills it where it stands, or at its end with
/// `completeOnDispose`. Only the last subscriber is told.
Host::Observable<Host::Tween> OnCompleteAsObservable(Host::Tween tween, bool completeOnDispose);

/// The same for a sequence, which the subscription starts.
Host::Observable<Host::Sequence> PlayAsObservable(Host::Sequence sequence, bool completeOnDispose);

}  // namespace Fennic::TweenObservableExtension
