/*
 * Checks that VelinStateController stores switches and variables in its scopes and reports each
 * real change. The fixture follows nine streams and writes what they tell into one text, which
 * Told hands over and empties. On this rest the tests for single writes and for resets. The others
 * look at what is kept for each sequence, at the dumps, and at the store before the engine has
 * started.
 */
#include "engine/state/VelinStateController.h"

#include "engine/EngineRig.h"
#include "engine/core/data/DataVelin.h"
#include "engine/state/StateConfig.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

/// What the store tells, in one text: "! s1+ ! v1=7" for a switch that goes on and a variable that becomes 7, each
/// after the general change.
class StoreTest : public testing::Test {
protected:
    StoreTest() {
        // The streams are already followed when the engine starts, so the text of the start is
        // thrown away.
        m_engine.Start();
        Told();
    }

    std::string Told() { return std::exchange(m_told, {}); }

    EngineRig m_engine;
    VelinStateController& m_states = *VelinManager::States();

private:
    Host::Subscription Switches(const Host::Observable<SwitchChange>& stream) {
        return stream.Subscribe(
            [this](SwitchChange change) { m_told += fmt::format("s{}{} ", change.Index, change.Flag ? '+' : '-'); });
    }
    Host::Subscription Variables(const Host::Observable<VariableChange>& stream) {
        return stream.Subscribe(
            [this](VariableChange change) { m_told += fmt::format("v{}={} ", change.Index, change.Value); });
    }

    std::string m_told;
    // Comes after m_told, which the subscribers write to, so it is made later and destroyed
    // earlier. The scopes share one notation, so the text does not say which of them changed. Only
    // the global and file scopes send the general change; the local and event sets tell theirs
    // without it.
    Host::Subscription m_following[9] = {
        m_states.GeneralStateChangedAsObservable().Subscribe([this] { m_told += "! "; }),
        Switches(m_states.GlobalSwitchAsObservable()),
        Variables(m_states.GlobalVariableAsObservable()),
        Switches(m_states.FileSwitchAsObservable()),
        Variables(m_states.FileVariableAsObservable()),
        Switches(m_states.LocalState().SwitchAsObservable()),
        Variables(m_states.LocalState().VariableAsObservable()),
        Switches(m_states.EvtState().SwitchAsObservable()),
        Variables(m_states.EvtState().VariableAsObservable()),
    };
};

TEST_F(StoreTest, TellsOfEveryRealChange) {
    EXPECT_TRUE(m_states.SetGlobalVariable(4, 1));
    EXPECT_FALSE(m_states.SetGlobalVariable(4, 1));
    // Nobody has written variable 3 yet, so even a 0 counts as a change.
    EXPECT_TRUE(m_states.SetFileVariable(3, 0));
    EXPECT_TRUE(m_states.SetFileSwitch(5, true));
    EXPECT_FALSE(m_states.SetGlobalSwitch(5, false));
    EXPECT_EQ(Told(), "! v4=1 ! v3=0 ! s5+ ");
}

TEST_F(StoreTest, GoesBackToTheBeginning) {
    // In all scopes, switch 2 and 5 are on and variable 1 is 5 before each row; 5 is not declared, 2 and 9 are
    // permanent.
    struct Case {
        const char* name;
        std::function<void()> reset;
        std::string told;
    };
    auto& states = m_states;
    // Going to initial touches declared indices only, so 2 goes off and 5 stays on. Clearing first
    // turns everything off, then sets the declared values again: variable 1 goes from 5 to 0 and
    // to 7, and variable 9 is told with 0 because it gets a new place. For a new chapter the file
    // scope spares permanent indices, so switch 2 stays on there and goes off only for a new game.
    const Case cases[] = {
        {"global switches to initial", [&] { states.SetGlobalSwitchToInitial(); }, "! s2- "},
        {"global switches cleared", [&] { states.ClearGlobalSwitch(); }, "! s1- ! s2- ! s5- ! s1+ "},
        {"global variables to initial", [&] { states.SetGlobalVariableToInitial(); }, "! v1=7 "},
        {"global variables cleared", [&] { states.ClearGlobalVariable(); }, "! v1=0 ! v1=7 ! v9=0 "},
        {"file switches for a new chapter", [&] { states.SetFileSwitchToInitial(false); }, ""},
        {"file switches for a new game", [&] { states.SetFileSwitchToInitial(true); }, "! s2- "},
        {"file switches cleared", [&] { states.ClearFileSwitch(); }, "! s1- ! s2- ! s5- ! s1+ "},
        {"file variables for a new chapter", [&] { states.SetFileVariableToInitial(false); }, "! v1=7 "},
        {"file variables cleared", [&] { states.ClearFileVariable(); }, "! v1=0 ! v1=7 ! v9=0 "},
        {"local set cleared", [&] { states.LocalState().Clear(); }, "s1- s2- s5- s1+ v1=0 v1=7 v9=0 "},
        {"event set to initial", [&] { states.EvtState().SetDataToInitial(); }, "s2- v1=7 "},
    };
    for (const Case& each : cases) {
        // The rows share one store, so each begins by undoing what the row before has changed.
        // Switch 1 needs no line here, since all the resets leave it on.
        for (const int index : {2, 5}) {
            states.SetGlobalSwitch(index, true);
            states.SetFileSwitch(index, true);
            states.LocalState().SetSwitch(index, true);
            states.EvtState().SetSwitch(index, true);
        }
        states.SetGlobalVariable(1, 5);
        states.SetFileVariable(1, 5);
        states.LocalState().SetVariable(1, 5);
        states.EvtState().SetVariable(1, 5);
        // Drops what the preparation told, so the text below comes from the reset alone.
        Told();
        each.reset();
        EXPECT_EQ(Told(), each.told) << each.name;
    }
}

