// The game's session with the OpenXR runtime: follows its states, begins and ends its frames, and locates things in the
// player's room.
//
//     session.PollEvents();
//     if (session.IsRunning()) {
//         session.WaitForFrame();                     // waits for the display
//         session.BeginFrame();
//         ...
//         session.EndFrame(&layer);
//     }
#pragma once

#include "host/headset/openxr/GlBinding.h"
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

    /// Handles all events of the runtime, and begins or ends the session when the runtime requests it. Throws
    /// `RuntimeException` if the headset or the runtime is going away.
    void PollEvents();

    /// Whether the runtime expects frames.
    bool IsRunning() const { return m_isRunning; }

    /// Whether the player sees the frames, possibly behind a menu of the runtime.
    bool IsVisible() const { return m_state == XR_SESSION_STATE_VISIBLE || IsFocused(); }

    /// Whether the game gets the input of the controllers.
    bool IsFocused() const { return m_state == XR_SESSION_STATE_FOCUSED; }

    /// Whether the program should end, because it or the player has asked the runtime for that.
    bool IsOver() const { return m_isOver; }

    /// Asks the runtime to end the session. `IsOver()` becomes true some frames later.
    void RequestExit();

    // ---- Frames ----

    /// Waits until it is time for the next frame. Returns how many seconds after the last one it will be displayed.
    double WaitForFrame();

    /// Begins the frame that was waited for.
    void BeginFrame();

    /// The window's OpenGL context. Make it current again after each call in which the runtime may draw.
    const GlContext& Context() const { return m_context; }

    /// Whether a frame is open and its picture will be visible.
    bool WantsPicture() const { return m_isFrameOpen && m_frame.shouldRender; }

    /// Ends the open frame, if there is one. With a null layer, the frame shows nothing.
    void EndFrame(const XrCompositionLayerProjection* layer);

    /// Returns the time at which the newest frame will be displayed. All poses are predicted for that time.
    XrTime DisplayTime() const { return m_frame.predictedDisplayTime; }

    // ---- The room ----

    /// Returns the room's space: the runtime's stage, or if it has none, the space around the player's first position.
    XrSpace Room() const { return m_room.get(); }

    /// Converts a pose in `Room()` to the host's axes, with its height above the floor.
    Pose InRoom(const XrPosef& pose) const;

    /// Return the pose of a space, or of the head, in the room. Empty while it is not tracked.
    std::optional<Pose> Locate(XrSpace space) const;
    std::optional<Pose> LocateHead() const { return Locate(m_head.get()); }

    /// Returns true once after the runtime has moved its origin, in the first frame that uses the new one.
    bool TakeOriginChange();

private:
    OwnedSpace CreateSpace(XrReferenceSpaceType type) const;
    void Take(const XrEventDataBuffer& event);
    void Enter(XrSessionState state);

    GlContext m_context;  // before the session, so that it outlives it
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
