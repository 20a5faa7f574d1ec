/*
 * Ranks the operations of a name by how well their parameters suit an authored argument, and picks
 * the lowest rank. ChooseOperation gets each rank from the Suits for a whole operation, which
 * compares the types that an event passes itself and leaves a fixed JSON value to the Suits for a
 * single parameter. No rank means that the operation cannot take the argument. ListOperations
 * serves the error texts and puts parameters into words for an author.
 */
#include "host/content/OperationChoice.h"

#include "host/base/TypeText.h"
#include "host/objects/Object.h"
#include "host/objects/types/ValueType.h"

#include <fmt/ranges.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <limits>

namespace Host {
namespace {

using nlohmann::json;

/// How well a fixed argument suits a parameter: 0 is best, nothing is not at all.
std::optional<int> Suits(const json& argument, const ValueType& parameter) {
    // The rank is the place of the parameter's kind in the list, so each list below is in order of
    // preference. For the number 3, an Integer parameter gets 0 and a Float gets 2; a Bool is not
    // listed and gets nothing.
    const auto rank = [&](std::initializer_list<ValueKind> best) -> std::optional<int> {
        const auto found = std::ranges::find(best, parameter.Kind());
        return found == best.end() ? std::nullopt : std::optional(static_cast<int>(found - best.begin()));
    };
    switch (argument.type()) {
        case json::value_t::boolean:
            return rank({ValueKind::Bool});
        case json::value_t::number_integer:
        case json::value_t::number_unsigned:
            return rank({ValueKind::Integer, ValueKind::Enumeration, ValueKind::Float});
        case json::value_t::number_float:
            return rank({ValueKind::Float});
        case json::value_t::array:
            return rank({ValueKind::Vector, ValueKind::List, ValueKind::Enumeration});
        case json::value_t::string: {
            const auto& text = argument.get_ref<const std::string&>();
            if (text.find('#') != std::string::npos) {
                return rank({ValueKind::Reference, ValueKind::Text, ValueKind::Vector});
            }
            // A text that the enumeration does not know rules the parameter out, where it would
            // otherwise rank 1.
            const bool isName =
                parameter.Kind() != ValueKind::Enumeration || parameter.As<EnumerationType>().Find(text);
            return isName ? rank({ValueKind::Text, ValueKind::Enumeration, ValueKind::Reference}) : std::nullopt;
        }
        // A fixed null ends here and suits nothing. It is not the same as having no fixed
        // argument.
        default:
            return std::nullopt;
    }
}

std::optional<int> Suits(const AuthoredArgument& argument, const Operation& operation) {
    const auto& parameters = operation.parameters;
    if (argument.fixed) {
        return parameters.size() == 1 ? Suits(*argument.fixed, *parameters[0]) : std::nullopt;
    }
    // Number, order and exact types must agree; nothing is converted. If nothing is passed, this
    // holds for operations without parameters.
    const bool isSame = std::ranges::equal(
        parameters, argument.passed, [](const ValueType* type, const auto* passed) { return type->Info() == *passed; });
    return isSame ? std::optional(0) : std::nullopt;
}

/// What an author has to write for a parameter.
std::string TextOf(const ValueType& parameter) {
    switch (parameter.Kind()) {
        case ValueKind::Bool:
            return "true or false";
        case ValueKind::Text:
            return "text";
        case ValueKind::Integer:
        case ValueKind::Float:
            return "number";
        case ValueKind::Vector:
        case ValueKind::List:
            return "list";
        default:
            return ShortTypeText(parameter.Info());
    }
}

}  // namespace

std::optional<Type::Callable> ChooseOperation(Object& object, std::string_view name, const AuthoredArgument& argument) {
    std::optional<Type::Callable> best;
    int bestRank = std::numeric_limits<int>::max();
    for (const Type::Callable& callable : TypeOf(object).FindOperations(dynamic_cast<void*>(&object), name)) {
        // What does not suit gets the best rank so far, which is not below itself and so cannot
        // win. Among equal ranks the operation found first stays.
        const int rank = Suits(argument, *callable.operation).value_or(bestRank);
        if (rank < bestRank) {
            bestRank = rank;
            best = callable;
        }
    }
    return best;
}

std::string ListOperations(std::span<Object* const> objects) {
    std::vector<std::string> texts;
    for (const Object* const object : objects) {
        for (const Type* type = &TypeOf(*object); type; type = type->Base()) {
            for (const Operation& operation : type->OwnOperations()) {
                std::vector<std::string> parameters;
                std::ranges::transform(operation.parameters, std::back_inserter(parameters),
                                       [](const ValueType* parameter) { return TextOf(*parameter); });
                const std::string text = fmt::format("{}({})", operation.name, fmt::join(parameters, ", "));
                // Overloads that read the same are listed once: Play with an Integer and Play with
                // a Float both give "Play(number)".
                if (std::ranges::find(texts, text) == texts.end()) {
                    texts.push_back(text);
                }
            }
        }
    }
    return fmt::format("{}", fmt::join(texts, ", "));
}

}  // namespace Host
