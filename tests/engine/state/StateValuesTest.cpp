/*
 * Checks how StateValues stores switches and variables, above all what counts as a change and when
 * a value takes up room. One test walks a single object through a chain of writes and reads, the
 * other fills it out of order and compares the listings.
 */
#include "engine/state/StateValues.h"

#include <gtest/gtest.h>

#include <functional>

namespace Fennic::Velin {
namespace {

TEST(StateValues, TellWhatEachWriteChanged) {
    StateValues values;
    // The steps share one object, so their order matters. Writing 0 to variable 5 changes nothing
    // while there is no storage, but once variable 4 is stored, the first 0 for variable 3 makes
    // an entry and counts as a change. Cleaning then drops that entry, and the size goes from 2 to
    // 1.
    const struct {
        std::string step;
        std::function<int()> run;
        int result;
    } steps[] = {
        {"a switch that nobody set", [&] { return values.GetSwitch(5); }, false},
        {"a variable that nobody set", [&] { return values.GetVariable(5); }, 0},
        {"off is no change", [&] { return values.SetSwitch(5, false); }, false},
        {"nor is 0", [&] { return values.SetVariable(5, 0); }, false},
        {"and neither needs room", [&] { return values.Switches || values.Variables; }, false},
        {"on", [&] { return values.SetSwitch(5, true); }, true},
        {"on again", [&] { return values.SetSwitch(5, true); }, false},
        {"it is on", [&] { return values.GetSwitch(5); }, true},
        {"off", [&] { return values.SetSwitch(5, false); }, true},
        {"the first variable", [&] { return values.SetVariable(4, 1); }, true},
        {"the same value", [&] { return values.SetVariable(4, 1); }, false},
        {"the first 0 beside another", [&] { return values.SetVariable(3, 0); }, true},
        {"reads as before", [&] { return values.GetVariable(3); }, 0},
        {"the second 0", [&] { return values.SetVariable(3, 0); }, false},
        {"both have a place", [&] { return values.Variables->size(); }, 2},
        {"one after cleaning", [&] { return values.CleanVariables(), values.Variables->size(); }, 1},
        {"the one in use", [&] { return values.GetVariable(4); }, 1},
    };
    for (const auto& [step, run, result] : steps) {
        EXPECT_EQ(run(), result) << step;
    }
}

TEST(StateValues, AreListedInOrder) {
    StateValues values;
    EXPECT_EQ(values.DumpSwitches() + values.DumpVariables(), "");
    for (const int index : {300, 12, 3}) {
        values.SetSwitch(index, true);
        values.SetVariable(index, index == 12 ? 0 : -index);
    }
    EXPECT_EQ(values.DumpSwitches(), "[3:???],[12:???],[300:???]");
    EXPECT_EQ(values.DumpVariables(), "[3:??? = -3], [12:??? = 0], [300:??? = -300]");
    // Variable 12 holds 0, so it is listed in the dump but is not in use.
    EXPECT_EQ(values.VariablesInUse(), (std::vector{3, 300}));
}

}  // namespace
}  // namespace Fennic::Velin
