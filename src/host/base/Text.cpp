/*
 * Fills places by walking the text once: FormatList copies what lies between braces and hands each
 * place to FillPlace, which picks the value by its number. FormatValue::Filled then visits the
 * stored variant, and the type held there chooses the overload of Fill. A Fill that cannot use the
 * form returns nothing, and Filled turns that into the exception, so the overloads need not throw
 * themselves.
 */
#include "host/base/Text.h"

#include "host/base/Errors.h"

#include <fmt/format.h>

#include <charconv>

namespace Host {
namespace {

/// The whole of `text` as a number that a place or a form can ask for.
std::optional<int> NumberOf(std::string_view text) {
    constexpr int Most = 99;
    int number = 0;
    // from_chars stops at the first character that is no digit, so `end` has to be compared too:
    // "2x" would otherwise pass as 2.
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    const bool isNumber = error == std::errc() && end == text.data() + text.size() && number >= 0 && number <= Most;
    return isNumber ? std::optional(number) : std::nullopt;
}

/// How "F2", "2" and "00.0" want a number to look.
struct Decimals {
    int wholeDigits = 1;
    int decimals = 0;
};

std::optional<Decimals> DecimalsOf(std::string_view form) {
    const bool isPattern = form.starts_with('0') && form.find_first_not_of("0.") == form.npos;
    if (isPattern) {
        // In "00.0" the point is at 2 of 4 characters, which gives two whole digits and one
        // decimal. "00" has no point and gives two and none.
        const auto point = std::min(form.find('.'), form.size());
        const auto decimals = form.size() - std::min(point + 1, form.size());
        return Decimals{.wholeDigits = static_cast<int>(point), .decimals = static_cast<int>(decimals)};
    }
    const auto decimals = NumberOf(form.starts_with('F') ? form.substr(1) : form);
    return decimals ? std::optional(Decimals{.decimals = *decimals}) : std::nullopt;
}

// One function for each kind of value. Nothing comes back when the form does not suit it.

std::optional<std::string> Fill(const std::string& text, std::string_view form) {
    return form.empty() ? std::optional(text) : std::nullopt;
}

std::optional<std::string> Fill(const DateTime& date, std::string_view form) {
    return form.empty() ? date.ToText() : date.ToText(form);
}

std::optional<std::string> Fill(std::floating_point auto value, std::string_view form) {
    if (form.empty()) {
        // The value still has its own type here, so a float of 0.1 gives "0.1" and not the longer
        // digits of a double.
        return fmt::to_string(value);
    }
    const auto look = DecimalsOf(form);
    if (!look) {
        return {};
    }
    const int pointAndDecimals = look->decimals > 0 ? look->decimals + 1 : 0;
    // The width that fmt pads to includes point, decimals and sign. For "00.0" it is 2 + 2 = 4, so
    // 3.14 becomes "03.1"; -3.14 gets 5 and becomes "-03.1".
    const int width = look->wholeDigits + pointAndDecimals + (std::signbit(value) ? 1 : 0);
    return fmt::format("{:0{}.{}f}", value, width, look->decimals);
}

std::optional<std::string> Fill(const WholeNumber& number, std::string_view form) {
    if (form.empty()) {
        return fmt::to_string(number.value);
    }
    // A letter alone, as in "D", asks for at least one digit. The minus sign is added to the width
    // below, so -7 with "D3" gives "-007".
    const auto digits = form.size() > 1 ? NumberOf(form.substr(1)) : 1;
    if (digits && form.starts_with('D')) {
        return fmt::format("{:0{}}", number.value, *digits + (number.value < 0 ? 1 : 0));
    }
    if (digits && form.starts_with('X')) {
        // `bits` has the width of the original type, so an int of -1 gives eight F and not
        // sixteen.
        return fmt::format("{:0{}X}", number.bits, *digits);
    }
    // What is left, such as "F2" or "00.0", is treated as for a double: 7 with "2" gives "7.00".
    // Unsuitable forms come back empty from there.
    return Fill(static_cast<double>(number.value), form);
}

std::string FillPlace(std::string_view place, std::initializer_list<FormatValue> values) {
    // Only the first colon separates number and form, so a form may contain colons itself. Without
    // one, the form is empty.
    const auto colon = std::min(place.find(':'), place.size());
    const auto number = NumberOf(place.substr(0, colon));
    if (!number || static_cast<std::size_t>(*number) >= values.size()) {
        throw FormatException(fmt::format("There is no value for the place '{{{}}}'.", place));
    }
    return values.begin()[*number].Filled(place.substr(std::min(colon + 1, place.size())));
}

}  // namespace

std::string FormatValue::Filled(std::string_view form) const {
    if (auto text = std::visit([&](const auto& value) { return Fill(value, form); }, m_value)) {
        return *std::move(text);
    }
    throw FormatException(fmt::format("The form '{}' does not suit its value.", form));
}

std::string FormatList(std::string_view text, std::initializer_list<FormatValue> values) {
    std::string result;
    while (!text.empty()) {
        const auto brace = std::min(text.find_first_of("{}"), text.size());
        result += text.substr(0, brace);
        text.remove_prefix(brace);
        // Doubled braces have to be tested before places: "{{0}}" gives "{0}" and uses no value.
        if (text.starts_with("{{") || text.starts_with("}}")) {
            result += text.front();
            text.remove_prefix(2);
        } else if (!text.empty()) {
            const auto end = text.find('}');
            if (end == text.npos || text.front() == '}') {
                throw FormatException("A brace of the text stands alone.");
            }
            // For "{0:D2}" `end` is 5, so the place is the four characters "0:D2", and six are
            // removed.
            result += FillPlace(text.substr(1, end - 1), values);
            text.remove_prefix(end + 1);
        }
    }
    return result;
}

}  // namespace Host
