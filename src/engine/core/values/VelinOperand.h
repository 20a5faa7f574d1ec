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

/// What becomes of `current`. Sums, differences and products wrap around; powers end at the greatest and the least
/// number. Division by 0 gives 0, and leaves all of `current` as the remainder.
int Calculate(int current, int source, OperandType operand);

}  // namespace VelinOperand

}  // namespace Fennic::Velin
