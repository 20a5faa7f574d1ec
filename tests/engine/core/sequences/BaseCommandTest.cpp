/*
 * Checks that a command copies label, note and enabled state from its own kind, resets them on
 * initialization, and refuses another kind with an exception.
 */
#include "engine/core/sequences/BaseCommand.h"

#include "engine/core/Script.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

TEST(BaseCommand, TakesParametersOnlyFromItsOwnKind) {
    TestWorld world;
    world.Know<Scripts::Step, CommandLogicLabel>();
    CommandLogicLabel label;
    label.LabelName = "here";
    label.SetNote("Why?");
    label.SetIsEnabled(false);
    CommandLogicLabel other;
    other.PasteParameters(label);
    EXPECT_EQ(other.LabelName, "here");
    EXPECT_EQ(other.Note(), "Why?");
    EXPECT_FALSE(other.IsEnabled());
    // Initialization clears what was pasted: the label is empty and the command enabled again.
    other.InitializeParameters(0);
    EXPECT_EQ(other.LabelName, "");
    EXPECT_TRUE(other.IsEnabled());

    Scripts::Step step;
    try {
        step.PasteParameters(label);
        FAIL();
    } catch (const CommandPasteNotSupportedException& e) {
        EXPECT_EQ(e.Message(), "Parameter pasting from 'CommandLogicLabel' to 'Step' is not supported.");
    }
    // The label was disabled, so a step that is still enabled shows that the refused paste copied
    // nothing.
    EXPECT_TRUE(step.IsEnabled());
    EXPECT_EQ(step.ToString(), "[Step]");
}

}  // namespace
}  // namespace Fennic::Velin
