// The game's session with the runtime: follows its states, begins and ends its frames, and says where things are in the
// player's room.
//
//     session.PollEvents();
//     if (session.IsRunning()) {
//         session.BeginFrame();                       // waits for the display
//         ...
//         session.EndFrame(&layer);
//     }
#pragma once

#include "host/headset/openxr/OpenXr.h"

#include <optional>

namespace Host::OpenXr {

class Instance;

class Session {
public:
    /// Needs the window's OpenGL context to be current.
    explicit Session(const Instance& instance);

    XrSession Handle() const { return m_session.get(); }

    // ---- States ----

    /// Takes all that the runtime has to tell, and begins or ends the session when it says so.
    void PollEvents();

    /// The runtime expects frames.
    bool IsRunning() const { return m_isRunning; }

    /// The player sees them, perhaps behind a menu of the runtime.
    bool IsVisible() const { return m_state == XR_SESSION_STATE_VISIBLE || IsFocused(); }

    /// The controllers belong to the game.
    bool IsFocused() const { return m_state == XR_SESSION_STATE_FOCUSED; }

    /// The runtime wants the program to end, or is about to go away itself.
    bool IsOver() const { return m_isOver; }

    /// Asks the runtime to wind the session down. `IsOver()` follows some frames later.
    void RequestExit();

    // ---- Frames ----

    /// Waits until it is time for the next frame, and begins it. One that is still open is ended first.
    void BeginFrame();

    /// Whether a frame is open whose picture will be seen.
    bool WantsPicture() const { return m_isFrameOpen && m_frame.shouldRender; }

    /// Ends the open frame, if there is one. Without a layer it shows nothing.
    void EndFrame(const XrCompositionLayerProjection* layer);

    /// When the picture of the newest frame will be seen. All poses are those of that moment.
    XrTime DisplayTime() const { return m_frame.predictedDisplayTime; }

    // ---- The room ----

    /// The stage, or on a runtime without one, the space around the player's first position.
    XrSpace Room() const { return m_room.get(); }

    /// Converts a pose in `Room()` to the host's axes, with its height above the floor.
    Pose InRoom(const XrPosef& pose) const;

    /// Return nothing while the thing is not tracked.
    std::optional<Pose> Locate(XrSpace space) const;
    std::optional<Pose> LocateHead() const { return Locate(m_head.get()); }

    /// True once after the runtime has moved its origin, from the first frame that counts from the new one.
    bool TakeOriginChange();

private:
    OwnedSpace CreateSpace(XrReferenceSpaceType type) const;
    void Take(const XrEventDataBuffer& event);
    void Enter(XrSessionState state);

    XrInstance m_instance;
    Owned<XrSession, xrDestroySession> m_session;
    OwnedSpace m_room;
    OwnedSpace m_head;
    float m_originHeight = 0;  // of the room's origin above the floor, in metres

    XrSessionState m_state = XR_SESSION_STATE_UNKNOWN;
    bool m_isRunning = false;
    bool m_isOver = false;
    bool m_isFrameOpen = false;
    XrFrameState m_frame = Tagged<XrFrameState>(XR_TYPE_FRAME_STATE);
    std::optional<XrTime> m_originChange;
};

}  // namespace Host::OpenXr
