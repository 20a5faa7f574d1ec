#include "host/base/Log.h"

#include "host/objects/Object.h"

#include <gtest/gtest.h>

namespace Game {

class Lamp : public Host::Object {
public:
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
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "error: No bulb. [Hall] (Lamp::Light at base/LogTest.cpp:12)\n"
              "exception: out_of_range: row 3 (Lamp::Light at base/LogTest.cpp:13)\n");
}

}  // namespace
}  // namespace Host
