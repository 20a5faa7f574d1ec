/*
 * Pairs the names of an enumeration with their numbers without evaluating the text. `count`
 * constructs one `Number` per enumerator, which appends its value to a per-thread list, and the
 * constructor walks that list and the text in step. Lookups scan from the front, so of two names
 * with one value `Text` gives the first.
 */
#include "host/objects/types/Enum.h"

#include <algorithm>

namespace Host {
namespace {

// The numbers that `Number` objects have taken since the list began.
thread_local std::vector<std::int64_t> counted;

std::string_view Trimmed(std::string_view text) {
    const auto begin = text.find_first_not_of(" \t\n");
    const auto end = text.find_first_of(" \t\n=", begin);
    return begin == std::string_view::npos ? std::string_view() : text.substr(begin, end - begin);
}

}  // namespace

// With `Closed, Open, Jammed = 10` the values are 0, 1 and 10; a plain entry after `Jammed` would
// get 11.
EnumNames::Number::Number() : Number(counted.empty() ? 0 : counted.back() + 1) {}

EnumNames::Number::Number(std::int64_t value) : m_value(value) {
    counted.push_back(value);
}

// The names stay views into `list`, so that text must outlive this object.
EnumNames::EnumNames(std::string_view list, void (*count)()) {
    counted.clear();
    count();
    for (const std::int64_t value : counted) {
        const auto comma = list.find(',');
        m_entries.push_back({Trimmed(list.substr(0, comma)), value});
        list.remove_prefix(comma == std::string_view::npos ? list.size() : comma + 1);
    }
}

std::optional<std::int64_t> EnumNames::Find(std::string_view name) const {
    const auto found = std::ranges::find(m_entries, name, &Entry::name);
    return found == m_entries.end() ? std::nullopt : std::optional(found->value);
}

std::string EnumNames::Text(std::int64_t value) const {
    const auto found = std::ranges::find(m_entries, value, &Entry::value);
    return found == m_entries.end() ? std::to_string(value) : std::string(found->name);
}

}  // namespace Host
