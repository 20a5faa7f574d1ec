/*
 * Evaluates sets of comparisons joined by AND or OR, with further sets nested in them, and checks
 * both the answers and the texts. The builders compare constants, so the evaluation needs no
 * processor and is given null. Comparisons are asked before nested sets, and the asking stops at
 * the first one that settles the answer.
 */
#include "engine/core/values/ParamConditions.h"

#include "host/base/Errors.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

using Comparisons = std::vector<ParamConditionComparison>;
using Sets = std::vector<ParamConditionsNestable>;
using JoinType = BaseParamConditions::ConditionJoinType;

ParamConditionComparison Compare(int left, ComparisonType comparison, int right) {
    ParamConditionComparison result;
    result.ConditionLeft = ParamVelinValueTarget::FromConstantInt(left);
    result.ConditionComparison = comparison;
    result.ConditionRight = ParamVelinValueTarget::FromConstantInt(right);
    return result;
}

const auto True = Compare(1, ComparisonType::Equal, 1);
const auto False = Compare(1, ComparisonType::Equal, 2);
// Placed behind the deciding comparison, it makes a case throw if the asking goes on too long.
const auto Fails = Compare(1, static_cast<ComparisonType>(7), 1);  // whenever it is asked

// A list can be absent (nullopt) or empty. Neither adds anything, so without any comparison AND
// gives true and OR gives false.
ParamConditionsNestable Set(JoinType joinType, std::optional<Comparisons> comparisons, std::optional<Sets> nested) {
    ParamConditionsNestable result;
    result.JoinType = joinType;
    result.Comparisons = std::move(comparisons);
    result.NestedConditions = std::move(nested);
    return result;
}

ParamConditionsNestable And(std::optional<Comparisons> comparisons, std::optional<Sets> nested = {}) {
    return Set(JoinType::AND, std::move(comparisons), std::move(nested));
}

ParamConditionsNestable Or(std::optional<Comparisons> comparisons, std::optional<Sets> nested = {}) {
    return Set(JoinType::OR, std::move(comparisons), std::move(nested));
}

TEST(ParamConditions, AreAskedUntilTheAnswerIsClear) {
    const std::string yes = "<b>True</b>(1(<b>1</b>) ＝ 1(<b>1</b>))";
    const std::string no = "<b>False</b>(1(<b>1</b>) ＝ 2(<b>2</b>))";
    // A joining sign follows each item that does not settle the answer, which is why some labels
    // end in one. In the longest case the comparison and the first nested set are false; the
    // second is true and ends the OR, so the third is not asked. A join type outside AND and OR
    // gives true without asking anything.
    const struct {
        ParamConditionsNestable set;
        bool result;
        std::string label;
    } cases[] = {
        {ParamConditionsNestable(), true, "<b>True</b>(0(<b>0</b>) ＝ 0(<b>0</b>)) && "},
        {And(Comparisons()), true, ""},
        {Or(Comparisons()), false, ""},
        {And({}), true, ""},
        {Or({}), false, ""},
        {And(Comparisons{True, False, Fails}, Sets{And(Comparisons{Fails})}), false, yes + " && " + no},
        {Or(Comparisons{False, True, Fails}, Sets{And(Comparisons{Fails})}), true, no + " || " + yes},
        {And({}, Sets{Or({})}), false, "()"},
        {Or(Comparisons{False}, Sets{And(Comparisons{False}), And(Comparisons{True}), And(Comparisons{Fails})}), true,
         no + " || (" + no + " || " + yes + " && )"},
        {Set(static_cast<JoinType>(2), Comparisons{Fails}, {}), true, ""},
    };
    for (const auto& [set, result, label] : cases) {
        // Starts with old text to show that the label is replaced, not appended to, even when it
        // ends up empty.
        std::string text = "old";
        EXPECT_EQ(set.CalculateConditions(nullptr), result) << set.ToString();
        EXPECT_EQ(set.CalculateConditionsWithLabel(text, nullptr), result) << set.ToString();
        EXPECT_EQ(text, label);
    }
    EXPECT_THROW(And(Comparisons{Fails}).CalculateConditions(nullptr), Host::ArgumentOutOfRangeException);
}

TEST(ParamConditions, DescribeThemselves) {
    ParamConditionComparison comparison;
    comparison.ConditionLeft =
        ParamVelinValueTarget(StateParameterType::Variable, static_cast<int>(ValueSourceType::StateGlobal), 0, 5, 0);
    comparison.ConditionRight = ParamVelinValueTarget::FromConstantInt(1);
    EXPECT_EQ(And(Comparisons{comparison}).ToString(), "Cond[(G-Val[5] ＝ 1)]");
    EXPECT_EQ(Or(Comparisons{comparison, True}, Sets{And(Comparisons{False}), Or({})}).ToString(),
              "Cond[(G-Val[5] ＝ 1) || (1 ＝ 1) || Cond[(1 ＝ 2)] || Cond[]]");
    // With an unknown join type even an existing comparison is missing from the text.
    EXPECT_EQ(Set(static_cast<JoinType>(2), Comparisons{True}, Sets()).ToString(), "Cond[]");
}

}  // namespace
}  // namespace Fennic::Velin
