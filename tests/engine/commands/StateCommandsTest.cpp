/*
 * Checks the commands that write, reset and await state values, and the one that holds back
 * automatic saving. The fixture starts an engine and plays single commands on a bare processor,
 * and the tests then read the result from the state controller. Commands that need no waiting must
 * be done as soon as Play returns, without a frame in between. One test runs a whole script
 * instead, to see what skipping leaves of each command.
 */
#include "engine/commands/StateCommands.h"

#include "engine/core/Script.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/state/VelinStateController.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

ParamVelinValueWriteTarget FileVariable(int index) {
    ParamVelinValueWriteTarget target;
    target.SourceType = ValueSetterType::StateFile;
    target.Index = index;
    return target;
}

class StateCommandsTest : public testing::Test {
protected:
    // The members are set before this body runs, so the state controller must exist once the
    // EngineRig is built, even before Start. `engine` has to stay the first member, as the other
    // two are made after it.
    StateCommandsTest() { engine.Start(); }

    // The task works on the caller's command, so the command must outlive it.
    Host::Task<> Play(BaseCommand& command) { return command.PlayAsync(*processor, {}); }

    EngineRig engine;
    VelinStateController& states = *VelinManager::States();
    std::shared_ptr<SequenceProcessor> processor = std::make_shared<SequenceProcessor>();
};

TEST_F(StateCommandsTest, CombineValues) {
    const struct {
        OperandType operand;
        int result;
        std::string label;
    } cases[] = {
        {OperandType::Equal, -3, "F-Val[3] (Old: 10) = <b>-3</b> (Source: -3)"},
        {OperandType::Add, 7, "F-Val[3] (10) + <b>-3</b> (-3) = <b>7</b>"},
        {OperandType::Power, 0, "F-Val[3] (10) Pow <b>-3</b> (-3) = <b>0</b>"},
        {OperandType::BitAnd, 8, "F-Val[3] (0x0000000A) AND <b>0xFFFFFFFD</b> (-3) = <b>0x00000008</b> (8)"},
        {OperandType::BitNot, 2, "F-Val[3] = <b>0x00000002</b> (2) (Source: -3 (0xFFFFFFFD), Old: 0000000A)"},
        {OperandType::BitShiftRight, 0, "F-Val[3] (0x0000000A) >> <b>0xFFFFFFFD</b> (-3) = <b>0x00000000</b> (0)"},
    };
    CommandStateWriteAdvanced command;
    command.Target = FileVariable(3);
    command.Source = ParamVelinValueTarget::FromConstantInt(-3);
    for (const auto& [operand, result, label] : cases) {
        // The command overwrites its own left operand, so each case needs the 10 again.
        states.SetFileVariable(3, 10);
        command.ManipulateOperand = operand;
        EXPECT_TRUE(Play(command).IsDone());
        EXPECT_EQ(states.GetFileVariable(3), result) << label;
        // The label is built from the three numbers passed in, not from the stored state.
        EXPECT_EQ(command.GetVariableLabelResult(10, -3, result), label);
    }
}

TEST_F(StateCommandsTest, ResetGroups) {
    using enum CommandStateReset::ManipulateStateType;
    using enum CommandStateReset::ManipulateGroupType;
    // What is left: switch and variable of all scopes, and an examine count.
    const struct {
        CommandStateReset::ManipulateGroupType group;
        CommandStateReset::ManipulateStateType type;
        std::string left;
    } cases[] = {
        {CurrentSequence, Everything, "Gg Ff --"},
        {CurrentSequence, Switch, "Gg Ff -se"},
        {CurrentSequence, Variable, "Gg Ff S-e"},
        {CurrentSequence, SwitchAndVariable, "Gg Ff --e"},
        {CurrentSequence, Internals, "Gg Ff Ss"},
        {File, Everything, "Gg -- --"},
        {File, SwitchAndVariable, "Gg -- Sse"},
        {File, Switch, "Gg -f Sse"},
        {File, Internals, "Gg Ff Sse"},
        {Global, Everything, "-g Ff Sse"},
        {Global, Variable, "Gg Ff Sse"},
    };
    // The setters for the current sequence below need a sequence to which their values belong.
    states.SetCurrentSequenceIndex(100);
    for (const auto& [group, type, left] : cases) {
        // Sets everything again, because the case before has cleared some of it.
        states.SetGlobalSwitch(3, true);
        states.SetGlobalVariable(3, 1);
        states.SetFileSwitch(3, true);
        states.SetFileVariable(3, 1);
        states.SetCurrentSequenceSwitch(3, true);
        states.SetCurrentSequenceVariable(3, 1);
        states.SetCurrentSequenceExamineCount(3, 1);
        CommandStateReset command;
        command.TargetStateGroup = group;
        command.TargetStateType = type;
        EXPECT_TRUE(Play(command).IsDone());

        const auto mark = [](bool isLeft, char name) { return isLeft ? name : '-'; };
        const std::string found{mark(states.GetGlobalSwitch(3), 'G'),
                                mark(states.GetGlobalVariable(3), 'g'),
                                ' ',
                                mark(states.GetFileSwitch(3), 'F'),
                                mark(states.GetFileVariable(3), 'f'),
                                ' ',
                                mark(states.GetCurrentSequenceSwitch(3), 'S'),
                                mark(states.GetCurrentSequenceVariable(3), 's')};
        EXPECT_EQ(found + (states.GetCurrentSequenceExamined(3) ? "e" : ""), left)
            << Host::EnumText(group) << " " << Host::EnumText(type);
    }
}

