/*
 * Checks that a language whose text is empty is told apart from one that has no entry.
 */
#include "engine/core/data/ParamTranslation.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

TEST(ParamTranslation, KnowsWhichLanguagesItHas) {
    ParamTranslation translation;
    translation.SetText(Language::Korean, "b");
    translation.SetText(Language::English, "a");
    // Setting Korean makes five entries, and the ones not set are empty. Russian has no entry and
    // gives nullopt.
    EXPECT_EQ(translation.Translations(), (std::vector<std::string>{"", "a", "", "", "b"}));
    EXPECT_EQ(translation.GetText(Language::Japanese), "");
    EXPECT_EQ(translation.GetText(Language::Russian), std::nullopt);
}

}  // namespace
}  // namespace Fennic::Velin
