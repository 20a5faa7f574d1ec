#include "host/content/JsonFile.h"

#include "host/base/Errors.h"
#include "host/base/ReadText.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>

namespace Host {

nlohmann::json ReadJson(const std::string& file) {
    const std::string text = ReadText(file);
    try {
        return nlohmann::json::parse(text);
    } catch (const nlohmann::json::parse_error& failure) {
        const auto line = 1 + std::count(text.begin(), text.begin() + std::min(failure.byte, text.size()), '\n');
        throw SerializationException(fmt::format("{}:{}: This is no valid JSON: {}", file, line, failure.what()));
    }
}

}  // namespace Host
