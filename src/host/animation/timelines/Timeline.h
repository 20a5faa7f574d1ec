// A scripted sequence: tracks with clips along a time line, and markers on it. `TimelinePlayer` plays it.
//
//     { "$type": "Timeline",
//       "tracks": [
//         { "$type": "MotionTrack", "name": "Door",
//           "clips": [ { "start": 0, "content": { "clip": "Sample/Door/Open" } } ] } ],
//       "markers": [ { "$type": "CallMarker", "time": 1, "to": "Door", "call": "SePlay", "with": "SE_door" } ] }
//
// For new kinds of tracks, clip contents and markers, derive from the classes below and name the new type in content.
#pragma once

#include "host/animation/CallByName.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Host {

class SceneObject;
class TimelineBehaviour;
class TimelineGraph;
class TimelinePlayer;
struct TimelineNode;

/// The base class of what a timeline clip plays.
class TimelineContent : public Object {
    HOST_TYPE(TimelineContent, Object)

public:
    /// The length in seconds of clips that give no duration.
    virtual double DefaultLength() const { return 0; }

    /// Creates the behaviour that runs while the clip plays. Null for none. `owner` is the player's object.
    virtual std::shared_ptr<TimelineBehaviour> CreatePlayable(TimelineGraph& graph, SceneObject& owner);
};

/// A clip on a track. All times are in seconds. Where two clips of one track overlap, they cross-fade.
struct TimelineClip {
    HOST_TYPE(TimelineClip, void, HOST_FIELD(start), HOST_FIELD(duration), HOST_FIELD(clipIn), HOST_FIELD(easeIn),
              HOST_FIELD(easeOut), HOST_FIELD(displayName), HOST_FIELD(content))

    double Duration() const { return duration ? *duration : content ? content->DefaultLength() : 0; }
    double End() const { return start + Duration(); }

    double start = 0;
    std::optional<double> duration;  // default: the length of the content
    double clipIn = 0;               // the time within the content at which it begins
    double easeIn = 0;               // how long the clip fades in at its start, and out at its end
    double easeOut = 0;
    std::string displayName;
    std::shared_ptr<TimelineContent> content;
};

class TimelineTrack : public Object {
    HOST_TYPE(TimelineTrack, Object, HOST_FIELD(name), HOST_FIELD(clips), HOST_FIELD(layers))

public:
    /// Adds a clip that starts at `start` seconds.
    TimelineClip& AddClip(std::shared_ptr<TimelineContent> content, double start);

    /// The content class for clips whose JSON names no "$type". Empty if clips must always name one.
    virtual std::string_view ContentType() const { return {}; }

    /// Creates the behaviour that mixes the track's clips. Null for none. Called before the clips create their own
    /// behaviours. `owner` is the player's object.
    virtual std::shared_ptr<TimelineBehaviour> CreateTrackMixer(TimelineGraph& graph, SceneObject& owner,
                                                                int inputCount);

    /// Creates the behaviour that runs after the mixers of this track and of all its layers. Null for none.
    virtual std::shared_ptr<TimelineBehaviour> CreateLayerMixer(TimelineGraph& graph, SceneObject& owner,
                                                                int inputCount);

    std::string name;  // players bind objects to the track by this name
    std::vector<std::shared_ptr<TimelineClip>> clips;
    std::vector<std::shared_ptr<TimelineTrack>> layers;  // further tracks that share this track's binding

protected:
    /// Called when `AddClip` has added a clip.
    virtual void OnCreateClip([[maybe_unused]] TimelineClip& clip) {}
};

/// A point on the time line that sends a notification when playback passes it. By default, all `IMarkerListener`s on
/// the player's object receive it.
class TimelineMarker : public Object {
    HOST_TYPE(TimelineMarker, Object, HOST_FIELD(time))

public:
    virtual void Tell(TimelinePlayer& player, const TimelineNode& origin) const;

    double time = 0;
};

/// Calls an operation on the object that is bound to a track, or on the player's own object.
class CallMarker final : public TimelineMarker {
    HOST_TYPE(CallMarker, TimelineMarker, HOST_FIELD(to), HOST_FIELD(call))

public:
    void Tell(TimelinePlayer& player, const TimelineNode& origin) const override;

    std::string to;  // the track's name; empty for the player's object
    std::string call;
    CallArgument with;
};

class Timeline final : public Object {
    HOST_TYPE(Timeline, Object, HOST_FIELD(tracks), HOST_FIELD(markers), HOST_FIELD(length))

public:
    const std::vector<std::shared_ptr<TimelineTrack>>& Tracks() const { return tracks; }
    double Length() const;

    std::vector<std::shared_ptr<TimelineTrack>> tracks;
    std::vector<std::shared_ptr<TimelineMarker>> markers;
    std::optional<double> length;  // in seconds; default: up to the end of the last clip
};

}  // namespace Host
