// What has to be there once for each of the nine languages: variants, the rows of text tables, and names. A row that a
// language lacks shows nothing in the game. StringRules.cpp does the same for the string tables.
#include "content/Content.h"
#include "engine/core/data/DataCharacters.h"
#include "engine/text/tables/DataText.h"
#include "game/boot/localization/LocaleBehaviourSynchronizer.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;

std::vector<Language> AllLanguages() {
    std::vector<Language> languages;
    for (int number = 0; number < static_cast<int>(Language::MAX); ++number) {
        languages.push_back(static_cast<Language>(number));
    }
    return languages;
}

/// The showroom's rows, which are known by their numbers, are there in English and Japanese only.
bool IsNeededIn(Language language, const BaseParamText& row) {
    const bool isOfShowroom = row.Index() >= 141000 && row.Index() <= 149999;
    return !isOfShowroom || language == Language::English || language == Language::Japanese;
}

bool Translates(const BaseParamText& row, const BaseParamText& english) {
    return row.Text().empty() == english.Text().empty();
}

bool Translates(const ParamTextDescriptions& row, const ParamTextDescriptions& english) {
    return row.Text().empty() == english.Text().empty() && row.TextSub().empty() == english.TextSub().empty();
}

bool Translates(const ParamTextScenario& row, const ParamTextScenario& english) {
    return row.Text().empty() == english.Text().empty() && row.TargetCharacter() == english.TargetCharacter();
}

/// `stem` is what the addresses of all translations begin with. The name of the language follows it. What several
/// languages lack is one fault.
template <class Table>
void RequireTranslations(Content& content, const std::string& stem, const Table& english, const Place& place) {
    std::map<std::string, std::set<std::string>> faults;  // the languages that have each of them
    for (const Language language : AllLanguages()) {
        const std::string name(Host::EnumText(language));
        const auto table = content.Asset<Table>(stem + name);
        if (table && table->Language != language) {
            content.Report(place, fmt::format("The file with the address {}{} says that its \"Language\" is {}.", stem,
                                              name, Host::EnumText(table->Language)));
            continue;
        }
        for (const auto& original : english.Params) {
            if (!original || !IsNeededIn(language, *original)) {
                continue;
            }
            const auto row = table ? table->GetData(original->Index()) : nullptr;
            if (!table) {
                faults[fmt::format("No catalogue lists {}…", stem)].insert(name);
            } else if (!row) {
                faults[fmt::format("Row {} is missing", original->Index())].insert(name);
            } else if (!Translates(*row, *original)) {
                faults[fmt::format("Row {} lacks a text or has another speaker", row->Index())].insert(name);
            }
        }
    }
    for (const auto& [fault, languages] : faults) {
        content.Report(place, fmt::format("{} in {}.", fault, fmt::join(languages, ", ")));
    }
}

template <class Table>
void RequireTranslations(Content& content) {
    for (const auto& [table, place] : content.All<Table>()) {
        for (const std::string& address : content.Addresses()) {
            if (address.starts_with("Velin/Text/") && address.ends_with("/English") &&
                content.Asset<Table>(address).Get() == &table) {
                RequireTranslations(content, address.substr(0, address.rfind('/') + 1), table, place);
            }
        }
    }
}

CONTENT_RULE(LanguagesHaveTheirRows) {
    RequireTranslations<DataScenarioText>(content);
    RequireTranslations<DataSelectionText>(content);
    RequireTranslations<DataWindowText>(content);
    RequireTranslations<DataMissionText>(content);
    RequireTranslations<DataBasicText>(content);
}

CONTENT_RULE(NamesCoverAllLanguages) {
    for (const auto& [character, place] : content.All<DataCharactersParam>()) {
        const std::vector<std::string>& names = character.DisplayNames.Translations();
        if (!names.empty() && (names.size() != AllLanguages().size() || std::ranges::count(names, "") > 0)) {
            content.Report(place / "DisplayNames", "It needs a name in each of the nine languages.");
        }
    }
}

CONTENT_RULE(VariantsCoverAllLanguages) {
    for (const auto& [variants, place] : content.All<Fennic::Solvane::Localization::LocaleBehaviourSynchronizer>()) {
        try {
            variants.ValidateProperties();
        } catch (const Host::ArgumentException&) {
            content.Report(place / "m_syncInfoList", "It needs an entry for all nine languages, and no empty object.");
        }
    }
}

}  // namespace
}  // namespace ContentCheck
