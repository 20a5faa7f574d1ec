/*
 * Runs the headset's part in each frame of the game. `WaitForFrame` polls the session's events and
 * waits for the display, `Update` begins the frame and reads head and controllers, `Submit` passes
 * pictures to the eyes, and `EndFrame`, which `Start` hooks in after the render slot, hands the
 * layer to the runtime. These steps and the commands go through `UnlessLost`, so the first
 * `RuntimeException` sets `m_isLost` and turns the later ones into no-ops. `m_parts` exists only
 * after a successful `Start`.
 */
#include "host/headset/openxr/OpenXrHeadset.h"

#include "host/base/Log.h"
#include "host/frame/FrameLoop.h"
#include "host/headset/openxr/Controls.h"
#include "host/headset/openxr/Eyes.h"
#include "host/headset/openxr/Instance.h"
#include "host/headset/openxr/PerformanceLevels.h"
#include "host/headset/openxr/Session.h"
#include "host/services/Application.h"

namespace Host {
namespace {

using OpenXr::RuntimeException;

constexpr HeadsetDevice::Controller PutDown{.isTracked = false, .grip = {}};

void TellOfFallback(const RuntimeException& failure) {
    Log::Info(failure.Message() + " The game is played with mouse and keyboard.");
}

}  // namespace

// The session is declared first because the others are built from it. It is also destroyed last,
// so a reference to it, as `PerformanceLevels` keeps one, stays valid.
struct OpenXrHeadset::Parts {
    explicit Parts(const OpenXr::Instance& instance)
        : session(instance), controls(instance, session), eyes(instance, session), performance(instance, session) {}

    OpenXr::Session session;
    OpenXr::Controls controls;
    OpenXr::Eyes eyes;
    OpenXr::PerformanceLevels performance;
};

// ---- Its life ----

std::unique_ptr<OpenXrHeadset> OpenXrHeadset::Find(const std::string& programName) {
    // Covers both constructors: that of `Instance`, and that of this class, which throws if the
    // headset's name cannot be read.
    try {
        return std::make_unique<OpenXrHeadset>(std::make_unique<OpenXr::Instance>(programName));
    } catch (const RuntimeException& failure) {
        TellOfFallback(failure);
        return nullptr;
    }
}

OpenXrHeadset::OpenXrHeadset(std::unique_ptr<OpenXr::Instance> instance) : m_instance(std::move(instance)) {
    deviceName = "openxr " + m_instance->HeadsetName();
    isRunning = isReady = false;
    left = right = PutDown;
}

OpenXrHeadset::~OpenXrHeadset() {
    // Without a successful `Start` there are no parts, and `EndFrame` would dereference null.
    // Otherwise a frame that is still open is ended while its session exists.
    if (m_parts) {
        EndFrame();
    }
}

bool OpenXrHeadset::Start() {
    try {
        // If a part throws, `m_parts` stays null, and the destructor relies on that.
        m_parts = std::make_unique<Parts>(*m_instance);
    } catch (const RuntimeException& failure) {
        TellOfFallback(failure);
        return false;
    }
    Connect();
    m_ending = FrameLoop::Running().AddAfter(FrameSlot::Render, [this] { EndFrame(); });
    return true;
}

/// A runtime that has failed once is not called again. The game runs its frame to the end, and closes as it always
/// does.
template <class Calls>
void OpenXrHeadset::UnlessLost(Calls calls) {
    if (m_isLost) {
        return;
    }
    try {
        calls();
    } catch (const RuntimeException& failure) {
        m_isLost = true;
        Application::Fail("The game has ended because it can no longer reach the headset. " + failure.Message());
    }
}

// ---- A frame ----

std::optional<double> OpenXrHeadset::WaitForFrame() {
    std::optional<double> sinceLast;
    // Set even if the session is not running or is lost, so that `Update` does not poll and wait a
    // second time in the same frame.
    m_hasWaited = true;
    UnlessLost([&] {
        OpenXr::Session& session = m_parts->session;
        // Compared with the state after all events are handled, so vibrations resume only if the
        // focus was gained in this poll.
        const bool wasFocused = session.IsFocused();
        session.PollEvents();
        if (session.IsFocused() && !wasFocused) {
            m_parts->controls.ResumeVibrations();
        }
        if (session.IsRunning()) {
            sinceLast = session.WaitForFrame();
        }
    });
    return sinceLast;
}

void OpenXrHeadset::Update() {
    // The runtime demands a wait before each begin. If nobody has called `WaitForFrame` since the
    // last update, it happens here, and the time it returns is dropped.
    if (!m_hasWaited) {
        WaitForFrame();
    }
    m_hasWaited = false;
    // Reset outside `UnlessLost`, so that a lost headset reads as not running, with both
    // controllers put down.
    isRunning = false;
    left = right = PutDown;
    UnlessLost([this] {
        FollowSession();
        // Events are polled only in `WaitForFrame`, so this is the same answer as there, and a
        // frame is begun only if it was waited for.
        if (m_parts->session.IsRunning()) {
            m_parts->session.BeginFrame();
            Track();
        }
    });
}

void OpenXrHeadset::FollowSession() {
    const OpenXr::Session& session = m_parts->session;
    isRunning = session.IsVisible();
    Application::SetHasFocus(session.IsFocused());
    if (session.IsOver()) {
        Application::Quit();
    }
}

void OpenXrHeadset::Track() {
    auto& [session, controls, eyes, performance] = *m_parts;
    // While the head is not tracked, `head` keeps its last pose, and `isReady` stays true once it
    // has been set.
    if (const auto tracked = session.LocateHead()) {
        head = *tracked;
        isReady = true;
        if (session.TakeOriginChange()) {  // only a head that is tracked can be the new centre
            RecentreByUser();
        }
    }
    controls.Sync();
    left = controls.Read(Hand::Left);
    right = controls.Read(Hand::Right);
    // Keeps the last known kind while the controls report none.
    controllers = controls.Kind().value_or(controllers);
    eyes.Prepare(head, Headset::Picture().eyeTextureScale);
    performance.Apply(Headset::Picture());
}

glm::ivec2 OpenXrHeadset::EyeSize() const {
    return m_parts->eyes.Size();
}

std::span<const EyeView> OpenXrHeadset::Eyes() const {
    return m_isLost ? std::span<const EyeView>() : m_parts->eyes.Views();
}

void OpenXrHeadset::Submit(unsigned framebuffer) {
    UnlessLost([&] { m_parts->eyes.Submit(framebuffer); });
}

void OpenXrHeadset::EndFrame() {
    UnlessLost([this] { m_parts->session.EndFrame(m_parts->eyes.TakeLayer()); });
}

// ---- Commands ----

void OpenXrHeadset::Vibrate(const Vibration& vibration, double seconds) {
    UnlessLost([&] { m_parts->controls.Vibrate(vibration, seconds); });
}

void OpenXrHeadset::ShowQuitDialog() {
    UnlessLost([this] { m_parts->session.RequestExit(); });
}

}  // namespace Host
