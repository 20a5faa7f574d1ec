// What has to hold before something happens in the story: comparisons of two values each, joined by AND or by OR, and
// below them further sets of the same kind.
//
//     ParamConditionsNestable m_condition;                        // a field of a command or component
//     if (m_condition.CalculateConditions(&processor)) { ... }
//
// They are asked in order, and only until the answer is clear. The processor is the one for which the question is
// asked, and may be null outside of a sequence.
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

    /// Also says in `output` what was compared, and with which result.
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

    /// Without any comparison, an AND holds and an OR does not.
    bool CalculateConditions(SequenceProcessor* processor) const { return Calculate(processor, nullptr); }

    /// Also says in `output` what was asked, and with which results.
    bool CalculateConditionsWithLabel(std::string& output, SequenceProcessor* processor) const;

    /// "Cond[(G-Val[5] ＝ 1) && (F-Sw[2] ＝ 1)]"
    std::string ToString() const;

    std::string Name;  // by the author, for the author
    ConditionJoinType JoinType = ConditionJoinType::AND;
    std::optional<std::vector<ParamConditionComparison>> Comparisons = std::vector<ParamConditionComparison>(1);

protected:
    BaseParamConditions() = default;
    BaseParamConditions(const BaseParamConditions&) = default;
    BaseParamConditions& operator=(const BaseParamConditions&) = default;

private:
    /// Absent, unless the kind of set has others below it.
    virtual const std::optional<std::vector<ParamConditionsNestable>>& Nested() const;

    bool Calculate(SequenceProcessor* processor, std::string* label) const;
    std::string_view Separator() const { return JoinType == ConditionJoinType::AND ? " && " : " || "; }
};

/// A set without others below it.
class ParamConditions final : public BaseParamConditions {
    HOST_TYPE(ParamConditions, BaseParamConditions)
};

/// Asks its own comparisons first, then the sets below it. As a validator it asks without a processor.
class ParamConditionsNestable final : public BaseParamConditions, public Module::Generic::IValidator<> {
    HOST_TYPE(ParamConditionsNestable, BaseParamConditions, HOST_FIELD(NestedConditions))

public:
    bool Validate() override { return CalculateConditions(nullptr); }

    std::optional<std::vector<ParamConditionsNestable>> NestedConditions;

private:
    const std::optional<std::vector<ParamConditionsNestable>>& Nested() const override { return NestedConditions; }
};

}  // namespace Fennic::Velin
