/*
 * Checks both ways an entry leaves the log: as a line on stderr and as a message to subscribers.
 * Entries from the main thread reach subscribers at once, those from another thread when the frame
 * loop next runs.
 */
#include "host/base/Log.h"

#include "host/base/LogMessage.h"
#include "host/frame/FrameLoop.h"
#include "host/objects/Object.h"

#include <gtest/gtest.h>

#include <thread>

namespace Game {

class Lamp : public Host::Object {
public:
    // The expected text counts from here: the error is logged at Line + 2 and the exception at
    // Line + 3, so a line added in between breaks the test.
    static constexpr int Line = __LINE__;
    // The templated return type and the lambda make the function's full name hard to cut down;
    // both entries must still say Lamp::Light.
    std::vector<std::pair<int, int>> Light(int) {
        Host::Log::Error("No bulb.", this);
        [] { Host::Log::Exception(std::make_exception_ptr(std::out_of_range("row 3"))); }();
        return {};
    }
};

}  // namespace Game

namespace Host {
namespace {

TEST(Log, WritesOneLineForEachEntry) {
    const auto lamp = std::make_shared<Game::Lamp>();
    lamp->SetObjectName("Hall");
    testing::internal::CaptureStderr();
    lamp->Light(1);
    Log::SetEnabled(false);
    lamp->Light(1);
    Log::SetEnabled(true);
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              fmt::format("error: No bulb. [Hall] (Lamp::Light at base/LogTest.cpp:{})\n"
                          "exception: out_of_range: row 3 (Lamp::Light at base/LogTest.cpp:{})\n",
                          Game::Lamp::Line + 2, Game::Lamp::Line + 3));
}

TEST(Log, TellsItsListenersOnTheMainThread) {
    std::string heard;
    const auto failing = Log::MessagesAsObservable().Subscribe([] { throw std::runtime_error("deaf"); });
    const auto listening = Log::MessagesAsObservable().Subscribe([&](const LogMessage& message) {
        heard += fmt::format("{} {} {}\n", static_cast<int>(message.type), message.text, message.source);
        // If this entry came back to the listener, the text would no longer end with the place of
        // the assertion.
        Log::Info("heard");
    });
    FrameLoop loop;
    std::thread([] { Log::Warning("from afar"); }).join();
    // Names the line right below, so the two must stay together.
    const std::string place = fmt::format(" (at base/LogTest.cpp:{})\n", __LINE__ + 1);
    Log::Assertion("here");
    EXPECT_TRUE(heard.starts_with("1 here ") && heard.ends_with(place)) << heard;

    heard.clear();
    loop.Run(0.1);
    EXPECT_TRUE(heard.starts_with("2 from afar ")) << heard;
}

}  // namespace
}  // namespace Host
