/*
 * Checks how a value target finds its number from a source, a kind and an index, how a write
 * target stores one and reports changes, and how both describe themselves. The fixture starts an
 * engine and holds a processor that is never played; the tests fill states and processor directly
 * and read them back through targets. GetValue and SetValue answer an unsupported source with a
 * plain default, while the static readers throw. The processor may be null, and the tables say
 * which targets then fall back.
 */
#include "engine/core/values/ParamVelinValueTarget.h"

#include "engine/EngineRig.h"
#include "engine/core/contracts/IVelinInteractionController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/core/values/VelinValueReaders.h"
#include "engine/core/values/VelinValueWriters.h"
#include "engine/state/StateConfig.h"
#include "engine/state/VelinStateController.h"
#include "host/base/Errors.h"

#include <gtest/gtest.h>

#include <limits>

namespace Fennic::Velin {
namespace {

using enum StateParameterType;

// The target keeps its source as a plain int, so a test can also pass a number that has no
// enumerator, such as 11. Kind picks an item within the source; what index and secondary mean
// depends on the source, for Random the upper and the lower bound.
ParamVelinValueTarget Target(StateParameterType type, ValueSourceType source, int kind, int index = 0,
                             int secondary = 0) {
    return {type, static_cast<int>(source), kind, index, secondary};
}

ParamVelinValueWriteTarget WriteTarget(StateParameterType type, ValueSetterType setter, int index = 1) {
    ParamVelinValueWriteTarget target;
    target.StateType = type;
    target.SourceType = setter;
    target.Index = index;
    return target;
}

// Answers as the interaction neighbour with numbers that can be told apart: 11 to 13 name the
// controller, 14 and 15 the two questions about examining.
struct TestInteraction : IVelinInteractionController {
    struct Controller : IInteractionExamineController {
        explicit Controller(int index) : index(index) {}
        int LastInteractedIndex() const override { return index; }
        int LastExaminedCount() const override { return 14; }
        int RemainingExamine() const override { return 15; }
        void RequestReleaseWaitingForTextInput() override {}
        int index;
    };

    std::shared_ptr<ReserveContainer::ScopeToken> CreateReserveTokenInteractionMode(ModeReserveType) override {
        return {};
    }
    Host::Ref<IInteractionController> GeneralAsContract() const override { return general; }
    Host::Ref<IInteractionController> SelectionAsContract() const override { return selection; }
    Host::Ref<IInteractionExamineController> ExamineAsContract() const override { return examine; }

    std::shared_ptr<Controller> general = std::make_shared<Controller>(11);
    std::shared_ptr<Controller> selection = std::make_shared<Controller>(12);
    std::shared_ptr<Controller> examine = std::make_shared<Controller>(13);
};

class ValueTargetTest : public testing::Test {
protected:
    ValueTargetTest() { engine.Start(); }

