/*
 * Directs each operation of the two records to the code for switches or for variables, depending
 * on `StateType`, and turns exceptions into plain results. Each access is wrapped in a lambda and
 * handed to `Forgive`, so the exception arises inside its `try`. Flags are converted to 1 or 0 on
 * the way out, and numbers to flags on the way in, so callers deal with `int` alone.
 */
#include "engine/core/values/ParamVelinValueTarget.h"

#include "engine/core/values/VelinValueReaders.h"
#include "engine/core/values/VelinValueWriters.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <exception>
#include <optional>

namespace Fennic::Velin {
namespace {

/// Reads a value of an enum by its name, in upper or lower case, or by its number.
template <class E>
std::optional<E> Parse(std::string_view text) {
    // Takes an `unsigned char` because `std::tolower` is undefined for negative values, which a
    // plain `char` can have.
    const auto lower = [](unsigned char each) { return std::tolower(each); };
    for (const auto& [name, value] : HostNamesOf(E()).Entries()) {
        if (std::ranges::equal(name, text, {}, lower, lower)) {
            return static_cast<E>(value);
        }
    }
    // The number must fill the whole text: "3" is read, while "3x", an empty text or one too large
    // for an `int` gives nothing. It is not checked against the names of the enum, so a number
    // without a name passes through.
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    const bool isNumber = error == std::errc() && end == text.data() + text.size();
    return isNumber ? std::optional(static_cast<E>(number)) : std::nullopt;
}

/// A value that cannot be read must not stop the story. It counts as `otherwise`, and nothing is logged.
template <class Access, class T>
T Forgive(Access access, T otherwise) {
    // Catches only what derives from `std::exception`; anything else still reaches the caller.
    try {
        return access();
    } catch (const std::exception&) {
        return otherwise;
    }
}

}  // namespace

ParamVelinValueTarget::ParamVelinValueTarget(StateParameterType stateType, int sourceType, int sourceTypeSecondary,
                                             int index, int indexSecondary)
    : StateType(stateType),
      SourceType(static_cast<ValueSourceType>(sourceType)),
      SourceTypeSecondary(sourceTypeSecondary),
      Index(index),
      IndexSecondary(indexSecondary) {}

// A source type that cannot be read becomes `Value`, so the record then stands for the constant in
// `Index`.
ParamVelinValueTarget::ParamVelinValueTarget(std::string_view stateType, std::string_view sourceType,
                                             int sourceTypeSecondary, int index, int indexSecondary)
    : ParamVelinValueTarget(Parse<StateParameterType>(stateType).value_or(StateParameterType::Variable),
                            static_cast<int>(Parse<ValueSourceType>(sourceType).value_or(ValueSourceType::Value)),
                            sourceTypeSecondary, index, indexSecondary) {}

ParamVelinValueTarget ParamVelinValueTarget::FromConstantInt(int value) {
    ParamVelinValueTarget target;
    target.SetAsConstantInt(value);
    return target;
}

// Sets all that a constant needs, and leaves the two secondary fields as they were.
void ParamVelinValueTarget::SetAsConstantInt(int value) {
    StateType = StateParameterType::Variable;
    SourceType = ValueSourceType::Value;
    Index = value;
}

int ParamVelinValueTarget::GetValue(SequenceProcessor* processor) const {
    const auto read = [&] {
        switch (StateType) {
            case StateParameterType::Switch:
                return VelinSwitchReader::GetValue(processor, *this) ? 1 : 0;
            case StateParameterType::Variable:
                return VelinVariableReader::GetValue(processor, *this);
        }
        // Reached if `StateType` holds a number that is neither of the two, as a cast can produce.
        // This is no exception, so the caller gets -1 and not the 0 of a failed read.
        return -1;
    };
    return Forgive(read, 0);
}

std::string ParamVelinValueTarget::GetLabel() const {
    return StateType == StateParameterType::Switch ? VelinSwitchReader::GetLabel(*this)
                                                   : VelinVariableReader::GetLabel(*this);
}

std::string ParamVelinValueTarget::GetSourceTypeString() const {
    return Host::EnumText(SourceType);
}

int ParamVelinValueWriteTarget::GetValue(SequenceProcessor* processor) const {
    const auto read = [&] {
        // Here every type but `Switch` is treated as a variable. The braces make the flag an
        // `int`, to match the other branch.
        return StateType == StateParameterType::Switch ? int{VelinSwitchWriter::GetValue(processor, *this)}
                                                       : VelinVariableWriter::GetValue(processor, *this);
    };
    return Forgive(read, 0);
}

bool ParamVelinValueWriteTarget::SetValue(SequenceProcessor* processor, int value) const {
    const auto write = [&] {
        // For a switch, 5 and -1 both turn it on, and only 0 turns it off. A false result can mean
        // that the value was already the same or that the write failed.
        return StateType == StateParameterType::Switch ? VelinSwitchWriter::SetValue(processor, *this, value != 0)
                                                       : VelinVariableWriter::SetValue(processor, *this, value);
    };
    return Forgive(write, false);
}

Host::Observable<int> ParamVelinValueWriteTarget::ValueChangedObservable(SequenceProcessor* processor) const {
    // `Forgive` covers only the creation of the stream, not what happens later while it emits. The
    // flags are mapped to 1 and 0 so that both branches have the same type.
    const auto follow = [&] {
        return StateType == StateParameterType::Switch
                   ? VelinSwitchWriter::ValueChangedObservable(processor, *this).Select([](bool isOn) {
                         return int{isOn};
                     })
                   : VelinVariableWriter::ValueChangedObservable(processor, *this);
    };
    return Forgive(follow, Host::Observable<int>::Never());
}

std::string ParamVelinValueWriteTarget::GetLabel() const {
    return StateType == StateParameterType::Switch ? VelinSwitchWriter::GetLabel(*this)
                                                   : VelinVariableWriter::GetLabel(*this);
}

}  // namespace Fennic::Velin
