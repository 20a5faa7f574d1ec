// How content compares and combines the story's numbers:
//
//     VelinCompare::CalculateCompare(ComparisonType::Greater, coins, price);
//     coins = VelinOperand::Calculate(coins, price, OperandType::Subtract);
#pragma once

#include "engine/core/VelinDefine.h"

#include <string>

namespace Fennic::Velin {

namespace VelinCompare {

/// `IncludeDivisor` asks whether `target` divides `value`. 0 divides nothing but 0.
bool CalculateCompare(ComparisonType comparison, int value, int target);

/// "≧"
std::string GetCompareLabel(ComparisonType comparison);

}  // namespace VelinCompare

namespace VelinOperand {

/// Returns `current` combined with `source`. Sums, differences and products wrap around; powers are limited to the
/// range of `int`. `current` divided by 0 is 0, and `current` modulo 0 is `current`.
int Calculate(int current, int source, OperandType operand);

}  // namespace VelinOperand

}  // namespace Fennic::Velin