    EngineRig engine{{.device = "oculus"}};
    // Members are initialized in the order of declaration and before the constructor body. So
    // engine has to stay first, and states is bound once the rig is constructed, even before Start
    // has run.
    VelinStateController& states = *VelinManager::States();
    std::shared_ptr<SequenceProcessor> processor = std::make_shared<SequenceProcessor>();
};

TEST_F(ValueTargetTest, ReadsEverySource) {
    const auto interaction = std::make_shared<TestInteraction>();
    // Kinds 5 to 9 of a Processor variable are answered by this neighbour and not by the
    // processor, so they give the same value with a null processor.
    Neighbours::Enter<IVelinInteractionController>(interaction);
    // The states are initialized at 8:09:10 and read at 8:10:00, which gives 50 seconds for both
    // play times. The offset is 150 minutes, so 8:10 local is 5:40 in UTC, and the offset in whole
    // hours is 2.
    const auto begin =
        Host::DateTime::Of({.year = 2025, .month = 3, .day = 3, .hour = 8, .minute = 9, .second = 10}, 150);
    Host::DateTime::SetNow(begin);
    states.InitializeGlobalState();
    states.InitializeFileState();
    Host::DateTime::SetNow(Host::DateTime::Of({.year = 2025, .month = 3, .day = 3, .hour = 8, .minute = 10}, 150));

    // A secondary index of 0 means the current sequence, so 100 is made current before values are
    // written for it. Its result and last caller are stored under 100 directly and read back
    // through 0.
    states.SetCurrentSequenceIndex(100);
    // Variables and results get different numbers from 50 to 63, so a read that reaches the wrong
    // store gives itself away.
    states.SetGlobalSwitch(5, true);
    states.SetGlobalVariable(5, 50);
    states.SetGlobalSequenceReaded(7, true);
    states.SetFileSwitch(5, true);
    states.SetFileVariable(5, 51);
    states.SetCurrentSequenceSwitch(5, true);
    states.SetCurrentSequenceVariable(5, 52);
    states.SetFileSequenceResult(100, 53);
    states.SetFileSequenceLastCalledIndex(100, 54);
    states.SetFileSequenceSwitch(300, 6, true);
    states.SetFileSequenceVariable(300, 5, 55);
    states.SetFileSequenceResult(300, 56);
    states.SetFileSequenceLastCalledIndex(300, 57);
    states.LocalState().SetSwitch(5, true);
    states.LocalState().SetVariable(5, 58);
    states.EvtState().SetSwitch(5, true);
    states.EvtState().SetVariable(5, 59);
    states.Config()->LanguageVoice = Language::Korean;
    states.Config()->LanguageText = Language::French;
    states.Config()->Locomotion->StickManipulationMode = StickManipulationModeType::TeleportOnly;
    // These values live in the processor itself, so their rows expect 0 when it is null.
    processor->SetSwitch(5, true);
    processor->SetVariable(5, 60);
    processor->SetInputValue(61);
    processor->SetReturnValue(62);
    processor->SetLastNestedSequenceResult(63);

    using enum ValueSourceType;
    // A row without a fourth entry expects the same value with no processor: members are
    // initialized in order, so withoutProcessor can copy value. Random rows have equal bounds,
    // which makes the draw certain. For the dates, 3 March is day 31 + 28 + 3 = 62 and a Monday,
    // and 8:10 is 8 * 3600 + 600 = 29400 seconds into the day.
    const struct {
        ParamVelinValueTarget target;
        int value;
        std::string label;
        int withoutProcessor = value;
    } cases[] = {
        {Target(Switch, Value, 0, 1), 1, "True"},
        {Target(Switch, Value, 0, -3), 1, "False"},
        {Target(Switch, Value, 0, 0), 0, "False"},
        {Target(Switch, Random, 0, 4, 4), 1, "RND(4 - 4) > 0"},
        {Target(Switch, Processor, 0, 5), 1, "Sq.S[5]", 0},
        {Target(Switch, Processor, 1), 0, "Sq.ID is Valid"},
        {Target(Switch, Processor, 2), 1, "Processor Input ! 0", 0},
        {Target(Switch, Processor, 3), 1, "Return Value ! 0", 0},
        {Target(Switch, Processor, 4), 1, "Last Nested Seq. Result ! 0", 0},
        {Target(Switch, Processor, 5), 0, "Last ???"},
        {Target(Switch, StateGlobal, 0, 5), 1, "G-Sw[5]"},
        {Target(Switch, StateGlobal, 1, 7), 1, "G-Readed[7]"},
        {Target(Switch, StateGlobal, 2, 7), 0, "G-???"},
        {Target(Switch, StateFile, 0, 5), 1, "F-Sw[5]"},
        {Target(Switch, StateFile, 1, 5), 0, "F-???"},
        {Target(Switch, StateSequence, 0, 5, 0), 1, "S-Sw[0, 5]"},
        {Target(Switch, StateSequence, 0, 5, -1), 1, "S-Sw[-1, 5]"},
        {Target(Switch, StateSequence, 0, 6, 300), 1, "S-Sw[300, 6]"},
        {Target(Switch, StateSequence, 1, 6, 300), 0, "S-???[300, 6]"},
        {Target(Switch, Config, 0), 0, "???"},
        {Target(Switch, System, 0), 0, "[???]"},
        {Target(Switch, System, 1), 1, "Sys[Is VR]"},
        {Target(Switch, System, 2), 0, "Sys[Is Desktop VR]"},
        {Target(Switch, System, 6), 1, "Sys[Head is 6DoF]"},
        {Target(Switch, System, 7), 1, "Sys[Hand is 6DoF]"},
        {Target(Switch, Storyline, 0, 5), 1, "Stry-V[5]"},
        {Target(Switch, Storyline, 1), 1, "Stry is Progress"},
        {Target(Switch, StateLocal, 0, 5), 1, "ローカル-フラグ[5]"},
        {Target(Switch, StateEvt, 0, 5), 1, "???"},
        {Target(Switch, static_cast<ValueSourceType>(11), 0, 5), 0, "???"},

        {Target(Variable, Value, 0, -3), -3, "-3"},
        {Target(Variable, Random, 0, 4, 4), 4, "RND(4 - 4)"},
        {Target(Variable, Processor, 0, 5), 60, "Sq.V[5]", 0},
        {Target(Variable, Processor, 1), -1, "Sq. ID", 0},
        {Target(Variable, Processor, 2), 61, "Processor Input", 0},
        {Target(Variable, Processor, 3), 62, "Return Value", 0},
        {Target(Variable, Processor, 4), 63, "Last Nested Seq. Result", 0},
        {Target(Variable, Processor, 5), 11, "Last Intr. ID"},
        {Target(Variable, Processor, 6), 12, "Last Sel. ID"},
        {Target(Variable, Processor, 7), 13, "Last Exam. ID"},
        {Target(Variable, Processor, 8, 5), 14, "Last ExamCnt[5]"},
        {Target(Variable, Processor, 9), 15, "Remaining Exam Power"},
        {Target(Variable, Processor, 10), 0, "Last ???"},
        {Target(Variable, StateGlobal, 0, 5), 50, "G-Val[5]"},
        {Target(Variable, StateGlobal, 1), 50, "Global Play Time"},
        {Target(Variable, StateFile, 0, 5), 51, "F-Val[5]"},
        {Target(Variable, StateFile, 1), 50, "File Play Time"},
        {Target(Variable, StateSequence, 0, 5), 52, "S-V[0, 5]"},
        {Target(Variable, StateSequence, 1), 53, "S-Result[0]"},
        {Target(Variable, StateSequence, 2), 54, "S-FromID[0]"},
        {Target(Variable, StateSequence, 0, 5, 300), 55, "S-V[300, 5]"},
        {Target(Variable, StateSequence, 1, 0, 300), 56, "S-Result[300]"},
        {Target(Variable, StateSequence, 2, 0, 300), 57, "S-FromID[300]"},
        {Target(Variable, Config, 0), 4, "Cfg[VoiceLang]"},
        {Target(Variable, Config, 1), 6, "Cfg[TextLang]"},
        {Target(Variable, Config, 2), 2, "Cfg[MoveMode]"},
        {Target(Variable, Config, 3), 0, "Cfg[???]"},
        {Target(Variable, System, 0, 0, 3), 3, "Oculus"},
        {Target(Variable, System, 0, 1, 7), 7, "OculusTouch"},
        {Target(Variable, System, 0, 2, 1), 1, "Right"},
        {Target(Variable, System, 0, 3, 1), 1, "English"},
        {Target(Variable, System, 0, 7, 1), 0, "Sys[???]"},
        {Target(Variable, System, 1, 0), 62, "Sys[DaysInYear in Local]"},
        {Target(Variable, System, 1, 1), 20250303, "Sys[YYYYMMDD in Local]"},
        {Target(Variable, System, 1, 2), 303, "Sys[MMDD in Local]"},
        {Target(Variable, System, 1, 6), 1, "Sys[Week in Local]"},
        {Target(Variable, System, 1, 7), 29400, "Sys[SecondsInDay in Local]"},
        {Target(Variable, System, 1, 11), 2, "Sys[OffsetHoursFromUTC in Local]"},
        {Target(Variable, System, 1, 12), 0, "Sys[12 in Local]"},
        {Target(Variable, System, 2, 8), 5, "Sys[Hour in UTC]"},
        {Target(Variable, System, 2, 9), 40, "Sys[Minute in UTC]"},
        {Target(Variable, System, 4), 3, "Sys[Platform ID]"},
        {Target(Variable, System, 5, 0), 7, "Sys[Cont.Type Primary]"},
        {Target(Variable, System, 5, 2), 7, "Sys[Cont.Type Left]"},
        {Target(Variable, System, 5, 4), 0, "Sys[Cont.Type 4]"},
        {Target(Variable, System, 6), 6, "Sys[Head DoF]"},
        {Target(Variable, System, 8), 0, "Sys[???]"},
        {Target(Variable, Storyline, 0, 5), 52, "Stry-V[5]"},
        {Target(Variable, Storyline, 1), 100, "Stry[SqID]"},
        {Target(Variable, Storyline, 3), 0, "Cfg[???]"},
        {Target(Variable, StateLocal, 0, 5), 58, "ローカル-変数[5]"},
        {Target(Variable, StateEvt, 0, 5), 59, "???"},
        {Target(static_cast<StateParameterType>(2), Value, 0, 5), -1, "5"},
    };
    for (const auto& [target, value, label, withoutProcessor] : cases) {
        EXPECT_EQ(target.GetLabel(), label);
        // Unknown sources and kinds do not throw here: they read as 0, and an unknown state type
        // reads as -1.
        EXPECT_EQ(target.GetValue(processor.get()), value) << label;
        EXPECT_EQ(target.GetValue(nullptr), withoutProcessor) << label;
    }
}

TEST_F(ValueTargetTest, DrawsWithinItsBounds) {
    constexpr int Greatest = std::numeric_limits<int>::max();
    constexpr int Least = std::numeric_limits<int>::min();
    // The pairs at the limits cover ranges whose width, or whose end plus one, does not fit into
    // an int: the last one spans 2^32 values.
    const std::pair<int, int> cases[] = {
        {1, 6}, {6, 1}, {Greatest - 1, Greatest}, {Least, Least + 1}, {Least, Greatest}};
    for (const auto& [low, high] : cases) {
        std::set<int> drawn;
        for (int i = 0; i < 200; ++i) {
            // The upper bound goes in as index and the lower one as secondary. The pair 6, 1 turns
            // them round, hence the min and max below.
            drawn.insert(Target(Variable, ValueSourceType::Random, 0, high, low).GetValue(nullptr));
        }
        EXPECT_GE(*drawn.begin(), std::min(low, high));
        EXPECT_LE(*drawn.rbegin(), std::max(low, high));
        // Both bounds can be drawn: a pair such as Least and Least + 1 holds just two values, and
        // two different ones are required. With even odds, 200 equal draws would come up about
        // once in 2^199 tries.
        EXPECT_GE(drawn.size(), std::size_t{2});
    }
}

TEST_F(ValueTargetTest, ReadersTellWhatIsWrong) {
    using enum ValueSourceType;
    // The readers refuse such targets with an exception, where GetValue on the target gives 0.
    // Parameter name and message are both compared, as they tell what was refused.
    const struct {
        ParamVelinValueTarget target;
        std::string failure;
    } cases[] = {
        {Target(Switch, Config, 0), "SwitchSourceType: Unsupported source type."},
        {Target(Switch, System, 5), "SourceTypeSecond: Unsupported source type."},
        {Target(Variable, static_cast<ValueSourceType>(11), 0), "SourceType: Unsupported source type."},
        {Target(Variable, StateLocal, 1), "SourceTypeSecond: Unsupported source type."},
        {Target(Variable, System, 0, 4), "SetterType: Unsupported SourceSystemConstantType."},
        {Target(Variable, System, 1, 12), "SetterType: Unsupported GetNowDateTime type."},
        {Target(Variable, System, 5, 4), "SetterType: Unsupported source type."},
    };
    for (const auto& [target, failure] : cases) {
        try {
            // The conditional picks the reader for the state type. Its result is dropped, because
            // returning at all is already the failure.
            target.StateType == Switch ? VelinSwitchReader::GetValue(nullptr, target)
                                       : VelinVariableReader::GetValue(nullptr, target);
            // Records the failure without leaving the test, so the remaining rows are still
            // checked.
            ADD_FAILURE() << failure;
        } catch (const Host::ArgumentOutOfRangeException& exception) {
            EXPECT_EQ(exception.Parameter() + ": " + exception.Message(), failure);
        }
    }
    // A missing processor and a missing nested result are different errors: the first has nothing
    // to read from, while the fixture's processor exists but has had no nested result set.
    EXPECT_THROW(VelinVariableReader::GetValue(nullptr, Target(Variable, Processor, 0)), Host::EmptyReferenceException);
    EXPECT_THROW(VelinVariableReader::GetValue(processor.get(), Target(Variable, Processor, 4)),
                 Host::InvalidOperationException);
    EXPECT_THROW(VelinSwitchReader::GetValue(nullptr, Target(Switch, System, 3)), Host::NotImplementedException);
    EXPECT_THROW(VelinSwitchWriter::ValueChangedObservable(processor.get(), ValueSetterType::ReturnValue),
                 Host::ArgumentOutOfRangeException);
}

TEST_F(ValueTargetTest, WritesAndFollowsEveryScope) {
    using enum ValueSetterType;
    // changes is what a subscriber hears: a switch turns the written 5 into 1, a variable keeps
    // it. The return value can be written but announces nothing, so its rows expect silence.
    const struct {
        ParamVelinValueWriteTarget target;
        std::string label;
        std::vector<int> changes;
        bool needsProcessor = false;
    } cases[] = {
        {WriteTarget(Switch, StateGlobal, 3), "G-Sw[3]", {1, 0}},
        {WriteTarget(Switch, StateFile, 3), "F-Sw[3]", {1, 0}},
        {WriteTarget(Switch, Processor, 3), "p-Sw[3]", {1, 0}, true},
        {WriteTarget(Switch, ReturnValue), "???", {}, true},
        {WriteTarget(Switch, StateLocal, 3), "Local-Sw[3]", {1, 0}},
        {WriteTarget(Switch, StateEvt, 3), "Evt-Sw[3]", {1, 0}},
        {WriteTarget(Variable, StateGlobal, 3), "G-Val[3]", {5, 0}},
        {WriteTarget(Variable, StateFile, 3), "F-Val[3]", {5, 0}},
        {WriteTarget(Variable, Processor, 3), "p-Val[3]", {5, 0}, true},
        {WriteTarget(Variable, ReturnValue), "Return Value", {}, true},
        {WriteTarget(Variable, StateLocal, 3), "ローカル-変数[3]", {5, 0}},
        {WriteTarget(Variable, StateEvt, 3), "Evt-変数[3]", {5, 0}},
    };
    for (const auto& [target, label, changes, needsProcessor] : cases) {
        // Declared before the subscription that writes to it, so it is destroyed after it.
        std::vector<int> heard;
        const auto hearing =
            target.ValueChangedObservable(processor.get()).Subscribe([&](int value) { heard.push_back(value); });
        // A copy with another index, whose write must not reach the subscriber of target.
        auto neighbour = target;
        neighbour.Index = 4;

        EXPECT_EQ(target.GetLabel(), label);
        EXPECT_TRUE(target.SetValue(processor.get(), 5)) << label;
        // SetValue tells whether the stored value has changed, so the same 5 again gives false and
        // is not announced.
        EXPECT_FALSE(target.SetValue(processor.get(), 5)) << label;
        EXPECT_EQ(target.GetValue(processor.get()), target.StateType == Switch ? 1 : 5) << label;
        EXPECT_TRUE(target.SetValue(processor.get(), 0)) << label;
        neighbour.SetValue(processor.get(), 1);
        // Compared before the next write, which would be heard as well where no processor is
        // needed.
        EXPECT_EQ(heard, changes) << label;

        // The 0 written above makes this 5 a change again, so false here can only come from the
        // missing processor.
        EXPECT_EQ(target.SetValue(nullptr, 5), !needsProcessor) << label;
        EXPECT_EQ(target.GetValue(nullptr) != 0, !needsProcessor) << label;
        // Subscribing without a processor must not throw, even for targets that need one.
        const auto hearingNothing = target.ValueChangedObservable(nullptr).Subscribe([] {});
    }
    // An unknown setter type stores nothing and reads as 0, without an exception.
    const auto unsupported = WriteTarget(Variable, static_cast<ValueSetterType>(6));
    EXPECT_FALSE(unsupported.SetValue(processor.get(), 1));
    EXPECT_EQ(unsupported.GetValue(processor.get()), 0);
    EXPECT_EQ(unsupported.GetLabel(), "???");
}

TEST(ParamVelinValueTarget, IsMadeOfTexts) {
    // Names are matched without regard to case, and numbers are accepted too. An unknown name
    // falls back to Variable or Value, but an unknown number is kept, so 12 is printed as it came.
    const struct {
        std::string_view stateType;
        std::string_view sourceType;
        StateParameterType type;
        std::string source;
    } cases[] = {
        {"switch", "STATEFILE", Switch, "StateFile"},
        {"0", "5", Switch, "StateSequence"},
        {"flag", "elsewhere", Variable, "Value"},
        {"Variable", "12", Variable, "12"},
    };
    for (const auto& [stateType, sourceType, type, source] : cases) {
        const ParamVelinValueTarget target(stateType, sourceType, 1, 2, 3);
        EXPECT_EQ(target.StateType, type) << stateType;
        EXPECT_EQ(target.GetSourceTypeString(), source);
        EXPECT_EQ(target.IsConstant(), source == "Value");
    }
}

}  // namespace
}  // namespace Fennic::Velin
