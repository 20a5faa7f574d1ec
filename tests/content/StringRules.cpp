// The string tables, and the keys that name their texts.
#include "content/Content.h"
#include "host/base/FindFiles.h"
#include "host/content/JsonFile.h"
#include "host/services/Application.h"
#include "host/services/Localisation.h"
#include "host/services/TextRef.h"

#include <nlohmann/json.hpp>

namespace ContentCheck {
namespace {

using namespace Host;

/// What a player meets is there in every language; the showroom and the debug tools in English and Japanese.
bool IsNeededIn(const Locale& locale, const Place& place) {
    const bool isForDevelopers = place.file.contains("content/showroom/") || place.file.contains("content/debug/");
    return !isForDevelopers || locale.code == "en" || locale.code == "ja";
}

/// All keys that are named: by a field, or by the table of any language.
std::vector<std::pair<TextRef, Place>> NamedKeys(const Content& content) {
    std::vector<std::pair<TextRef, Place>> keys;
    for (const auto& [text, place] : content.All<TextRef>()) {
        if (!text.IsEmpty()) {
            keys.emplace_back(text, place);
        }
    }
    for (const std::string file : FindFiles(Application::ContentFolder(), "strings/*.json")) {
        for (const auto& [table, texts] : ReadJson(file).get<Localisation::Tables>()) {
            for (const auto& [key, text] : texts) {
                keys.emplace_back(TextRef{table, key}, Place{file} / table / key);
            }
        }
    }
    return keys;
}

CONTENT_RULE(LanguagesHaveTheirKeys) {
    const auto keys = NamedKeys(content);
    for (const Locale& locale : Localisation::Locales()) {
        Localisation::Tables tables = Localisation::ReadTables(locale);  // which logs keys that are given twice
        for (const auto& [text, place] : keys) {
            if (IsNeededIn(locale, place) && !tables[text.table].contains(text.key)) {
                content.Report(
                    place, fmt::format("\"{}\" has no text {} in the table {}.", locale.code, text.key, text.table));
            }
        }
    }
}

}  // namespace
}  // namespace ContentCheck
