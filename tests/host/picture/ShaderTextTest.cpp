// Calls that the shader language allows, but that some drivers refuse. Most functions exist for floats and for doubles,
// and in `max(light, 0)` they cannot tell which of the two is meant.
#include "host/picture/materials/ShaderFiles.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <ranges>
#include <regex>
#include <set>

namespace Host {
namespace {

/// Knows which parts of a shader's text are whole numbers.
class WholeNumbers {
public:
    explicit WholeNumbers(const std::string& text) {
        static const std::regex Declaration(R"(\b(?:u?int|[iu]vec\d) (\w+))");
        std::string names = R"(\d+u?|u?int|[iu]vec\d|textureSize)";
        for (std::sregex_iterator each(text.begin(), text.end(), Declaration), end; each != end; ++each) {
            names += '|' + each->str(1);
        }
        m_names = names;
        m_sums = fmt::format(R"(([^?]*\?)*([-+*/%&|^~<>:\s]|\b({})(\.[a-z]+)?\b)+)", names);
    }

    /// Whether a variable is whole, or what a function returns.
    bool Has(const std::string& name) const { return std::regex_match(name, m_names); }

    /// The number of arguments that consist of whole numbers alone. Of `a ? b : c`, only b and c count.
    std::ptrdiff_t CountIn(const std::string& arguments) const {
        return std::ranges::count_if(arguments | std::views::split(','), [this](const auto& argument) {
            return std::regex_match(argument.begin(), argument.end(), m_sums);
        });
    }

private:
    std::regex m_names;  // one whole number, variable or function
    std::regex m_sums;   // an argument that holds nothing else but operators, perhaps after a condition
};

/// Returns the calls in which a whole number stands for a fraction.
std::set<std::string> UndecidedCalls(std::string text) {
    static const std::regex Comment("//.*");
    static const std::regex Call(R"((\w*)\(([^()]*)\))");
    static const std::regex ForAllNumbers("abs|sign|min|max|clamp");
    static const std::regex ForFractions(
        "a?sin|a?cos|a?tan|pow|exp2?|log2?|sqrt|inversesqrt|floor|ceil|trunc|round|fract|mod|mix|step|smoothstep|fma|"
        "length|distance|dot|cross|normalize|reflect|refract");
    text = std::regex_replace(text, Comment, "");
    const WholeNumbers whole(text);
    std::set<std::string> found;
    // From the inside outwards: what has been looked at is overwritten by a number or an unknown name.
    std::string rest = text;
    for (std::string before; before != rest;) {
        before = rest;
        for (std::sregex_iterator call(before.begin(), before.end(), Call), end; call != end; ++call) {
            const std::string name = call->str(1);
            const std::string arguments = call->str(2);
            const bool isForAll = std::regex_match(name, ForAllNumbers);
            const bool isAllWhole = whole.CountIn(arguments) == std::ranges::count(arguments, ',') + 1;
            const bool isWhole = whole.Has(name) || (isAllWhole && (isForAll || name.empty()));
            const auto first = static_cast<std::size_t>(call->position());
            const auto size = static_cast<std::size_t>(call->length());
            if (!isWhole && whole.CountIn(arguments) > 0 && (isForAll || std::regex_match(name, ForFractions))) {
                found.insert(text.substr(first, size));
            }
            rest.replace(first, size, size, isWhole ? '1' : 'x');
        }
    }
    return found;
}

TEST(ShaderText, LeavesNoDriverToChooseBetweenFunctions) {
    const std::set<std::string> undecided{"max(light, 0)", "clamp(sin(x) * (2 - x), -(1 - 2), Most)",
                                          "min(max(1, 2), light)", "mix(x, isOn ? 1 : 0, x)", "sqrt(2)"};
    const std::string fine =
        "max(x, 0.0); max(cell.x, 2); min(textureSize(t, 0).x, 8); vec2(x, 1); texelFetch(t, cell, 0);"
        "clamp(x + 1, 0.5, 1e-6); // max(x, 0)";
    EXPECT_EQ(UndecidedCalls(fmt::format("const int Most = 3; ivec2 cell; {}; {}", fmt::join(undecided, "; "), fine)),
              undecided);

    std::string files;
    for (const ShaderFile& file : ShaderFiles()) {
        files += file.text;
    }
    EXPECT_EQ(UndecidedCalls(files), std::set<std::string>());
}

}  // namespace
}  // namespace Host
