/*
 * Maps a language to the file-name suffix of its texts, and decides from the suffix type whether a
 * file carries one at all. The returned views point to string literals, so callers may keep them.
 */
#include "engine/core/VelinDefine.h"

namespace Fennic::Velin::VelinDefine {

std::string_view GetLanguageSuffixScoreShort(Language language) {
    switch (language) {
        case Language::Japanese:
            return "_jp";
        case Language::Chinese_Simplified:
            return "_zh-CN";
        case Language::Chinese_Traditional:
            return "_zh-TW";
        case Language::Korean:
            return "_ko";
        case Language::French:
            return "_fr";
        case Language::Spanish:
            return "_es";
        // English, German and Russian end up here, as does the `MAX` marker.
        default:
            return "_en";
    }
}

std::string_view GetLanguageSuffix(Language language, LanguageSuffixType suffixType) {
    // With `ScoreShortExceptJapanese`, Korean gives "_ko" but Japanese gives an empty view;
    // `Nothing` matches no case.
    const bool hasSuffix =
        suffixType == LanguageSuffixType::ScoreShortAll ||
        (suffixType == LanguageSuffixType::ScoreShortExceptJapanese && language != Language::Japanese) ||
        (suffixType == LanguageSuffixType::ScoreShortExceptEnglish && language != Language::English);
    return hasSuffix ? GetLanguageSuffixScoreShort(language) : std::string_view();
}

}  // namespace Fennic::Velin::VelinDefine
