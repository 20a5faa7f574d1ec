// Somebody who visits the house that comes with the program, with mouse and keyboard:
//
//     Visitor visitor(folder);                        // where his saves are
//     visitor.LookAt({0, 1, 3});
//     visitor.Walk(2);
//     EXPECT_TRUE(visitor.Reads("Welcome back."));
//
// Whatever the program reports as an error fails the test.
#pragma once

#include "TestWorld.h"
#include "engine/EngineTypes.h"
#include "foundation/FoundationTypes.h"
#include "game/GameTypes.h"
#include "game/visit/Visit.h"
#include "host/base/Log.h"
#include "host/base/LogMessage.h"
#include "host/frame/Worker.h"
#include "host/headset/SimulatedHeadset.h"
#include "host/input/InputDevices.h"
#include "host/panel/TextVisual.h"
#include "platform/HandTracker.h"
#include "platform/PlatformTypes.h"
#include "platform/VRPlatformManager.h"
#include "platform/laser/LaserController.h"
#include "sound/SoundTypes.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <optional>

namespace Fennic::Solvane::Visit {

// Each action feeds device events to the program and then runs frames, so when it returns the
// program has already had time to react. Time passes only through Wait, never by the real clock.
class Visitor {
public:
    static constexpr double FrameSeconds = 1.0 / 60;
    static constexpr std::uint16_t KeyW = 26;

    explicit Visitor(const std::string& userFolder, bool hasHeadset = false)
        : m_world({.application = {.userFolder = userFolder,
                                   .contentFolder = ShippedContent(),
                                   .streamingFolder = ShippedContent() + "/streaming"},
                   .types = {RegisterFoundationTypes, Platform::RegisterPlatformTypes, FNSound::RegisterSoundTypes,
                             Velin::RegisterEngineTypes, RegisterGameTypes}}) {
        // Listens before the visit begins, so that errors of its start count too. ADD_FAILURE does
        // not stop the test, so later errors are reported as well.
        m_listening = Host::Log::MessagesAsObservable().Subscribe([](const Host::LogMessage& message) {
            if (message.type != Host::LogType::Log && message.type != Host::LogType::Warning) {
                ADD_FAILURE() << message.text << " " << message.source;
            }
        });
        // Must come before BeginAsync, so that the visit finds the headset from its first frame.
        if (hasHeadset) {
            headset.emplace().right.grip.position = {0.2f, 1.2f, 0.3f};
        }
        // The task is kept, because IsOver asks it whether the visit has ended.
        m_visit = BeginAsync(false);
        Wait(1);
    }

    void Wait(double seconds) {
        // Rounded to whole frames: 0.5 seconds are 30 frames, and less than half a frame runs
        // none.
        for (int frame = 0; frame < std::lround(seconds / FrameSeconds); ++frame) {
            m_world.Run(1, FrameSeconds);
            Host::FinishWork();
        }
    }

    /// The story of this visit has ended, and all is saved.
    bool IsOver() const { return m_visit.IsDone(); }

    // ---- What he does ----

    void LookAt(const glm::vec3& point) {
        const Host::Transform& head = Head();
        // Taken in the space of the head's parent, because the local angles below are measured
        // there too.
        const glm::vec3 way = head.Parent()->PointToLocal(point) - head.LocalPosition();
        const glm::vec3 now = head.LocalEulerAngles();
        const float yaw = glm::degrees(std::atan2(way.x, way.z)) - now.y;
        // Looking up is a negative angle: a point one unit ahead and one above gives -45. Angles
        // may be read as 0 to 360, so the remainder turns 350 into -10; otherwise the pitch would
        // be off by a full turn.
        const float pitch = -glm::degrees(std::atan2(way.y, std::hypot(way.x, way.z))) - std::remainder(now.x, 360.0f);
        Do(Host::MouseMoveEvent{.delta = glm::vec2(yaw, -pitch) / DegreesPerPixel});
        Wait(0.1);
    }

    /// To the right, evenly over so many seconds.
    void Turn(float degrees, double seconds) {
        const auto frames = static_cast<int>(std::lround(seconds / FrameSeconds));
        for (int frame = 0; frame < frames; ++frame) {
            // For 90 degrees in 0.2 seconds, each of the 12 frames moves the mouse by 15 pixels.
            Do(Host::MouseMoveEvent{.delta = {degrees / DegreesPerPixel / static_cast<float>(frames), 0}});
            Wait(FrameSeconds);
        }
    }

    /// With his laser, which leaves his hand a little below his eyes.
    void PointAt(const glm::vec3& point) {
        // The hand follows the view, so its offset from the eyes is only right once he looks
        // roughly there.
        LookAt(point);
        const auto& hand = Platform::VRPlatformManager::Instance()->RightHandObject();
        // Shifts the target by the way from the laser to the eyes. If the laser starts 0.2 below
        // them, he looks 0.2 above the point, and the parallel beam meets it.
        LookAt(point + Head().Position() - hand->Laser()->Place()->Position());
    }

    // He walks where he looks, so turn him with LookAt first.
    void Walk(double seconds) {
        Do(Host::KeyEvent{.key = KeyW, .character = 'w', .isDown = true});
        Wait(seconds);
        Do(Host::KeyEvent{.key = KeyW, .character = 'w', .isDown = false});
        Wait(0.1);
    }

    // The button stays down until Release, so that he can walk or turn while he holds something.
    void Press(Host::MouseButton button) {
        Do(Host::MouseButtonEvent{.button = button, .isDown = true});
        Wait(0.2);
    }
    void Release(Host::MouseButton button) {
        Do(Host::MouseButtonEvent{.button = button, .isDown = false});
        Wait(0.2);
    }

    static void Do(const Host::DeviceEvent& event) { Host::InputDevices::Running().Receive(event); }

    // ---- What he notices ----

    static const Host::Transform& Head() {
        return *Platform::VRPlatformManager::Instance()->HeadObject()->MyTransform();
    }

    static bool Reads(std::string_view text) {
        return std::ranges::any_of(Host::SceneObject::FindAll<Host::TextVisual>(),
                                   [&](const auto& shown) { return shown->Text() == text; });
    }

private:
    // Has to agree with how far the program turns the head for each pixel, or LookAt and Turn miss
    // their aim.
    static constexpr float DegreesPerPixel = 0.5f;

    // Declared first and so destroyed last: the visit, the subscription and the headset go before
    // the world that they belong to.
    TestWorld m_world;

public:
    std::optional<Host::SimulatedHeadset> headset;

private:
    Host::Subscription m_listening;
    Host::Task<> m_visit;
};

}  // namespace Fennic::Solvane::Visit
