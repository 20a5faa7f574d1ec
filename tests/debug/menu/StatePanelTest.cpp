// The panels of switches and variables.
#include "debug/DebugGame.h"
#include "engine/core/data/DataVelin.h"
#include "engine/investigation/DataSubject.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/state/VelinStateController.h"
#include "host/panel/Toggle.h"

namespace Fennic::Solvane {
namespace {

using namespace Velin;

/// Replaces what a table declares.
template <class Table>
void Declare(const Host::Ref<Table>& table, std::initializer_list<int> indexes) {
    // The rows from the game's content go first, so that the names a test expects depend on its
    // own indexes alone.
    table->Params.clear();
    for (const int index : indexes) {
        // The row is held by a shared pointer, so element_type names the row itself, and writing
        // through this copy of the pointer reaches the table.
        const auto row = table->Params.emplace_back(std::make_shared<typename Table::Row::element_type>());
        row->Index = index;
        row->DisplayName = "Name";
    }
}

TEST(SwitchPanel, GathersSwitchesAndSubjectsUnderOneTabForEachGroup) {
    DebugGame game;
    // A group is the index divided by 100: 1510 and 1500 give 15, 1099 gives 10. The groups come
    // out sorted, but the entries keep the order declared here, with subjects after switches.
    Declare(VelinManager::Database()->FileSwitches, {1510, 1099, 1500});
    const auto subject = std::make_shared<DataSubjectRow>();
    subject->Id = "harbour";
    // The subject is listed under this index, 1520 and so group 15, and is labelled with its Id.
    subject->ObtainSaveIndex = 1520;
    VelinManager::Interaction()->Examine()->Subject()->Data = {subject};
    game.Copy("Debug/Tabs/Switches");

    EXPECT_EQ(game.NamesBelow("Groups/List"), (Names{"10", "15"}));
    game.Click("Groups/List/15");
    EXPECT_EQ(game.NamesBelow("Entries/List/List"), (Names{"1510", "1500", "1520"}));
    EXPECT_EQ(game.TextOf("1520"), "1520: harbour");
}

TEST(SwitchPanel, FollowsTheStoreAndWritesToItsOwnScopeWithoutEcho) {
    DebugGame game;
    const auto states = VelinManager::States();
    Declare(VelinManager::Database()->FileSwitches, {50});
    // The same index in both scopes, so that a write to the wrong one shows up.
    Declare(VelinManager::Database()->GlobalSwitches, {50});
    states->SetFileSwitch(50, true);
    const auto panel = game.Copy("Debug/Tabs/Switches");
    int writes = 0;
    // Subscribed after the first SetFileSwitch, which therefore does not count.
    const auto counting = states->GeneralStateChangedAsObservable().Subscribe([&] { ++writes; });
    const auto isShownOn = [&] { return game.Get<Host::Toggle>("List/50")->IsOn(); };

    game.Click("Groups/List/0");
    EXPECT_TRUE(isShownOn());
    // A change made in the store has to move the toggle without the toggle writing it back.
    states->SetFileSwitch(50, false);
    EXPECT_FALSE(isShownOn());
    game.Click("List/50");
    EXPECT_TRUE(states->GetFileSwitch(50));

    game.Click("GlobalScope");
    game.Click("Groups/List/0");
    // The file switch 50 is on at this point, so an off toggle shows that the panel now reads the
    // global store.
    EXPECT_FALSE(isShownOn());
    game.Click("List/50");
    EXPECT_TRUE(states->GetGlobalSwitch(50));
    // One direct write and two clicks. A toggle that answered the store's changes with a write of
    // its own would raise the count.
    EXPECT_EQ(writes, 3);

    states->InitializeFileState();  // a new game is not announced
    // As nothing was announced, the change of scope has to read the store again to drop the old
    // state.
    game.Click("FileScope");
    EXPECT_FALSE(isShownOn());
    // Shows that the refresh did not write the former "on" into the new file state.
    EXPECT_FALSE(states->GetFileSwitch(50));
}

// Opens the panel of variables with index 50 in both scopes, so that the tests can tell which
// scope an edit went to.
struct VariablePanel : testing::Test {
    // The member game is built before this body runs, so the database exists here. The tables must
    // be declared before the panel is copied from them.
    VariablePanel() {
        Declare(VelinManager::Database()->FileVariables, {50});
        Declare(VelinManager::Database()->GlobalVariables, {50});
        game.Copy("Debug/Tabs/Variables");
    }

