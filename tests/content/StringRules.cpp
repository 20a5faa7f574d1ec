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

using Key = std::pair<std::string, std::string>;  // the table, and the key in it

/// The places that name each key: the tables, those of the first language before the others, and then the fields.
std::map<Key, std::vector<Place>> NamedKeys(const Content& content) {
    std::map<Key, std::vector<Place>> keys;
    for (const Locale& locale : Localisation::Locales()) {
        for (const std::string file : FindFiles(Application::ContentFolder(), "strings/" + locale.code + ".json")) {
            for (const auto& [table, texts] : ReadJson(file).get<Localisation::Tables>()) {
                for (const auto& [key, text] : texts) {
                    keys[{table, key}].push_back(Place{file} / table / key);
                }
            }
        }
    }
    for (const auto& [text, place] : content.All<TextRef>()) {
        if (!text.IsEmpty()) {
            keys[{text.table, text.key}].push_back(place);
        }
    }
    return keys;
}

CONTENT_RULE(LanguagesHaveTheirKeys) {
    std::map<std::string, Localisation::Tables> tables;  // by the code of the language
    for (const Locale& locale : Localisation::Locales()) {
        tables[locale.code] = Localisation::ReadTables(locale);  // which logs keys that are given twice
    }
    for (const auto& [key, places] : NamedKeys(content)) {
        const auto has = [&](const auto& each) {
            const auto table = each.second.find(key.first);
            return table != each.second.end() && table->second.contains(key.second);
        };
        std::vector<std::string> missing;
        for (const Locale& locale : Localisation::Locales()) {
            const bool isNeeded =
                std::ranges::any_of(places, [&](const auto& each) { return IsNeededIn(locale, each); });
            if (isNeeded && !has(*tables.find(locale.code))) {
                missing.push_back(locale.code);
            }
        }
        if (!missing.empty() && std::ranges::none_of(tables, has)) {
            for (const Place& place : places) {
                content.Report(place, fmt::format("The string table {} has no text {}.", key.first, key.second));
            }
        } else if (!missing.empty()) {
            content.Report(places.front(), fmt::format("\"{}\" has no text {} in the table {}.",
                                                       fmt::join(missing, "\", \""), key.second, key.first));
        }
    }
}

}  // namespace
}  // namespace ContentCheck
