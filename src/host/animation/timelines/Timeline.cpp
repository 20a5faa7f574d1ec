/*
 * Supplies the defaults of timeline content and tracks, works out how long a timeline lasts, and
 * delivers its markers. A marker tells the listeners on the player's object, or calls a named
 * operation on a bound object.
 */
#include "host/animation/timelines/Timeline.h"

#include "host/animation/timelines/TimelinePlayer.h"
#include "host/base/Log.h"
#include "host/objects/Tell.h"

#include <algorithm>

namespace Host {

std::shared_ptr<TimelineBehaviour> TimelineContent::CreatePlayable(TimelineGraph&, SceneObject&) {
    return nullptr;
}

TimelineClip& TimelineTrack::AddClip(std::shared_ptr<TimelineContent> content, double start) {
    const auto clip = std::make_shared<TimelineClip>();
    clip->content = std::move(content);
    clip->start = start;
    clips.push_back(clip);
    // Runs last, so an override sees the clip with its content and start set and already in
    // `clips`.
    OnCreateClip(*clip);
    return *clip;
}

std::shared_ptr<TimelineBehaviour> TimelineTrack::CreateTrackMixer(TimelineGraph&, SceneObject&, int) {
    return nullptr;
}

std::shared_ptr<TimelineBehaviour> TimelineTrack::CreateLayerMixer(TimelineGraph&, SceneObject&, int) {
    return nullptr;
}

namespace {

// Takes the latest clip end, not that of the last clip in the list, and descends into nested
// layers. A clip from 2 with a duration of 1.5 ends at 3.5. Null entries are skipped; without
// clips the result is 0.
double EndOf(const std::vector<std::shared_ptr<TimelineTrack>>& tracks) {
    double end = 0;
    for (const auto& track : tracks) {
        if (!track) {
            continue;
        }
        for (const auto& clip : track->clips) {
            end = std::max(end, clip ? clip->End() : 0);
        }
        end = std::max(end, EndOf(track->layers));
    }
    return end;
}

}  // namespace

double Timeline::Length() const {
    // A given length wins, even if clips end later.
    return length.value_or(EndOf(tracks));
}

void TimelineMarker::Tell(TimelinePlayer& player, const TimelineNode& origin) const {
    Host::Tell<IMarkerListener>(*player.Self(),
                                [&](IMarkerListener& listener) { listener.OnNotify(origin, *this, &player); });
}

void CallMarker::Tell(TimelinePlayer& player, const TimelineNode&) const {
    const Ref<SceneObject> object = to.empty() ? Ref<SceneObject>(player.Self()) : player.Bound(to).As<SceneObject>();
    // A missing object and an operation that no component has end in the same warning.
    if (!object || CallOnComponents(*object, call, with) == 0) {
        Log::Warning(fmt::format("A marker calls \"{}\", which nothing bound to \"{}\" has.", call, to), &player);
    }
}

}  // namespace Host
