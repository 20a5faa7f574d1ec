/*
 * Keeps the runtime's view of the session in step with the game's. `PollEvents` passes each event
 * to `Take`, which follows state changes through `Enter`, and these decide whether frames may run.
 * `WaitForFrame` fills `m_frame`, whose display time then serves `EndFrame`, `Locate` and
 * `TakeOriginChange`, so a frame must be waited for before it is begun or anything is located.
 * Calls in which the runtime may draw are wrapped in `m_context.After`.
 */
#include "host/headset/openxr/Session.h"

#include "host/headset/openxr/GlBinding.h"
#include "host/headset/openxr/Instance.h"

#include <algorithm>

namespace Host::OpenXr {
namespace {

/// A runtime without a stage does not know the floor. Its origin is where the player's eyes were, about this high.
constexpr float UsualEyeHeight = 1.6f;

// Valid only once `event.type` has been compared with the type that belongs to `Event`. All event
// structures begin with the same fields as the buffer.
template <class Event>
const Event& As(const XrEventDataBuffer& event) {
    return reinterpret_cast<const Event&>(event);
}

}  // namespace

Session::Session(const Instance& instance) : m_instance(instance.Handle()), m_session(CreateGlSession(instance)) {
    // Creating the session may have left another context current.
    m_context.MakeCurrent();
    const auto enumerate = [this](auto... list) { return xrEnumerateReferenceSpaces(Handle(), list...); };
    const auto kinds = ListOf<XrReferenceSpaceType>(enumerate, "list its spaces");
    const bool hasStage = std::ranges::count(kinds, XR_REFERENCE_SPACE_TYPE_STAGE) > 0;
    m_room = CreateSpace(hasStage ? XR_REFERENCE_SPACE_TYPE_STAGE : XR_REFERENCE_SPACE_TYPE_LOCAL);
    m_head = CreateSpace(XR_REFERENCE_SPACE_TYPE_VIEW);
    // `InRoom` adds this to each height. Without a stage, a head 0.2 below the origin is thus at
    // 1.4 metres.
    m_originHeight = hasStage ? 0 : UsualEyeHeight;
}

// ---- States ----

void Session::PollEvents() {
    while (true) {
        // Made anew for each call, because `xrPollEvent` expects this type in the buffer and
        // overwrites it with that of the event.
        auto event = Tagged<XrEventDataBuffer>(XR_TYPE_EVENT_DATA_BUFFER);
        const XrResult result = xrPollEvent(m_instance, &event);
        Check(result, "tell what has happened");
        if (result == XR_EVENT_UNAVAILABLE) {
            return;
        }
        Take(event);
    }
}

void Session::Take(const XrEventDataBuffer& event) {
    if (event.type == XR_TYPE_EVENT_DATA_SESSION_STATE_CHANGED) {
        Enter(As<XrEventDataSessionStateChanged>(event).state);
    } else if (event.type == XR_TYPE_EVENT_DATA_REFERENCE_SPACE_CHANGE_PENDING) {
        // Only noted here, as the change lies ahead. `TakeOriginChange` reports it when the
        // display time reaches it, and a newer change replaces one that is still pending.
        m_originChange = As<XrEventDataReferenceSpaceChangePending>(event).changeTime;
    } else if (event.type == XR_TYPE_EVENT_DATA_INSTANCE_LOSS_PENDING) {
        throw RuntimeException("The OpenXR runtime is closing.");
    }
}

void Session::Enter(XrSessionState state) {
    m_state = state;
    if (state == XR_SESSION_STATE_READY) {
        auto wish = Tagged<XrSessionBeginInfo>(XR_TYPE_SESSION_BEGIN_INFO);
        wish.primaryViewConfigurationType = XR_VIEW_CONFIGURATION_TYPE_PRIMARY_STEREO;
        Check(m_context.After(xrBeginSession(Handle(), &wish)), "begin the session");
        m_isRunning = true;
        m_frame.predictedDisplayTime = 0;  // its first frame follows none
    } else if (state == XR_SESSION_STATE_STOPPING) {
        // Cleared first, so that no frame is begun even if ending the session fails.
        m_isRunning = false;
        Check(m_context.After(xrEndSession(Handle())), "end the session");
    } else if (state == XR_SESSION_STATE_EXITING) {
        m_isOver = true;
    } else if (state == XR_SESSION_STATE_LOSS_PENDING) {
        throw RuntimeException("The OpenXR runtime has lost the headset.");
    }
}

void Session::RequestExit() {
    // The runtime accepts this request only for a running session. Otherwise no exit event would
    // follow, so the session is declared over at once.
    if (m_isRunning) {
        Check(xrRequestExitSession(Handle()), "leave the session");
    } else {
        m_isOver = true;
    }
}

// ---- Frames ----

double Session::WaitForFrame() {
    // Read before the wait, which overwrites `m_frame`.
    const XrTime last = DisplayTime();
    Check(m_context.After(xrWaitFrame(Handle(), nullptr, &m_frame)), "wait for a frame");
    // Times are in nanoseconds: from 5,000,000,000 to 5,011,000,000 gives 0.011 seconds. After the
    // session has begun, `last` is 0 and the display's period stands in.
    const XrDuration passed = last > 0 ? DisplayTime() - last : m_frame.predictedDisplayPeriod;
    return static_cast<double>(passed) * 1e-9;
}

void Session::BeginFrame() {
    Check(m_context.After(xrBeginFrame(Handle(), nullptr)), "begin a frame");
    m_isFrameOpen = true;
}

void Session::EndFrame(const XrCompositionLayerProjection* layer) {
    // The flag is cleared before the runtime is called, so a frame is ended at most once, and a
    // call without an open frame, as from the headset's destructor, has no effect.
    if (!std::exchange(m_isFrameOpen, false)) {
        return;
    }
    // The runtime wants an array of pointers to layers. This variable is an array of one, and must
    // live until `xrEndFrame` returns.
    const auto* const layers = reinterpret_cast<const XrCompositionLayerBaseHeader*>(layer);
    auto frame = Tagged<XrFrameEndInfo>(XR_TYPE_FRAME_END_INFO);
    frame.displayTime = DisplayTime();
    frame.environmentBlendMode = XR_ENVIRONMENT_BLEND_MODE_OPAQUE;
    frame.layerCount = layer ? 1 : 0;
    frame.layers = layer ? &layers : nullptr;
    Check(m_context.After(xrEndFrame(Handle(), &frame)), "end a frame");
}

// ---- The room ----

OwnedSpace Session::CreateSpace(XrReferenceSpaceType type) const {
    auto wish = Tagged<XrReferenceSpaceCreateInfo>(XR_TYPE_REFERENCE_SPACE_CREATE_INFO);
    wish.referenceSpaceType = type;
    wish.poseInReferenceSpace = NoOffset;
    XrSpace space = XR_NULL_HANDLE;
    Check(xrCreateReferenceSpace(Handle(), &wish, &space), "make a space");
    return OwnedSpace(space);
}

Pose Session::InRoom(const XrPosef& pose) const {
    Pose inRoom = ToHost(pose);
    inRoom.position.y += m_originHeight;
    return inRoom;
}

std::optional<Pose> Session::Locate(XrSpace space) const {
    constexpr XrSpaceLocationFlags Valid =
        XR_SPACE_LOCATION_POSITION_VALID_BIT | XR_SPACE_LOCATION_ORIENTATION_VALID_BIT;
    auto location = Tagged<XrSpaceLocation>(XR_TYPE_SPACE_LOCATION);
    Check(xrLocateSpace(space, Room(), DisplayTime(), &location), "locate the player");
    // Both bits are needed, since the runtime leaves a part of the pose undefined if its bit is
    // missing. A head with a known rotation but no position counts as not tracked.
    return (location.locationFlags & Valid) == Valid ? std::optional(InRoom(location.pose)) : std::nullopt;
}

bool Session::TakeOriginChange() {
    // With a change due at 100, a frame displayed at 90 returns false and keeps it. One at 101
    // returns true and clears it, so the next returns false.
    const bool isDue = m_originChange && *m_originChange <= DisplayTime();
    if (isDue) {
        m_originChange.reset();
    }
    return isDue;
}

}  // namespace Host::OpenXr
