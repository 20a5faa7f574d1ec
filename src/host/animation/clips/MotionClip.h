// A movement by authored data, for any object whose parts have the names that it animates:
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

/// What a track animates, and how many numbers it has for that.
enum class TrackKey : std::uint8_t {
    Move,    // the local position
    Turn,    // the local rotation, as Euler degrees that run number by number: 0 to 360 is a whole turn
    Scale,   // the local scale
    Shape,   // a blend shape of the object's skinned mesh, in percent
    Field,   // "Component.m_name": a number, vector or colour, or one part of it ("m_color.a")
    Set,     // "Component.SetValue": an operation with one argument, called in every step
    Active,  // the object's own active flag
};

struct ClipTrack {
    std::string of;  // the path to the object below the animated one; empty for that one itself
    TrackKey key = TrackKey::Move;
    std::string name;           // of the shape, field or operation
    std::vector<Curve> curves;  // one for each number
};

/// Calls an operation on all components of the animated object that have it for this argument.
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

    /// What an author says about a clip. Without a length it ends with its last key or event.
    struct Content {
        std::vector<ClipTrack> tracks;
        std::vector<ClipEvent> events;
        std::optional<float> length;
        bool loops = false;
    };
    void Fill(Content content);

    /// The second of the clip that shows after `seconds` of playing. A looping clip begins anew; exactly at its end,
    /// and for ever after the longest time that there is, every clip shows its last moment.
    float TimeAt(double seconds) const;

    /// Adds the events that lie after `from` and up to `to` seconds of playing, those of each loop again. At the start
    /// of playing, `from` itself counts, too.
    void CollectEvents(double from, double to, bool isStart, std::vector<ClipEvent>& events) const;

private:
    std::vector<ClipTrack> m_tracks;
    std::vector<ClipEvent> m_events;  // by time
    float m_length = 0;
    bool m_loops = false;
};

}  // namespace Host
