#include "host/content/JsonFile.h"

#include "host/base/Errors.h"
#include "host/base/ReadText.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace Host {

nlohmann::json ReadJson(const std::string& file) {
    const std::string text = ReadText(file);
    try {
        return nlohmann::json::parse(text);
    } catch (const nlohmann::json::exception& failure) {
        throw SerializationException(fmt::format("{} is no valid JSON: {}", file, failure.what()));
    }
}

}  // namespace Host
