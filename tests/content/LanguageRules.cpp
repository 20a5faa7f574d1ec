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
    std::map<std::string, std::pair<Place, std::set<std::string>>> faults;  // where, and in which languages
    const auto note = [&](const std::string& fault, const Place& where, const std::string& language) {
        faults.try_emplace(fault, where, std::set<std::string>()).first->second.second.insert(language);
    };
    for (const Language language : AllLanguages()) {
        const std::string name(Host::EnumText(language));
        const auto table = content.Asset<Table>(stem + name);
        if (table && table->Language != language) {
            const auto all = content.All<Table>();
            const auto file = std::ranges::find(all, table.Get(), [](const auto& each) { return &each.value; });
            content.Report(file->place / "Language", fmt::format("The address {}{} leads here, and this is {}.", stem,
                                                                 name, Host::EnumText(table->Language)));
            continue;
        }
        for (std::size_t i = 0; i < english.Params.size(); ++i) {
            const auto& original = english.Params[i];
            if (!original || !IsNeededIn(language, *original)) {
                continue;
            }
            const auto row = table ? table->GetData(original->Index()) : nullptr;
            if (!table) {
                note(fmt::format("No catalogue lists {}…", stem), place, name);
            } else if (!row) {
                note(fmt::format("Row {} is missing", original->Index()), place / "Params" / i, name);
            } else if (!Translates(*row, *original)) {
                note(fmt::format("Row {} lacks a text or has another speaker", row->Index()), place / "Params" / i,
                     name);
            }
        }
    }
    for (const auto& [fault, found] : faults) {
        content.Report(found.first, fmt::format("{} in {}.", fault, fmt::join(found.second, ", ")));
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
