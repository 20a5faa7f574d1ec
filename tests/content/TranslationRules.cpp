// What the files of one folder say in the other languages: "texts/de.json" beside "texts/en.json", and the same in
// "strings/". LanguageRules.cpp and StringRules.cpp find what is missing.
#include "content/Content.h"
#include "host/base/FindFiles.h"
#include "host/content/JsonFile.h"
#include "host/services/Application.h"
#include "host/services/Localisation.h"

#include <nlohmann/json.hpp>

#include <regex>

namespace ContentCheck {
namespace {

using nlohmann::json;

std::vector<std::string> FilesOf(const std::string& language) {
    std::vector<std::string> files;
    for (const char* const folder : {"texts", "strings"}) {
        std::ranges::copy(
            Host::FindFiles(Host::Application::ContentFolder(), fmt::format("{}/{}.json", folder, language)),
            std::back_inserter(files));
    }
    return files;
}

/// Whether it has at least four different words. Names and laughter may rightly be the same in two languages.
bool IsSentence(const json& text) {
    static const std::regex tag("<.*?>");
    static const std::regex word("[A-Za-z']+");
    const std::string plain = text.is_string() ? std::regex_replace(text.get<std::string>(), tag, " ") : "";
    std::set<std::string> words;
    for (std::sregex_iterator match(plain.begin(), plain.end(), word); match != std::sregex_iterator(); ++match) {
        words.insert(match->str());
    }
    return words.size() >= 4;
}

/// A file that is mostly English is a copy that still waits for its translation. Its author may have changed the
/// English file since.
CONTENT_RULE(TranslatedFilesAreTranslatedWhole) {
    for (const Host::Locale& locale : Host::Localisation::Locales()) {
        for (const std::string& file : locale.code == "en" ? std::vector<std::string>() : FilesOf(locale.code)) {
            const std::filesystem::path original = std::filesystem::path(file).replace_filename("en.json");
            const json english = exists(original) ? Host::ReadJson(original).flatten() : json::object();
            const json texts = Host::ReadJson(file).flatten();
            std::vector<std::string> left;  // the places of texts that are still English
            std::size_t sentences = 0;
            for (const auto& [path, text] : english.items()) {
                if (IsSentence(text)) {
                    ++sentences;
                    if (texts.value(path, json()) == text) {
                        left.push_back(path);
                    }
                }
            }
            if (2 * left.size() > sentences) {
                content.Remark({file},
                               fmt::format("This copy of the English file waits for its translation: {} of {} texts.",
                                           left.size(), sentences));
            } else {
                for (const std::string& path : left) {
                    content.Report(Place::At(file, path),
                                   fmt::format("\"{}\" is still English.", english[path].get<std::string>()));
                }
            }
        }
    }
}

CONTENT_RULE(FrenchMarksStayWithTheirWord) {
    static const std::regex apart(" ([?!:;]|»)|« ");
    for (const std::string& file : FilesOf("fr")) {
        for (const auto& [path, text] : Host::ReadJson(file).flatten().items()) {
            if (text.is_string() && std::regex_search(text.get<std::string>(), apart)) {
                content.Report(Place::At(file, path),
                               fmt::format("\"{}\" needs no-break spaces (U+00A0) beside ? ! : ; « and », or a "
                                           "row may begin with the mark.",
                                           text.get<std::string>()));
            }
        }
    }
}

}  // namespace
}  // namespace ContentCheck
