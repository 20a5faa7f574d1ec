/*
 * Runs one table of language codes through both lookups, which agree on some rows and not on
 * others. GetDeviceLanguage also accepts a code with a region or script, so "ja-JP" is Japanese
 * and "zh-Hans-HK" is Simplified Chinese. Of these rows GetLanguage matches just "ja", "zh-TW" and
 * "zh-CN"; the rest, the empty code included, give English.
 */
#include "engine/text/LanguageUtility.h"

#include <gtest/gtest.h>

namespace Fennic::Velin::LanguageUtility {
namespace {

TEST(LanguageUtility, KnowsTheLanguagesOfTheStory) {
    struct Case {
        const char* code;
        Language device;
        Language locale;
    };
    const Case cases[] = {
        {"ja", Language::Japanese, Language::Japanese},
        {"ja-JP", Language::Japanese, Language::English},
        {"de", Language::German, Language::English},
        {"ru", Language::Russian, Language::English},
        {"zh", Language::Chinese_Traditional, Language::English},
        {"zh-TW", Language::Chinese_Traditional, Language::Chinese_Traditional},
        {"zh-CN", Language::Chinese_Simplified, Language::Chinese_Simplified},
        {"zh-Hans-HK", Language::Chinese_Simplified, Language::English},
        {"pt-BR", Language::English, Language::English},
        {"", Language::English, Language::English},
    };
    for (const Case& each : cases) {
        EXPECT_EQ(GetDeviceLanguage(each.code), each.device) << each.code;
        EXPECT_EQ(GetLanguage(each.code), each.locale) << each.code;
    }
}

}  // namespace
}  // namespace Fennic::Velin::LanguageUtility
