/*
 * Pins down integer arithmetic and comparison where plain C++ would overflow, trap or be
 * undefined: at the limits of int, with a zero divisor and with large shift counts. Both tests run
 * tables of cases and then check inputs that do not fit them.
 */
#include "engine/core/values/VelinOperand.h"

#include "host/base/Errors.h"

#include <gtest/gtest.h>

#include <limits>

namespace Fennic::Velin {
namespace {

constexpr int Greatest = std::numeric_limits<int>::max();
constexpr int Least = std::numeric_limits<int>::min();

TEST(VelinOperand, CombinesNumbersUpToTheLimits) {
    using enum OperandType;
    // Sums and products wrap to 32 bits: 65536 * 65536 is 2^32, which leaves 0. Powers are clamped
    // instead, so 10^12 gives Greatest. Dividing by 0 gives 0, while a remainder by 0 leaves the
    // number as it was. BitNot inverts the source and ignores the current value: ~0 is -1. Shift
    // counts wrap at 32, so 33 shifts by 1.
    const struct {
        int current;
        OperandType operand;
        int source;
        int result;
    } cases[] = {
        {5, Equal, 7, 7},
        {Greatest, Add, 1, Least},
        {Least, Subtract, 1, Greatest},
        {65536, Multiply, 65536, 0},
        {Greatest, Multiply, Greatest, 1},
        {-7, Divide, 2, -3},
        {7, Divide, 0, 0},
        {Least, Divide, -1, Least},
        {-7, Modulo, 3, -1},
        {7, Modulo, 0, 7},
        {Least, Modulo, -1, 0},
        {2, Power, 10, 1024},
        {2, Power, -1, 0},  // halves go to the even number
        {0, Power, 0, 1},
        {10, Power, 12, Greatest},
        {-10, Power, 13, Least},
        {0, Power, -1, Greatest},
        {6, BitOr, 3, 7},
        {6, BitAnd, 3, 2},
        {6, BitXor, 3, 5},
        {6, BitNot, 0, -1},
        {1, BitShiftLeft, 33, 2},
        {3, BitShiftLeft, 31, Least},
        {-8, BitShiftRight, 1, -4},
    };
    for (const auto& [current, operand, source, result] : cases) {
        // Calculate takes the source before the operand, unlike the order of the table.
        EXPECT_EQ(VelinOperand::Calculate(current, source, operand), result)
            << current << " " << Host::EnumText(operand) << " " << source;
    }
    // An operand outside the enumeration throws and yields no number.
    EXPECT_THROW(VelinOperand::Calculate(1, 1, static_cast<OperandType>(13)), Host::ArgumentOutOfRangeException);
}

TEST(VelinCompare, ComparesAndDivides) {
    using enum ComparisonType;
    const struct {
        ComparisonType comparison;
        std::vector<bool> forLessEqualMore;  // 1, 2 and 3 against 2
        std::string label;
    } cases[] = {
        {Equal, {false, true, false}, "＝"},           {NotEqual, {true, false, true}, "≠"},
        {Greater, {false, false, true}, "＞"},         {GreaterOrEqual, {false, true, true}, "≧"},
        {Lesser, {true, false, false}, "＜"},          {LesserOrEqual, {true, true, false}, "≦"},
        {IncludeDivisor, {false, true, false}, "%=0"},
    };
    for (const auto& [comparison, results, label] : cases) {
        for (int value = 1; value <= 3; ++value) {
            // The values start at 1 and the results at index 0, hence the shift by one.
            EXPECT_EQ(VelinCompare::CalculateCompare(comparison, value, 2), results[value - 1]) << label << value;
        }
        EXPECT_EQ(VelinCompare::GetCompareLabel(comparison), label);
    }
    // Matches a remainder by 0 that leaves the number unchanged: 12 stays 12 and fails, 0 stays 0
    // and passes.
    EXPECT_FALSE(VelinCompare::CalculateCompare(IncludeDivisor, 12, 0));
    EXPECT_TRUE(VelinCompare::CalculateCompare(IncludeDivisor, 0, 0));
    // The built-in remainder of these two overflows, so it needs a case of its own.
    EXPECT_TRUE(VelinCompare::CalculateCompare(IncludeDivisor, Least, -1));
}

}  // namespace
}  // namespace Fennic::Velin
