#include "host/content/JsonLines.h"

#include "TestContent.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

TEST(JsonLines, LeadToTheObjectOfAMissingMember) {
    const TestContent content{{"lamp.json", "{\n  \"$type\": \"Lamp\",\n  \"m_light\": 1\n}"}};
    const std::string file = content.Folder() + "/lamp.json";
    EXPECT_EQ(PlaceInJson(file, "m_light"), file + ":3: m_light");
    EXPECT_EQ(PlaceInJson(file, "m_lights"), file + ":1: m_lights") << "a member with a similar name is another one";
}

}  // namespace
}  // namespace Host
