// Authored conditions of the story: comparisons of two values each, joined by AND or by OR, and nested sets of the same
// kind.
//
//     ParamConditionsNestable m_condition;                        // a field of a command or component
//     if (m_condition.CalculateConditions(&processor)) { ... }
//
// Comparisons are evaluated in order, and only until the result is certain. The processor is that of the sequence that
// evaluates the condition, and may be null outside of a sequence.
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/core/values/ParamVelinValueTarget.h"
#include "foundation/core/IValidator.h"

#include <optional>
#include <string>
#include <vector>

namespace Fennic::Velin {

class ParamConditionComparison {
    HOST_TYPE(ParamConditionComparison, void, HOST_FIELD(ConditionLeft), HOST_FIELD(ConditionComparison),
              HOST_FIELD(ConditionRight))

public:
    bool CalculateCondition(SequenceProcessor* processor) const;

    /// Also describes the comparison and its result in `output`.
    bool CalculateConditionWithLabel(std::string& output, SequenceProcessor* processor) const;

    /// "(G-Val[5] ＝ 1)"
    std::string ToString() const;

    ParamVelinValueTarget ConditionLeft;
    ComparisonType ConditionComparison = ComparisonType::Equal;
    ParamVelinValueTarget ConditionRight;

private:
    friend class BaseParamConditions;
    bool Calculate(SequenceProcessor* processor, std::string* label) const;
};

class ParamConditionsNestable;

class BaseParamConditions {
    HOST_TYPE(BaseParamConditions, void, HOST_FIELD(Name), HOST_FIELD(JoinType), HOST_FIELD(Comparisons))

public:
    HOST_INNER_ENUM(ConditionJoinType, AND, OR)

    virtual ~BaseParamConditions() = default;

    /// Returns whether the conditions hold. Without any comparison, AND gives true and OR gives false.
    bool CalculateConditions(SequenceProcessor* processor) const { return Calculate(processor, nullptr); }

    /// Also describes the comparisons and their results in `output`.
    bool CalculateConditionsWithLabel(std::string& output, SequenceProcessor* processor) const;

    /// "Cond[(G-Val[5] ＝ 1) && (F-Sw[2] ＝ 1)]"
    std::string ToString() const;

    std::string Name;  // a note for authors
    ConditionJoinType JoinType = ConditionJoinType::AND;
    std::optional<std::vector<ParamConditionComparison>> Comparisons = std::vector<ParamConditionComparison>(1);

protected:
    BaseParamConditions() = default;
    BaseParamConditions(const BaseParamConditions&) = default;
    BaseParamConditions& operator=(const BaseParamConditions&) = default;

private:
    /// The nested sets; absent for a kind that has none.
    virtual const std::optional<std::vector<ParamConditionsNestable>>& Nested() const;

    bool Calculate(SequenceProcessor* processor, std::string* label) const;
    std::string_view Separator() const { return JoinType == ConditionJoinType::AND ? " && " : " || "; }
};

/// Conditions without nested sets.
class ParamConditions final : public BaseParamConditions {
    HOST_TYPE(ParamConditions, BaseParamConditions)
};

/// Conditions with nested sets, which are evaluated after the set's own comparisons. `Validate` evaluates them without
/// a processor.
class ParamConditionsNestable final : public BaseParamConditions, public Module::Generic::IValidator<> {
    HOST_TYPE(ParamConditionsNestable, BaseParamConditions, HOST_FIELD(NestedConditions))

public:
    bool Validate() override { return CalculateConditions(nullptr); }

    std::optional<std::vector<ParamConditionsNestable>> NestedConditions;

private:
    const std::optional<std::vector<ParamConditionsNestable>>& Nested() const override { return NestedConditions; }
};

}  // namespace Fennic::Velin
