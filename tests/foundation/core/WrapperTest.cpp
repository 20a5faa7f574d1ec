/*
 * Shows that plain functions can stand behind the small generic interfaces, and how composite
 * validators combine their parts. The functions share captured counters, so the totals tell how
 * often each was called.
 */
#include "foundation/core/IConverter.h"
#include "foundation/core/IFactory.h"
#include "foundation/core/IHolder.h"
#include "foundation/core/IRunner.h"
#include "foundation/core/IValidator.h"

#include <gtest/gtest.h>

namespace Fennic::Module::Generic {
namespace {

TEST(Wrappers, TurnFunctionsIntoInterfaces) {
    int sum = 0;
    Runner::Create([&] { ++sum; })->Run();
    Runner::Create<int, int>([&](int x, int y) { sum += x * y; })->Run(2, 3);
    Runner::Dummy()->Run();
    // 1 from the first runner and 2 * 3 from the second; the dummy adds nothing.
    EXPECT_EQ(sum, 7);

    const auto counter = Holder::Create([&] { return ++sum; });
    // Value() calls the function anew each time, so the two reads give 8 and 9. Their sum is the
    // same whichever operand is evaluated first.
    EXPECT_EQ(counter->Value() + counter->Value(), 8 + 9);
    const auto variable = Variable::Create([&] { return sum; }, [&](int value) { sum = value; });
    variable->SetValue(5);
    EXPECT_EQ(sum, 5);
    const auto text = Converter::Create<int, std::string>([](int value) { return std::to_string(value); });
    EXPECT_EQ(text->Convert(variable->Value()), "5");
    // An empty function is accepted at creation and throws only when it is run.
    EXPECT_THROW(Runner::Create(nullptr)->Run(), std::bad_function_call);
}

TEST(CompositeValidator, AsksAllAndNeedsAll) {
    int asked = 0;
    const auto make = [&](bool isValid) {
        return Validator::Create<int>([&asked, isValid](int value) {
            asked += value;
            return isValid;
        });
    };
    EXPECT_FALSE(CompositeValidator<int>({make(false), make(true), make(true)}).Validate(1));
    EXPECT_TRUE(CompositeValidator<int>({make(true), make(true)}).Validate(10));
    // 3 * 1 + 2 * 10: the first composite asks all three validators although the first already
    // refuses.
    EXPECT_EQ(asked, 23);
    // With nobody to ask, the answer is no.
    EXPECT_FALSE(CompositeAllValidator({}).Validate());
}

}  // namespace
}  // namespace Fennic::Module::Generic
