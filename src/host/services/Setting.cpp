/*
 * Looks a setting up in the environment, then in the two settings files, and returns the first
 * string found. A file is opened and parsed again for every lookup that reaches it, so edits count
 * without a restart.
 */
#include "host/services/Setting.h"

#include "host/base/Log.h"
#include "host/services/Application.h"

#include <nlohmann/json.hpp>

#include <cstdlib>
#include <fstream>

namespace Host {
namespace {

// Turns "reports.address" into SOLVANE_REPORTS_ADDRESS. As dots and dashes both become
// underscores, "a.b" and "a-b" share one variable.
std::string VariableOf(std::string_view name) {
    std::string variable = "SOLVANE_";
    for (const unsigned char each : name) {
        variable += std::isalnum(each) ? static_cast<char>(std::toupper(each)) : '_';
    }
    return variable;
}

std::optional<std::string> FromFile(const std::string& folder, std::string_view name) {
    const std::string path = folder + "/settings.json";
    std::ifstream file(path);
    if (folder.empty() || !file) {
        return {};
    }
    // With exceptions off, broken JSON gives a discarded value, which fails the object test below.
    const auto settings = nlohmann::json::parse(file, nullptr, false);
    if (!settings.is_object()) {
        Log::Error(path + " is no JSON object.");  // and not a word of what stands in it
        return {};
    }
    const auto value = settings.find(name);
    // A value that is no string counts as absent.
    return value != settings.end() && value->is_string() ? std::optional(value->get<std::string>()) : std::nullopt;
}

}  // namespace

std::optional<std::string> Setting(std::string_view name) {
    if (const char* const value = std::getenv(VariableOf(name).c_str())) {
        return value;
    }
    const auto own = FromFile(Application::UserFolder(), name);
    return own ? own : FromFile(Application::ContentFolder(), name);
}

}  // namespace Host
