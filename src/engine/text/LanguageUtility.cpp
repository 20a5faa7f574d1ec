/*
 * Looks up language codes in small constant tables by exact, case-sensitive match, with English as
 * the result when nothing matches. A device code is first tested whole for simplified Chinese and
 * then cut down to the part before its first hyphen, while a locale code is looked up as it
 * stands.
 */
#include "engine/text/LanguageUtility.h"

#include "host/services/Application.h"

#include <algorithm>
#include <array>
#include <utility>

namespace Fennic::Velin::LanguageUtility {
namespace {

using Entry = std::pair<std::string_view, Language>;

Language Find(const auto& entries, std::string_view code) {
    const auto found = std::ranges::find(entries, code, &Entry::first);
    return found == entries.end() ? Language::English : found->second;
}

// Needs the whole code, because script and region are gone once it is cut: "zh-Hans-HK" counts as
// simplified here, while "zh-TW" goes on to the "zh" entry.
bool IsSimplified(std::string_view code) {
    return code.starts_with("zh-Hans") || code == "zh-CN" || code == "zh-SG";
}

}  // namespace

Language GetDeviceLanguage() {
    return GetDeviceLanguage(Host::Application::Facts().deviceLanguage);
}

Language GetDeviceLanguage(std::string_view systemLanguage) {
    static constexpr std::array Languages{
        Entry("ja", Language::Japanese),
        Entry("ko", Language::Korean),
        Entry("ru", Language::Russian),
        Entry("es", Language::Spanish),
        Entry("fr", Language::French),
        Entry("de", Language::German),
        Entry("zh", Language::Chinese_Traditional),
    };
    // Without a hyphen, `find` returns `npos` and `substr` keeps the whole code. "pt-BR" becomes
    // "pt", which has no entry and so gives English.
    return IsSimplified(systemLanguage) ? Language::Chinese_Simplified
                                        : Find(Languages, systemLanguage.substr(0, systemLanguage.find('-')));
}

Language GetLanguage(std::string_view localeCode) {
    static constexpr std::array Locales{
        Entry("ja", Language::Japanese),
        Entry("en", Language::English),
        Entry("zh-CN", Language::Chinese_Simplified),
        Entry("zh-TW", Language::Chinese_Traditional),
        Entry("ko", Language::Korean),
        Entry("fr", Language::French),
        Entry("es", Language::Spanish),
    };
    // The full code must match, so "zh" or "ja-JP" gives English here, although the device lookup
    // knows both.
    return Find(Locales, localeCode);
}

}  // namespace Fennic::Velin::LanguageUtility