TEST_F(StateCommandsTest, WaitForAValue) {
    CommandWaitState command;
    command.Target = FileVariable(3);
    command.Source = ParamVelinValueTarget::FromConstantInt(5);
    const auto waiting = Play(command);
    engine.world.Run(3);
    EXPECT_FALSE(waiting.IsDone());
    states.SetFileVariable(3, 5);
    // The command notices the new value only when the world runs on.
    engine.world.Run();
    EXPECT_TRUE(waiting.IsDone());
    // If the value already matches, the command ends at once and needs no frame.
    EXPECT_TRUE(Play(command).IsDone());
}

TEST_F(StateCommandsTest, LimitAutoSave) {
    CommandLimitAutoSave limit;
    limit.IsLimitAutoSave = true;
    CommandLimitAutoSave release;
    // Limits twice, then releases once. A single release is enough, so the limit is a flag and not
    // a count.
    for (CommandLimitAutoSave* const command : {&limit, &limit}) {
        EXPECT_TRUE(Play(*command).IsDone());
        EXPECT_TRUE(states.IsAutoSaveDisabled());
    }
    EXPECT_TRUE(Play(release).IsDone());
    EXPECT_FALSE(states.IsAutoSaveDisabled());
}

TEST_F(StateCommandsTest, WriteEvenWhileThePlayerSkips) {
    const auto write = std::make_shared<CommandStateWrite>();
    write->Target = FileVariable(3);
    write->Source = ParamVelinValueTarget::FromConstantInt(5);
    const auto waitForever = std::make_shared<CommandWaitState>();
    waitForever->Source = ParamVelinValueTarget::FromConstantInt(9);
    const auto limit = std::make_shared<CommandLimitAutoSave>();
    limit->IsLimitAutoSave = true;
    const auto add = std::make_shared<CommandStateWriteAdvanced>();
    // Brings over target and source, so `add` also works on file variable 3 with 5.
    add->PasteParameters(*write);
    add->ManipulateOperand = OperandType::Add;

    Script script("");
    script.list = {write, waitForever, limit, add};
    // Set before the script is loaded and played. In this mode the endless wait must not hold up
    // the sequence, which is done without a single frame.
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::HardSkip);
    processor = script.Load(engine);
    EXPECT_TRUE(processor->PlayAsync().IsDone());
    // Both writes took effect: 5 from the first, plus 5 from the second.
    EXPECT_EQ(states.GetFileVariable(3), 10);
    // The skipped run must not leave automatic saving switched off.
    EXPECT_FALSE(states.IsAutoSaveDisabled());
}

TEST_F(StateCommandsTest, TakeParametersFromTheirLike) {
    CommandStateWriteAdvanced advanced;
    advanced.Target = FileVariable(3);
    advanced.ManipulateOperand = OperandType::Multiply;
    CommandStateWrite simple;
    simple.PasteParameters(advanced);
    EXPECT_EQ(simple.Target.GetLabel(), "F-Val[3]");
    // Changes the index so that the paste back can be told from the value that was there before.
    simple.Target.Index = 4;
    advanced.PasteParameters(simple);
    EXPECT_EQ(advanced.Target.GetLabel(), "F-Val[4]");
    // The simple command has no operand to give, so the advanced one keeps its own.
    EXPECT_EQ(advanced.ManipulateOperand, OperandType::Multiply);
    CommandStateReset reset;
    // A reset has no target or source like these, and refuses the paste with an exception.
    EXPECT_THROW(reset.PasteParameters(simple), CommandPasteNotSupportedException);
}

}  // namespace
}  // namespace Fennic::Velin
