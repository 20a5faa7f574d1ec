// Fills the numbered places of a text that is known only at run time, such as one from content:
//
//     Host::Format("{0:D2} of {1}", 7, "twelve");     // "07 of twelve"
//
// | place            | gives                                                              |
// | {0}              | the value; "True" or "False", the name of an enumeration's member  |
// | {0:D3}           | a whole number with at least three digits                          |
// | {0:X8}           | the same in hexadecimal digits                                     |
// | {0:F2} {0:2}     | two decimals, also of whole numbers                                |
// | {0:00.0}         | at least as many digits and exactly as many decimals               |
// | {0:yyyy_MM_dd}   | parts of a date                                                    |
// | {{ and }}        | the braces themselves                                              |
//
// The decimal separator is always a period. A place without a value, or a form that does not suit the value, throws
// `FormatException`. (Texts known when the program is built use `fmt::format`.)
#pragma once

#include "host/base/DateTime.h"

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

namespace Host {

struct WholeNumber {
    std::int64_t value;
    std::uint64_t bits;  // of the value's own width
};

/// A value that can fill a place. Own types need a function `ToText(value)` beside them, or a member `ToText()`.
class FormatValue {
public:
    template <class T>
    FormatValue(const T& value) : m_value(Convert(value)) {}

    /// Returns the value in the form that follows the colon of a place. An empty form gives the plain text.
    std::string Filled(std::string_view form) const;

private:
    using Value = std::variant<WholeNumber, double, float, std::string, DateTime>;

    template <class T>
    static Value Convert(const T& value) {
        if constexpr (std::same_as<T, bool>) {
            return std::string(value ? "True" : "False");
        } else if constexpr (requires { ToText(value); }) {
            return std::string(ToText(value));
        } else if constexpr (requires { HostNamesOf(value); }) {  // HOST_ENUM
            return HostNamesOf(value).Text(static_cast<std::int64_t>(value));
        } else if constexpr (std::is_enum_v<T>) {
            return Convert(static_cast<std::underlying_type_t<T>>(value));
        } else if constexpr (std::integral<T>) {
            return WholeNumber{static_cast<std::int64_t>(value), static_cast<std::make_unsigned_t<T>>(value)};
        } else if constexpr (std::floating_point<T> || std::same_as<T, DateTime>) {
            return value;
        } else if constexpr (requires { value.ToText(); }) {
            return std::string(value.ToText());
        } else {
            return std::string(value);
        }
    }

    Value m_value;
};

std::string FormatList(std::string_view text, std::initializer_list<FormatValue> values);

template <class... Values>
std::string Format(std::string_view text, const Values&... values) {
    return FormatList(text, {FormatValue(values)...});
}

}  // namespace Host
