// Text of the content's files as JSON. Any thread may read.
#pragma once

#include <nlohmann/json_fwd.hpp>

#include <string>

namespace Host {

/// Throws `MissingFileException`, or `SerializationException` for a text that is no JSON.
nlohmann::json ReadJson(const std::string& file);

}  // namespace Host
