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

/// The files named "de.json" that translate an "en.json" beside them.
std::vector<std::string> FilesOf(const std::string& language) {
    std::vector<std::string> files;
    for (const auto& file : Host::FindFiles(Host::Application::ContentFolder(), language + ".json")) {
        if (exists(std::filesystem::path(file).replace_filename("en.json"))) {
            files.push_back(file);
        }
    }
    return files;
}

/// Whether it has at least four different words, or 20 bytes of another script. Names and laughter may rightly
/// be the same in two languages.
bool IsSentence(const json& text) {
    static const std::regex tag("<.*?>");
    static const std::regex word("[A-Za-z']+");
    const std::string plain = text.is_string() ? std::regex_replace(text.get<std::string>(), tag, " ") : "";
    std::set<std::string> words;
    for (std::sregex_iterator match(plain.begin(), plain.end(), word); match != std::sregex_iterator(); ++match) {
        words.insert(match->str());
    }
    const auto foreign =
        std::ranges::count_if(plain, [](char byte) { return static_cast<unsigned char>(byte) >= 0x80; });
    return words.size() >= 4 || foreign >= 20;
}

/// A file that mostly says the same as that of an earlier language is a copy that still waits for its translation. The
/// author may have changed the original since.
CONTENT_RULE(TranslatedFilesAreTranslatedWhole) {
    const auto& locales = Host::Localisation::Locales();
    for (std::size_t i = 1; i < locales.size(); ++i) {
        for (const std::string& file : FilesOf(locales[i].code)) {
            const json texts = Host::ReadJson(file).flatten();
            const auto sentences = std::ranges::count_if(texts, IsSentence);
            std::set<std::string> known;  // the places of texts that were found in another language
            for (std::size_t earlier = 0; earlier < i; ++earlier) {
                const std::string name = locales[earlier].code + ".json";
                const std::filesystem::path original = std::filesystem::path(file).replace_filename(name);
                const json originals = exists(original) ? Host::ReadJson(original).flatten() : json::object();
                std::vector<std::string> left;
                for (const auto& [path, text] : texts.items()) {
                    if (IsSentence(text) && originals.value(path, json()) == text && known.insert(path).second) {
                        left.push_back(path);
                    }
                }
                if (2 * std::ssize(left) > sentences) {
                    content.Remark({file}, fmt::format("This copy of {} waits for its translation: {} of {} texts.",
                                                       name, left.size(), sentences));
                    break;
                }
                for (const std::string& path : left) {
                    content.Report(Place::At(file, path),
                                   fmt::format("\"{}\" also stands in {}: one of the two is not translated.",
                                               texts[path].get<std::string>(), name));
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
