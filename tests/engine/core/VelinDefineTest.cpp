/*
 * Checks two kinds of lookup from an enum to a value: the file suffix of a language, and the
 * seconds and colours of the presets. Each expected value is written out by hand, so a changed
 * suffix or duration has to be changed here too.
 */
#include "engine/core/VelinDefine.h"

#include "engine/core/data/VelinPreset.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

TEST(VelinDefine, LanguagesHaveSuffixesForTheirFiles) {
    using enum LanguageSuffixType;
    // German, Russian and MAX have no suffix of their own and get "_en". The exception for English
    // goes by the language and not by the suffix, so these three keep "_en" where English itself
    // gets an empty one.
    const struct {
        Language language;
        std::string_view all;
        std::string_view exceptJapanese;
        std::string_view exceptEnglish;
    } cases[] = {
        {Language::Japanese, "_jp", "", "_jp"},
        {Language::English, "_en", "_en", ""},
        {Language::Chinese_Simplified, "_zh-CN", "_zh-CN", "_zh-CN"},
        {Language::Chinese_Traditional, "_zh-TW", "_zh-TW", "_zh-TW"},
        {Language::Korean, "_ko", "_ko", "_ko"},
        {Language::German, "_en", "_en", "_en"},
        {Language::French, "_fr", "_fr", "_fr"},
        {Language::Spanish, "_es", "_es", "_es"},
        {Language::Russian, "_en", "_en", "_en"},
        {Language::MAX, "_en", "_en", "_en"},
    };
    for (const auto& [language, all, exceptJapanese, exceptEnglish] : cases) {
        const auto suffix = [&](LanguageSuffixType type) { return VelinDefine::GetLanguageSuffix(language, type); };
        EXPECT_EQ(suffix(ScoreShortAll), all);
        EXPECT_EQ(suffix(ScoreShortExceptJapanese), exceptJapanese);
        EXPECT_EQ(suffix(ScoreShortExceptEnglish), exceptEnglish);
        EXPECT_EQ(suffix(Nothing), "");
    }
}

TEST(VelinPreset, GivesSecondsAndColours) {
    using VelinPreset::Duration;
    // The position is cast to Duration, so the entries must stay in the order of the enum's
    // values: position 3 expects 0.6 seconds.
    const float seconds[] = {2, 0, 0.2f, 0.6f, 1, 1.6f, 2, 3, 4, 9, 20};
    for (int type = 0; type < std::ssize(seconds); ++type) {
        EXPECT_FLOAT_EQ(VelinPreset::DurationToValue(static_cast<Duration>(type), 2), seconds[type]) << type;
    }
    EXPECT_EQ(VelinPreset::ColorFadeToValue(VelinPreset::ColorFade::White), Host::Color(1, 1, 1));
    EXPECT_EQ(VelinPreset::ColorFadeToValue(VelinPreset::ColorFade::Black), Host::Color(0, 0, 0));
    // Custom has no preset colour, so the result is a default Color.
    EXPECT_EQ(VelinPreset::ColorFadeToValue(VelinPreset::ColorFade::Custom), Host::Color());
}

}  // namespace
}  // namespace Fennic::Velin
