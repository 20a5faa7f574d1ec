// An authored animation: tracks that move the parts of an object, which they find by name, and events that call
// operations on the way. Any object with parts of these names can play it.
//
//     const Host::Ref<Host::MotionClip> open = ...;   // a data asset
//     m_animator->Slots().SetClip("Open", open);
//
// `StateAnimator`, `ClipPlayer`, `AnimationGraph` and timelines play clips.
#pragma once

#include "host/animation/CallByName.h"
#include "host/animation/clips/Curve.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Host {

/// What a track animates. This also decides how many curves the track has.
enum class TrackKey : std::uint8_t {
    Move,    // the local position
    Turn,    // the local rotation as Euler angles in degrees, each interpolated alone: 0 to 360 is a whole turn
    Scale,   // the local scale
    Shape,   // a blend shape of the object's skinned mesh, in percent
    Field,   // "Component.m_name": a number, vector or colour, or one part of it ("m_color.a")
    Set,     // "Component.SetValue": an operation with one argument, called in every step
    Active,  // the object's own active flag
};

struct ClipTrack {
    std::string of;  // path from the animated object to the target; empty for the animated object itself
    TrackKey key = TrackKey::Move;
    std::string name;           // name of the shape, field or operation
    std::vector<Curve> curves;  // one for each number
};

/// Calls an operation at a given time, on all components of the animated object that have it for this argument.
struct ClipEvent {
    float at = 0;
    std::string call;
    CallArgument with;
};

class MotionClip final : public Object {
    HOST_TYPE(MotionClip, Object)

public:
    const std::string& Name() const { return ObjectName(); }

    /// In seconds.
    float Length() const { return m_length; }
    bool Loops() const { return m_loops; }

    std::span<const ClipTrack> Tracks() const { return m_tracks; }
    std::span<const ClipEvent> Events() const { return m_events; }

    /// The authored data of a clip. Without a `length` (in seconds) the clip ends with its last key or event.
    struct Content {
        std::vector<ClipTrack> tracks;
        std::vector<ClipEvent> events;
        std::optional<float> length;
        bool loops = false;
    };
    void Fill(Content content);

    /// Converts seconds of playing to a time within the clip. A looping clip wraps around, but exactly at its end it
    /// shows its last moment. At the largest double, every clip shows its last moment.
    float TimeAt(double seconds) const;

    /// Appends the events after `from` and up to `to`, in seconds of playing; those of a looping clip once for each
    /// loop. With `isStart`, events exactly at `from` are included.
    void CollectEvents(double from, double to, bool isStart, std::vector<ClipEvent>& events) const;

private:
    std::vector<ClipTrack> m_tracks;
    std::vector<ClipEvent> m_events;  // sorted by time
    float m_length = 0;
    bool m_loops = false;
};

}  // namespace Host
