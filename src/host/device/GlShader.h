// A shader file with its compiled programs. The file declares those inputs `optional` that most draws leave at their
// default values:
//
//     optional bool _ENABLE_HOLOGRAM;
//     optional float _FillAmount;     //# Range 0 1 1
//
// While an input has its default value it is a constant, and the compiler leaves out whatever depends on it. This
// matters most without a graphics card, where both sides of every `if` cost time. Each set of optional inputs that
// draws use gets a program of its own, which is compiled for the first such draw.
#pragma once

#include "host/device/GlProgram.h"

#include <bitset>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Host {

class GlShader {
public:
    /// Throws `InvalidOperationException` with the driver's message if the file does not compile.
    explicit GlShader(std::string_view name);

    /// Returns the program for a draw with these values.
    GlProgram& ProgramFor(const ValueSources& values);

private:
    struct Option {
        std::string type;  // "bool", "float" or "vec4"
        std::string name;
        int id;
        glm::vec4 usual;      // its default value
        bool isRead = false;  // at all, by this file's `main`

        bool IsUsed(const ValueSources& values) const;
        std::string Declaration(bool isUsed) const;
    };
    using UsedOptions = std::bitset<64>;  // by their place in `m_options`

    void ListOptions();
    std::string TextFor(const UsedOptions& used) const;

    std::string m_name;
    std::string m_text;
    std::vector<Option> m_options;
    std::unordered_map<UsedOptions, GlProgram> m_programs;
};

}  // namespace Host
