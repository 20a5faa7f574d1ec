// Reads a file of the content as JSON. Can be called on any thread.
#pragma once

#include <nlohmann/json_fwd.hpp>

#include <string>

namespace Host {

/// Throws `MissingFileException` if the file is missing, or `SerializationException` if its text is not JSON.
nlohmann::json ReadJson(const std::string& file);

}  // namespace Host
