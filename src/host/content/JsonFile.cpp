#include "host/content/JsonFile.h"

#include "host/base/Errors.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <fstream>

namespace Host {

nlohmann::json ReadJson(const std::string& file) {
    std::ifstream stream(file);
    if (!stream) {
        throw MissingFileException(fmt::format("The file {} cannot be read.", file));
    }
    const std::string text{std::istreambuf_iterator<char>(stream), {}};
    try {
        return nlohmann::json::parse(text);
    } catch (const nlohmann::json::exception& failure) {
        throw SerializationException(fmt::format("{} is no valid JSON: {}", file, failure.what()));
    }
}

}  // namespace Host
