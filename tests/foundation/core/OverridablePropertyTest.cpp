/*
 * Walks one property through a chain of overrides and checks both its value and what it publishes.
 * Among overrides the highest priority number is in force, and the default shows when none is
 * left. The steps share the property, so each expected value rests on the steps before it and they
 * cannot be reordered freely.
 */
#include "foundation/core/OverridableProperty.h"

#include "host/base/Errors.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

TEST(OverridableProperty, TheHighestPriorityIsInForce) {
    using Property = OverridableProperty<int>;
    struct Step {
        const char* name;
        void (*act)(Property&);
        int value;
        std::vector<int> published;
    };
    // Only a change of the value in force is published: 30 set at priority 3 stays silent beneath
    // 50 at 5 and comes out when 55 is removed. A default set beneath an override appears late in
    // the same way. Even priority 0 stands above the default.
    const Step steps[] = {
        {"set at 2", [](Property& p) { p.SetOverrideValue(20, 2); }, 20, {20}},
        {"set at 5", [](Property& p) { p.SetOverrideValue(50, 5); }, 50, {50}},
        {"set below", [](Property& p) { p.SetOverrideValue(30, 3); }, 50, {}},
        {"replace", [](Property& p) { p.SetOverrideValue(55, 5); }, 55, {55}},
        {"the same again", [](Property& p) { p.SetOverrideValue(55, 5); }, 55, {}},
        {"remove what has changed", [](Property& p) { EXPECT_FALSE(p.RemoveOverrideEquals(50, 5)); }, 55, {}},
        {"remove an equal one", [](Property& p) { EXPECT_TRUE(p.RemoveOverrideEquals(55, 5)); }, 30, {30}},
        {"remove below", [](Property& p) { p.RemoveOverride(2); }, 30, {}},
        {"remove nothing", [](Property& p) { p.RemoveOverride(7); }, 30, {}},
        {"default under an override", [](Property& p) { p.SetDefaultValue(2); }, 30, {}},
        {"remove the last", [](Property& p) { p.RemoveOverride(3); }, 2, {2}},
        {"default", [](Property& p) { p.SetDefaultValue(3); }, 3, {3}},
        {"set again", [](Property& p) { p.SetOverrideValue(9, 0); }, 9, {9}},
        {"clear", [](Property& p) { p.Clear(); }, 3, {3}},
        {"clear again", [](Property& p) { p.Clear(); }, 3, {}},
        {"end", [](Property& p) { p.Dispose(); }, 3, {-1}},
    };

    Property property(1);
    std::vector<int> published;
    // A -1 marks the end of the stream, and SkipCurrent keeps the initial 1 out of the record.
    const auto following = property.ReactiveValue().SkipCurrent().Subscribe(
        [&](int value) { published.push_back(value); }, [&] { published.push_back(-1); });
    for (const Step& step : steps) {
        step.act(property);
        EXPECT_EQ(property.Value(), step.value) << step.name;
        // The exchange also empties the record for the next step.
        EXPECT_EQ(std::exchange(published, {}), step.published) << step.name;
    }
}

TEST(OverridableProperty, RefusesNegativePriorities) {
    OverridableProperty<int> property;
    EXPECT_THROW(property.SetOverrideValue(1, -1), Host::ArgumentOutOfRangeException);
    EXPECT_THROW(property.RemoveOverride(-1), Host::ArgumentOutOfRangeException);
    // Unlike the two calls above, this one answers a negative priority with false.
    EXPECT_FALSE(property.RemoveOverrideEquals(0, -1));
    // The refused call must leave no override behind.
    EXPECT_FALSE(property.HasOverride());
}

}  // namespace
}  // namespace Fennic
