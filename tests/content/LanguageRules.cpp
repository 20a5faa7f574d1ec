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

/// Returns the place of the row with this index, or that of the whole list if there is none.
template <class Table>
Place PlaceOfRow(const Found<Table>& table, int index) {
    const auto& rows = table.value.Params;
    const auto row = std::ranges::find_if(rows, [&](const auto& each) { return each && each->Index() == index; });
    return row == rows.end() ? table.place / "Params"
                             : table.place / "Params" / static_cast<std::size_t>(row - rows.begin());
}

/// `stem` is what the addresses of all translations begin with. The name of the language follows it. What several
/// languages lack is one fault, of the English text.
template <class Table>
void RequireTranslations(Content& content, const std::string& stem, const Found<Table>& english) {
    std::map<std::pair<std::string, int>, std::map<std::string, Place>> faults;  // by language, the place of each
    for (const Language language : AllLanguages()) {
        const std::string name(Host::EnumText(language));
        const auto table = content.Asset<Table>(stem + name);
        const Place file = table ? content.PlaceOfAsset(*table) : english.place;
        if (table && table->Language != language) {
            content.Report(file / "Language", fmt::format("The address {}{} leads here, and this is {}.", stem, name,
                                                          Host::EnumText(table->Language)));
            continue;
        }
        for (const auto& original : english.value.Params) {
            if (!original || !IsNeededIn(language, *original)) {
                continue;
            }
            const int index = original->Index();
            const auto row = table ? table->GetData(index) : nullptr;
            if (!table) {
                faults[{fmt::format("No catalogue lists {}…", stem), -1}][name] = file;
            } else if (!row) {
                faults[{fmt::format("Row {} is missing", index), index}][name] = file / "Params";
            } else if (!Translates(*row, *original)) {
                faults[{fmt::format("Row {} lacks a text or has another speaker", index), index}][name] =
                    PlaceOfRow<Table>({*table, file}, index);
            }
        }
    }
    for (const auto& [fault, languages] : faults) {
        const auto& [problem, index] = fault;
        const Place place = languages.size() == 1 ? languages.begin()->second
                            : index < 0           ? english.place
                                                  : PlaceOfRow(english, index);
        content.Report(place, fmt::format("{} in {}.", problem, fmt::join(std::views::keys(languages), ", ")));
    }
}

template <class Table>
void RequireTranslations(Content& content) {
    for (const auto& [table, place] : content.All<Table>()) {
        for (const std::string& address : content.Addresses()) {
            if (address.starts_with("Velin/Text/") && address.ends_with("/English") &&
                content.Asset<Table>(address).Get() == &table) {
                RequireTranslations<Table>(content, address.substr(0, address.rfind('/') + 1), {table, place});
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
