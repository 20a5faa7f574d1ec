/*
 * Checks the switches and variables that start from tables and report changes of variables to
 * subscribers. The fixture subscribes before anything is written, so m_heard holds every variable
 * notice in order, including those sent by Initialize. The tests compare that list together with
 * the values themselves.
 */
#include "engine/state/LocalStates.h"

#include "TestWorld.h"
#include "engine/EngineTypes.h"
#include "engine/core/data/BaseDataGameStates.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

class LocalStatesTest : public testing::Test {
protected:
    LocalStatesTest() {
        m_hearing =
            m_states.VariableAsObservable().Subscribe([this](VariableChange change) { m_heard.push_back(change); });
    }

    template <class TData, class T>
    static Host::Ref<TData> Table(std::initializer_list<std::pair<int, T>> initialValues) {
        const auto table = Host::Assets::Create<TData>("Table");
        for (const auto& [index, value] : initialValues) {
            // The row is shared with the table, so filling it after it was added still fills the
            // table.
            const auto row = table->Params.emplace_back(std::make_shared<typename TData::Row::element_type>());
            row->Index = index;
            row->InitialValue = value;
        }
        return table;
    }

    TestWorld m_world{{.types = {RegisterEngineTypes}}};
    LocalStates m_states;
    std::vector<VariableChange> m_heard;
    // Declared last and therefore destroyed first, before the list that its callback writes to.
    Host::Subscription m_hearing;
};

TEST_F(LocalStatesTest, BeginAsTheTablesSayAndReturnToIt) {
    m_states.Initialize(Table<DataGameSwitches, bool>({{1, true}, {2, false}}),
                        Table<DataGameVariables, int>({{1, 7}, {9, 0}}));
    EXPECT_TRUE(m_states.GetSwitch(1));
    // A table value is reported even when it is 0, as for variable 9.
    EXPECT_EQ(m_heard, (std::vector<VariableChange>{{1, 7}, {9, 0}}));

    m_states.SetSwitch(1, false);
    m_states.SetSwitch(3, true);
    m_states.SetVariable(1, 5);
    m_states.SetVariable(4, 2);
    m_states.SetSwitchToInitial();
    // Switch 1 returns to its table value; switch 3 keeps what was set, since there is nothing to
    // return it to.
    EXPECT_TRUE(m_states.GetSwitch(1) && m_states.GetSwitch(3));  // no table declares 3

    m_heard.clear();
    m_states.Clear();
    EXPECT_TRUE(m_states.GetSwitch(1) && !m_states.GetSwitch(3));
    // First the variables that are not 0 fall to 0, namely 1 and 4, and then the table values are
    // set and reported again.
    EXPECT_EQ(m_heard, (std::vector<VariableChange>{{1, 0}, {4, 0}, {1, 7}, {9, 0}}));
}

TEST_F(LocalStatesTest, AListenerMayWriteAnotherValue) {
    const auto counting = m_states.VariableAsObservable().Subscribe([this](VariableChange change) {
        if (change.Index == 1) {
            m_states.SetVariable(2, change.Value + 1);
            // The inner write is delivered before it returns, so the fixture's subscription has
            // already heard it.
            EXPECT_EQ(m_heard.back(), (VariableChange{2, 11}));
        }
    });
    EXPECT_TRUE(m_states.SetVariable(1, 10));
    // Writing the same value again returns false and reports nothing.
    EXPECT_FALSE(m_states.SetVariable(1, 10));
    EXPECT_EQ(m_heard, (std::vector<VariableChange>{{1, 10}, {2, 11}}));
    EXPECT_EQ(m_states.GetVariable(1) + m_states.GetVariable(2), 21);
}

}  // namespace
}  // namespace Fennic::Velin
