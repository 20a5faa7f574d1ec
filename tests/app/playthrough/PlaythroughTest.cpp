#include "TestVisit.h"

namespace Fennic::Solvane {
namespace {

TEST(Playthrough, NamesTheLineAtWhichItFails) {
    const TestContent saves{};
    TestVisit visit(saves.Folder());
    const std::pair<const char*, const char*> cases[] = {
        {"finds: Moon  # he does\n\n variable : 1 = 5\r\nwalk: 1",
         R"(Line 3, "variable: 1 = 5": All that there is: [1 = 1])"},
        {"not finds: Moon", R"(Line 1, "not finds: Moon": It is still so.)"},
        {"holds: RightHand Moon", R"(Line 1, "holds: RightHand Moon": All that there is: [])"},
        {"look at: Unicorn", R"(Line 1, "look at: Unicorn": No active object has that name.)"},
        {"not walk: 1", R"(Line 1, "not walk: 1": There is no such word.)"},
        {"walk: far", R"(Line 1, "walk: far": That is not what the word needs.)"},
        {"walk: 1 2", R"(Line 1, "walk: 1 2": That is not what the word needs.)"},
        {"not variable: 1=1", R"(Line 1, "not variable: 1=1": A variable is written as in "1 = 2".)"},
        {"press: middle", R"(Line 1, "press: middle": The buttons are "left" and "right".)"},
        {"wait: 1\nwalk", R"(Line 2, "walk", has no colon.)"},
    };
    for (const auto& [script, complaint] : cases) {
        try {
            visit.Play(script);
            ADD_FAILURE() << script << " came true";
        } catch (const Host::Exception& failure) {
            EXPECT_EQ(failure.Message(), complaint);
        }
    }
}

}  // namespace
}  // namespace Fennic::Solvane
