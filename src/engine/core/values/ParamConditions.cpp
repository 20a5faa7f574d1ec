/*
 * Evaluates sets of comparisons and describes them as text. The public methods all end in a
 * `Calculate` that takes an optional label, where null means that only the result is wanted. A set
 * goes through its own comparisons first, then its nested sets, and hands the same label down to
 * each, so the text grows in the order of evaluation and stops where the result is certain.
 */
#include "engine/core/values/ParamConditions.h"

#include "engine/core/values/VelinOperand.h"
#include "host/base/Text.h"

#include <fmt/format.h>

#include <algorithm>

namespace Fennic::Velin {

// ---- One comparison ----

bool ParamConditionComparison::CalculateCondition(SequenceProcessor* processor) const {
    return Calculate(processor, nullptr);
}

bool ParamConditionComparison::CalculateConditionWithLabel(std::string& output, SequenceProcessor* processor) const {
    output.clear();
    return Calculate(processor, &output);
}

bool ParamConditionComparison::Calculate(SequenceProcessor* processor, std::string* label) const {
    // Both values are read before they are compared, and an unreadable one counts as 0. An unknown
    // comparison type makes `CalculateCompare` throw, and nothing here catches that.
    const int left = ConditionLeft.GetValue(processor);
    const int right = ConditionRight.GetValue(processor);
    const bool result = VelinCompare::CalculateCompare(ConditionComparison, left, right);
    if (label) {
        *label +=
            Host::Format("<b>{0}</b>({1}(<b>{2}</b>) {3} {4}(<b>{5}</b>))", result, ConditionLeft.GetLabel(), left,
                         VelinCompare::GetCompareLabel(ConditionComparison), ConditionRight.GetLabel(), right);
    }
    return result;
}

std::string ParamConditionComparison::ToString() const {
    return fmt::format("({} {} {})", ConditionLeft.GetLabel(), VelinCompare::GetCompareLabel(ConditionComparison),
                       ConditionRight.GetLabel());
}

// ---- A set of them ----

bool BaseParamConditions::CalculateConditionsWithLabel(std::string& output, SequenceProcessor* processor) const {
    // Cleared here and not in `Calculate`, because nested sets append to the same string.
    output.clear();
    return Calculate(processor, &output);
}

bool BaseParamConditions::Calculate(SequenceProcessor* processor, std::string* label) const {
    // Any other join type counts as true without reading a single value, and adds nothing to the
    // label.
    if (JoinType != ConditionJoinType::AND && JoinType != ConditionJoinType::OR) {
        return true;
    }
    const auto add = [label](std::string_view text) {
        if (label) {
            *label += text;
        }
    };
    // The first true one decides an OR, the first false one an AND.
    const bool deciding = JoinType == ConditionJoinType::OR;
    const auto isDecidedBy = [&](const auto& list) {
        return std::ranges::any_of(list, [&](const auto& each) {
            if (each.Calculate(processor, label) == deciding) {
                return true;
            }
            add(Separator());
            return false;
        });
    };
    // An absent list counts as an empty one. Nested sets are not evaluated at all once a
    // comparison has decided.
    bool isDecided = Comparisons && isDecidedBy(*Comparisons);
    if (!isDecided && Nested()) {
        add("(");
        isDecided = isDecidedBy(*Nested());
        add(")");
    }
    // For an AND of true and false, the second equals `deciding` (false), so `true == false` gives
    // false. If nothing decides, AND gives `false == false`, which is true, and OR gives `false ==
    // true`, which is false.
    return isDecided == deciding;
}

std::string BaseParamConditions::ToString() const {
    if (JoinType != ConditionJoinType::AND && JoinType != ConditionJoinType::OR) {
        return "Cond[]";
    }
    const auto join = [this](const auto& list) {
        std::string text;
        for (const auto& each : list) {
            text += (text.empty() ? "" : Separator());
            text += each.ToString();
        }
        return text;
    };
    return fmt::format("Cond[{}{}]", Comparisons ? join(*Comparisons) : "",
                       Nested() ? std::string(Separator()) + join(*Nested()) : "");
}

// The caller gets a reference, so the empty value has to outlive the call.
const std::optional<std::vector<ParamConditionsNestable>>& BaseParamConditions::Nested() const {
    static const std::optional<std::vector<ParamConditionsNestable>> none;
    return none;
}

}  // namespace Fennic::Velin
