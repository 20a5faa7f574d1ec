/*
 * Finds the line of each member and list element in a JSON text, and uses it to add a line number
 * to the place of a problem. LinesOfJson runs the parser over a CountingIterator, which moves a
 * shared counter; LineFinder reads that counter at each key and element and builds paths such as
 * parts[0].size. PlaceInJson then looks for the deepest of these paths that fits the problem.
 */
#include "host/content/JsonLines.h"

#include "host/base/ReadText.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <filesystem>
#include <map>

namespace Host {
namespace {

using nlohmann::json;

/// Gives the parser one letter after the other, and keeps the line of the last one.
struct CountingIterator {
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    const char* letter;
    int* line;
    bool isAfterBreak = false;

    const char& operator*() const { return *letter; }
    bool operator==(const CountingIterator& other) const { return letter == other.letter; }
    // The line goes up only when the first letter after a break is passed. The parser finds the
    // end of a number by reading the break behind it, and the number must still count for the line
    // before.
    CountingIterator& operator++() {
        *line += isAfterBreak ? 1 : 0;
        isAfterBreak = *letter++ == '\n';
        return *this;
    }
    CountingIterator operator++(int) {
        const CountingIterator before = *this;
        ++*this;
        return before;
    }
};

class LineFinder final : public nlohmann::json_sax<json> {
public:
    explicit LineFinder(const int& line) : m_line(line) {}

    std::vector<JsonLine> lines;

    bool null() override { return Begin(); }
    bool boolean(bool) override { return Begin(); }
    bool number_integer(number_integer_t) override { return Begin(); }
    bool number_unsigned(number_unsigned_t) override { return Begin(); }
    bool number_float(number_float_t, const string_t&) override { return Begin(); }
    bool string(string_t&) override { return Begin(); }
    bool binary(binary_t&) override { return Begin(); }
    bool start_object(std::size_t) override { return Open(); }
    bool start_array(std::size_t) override { return Open(); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }
    bool parse_error(std::size_t, const std::string&, const json::exception&) override { return false; }

    bool key(string_t& name) override {
        Parent& record = m_open.back();
        // Until its first key, an open record looks like a list without elements. No value can
        // come before that key, so Begin does not mistake it for one.
        record.elements = -1;
        m_path = record.path.empty() ? name : fmt::format("{}.{}", record.path, name);
        lines.push_back({m_path, m_line});
        return true;
    }

private:
    struct Parent {
        std::string path;
        int elements = 0;  // so far; -1 for a record, whose members have names
    };

    bool Begin() {
        if (!m_open.empty() && m_open.back().elements >= 0) {
            m_path = fmt::format("{}[{}]", m_open.back().path, m_open.back().elements++);
            lines.push_back({m_path, m_line});
        }
        return true;
    }

    bool Open() {
        // Gives the container its own path, which then becomes the parent of what it contains:
        // {"a": [{"b": 1}]} yields a, a[0] and a[0].b.
        Begin();
        m_open.push_back({m_path});
        return true;
    }

    bool Close() {
        m_open.pop_back();
        return true;
    }

    const int& m_line;
    std::string m_path;
    std::vector<Parent> m_open;
};

}  // namespace

std::vector<JsonLine> LinesOfJson(const std::string& text) {
    int line = 1;
    LineFinder finder(line);
    json::sax_parse(CountingIterator{text.data(), &line}, CountingIterator{text.data() + text.size(), &line}, &finder);
    return std::move(finder.lines);
}

std::string PlaceInJson(const std::string& file, const std::string& path, std::string_view problem) {
    const std::string plain = path.empty() ? file : fmt::format("{}: {}", file, path);
    if (!file.ends_with(".json") || !std::filesystem::exists(file)) {
        return plain;
    }
    std::map<std::string, int> lines;
    for (const auto& [value, line] : LinesOfJson(ReadText(file))) {
        lines[value] = line;  // of a member that is given twice, the last one counts
    }
    std::string known = path;
    while (!known.empty() && !lines.contains(known)) {
        // parts[2].size is cut to parts[2], then to parts, then to nothing, until the file has it.
        const std::size_t parentEnd = known.find_last_of(".[");
        known.resize(parentEnd == known.npos ? 0 : parentEnd);
    }
    // A problem can begin with further members. With parts[0] known, "size: x: ..." leads to
    // parts[0].size and then to parts[0].size.x, as far as the file has them.
    for (std::size_t end = 0; (end = problem.find(": ")) != problem.npos; problem.remove_prefix(end + 2)) {
        const std::string deeper = fmt::format("{}{}{}", known, known.empty() ? "" : ".", problem.substr(0, end));
        if (!lines.contains(deeper)) {
            break;
        }
        known = deeper;
    }
    // The text keeps the path as it was given; only the line comes from the deeper place.
    return fmt::format("{}:{}{}", file, known.empty() ? 1 : lines[known], plain.substr(file.size()));
}

}  // namespace Host
