// The whole program with the story that comes with it, played by scripts (see app/playthrough/Playthrough.h):
//
//     TestVisit visit(folder);                        // where the player's saves are
//     visit.Play(R"(
//         look at: Cradle
//         walk: 2.2
//         hears: BGM_sample
//     )");
//
// Whatever the program reports as an error fails the test.
#pragma once

#include "TestWorld.h"
#include "app/playthrough/Playthrough.h"
#include "game/GameTypes.h"
#include "game/visit/Visit.h"
#include "host/base/Log.h"
#include "host/base/LogMessage.h"
#include "host/base/ReadText.h"
#include "host/frame/Worker.h"
#include "host/headset/SimulatedHeadset.h"

#include <gtest/gtest.h>

#include <cmath>
#include <optional>

struct TestVisitOptions {
    std::string room{};  // a scene in place of the first one
    bool hasHeadset = false;
};

class TestVisit {
public:
    static constexpr double FrameSeconds = 1.0 / 60;

    /// Lets the first second pass, in which everything loads.
    explicit TestVisit(const std::string& userFolder, const TestVisitOptions& options = {})
        : m_world({.application = {.userFolder = userFolder,
                                   .contentFolder = ShippedContent(),
                                   .streamingFolder = ShippedContent() + "/streaming"},
                   .types = {Fennic::Solvane::RegisterGameTypes}}) {
        if (options.hasHeadset) {
            m_headset.emplace().right.grip.position = {0.2f, 1.2f, 0.3f};
        }
        m_story = Fennic::Solvane::Visit::BeginAsync({.room = options.room});
        Wait(1);
    }

    /// The text of a script in content/playthroughs.
    static std::string Shipped(const std::string& name) {
        return Host::ReadText(ShippedContent() + "/playthroughs/" + name + ".txt");
    }

    /// Throws at the first line that does not come true.
    void Play(std::string script) {
        const auto playthrough = Fennic::Solvane::PlayThroughAsync(std::move(script));
        while (!playthrough.IsDone()) {
            RunFrame();
        }
        playthrough.Result();
    }

    void Wait(double seconds) {
        for (int frame = 0; frame < std::lround(seconds / FrameSeconds); ++frame) {
            RunFrame();
        }
    }

    void RunFrame() {
        m_world.Run(1, FrameSeconds);
        Host::FinishWork();
        if (m_story.IsDone()) {
            m_story.Result();  // throws when the visit has failed
        }
    }

    /// The story of this visit has ended, and all is saved.
    bool IsOver() const { return m_story.IsDone(); }

    Host::SimulatedHeadset& Headset() { return m_headset.value(); }

private:
    static void FailAtErrors(const Host::LogMessage& message) {
        if (message.type != Host::LogType::Log && message.type != Host::LogType::Warning) {
            ADD_FAILURE() << message.text << " " << message.source;
        }
    }

    Host::Subscription m_listening = Host::Log::MessagesAsObservable().Subscribe(FailAtErrors);  // up to the very end
    TestWorld m_world;
    std::optional<Host::SimulatedHeadset> m_headset;
    Host::Task<> m_story;
};
