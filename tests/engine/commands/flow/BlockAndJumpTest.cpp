/*
 * Runs short command texts through the real sequence engine and compares the trace of steps they
 * leave, with a failure message after a "!". The tables go through ExpectTraces, which loads a
 * whole table into one FlowRig. `n` is 0 at the start of a run, and `if`, `elsif` and `below`
 * compare against it.
 */
#include "engine/commands/flow/FlowRig.h"

namespace Fennic::Velin {
namespace {

struct Case {
    const char* script;
    const char* trace;
};

/// Each list runs twice, so that what a run leaves in its commands would show.
void ExpectTraces(const std::vector<Case>& cases) {
    FlowRig engine(FlowRig::ScriptsOf(cases));
    // Case i is sequence i + 1, so counting starts at 1 and moves on only after the second run.
    for (int index = 1; const auto& [script, expected] : cases) {
        EXPECT_EQ(engine.Trace(index), expected) << script;
        EXPECT_EQ(engine.Trace(index++), expected) << script << " (again)";
    }
}

TEST(FlowCommands, BranchAndLoop) {
    // A disabled `if` counts as not met, even with `n` at 0, but its block still needs closing,
    // which a disabled `end` does. `below` may make 200 rounds and fails at 201, while `loop` has
    // no such limit at 300.
    ExpectTraces({
        {"if 0, a, elsif 0, b, else, c, end, d", "a d"},
        {"if 1, a, elsif 2, b, elsif 0, c, else, d, end, e", "c e"},
        {"if 0, a, elsif 1, b, elsif 0, c, end, d", "a d"},
        {"-if 0, a, else, b, -end, note, c", "b c"},
        {"loop 3, a, end, loop 0, b, end, loop -2, c, else, d, end", "a a a d"},
        {"loop 2, loop 2, a, end, b, end", "a a b a a b"},
        {"below 2, add 1, a, end, below 2, b, end, c", "a a c"},
        {"loop 300, add 1, end, if 300, a, end", "a"},
        {"below 200, add 1, end, a", "a"},
        {"below 201, add 1, end, a", "!Infinity sequence loop detected."},
    });
}

TEST(FlowCommands, LeaveLoopsEarly) {
    ExpectTraces({
        {"loop 3, add 1, if 1, a, continue, elsif 2, b, else, c, end, d, end, e", "a b d c d e"},
        {"loop 2, loop 3, if 0, a, break, elsif 0, b, else, c, end, d, end, e, end, f", "a e a e f"},
        {"loop 2, if 0, if 1, a, elsif 0, break, else, b, end, else, c, end, d, end, e", "e"},
        {"below 9, add 1, if 2, break, end, a, end, b", "a b"},
        {"loop 2, -break, -continue, -stop, a, end", "a a"},
        {"loop 2, loop 2, add 1, a, if 2, stop, end, end, b, end, c", "a a"},
    });
}

TEST(FlowCommands, Jump) {
    // Of two equal labels the first wins. Jumping into a loop counts as its first round, hence
    // "b", then "a b". Jumping back above a loop restarts its count.
    ExpectTraces({
        {"jump x, a, label x, b, label x, c", "b c"},
        {"-jump x, a, label x, b", "a b"},
        {"add 2, switch, label zero, a, label two, b", "b"},
        {"jump in, if 1, loop 2, a, label in, b, end, c, else, d, end, e", "b a b c e"},
        {"label top, loop 2, add 1, if 2, jump top, end, a, end", "a a a"},
        {"label top, jump top", "!Infinity sequence loop detected."},
    });
}

TEST(FlowCommands, FailClearlyOnBadLists) {
    ExpectTraces({
        {"a, jump Nowhere, label nowhere", "a !Label 'Nowhere' is not found."},
        {"add -1, switch", "!Jump destination -1 is negative."},
        {"if 0, break, else, a, end, b", "!JumpToNextDeindent cannot find paired deindent."},
        {"continue", "!JumpToNextDeindent cannot find paired deindent."},
        {"if 1, a", "!JumpToNextDeindent cannot find paired deindent."},
        {"a, else, b, end", "a !No block is open."},
    });
}

TEST(FlowCommands, GoOnWithAWarningWhenAJumpHasNoDestination) {
    // `n` is 1 at the first switch and 1 + 2 = 3 at the second, past the last index 2 of its list.
    // The log numbers commands from 0.
    FlowRig engine({"add 1, switch, a, add 2, switch, b"});
    EXPECT_EQ(engine.Trace(1), "a b");
    EXPECT_EQ(engine.log,
              std::vector<std::string>({"SqNo.1: command 1 has no jump destination 1, so the next command follows.",
                                        "SqNo.1: command 4 has no jump destination 3, so the next command follows."}));
}

}  // namespace
}  // namespace Fennic::Velin
