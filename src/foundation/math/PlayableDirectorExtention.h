// Functions that observe timelines and wait for them:
//
//     co_await PlayableDirectorExtention::WaitUntilTimelineEndAsync(m_opening, token);
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

namespace Host {
class TimelinePlayer;
}

namespace Fennic::PlayableDirectorExtention {

using Director = Host::Ref<Host::TimelinePlayer>;

Host::Observable<Director> PlayedAsObservable(const Director& src);
Host::Observable<Director> PausedAsObservable(const Director& src);
Host::Observable<Director> StoppedAsObservable(const Director& src);

/// Each subscription plays the timeline from the start, and emits once when it stops. Ending the subscription stops the
/// timeline.
Host::Observable<Director> PlayAsStream(const Director& src);

/// Ends when the timeline does: when it is held at its end, has begun its next loop, has stopped, or is gone.
Host::Task<> WaitUntilTimelineEndAsync(Director playable, Host::CancellationToken cancellationToken);

}  // namespace Fennic::PlayableDirectorExtention
