/*
 * Holds the arithmetic of the story's values: comparisons with their labels, and the operations
 * that combine a current value with a source. Authored numbers can be anything, so zero divisors,
 * overflow and large shift counts all have a fixed result. Only a comparison or operand outside
 * the listed ones makes a calculation throw.
 */
#include "engine/core/values/VelinOperand.h"

#include "host/base/Errors.h"
#include "host/base/Math.h"

#include <fmt/format.h>

#include <cmath>
#include <cstdint>

namespace Fennic::Velin {

bool VelinCompare::CalculateCompare(ComparisonType comparison, int value, int target) {
    switch (comparison) {
        case ComparisonType::Equal:
            return value == target;
        case ComparisonType::NotEqual:
            return value != target;
        case ComparisonType::Greater:
            return value > target;
        case ComparisonType::GreaterOrEqual:
            return value >= target;
        case ComparisonType::Lesser:
            return value < target;
        case ComparisonType::LesserOrEqual:
            return value <= target;
        case ComparisonType::IncludeDivisor:
            // True if `value` is a multiple of `target`: 6 and 3 match, 7 and 3 do not. With a
            // target of 0 only 0 matches, which also avoids a division by zero. The 64 bits are
            // for the lowest `int` with -1, whose remainder would overflow in 32.
            return target == 0 ? value == 0 : std::int64_t{value} % target == 0;
    }
    const std::string digits = Host::EnumText(comparison);
    throw Host::ArgumentOutOfRangeException("comparison", digits,
                                            fmt::format("Unexpected comparison type ({}).", digits));
}

std::string VelinCompare::GetCompareLabel(ComparisonType comparison) {
    switch (comparison) {
        case ComparisonType::Equal:
            return "＝";
        case ComparisonType::NotEqual:
            return "≠";
        case ComparisonType::Greater:
            return "＞";
        case ComparisonType::GreaterOrEqual:
            return "≧";
        case ComparisonType::Lesser:
            return "＜";
        case ComparisonType::LesserOrEqual:
            return "≦";
        case ComparisonType::IncludeDivisor:
            return "%=0";
    }
    // Does not throw, unlike the comparison itself, so a condition with an unknown type can still
    // be described.
    return fmt::format("Unknown ({})", Host::EnumText(comparison));
}

int VelinOperand::Calculate(int current, int source, OperandType operand) {
    const std::int64_t wide = current;  // no result below overflows it, and the way back to an int wraps around
    switch (operand) {
        case OperandType::Equal:
            return source;
        case OperandType::Add:
            // 2147483647 plus 1 gives -2147483648.
            return static_cast<int>(wide + source);
        case OperandType::Subtract:
            return static_cast<int>(wide - source);
        case OperandType::Multiply:
            return static_cast<int>(wide * source);
        case OperandType::Divide:
            // Rounds toward zero, so -7 by 2 gives -3. A zero divisor gives 0 here, but leaves the
            // current value unchanged for the modulo below.
            return source == 0 ? 0 : static_cast<int>(wide / source);
        case OperandType::Modulo:
            return source == 0 ? current : static_cast<int>(wide % source);
        case OperandType::Power:
            // Calculated in `float`, so large results lose their last digits: 3 to the power of 16
            // is 43046721, but the nearest `float` is 43046720. A negative exponent gives a
            // fraction to round, such as 0 for 3 to the power of -1.
            return Host::Round(std::pow(static_cast<float>(current), static_cast<float>(source)));
        case OperandType::BitOr:
            return current | source;
        case OperandType::BitAnd:
            return current & source;
        case OperandType::BitXor:
            return current ^ source;
        case OperandType::BitNot:
            // Ignores the current value: a source of 5 gives -6.
            return ~source;
        case OperandType::BitShiftLeft:
            // Only the lowest five bits of the count are used, since a shift by 32 or more, or by
            // a negative count, is undefined. A count of 33 shifts by 1, and -1 shifts by 31.
            return current << (source & 31);
        case OperandType::BitShiftRight:
            return current >> (source & 31);
    }
    throw Host::ArgumentOutOfRangeException("operand", Host::EnumText(operand), "ManipulateOperand is out of range");
}

}  // namespace Fennic::Velin