    /// The sign and the digits, as the edit panel shows them.
    std::string Shown() const {
        std::string text = game.TextOf("Sign/Label");
        // Ten places, from 10^9 down to 1, are enough for 2147483647. Leading zeros add no text: 9
        // reads ＋9.
        for (int position = 9; position >= 0; --position) {
            text += game.TextOf(fmt::format("Digit{}/Label", position));
        }
        return text;
    }

    DebugGame game;
};

TEST_F(VariablePanel, StepsOneDigitAndNeverLeavesTheRange) {
    constexpr int Highest = std::numeric_limits<int>::max();
    constexpr int Lowest = std::numeric_limits<int>::min();
    // Each click turns one digit of the magnitude without a carry: 1905 with the hundreds up gives
    // 1005, and -250 with the tens down gives -240. A step that would leave the range of int is
    // refused, so 7 with the highest digit down, 9000000007, stays 7. The sign outlives a zero: -1
    // goes through －0 to -9.
    const struct {
        int from;
        Names clicks;
        int to;
        std::string shown;
    } cases[] = {
        {0, {"Digit0/Down"}, 9, "＋9"},
        {0, {"Sign/Down"}, 0, "－0"},
        {0, {"Sign/Down", "Digit0/Up"}, -1, "－1"},
        {1905, {"Digit2/Up"}, 1005, "＋1005"},
        {1905, {"Digit1/Down"}, 1995, "＋1995"},
        {-250, {"Digit1/Down"}, -240, "－240"},
        {-1, {"Digit0/Down", "Digit0/Down"}, -9, "－9"},
        {7, {"Sign/Up", "Sign/Down", "Sign/Down"}, -7, "－7"},
        {7, {"Digit9/Down"}, 7, "＋7"},
        {Highest - 1, {"Digit0/Up", "Digit0/Up"}, Highest, "＋2147483647"},
        {Lowest + 1, {"Digit0/Up", "Digit0/Up", "Sign/Up"}, Lowest, "－2147483648"},
        {Lowest, {"Digit9/Down"}, Lowest + 1'000'000'000, "－1147483648"},
    };
    for (const auto& [from, clicks, to, shown] : cases) {
        // Stored before the row is chosen, so each case starts from its own value and not from the
        // result of the last one.
        VelinManager::States()->SetFileVariable(50, from);
        game.Click("List/50");
        std::ranges::for_each(clicks, [&](const std::string& name) { game.Click(name); });
        EXPECT_EQ(VelinManager::States()->GetFileVariable(50), to) << from << " " << clicks.front();
        // The store cannot tell －0 from ＋0, so the sign is checked on the panel too.
        EXPECT_EQ(Shown(), shown);
    }
}

TEST_F(VariablePanel, FollowsItsTargetAlsoWhileTheOtherScopeIsShown) {
    const auto states = VelinManager::States();
    game.Click("Digit0/Up");  // without a target
    game.Click("GlobalScope");
    game.Click("List/50");
    // A write from outside has to reach both the row in the list and the digits of the editor.
    states->SetGlobalVariable(50, 41);
    EXPECT_EQ(game.TextOf("50/Value"), "41");
    EXPECT_EQ(Shown(), "＋41");

    game.Click("FileScope");
    // The list now shows the file scope, but the editor keeps its global target: 41 becomes 42
    // there, and the file variable stays 0.
    game.Click("Digit0/Up");
    EXPECT_EQ(states->GetGlobalVariable(50), 42);
    EXPECT_EQ(game.TextOf("50/Value"), "0");

    // With the target dropped, a further click must leave the 42 alone.
    game.Click("Deselect");
    game.Click("Digit0/Up");
    EXPECT_EQ(states->GetGlobalVariable(50), 42);
    EXPECT_EQ(game.TextOf("Editor/Name"), "(not selected)");
}

}  // namespace
}  // namespace Fennic::Solvane