TEST_F(StoreTest, KeepsWhatEachSequenceRemembers) {
    m_states.SetCurrentSequenceIndex(100);
    m_states.SetCurrentSequenceSwitch(3, true);
    m_states.SetCurrentSequenceVariable(4, 8);
    m_states.AddCurrentSequenceExamineCount(6, 2);
    m_states.SetFileSequenceResult(100, 1);
    // Asking twice must give the same state, not a new one for each call.
    EXPECT_EQ(m_states.CurrentSequenceState(), m_states.CurrentSequenceState());

    // The new sequence starts without switches and with -1 as its last result, while the values of
    // sequence 100 can still be read by its index.
    m_states.SetCurrentSequenceIndex(200);
    EXPECT_FALSE(m_states.GetCurrentSequenceSwitch(3));
    EXPECT_EQ(m_states.GetCurrentSequenceLastResult(), -1);
    EXPECT_TRUE(m_states.GetFileSequenceSwitch(100, 3));
    EXPECT_EQ(m_states.GetFileSequenceVariable(100, 4), 8);
    EXPECT_EQ(m_states.GetFileSequenceTotalExamined(100), 2);

    m_states.SetCurrentSequenceIndex(100);
    m_states.ClearCurrentSequenceSwitch();
    m_states.ClearCurrentSequenceVariable();
    m_states.ClearCurrentSequenceExamined();
    EXPECT_FALSE(m_states.GetCurrentSequenceSwitch(3));
    EXPECT_EQ(m_states.GetCurrentSequenceVariable(4), 0);
    EXPECT_FALSE(m_states.GetCurrentSequenceExamined(6));
    // The three clears leave the result alone, so it is still the 1 from above.
    EXPECT_EQ(m_states.GetCurrentSequenceLastResult(), 1);
    // What is kept for a sequence is not told on any of the streams that the fixture follows.
    EXPECT_EQ(Told(), "");
}

TEST_F(StoreTest, NamesWhatItDumps) {
    m_states.SetFileSwitch(12, true);
    // Switch 1 is on from the start and has a declared name, while 12 is not declared and is shown
    // with question marks.
    EXPECT_EQ(m_states.DumpFileSwitches(), "[1:Lamp],[12:???]");
    EXPECT_EQ(m_states.DumpGlobalVariables(), "[1:Coins = 7], [9: = 0]");
}

TEST(Store, HasNothingBeforeTheEngineStarts) {
    EngineRig engine;
    auto& states = *VelinManager::States();
    EXPECT_EQ(states.CurrentSequenceIndex(), -1);
    EXPECT_EQ(states.DumpFileSwitches(), "null");
    EXPECT_THROW(states.GetGlobalSwitch(1), Host::EmptyReferenceException);
    EXPECT_THROW(states.SetFileVariable(1, 1), Host::EmptyReferenceException);

    std::vector<Language> languages;
    // Has to be in place before the start, which loads the configuration for the first time.
    // InitializeConfigState loads it again, hence two entries.
    const auto following = states.OnStateConfigLoadedAsObservable().Subscribe(
        [&](const auto& config) { languages.push_back(config->LanguageText); });
    engine.Start();
    states.InitializeConfigState();
    EXPECT_EQ(languages, (std::vector{Language::English, Language::English}));
    EXPECT_EQ(states.Config()->LanguageVoice, Language::Korean);  // no voices in the language of the device
}

}  // namespace
}  // namespace Fennic::Velin
