/*
 * Builds a `Shader` from the marks in shader text, or from JSON. `Read` cuts the text into lines,
 * and `ReadLine` passes a mark with code before it to `AddProperty` and one without to
 * `ReadSetting`; both write straight into the shader that the reader refers to. `ReadJson` starts
 * with `Read` on the first program, then replaces what the JSON states. The words handed around
 * are views, so the text they were cut from must outlive the calls.
 */
#include "host/picture/materials/ShaderReader.h"

#include "host/base/Errors.h"
#include "host/content/ValueReader.h"
#include "host/picture/materials/ShaderFiles.h"

#include <nlohmann/json.hpp>

#include <charconv>

namespace Host {
namespace {

// The semicolon counts as a gap, so that a declaration ends in the bare name: "uniform vec4
// _Color;" gives "uniform", "vec4" and "_Color". Text that is empty or has nothing but gaps gives
// no words.
std::vector<std::string_view> WordsOf(std::string_view text) {
    constexpr std::string_view Gaps = " \t\r;";
    std::vector<std::string_view> words;
    for (std::size_t begin = text.find_first_not_of(Gaps); begin != std::string_view::npos;) {
        const std::size_t end = std::min(text.find_first_of(Gaps, begin), text.size());
        words.push_back(text.substr(begin, end - begin));
        begin = text.find_first_not_of(Gaps, end);
    }
    return words;
}

/// The number at `index`, or `otherwise` when there are not so many words.
float NumberAt(std::span<const std::string_view> words, std::size_t index, float otherwise) {
    if (index >= words.size()) {
        return otherwise;
    }
    float number = 0;
    const std::string_view word = words[index];
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    // `from_chars` reports success even if it stops early, so the end is compared as well: "0.5f"
    // stops at the "f" and is rejected.
    if (error != std::errc() || end != word.data() + word.size()) {
        throw FormatException(fmt::format("\"{}\" is no number.", word));
    }
    return number;
}

}  // namespace

std::shared_ptr<Shader> ShaderReader::Read(std::string_view name, std::string_view text) {
    auto shader = std::make_shared<Shader>();
    shader->SetObjectName(std::string(name));
    shader->m_programs = {std::string(name)};
    ShaderReader reader(*shader);
    while (!text.empty()) {
        const std::size_t end = std::min(text.find('\n'), text.size());
        reader.ReadLine(text.substr(0, end));
        // On a last line without a line break `end` is the size of the text, and `end + 1` would
        // be past it.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return shader;
}

std::shared_ptr<Shader> ShaderReader::ReadJson(std::string_view text) {
    const auto json = nlohmann::json::parse(text);
    AllowMembers(json, {"programs", "queue", "twoSided", "mainColor", "mainTexture", "properties"});
    const auto programs = json.at("programs").get<std::vector<std::string>>();
    if (programs.empty()) {
        throw FormatException("A shader needs at least one program.");
    }
    std::ranges::for_each(programs, ShaderText);  // an error for one that is not there
    // The first file's marks give the starting values: a queue or sidedness that the JSON leaves
    // out stays as that file has it.
    auto shader = Read(programs[0], ShaderText(programs[0]));
    shader->m_programs = programs;
    shader->m_queue = json.value("queue", shader->m_queue);
    shader->m_isTwoSided = json.value("twoSided", shader->m_isTwoSided);
    shader->m_mainColor = PropertyId(json.value("mainColor", "_Color"));
    shader->m_mainTexture = PropertyId(json.value("mainTexture", "_MainTex"));
    if (const auto properties = json.find("properties"); properties != json.end()) {
        // The list replaces the one from the file and is not merged with it. A property left out
        // here is unknown to the shader, even if its program declares it.
        shader->m_properties.clear();
        ShaderReader reader(*shader);
        for (const auto& [name, mark] : properties->items()) {
            // This string needs a name of its own, because `WordsOf` returns views into it that
            // `AddProperty` still reads.
            const auto words = mark.get<std::string>();
            reader.AddProperty(name, WordsOf(words));
        }
    }
    return shader;
}

void ShaderReader::ReadLine(std::string_view line) {
    constexpr std::string_view Mark = "//#";
    const std::size_t mark = line.find(Mark);
    if (mark == std::string_view::npos) {
        return;
    }
    const auto words = WordsOf(line.substr(mark + Mark.size()));
    const auto code = WordsOf(line.substr(0, mark));
    if (words.empty()) {
        throw FormatException(fmt::format("Nothing follows the mark in \"{}\".", line));
    }
    // With nothing but gaps before the mark, the line is a setting of the whole shader. Otherwise
    // the last word of the code is the property's name, and its declared type is not compared with
    // the kind in the mark.
    if (code.empty()) {
        ReadSetting(words[0], std::span(words).subspan(1));
    } else {
        AddProperty(code.back(), words);
    }
}

// Starts with scale 1, 1 and offset 0, 0, which leave texture coordinates as they are.
void ShaderReader::AddScaleAndOffset(std::string_view textureName) {
    ShaderProperty property;
    property.id = PropertyId(fmt::format("{}_ST", textureName));
    property.kind = PropertyKind::Vector;
    property.initial = glm::vec4(1, 1, 0, 0);
    m_shader.m_properties.push_back(std::move(property));
}

void ShaderReader::ReadSetting(std::string_view setting, std::span<const std::string_view> words) {
    if (setting == "queue") {
        m_shader.m_queue = static_cast<int>(NumberAt(words, 0, DrawQueue::SeenThrough));
    } else if (setting == "two-sided") {
        m_shader.m_isTwoSided = true;
    } else {
        throw FormatException(fmt::format("A shader has no setting \"{}\".", setting));
    }
}

void ShaderReader::AddProperty(std::string_view name, std::span<const std::string_view> words) {
    ShaderProperty property;
    property.id = PropertyId(name);
    // An empty text in the JSON list arrives here without words. It gets an empty kind, which the
    // last branch rejects.
    const std::string_view kind = words.empty() ? "" : words[0];
    if (kind == "Color") {
        property.kind = PropertyKind::Color;
        const auto color = Color::FromText(words.size() > 1 ? words[1] : "#FFFFFF");
        if (!color) {
            throw FormatException(fmt::format("\"{}\" is no colour.", words[1]));
        }
        property.initial = glm::vec4(*color);
    } else if (kind == "Vector") {
        property.kind = PropertyKind::Vector;
        property.initial =
            glm::vec4(NumberAt(words, 1, 0), NumberAt(words, 2, 0), NumberAt(words, 3, 0), NumberAt(words, 4, 0));
    } else if (kind == "Float") {
        property.kind = PropertyKind::Float;
        property.initial = NumberAt(words, 1, 0);
    } else if (kind == "Range") {
        property.kind = PropertyKind::Range;
        property.low = NumberAt(words, 1, 0);
        property.high = NumberAt(words, 2, 1);
        // The default comes last and falls back to the lower limit: "Range 0 1 1" starts at 1,
        // "Range 2 5" at 2.
        property.initial = NumberAt(words, 3, property.low);
    } else if (kind == "Texture") {
        property.kind = PropertyKind::Texture;
        property.defaultTexture = words.size() > 1 ? words[1] : "white";
        property.dimension = words.size() > 2 && words[2] == "Cube" ? TextureDimension::Cube : TextureDimension::Flat;
        // The empty reference makes the value a texture by type, while `defaultTexture` names the
        // one to use in its place.
        property.initial = Ref<Texture>();
        AddScaleAndOffset(name);
    } else {
        throw FormatException(fmt::format("A shader property cannot be a \"{}\".", kind));
    }
    m_shader.m_properties.push_back(std::move(property));
}

}  // namespace Host
