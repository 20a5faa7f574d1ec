/*
 * Drives a state machine keyed by characters and compares the exact order of exits, entries,
 * updates and shutdowns. Changes are made either at once or with the next Update, depending on the
 * second argument of ChangeState.
 */
#include "foundation/core/StateManager.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

// Entries read as sign, own name, other state: "-ab" is a leaving for b, "+ba" is b entered from
// a.
struct Logger : IState<char> {
    Logger(StateManager<char>& manager, char name_, std::string& log_) : IState(manager), name(name_), log(log_) {}
    void Update(float) override { log += std::string("u") + name + ' '; }
    void Initialize() override {}
    void Shutdown() override { log += std::string("s") + name + ' '; }
    void OnEnter(char prevState) override { log += std::string("+") + name + prevState + ' '; }
    void OnExit(char nextState) override { log += std::string("-") + name + nextState + ' '; }
    char name;
    std::string& log;
};

TEST(StateManager, ChangesAtOnceOrWithTheNextUpdate) {
    StateManager<char> manager;
    std::string log;
    const auto make = [&](char name) { return std::make_shared<Logger>(manager, name, log); };
    manager.AddState('a', make('a'));
    manager.AddState('b', make('b'));
    manager.ChangeState('b', false);
    manager.PushState('c', make('c'));
    manager.Update(0.1f);
    // The first state added is entered at once with itself as the previous one, hence "+aa".
    // PushState adds c and changes to it immediately.
    EXPECT_EQ(log, "+aa -ab +ba -bc +cb uc ");

    log.clear();
    // An unknown key throws before the current state is left, so c remains active.
    EXPECT_THROW(manager.ChangeState('x', false), Host::MissingKeyException);
    EXPECT_EQ(log, "");
    EXPECT_EQ(manager.CurrentState(), 'c');

    manager.ChangeState('b', true);
    // The immediate change discards the waiting one to b, so Update only updates a.
    manager.ChangeState('a', false);
    manager.Update(0.1f);
    EXPECT_EQ(log, "-ca +ac ua ");
    manager.ChangeState('c', false);

    log.clear();
    // The third argument discards the state being left: RemoveState no longer finds c, and Clear
    // shuts down only a and b.
    manager.ChangeState('a', true, true);
    manager.Update(0.1f);
    EXPECT_FALSE(manager.RemoveState('c'));
    manager.Clear();
    EXPECT_EQ(log, "-ca +ac ua sa sb ");
}

}  // namespace
}  // namespace Fennic
