// A shader file with its compiled programs. The file declares those inputs `optional` that most draws leave at their
// default values:
//
//     optional bool _ENABLE_HOLOGRAM;
//     optional float _FillAmount;     //# Range 0 1 1
//
// While an input has its default value it is a constant, and the compiler leaves out whatever depends on it. This
// matters most without a graphics card, where both sides of every `if` cost time. Each set of optional inputs that
// draws use gets a program of its own. Compiling one takes longer than a frame, so GlLooks.h has the known ones made
// before the story begins.
#pragma once

#include "host/base/FrameGuard.h"
#include "host/device/GlProgram.h"

#include <bitset>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Host {

class GlShader {
public:
    explicit GlShader(std::string_view name);

    const std::string& Name() const { return m_name; }

    using UsedOptions = std::bitset<64>;  // by their place in the file

    /// Returns the optional inputs that a draw with these values uses.
    UsedOptions OptionsOf(const ValueSources& values) const;

    /// The same set by names. Unknown ones are left out.
    UsedOptions OptionsOf(std::span<const std::string> names) const;
    std::vector<std::string> NamesOf(const UsedOptions& used) const;

    /// Whether the program for these options was compiled already.
    bool Has(const UsedOptions& used) const { return m_programs.contains(used); }

    /// Returns the program for these options, and compiles it at first use. Null if the driver refuses it.
    GlProgram* ProgramWith(const UsedOptions& used);

private:
    struct Option {
        std::string type;  // "bool", "float" or "vec4"
        std::string name;
        int id;
        glm::vec4 usual;     // its default value
        bool isRead = true;  // at all, by this file's `main`

        bool IsUsed(const ValueSources& values) const;
        std::string Declaration(bool isUsed) const;
    };

    void ListOptions();
    std::string TextFor(const UsedOptions& used) const;
    std::unique_ptr<GlProgram> Compile(std::string_view text);

    FrameGuard m_guard;  // a mistake in the file spoils all of its programs, and is logged once
    std::string m_name;
    std::string m_text;
    std::vector<Option> m_options;
    std::unordered_map<UsedOptions, std::unique_ptr<GlProgram>> m_programs;  // null for refused ones
};

}  // namespace Host
