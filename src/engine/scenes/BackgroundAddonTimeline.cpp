/*
 * Plays, stops, pauses and awaits a background's timelines by index. The control methods and the
 * wait look their timeline up through one check that throws when the lookup comes back empty.
 */
#include "engine/scenes/BackgroundAddonTimeline.h"

#include "foundation/math/PlayableDirectorExtention.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/base/Errors.h"

namespace Fennic::Velin {

// A negative index takes the throwing route; one past the end just gives an empty result.
DirectorList::Director BackgroundAddonTimeline::GetPlayable(int index) const {
    return index < 0 ? RequirePlayable(index) : FindDirector(index);
}

DirectorList::Director BackgroundAddonTimeline::RequirePlayable(int index) const {
    const Director director = FindDirector(index);
    if (!director) {
        throw Host::ArgumentOutOfRangeException("index", index);
    }
    return director;
}

void BackgroundAddonTimeline::StartPlayable(int index) {
    RequirePlayable(index)->Play();
}

void BackgroundAddonTimeline::StopPlayable(int index) {
    RequirePlayable(index)->Stop();
}

void BackgroundAddonTimeline::PausePlayable(int index) {
    RequirePlayable(index)->Pause();
}

void BackgroundAddonTimeline::ResumePlayable(int index) {
    RequirePlayable(index)->Resume();
}

Host::Task<> BackgroundAddonTimeline::WaitUntilTimelineEndAsync(int index, Host::CancellationToken token) const {
    // Either token ends the wait: the caller's, or the addon's own when it is destroyed. The
    // linked source is a local of the coroutine, so it lives until the wait is over.
    const auto wanted = Host::CancellationSource::Linked(token, Lifetime());
    co_await PlayableDirectorExtention::WaitUntilTimelineEndAsync(RequirePlayable(index), wanted.Token());
}

}  // namespace Fennic::Velin
