/*
 * Turns one shader file into several programs, one for each set of options that is asked for. The
 * constructor finds the options in the text and learns from a trial program which of them matter.
 * After that `OptionsOf` makes a set, and `ProgramWith` rewrites the text for it, compiles it once
 * and keeps the result. The place of an option in `m_options` is its bit in each set.
 */
#include "host/device/GlShader.h"

#include "host/picture/materials/ShaderFiles.h"

#include <fmt/format.h>

namespace Host {
namespace {

// The line break is part of the mark, so `optional` counts only at the start of a line.
constexpr std::string_view Mark = "\noptional ";

}  // namespace

GlShader::GlShader(std::string_view name) : m_name(name), m_text(ShaderText(name)) {
    ListOptions();
    // Files share includes, and use only some of their options. The compiler tells which.
    std::string whole = m_text;
    for (std::size_t at = whole.find(Mark); at != std::string::npos; at = whole.find(Mark, at)) {
        whole.replace(at, Mark.size(), "\nuniform ");
    }
    if (const auto program = Compile(whole)) {
        for (Option& option : m_options) {
            // If the trial program fails, this is skipped and all options stay marked as read.
            option.isRead = program->Reads(option.id);
        }
    }
}

std::unique_ptr<GlProgram> GlShader::Compile(std::string_view text) {
    std::unique_ptr<GlProgram> program;
    m_guard([&] { program = std::make_unique<GlProgram>(m_name, text); });
    return program;
}

void GlShader::ListOptions() {
    const auto shader = Shader::Find(m_name);
    for (std::size_t at = m_text.find(Mark); at != std::string::npos; at = m_text.find(Mark, at)) {
        const std::size_t type = at + Mark.size();
        // In `optional float _FillAmount;` the type ends at the next space and the name at the
        // semicolon. `TextFor` builds the same words again to find the place, so single spaces are
        // required.
        const std::size_t name = m_text.find(' ', type) + 1;
        at = m_text.find(';', name);
        Option option{m_text.substr(type, name - 1 - type), m_text.substr(name, at - name), 0, {}};
        option.id = PropertyId(option.name);
        const ShaderProperty* const property = shader->FindProperty(option.id);
        option.usual = VectorOf(property ? &property->initial : nullptr);
        m_options.push_back(std::move(option));
    }
}

GlShader::UsedOptions GlShader::OptionsOf(const ValueSources& values) const {
    UsedOptions used;
    for (std::size_t i = 0; i < m_options.size(); ++i) {
        // Options that are not read stay out of the set, so that draws which differ only in these
        // share a program. `set` throws from the 65th option on.
        used.set(i, m_options[i].isRead && m_options[i].IsUsed(values));
    }
    return used;
}

GlShader::UsedOptions GlShader::OptionsOf(std::span<const std::string> names) const {
    UsedOptions used;
    for (std::size_t i = 0; i < m_options.size(); ++i) {
        used.set(i, m_options[i].isRead && std::ranges::find(names, m_options[i].name) != names.end());
    }
    return used;
}

std::vector<std::string> GlShader::NamesOf(const UsedOptions& used) const {
    std::vector<std::string> names;
    for (std::size_t i = 0; i < m_options.size(); ++i) {
        if (used[i]) {
            names.push_back(m_options[i].name);
        }
    }
    return names;
}

GlProgram* GlShader::ProgramWith(const UsedOptions& used) {
    const auto [program, isNew] = m_programs.try_emplace(used);
    // The entry is there before compiling, so a refused program stays as null and is not tried
    // again.
    if (isNew) {
        program->second = Compile(TextFor(used));
    }
    return program->second.get();
}

std::string GlShader::TextFor(const UsedOptions& used) const {
    std::string text = m_text;
    for (std::size_t i = 0; i < m_options.size(); ++i) {
        const Option& option = m_options[i];
        const std::string declaration = fmt::format("optional {} {};", option.type, option.name);
        text.replace(text.find(declaration), declaration.size(), option.Declaration(used[i]));
    }
    return text;
}

bool GlShader::Option::IsUsed(const ValueSources& values) const {
    // A missing value counts as 0, which is also what `GlProgram::Read` would fill in. It is
    // therefore a used option if the default is 1.
    return type == "bool" ? ResolveKeyword(id, values) : VectorOf(ResolveValue(id, values)) != usual;
}

std::string GlShader::Option::Declaration(bool isUsed) const {
    // A bool is a constant either way, so its two values need two programs.
    if (type == "bool") {
        return fmt::format("const bool {} = {};", name, isUsed);
    }
    // The constructor around the vec4 fits both types: `float(...)` keeps only x, and `vec4(...)`
    // keeps all four.
    return isUsed ? fmt::format("uniform {} {};", type, name)
                  : fmt::format("const {0} {1} = {0}(vec4({2}, {3}, {4}, {5}));", type, name, usual.x, usual.y, usual.z,
                                usual.w);
}

}  // namespace Host
