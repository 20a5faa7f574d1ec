/*
 * Runs the localisation on a small project with three locales and checks the start, the switch and
 * the failures. Selectors from the project file are asked in turn for the first locale, after
 * which texts are looked up by table and key. Selecting another locale changes the selected code
 * at once, while texts and assets follow as frames run, so the tests hold on to ReadyAsync and run
 * the world before they look. Binders carry each change to the labels and assets bound to them.
 */
#include "host/services/Localisation.h"

#include "TestWorld.h"
#include "host/base/Errors.h"
#include "host/services/ITextTarget.h"
#include "host/services/LocaleAsset.h"
#include "host/services/TextBinder.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

class Label : public Component, public ITextTarget {
    HOST_TYPE(Label, Component)
public:
    void SetText(std::string given) override { text = std::move(given); }
    // A value that no table holds, so a test can tell an untouched label from one that was filled.
    std::string text = "authored";
};

class Logo : public Object {
    HOST_TYPE(Logo, Object, HOST_FIELD(letters))
public:
    std::string letters;
};
class LogoBinder : public LocaleAssetBinder<Logo> {
    HOST_TYPE(LogoBinder, LocaleAssetBinder<Logo>)
};

struct Wish : LocaleSelector {
    HOST_TYPE(Wish, LocaleSelector, HOST_FIELD(code))
    Locale StartLocale(const std::vector<Locale>&) override { return Localisation::Find(code); }
    // Reads a text right here, which shows that the tables are loaded by the time this is called.
    void AfterStart() override { textAfterStart = TextRef{"Menu", "Yes"}.Text(); }
    std::string code;
    // Static, because the selectors are created from the project file and the tests hold no
    // pointer to them.
    static inline std::string textAfterStart;
};

// The first selector asks for "xx", which is not among the locales, so the choice passes to the
// second. English stands first in the list and fills the holes of the others.
constexpr const char* ProjectWithWish = R"({"localisation": {
    "locales": ["en", "ja", "fr"],
    "selectors": [{"$type": "Wish", "code": "xx"}, {"$type": "Wish", "code": "ja"}]}})";

class LocalisationTest : public testing::Test {
protected:
    // Must be declared before the world, which is given its folder while being built. The table
    // "Menu" is spread over two English files that are merged, Japanese lacks "No", and the French
    // file breaks off early.
    const TestContent m_content{
        {"project.json", ProjectWithWish},
        {"strings/en.json", R"({"Menu": {"Yes": "Yes"}})"},
        {"chapters/one/strings/en.json", R"({"Menu": {"No": "No"}})"},
        {"strings/ja.json", R"({"Menu": {"Yes": "はい"}})"},
        {"strings/fr.json", R"({"Menu": {"Yes": "Oui")"},
        {"catalogue.json", R"([{"address": "Logo_en", "file": "en.json", "type": "Logo"},
                         {"address": "Logo_ja", "file": "ja.json", "type": "Logo"}])"},
        {"en.json", R"({"letters": "latin"})"},
        {"ja.json", R"({"letters": "kana"})"},
    };
    TestWorld m_world{{.application = {.contentFolder = m_content.Folder()},
                       .types = {[](TypeRegistry& types) { types.Add<Label, Logo, LogoBinder, Wish>(); }}}};
};

TEST_F(LocalisationTest, StartsWithTheFirstSelectorThatKnows) {
    EXPECT_EQ(Localisation::Selected().code, "ja");
    EXPECT_EQ(Wish::textAfterStart, "はい");
    EXPECT_TRUE(Localisation::ReadyAsync().IsDone());
}

TEST_F(LocalisationTest, SwitchingRefillsBoundTexts) {
    const auto object = SceneObject::Create("Title");
    const auto label = object->Add<Label>();
    const auto binder = object->Add<TextBinder>();
    EXPECT_EQ(label->text, "authored");
    binder->SetReference({"Menu", "No"});
    EXPECT_EQ(label->text, "No");  // a hole, filled by the first locale
    binder->SetKey("Yes");
    EXPECT_EQ(label->text, "はい");

    std::string changes;
    // Notes the label's text at the moment of the notice. "enYes" therefore means that labels are
    // refilled before observers hear of the change.
    const auto listening = Localisation::ChangedAsObservable().Subscribe(
        [&](const Locale& locale) { changes += locale.code + label->text; });
    Localisation::Select({"en"});
    const auto ready = Localisation::ReadyAsync();
    EXPECT_EQ(Localisation::Selected().code, "en");
    m_world.Run();
    EXPECT_TRUE(ready.IsDone());
    EXPECT_EQ(label->text, "Yes");
    EXPECT_EQ(changes, "enYes");
    binder->Clear();
    EXPECT_EQ(label->text, "");
}

// The key itself serves as the text. Two lookups leave one line in the log, so a text drawn in
// each frame would not flood it.
TEST_F(LocalisationTest, ATextThatNobodyHasShowsItsKeyAndIsLoggedOnce) {
    testing::internal::CaptureStderr();
    EXPECT_EQ(TextRef("Menu", "Maybe").Text(), "Maybe");
    EXPECT_EQ(TextRef("Menu", "Maybe").Text(), "Maybe");
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_EQ(std::ranges::count(log, '\n'), 1) << log;
    EXPECT_EQ(TextRef().Text(), "");
}

// The error surfaces through the ready task, not through Select, and the Japanese texts stay in
// use. An unlisted locale, in contrast, throws from Select at once.
TEST_F(LocalisationTest, ADamagedFileKeepsTheTextsThatWereThere) {
    Localisation::Select({"fr"});
    const auto ready = Localisation::ReadyAsync();
    m_world.Run();
    ASSERT_TRUE(ready.IsDone());
    EXPECT_THROW(ready.Result(), SerializationException);
    EXPECT_EQ(TextRef("Menu", "Yes").Text(), "はい");
    EXPECT_THROW(Localisation::Select({"xx"}), ArgumentException);
}

TEST_F(LocalisationTest, ADecimalIsWrittenAsInTheSelectedLocale) {
    EXPECT_EQ(Localisation::OneDecimal(85), "85.0");
    Localisation::Select({"fr"});
    // The comma applies without a frame having run and although the French texts are damaged.
    // 77.77 is rounded, not cut.
    EXPECT_EQ(Localisation::OneDecimal(77.77f), "77,8");
}

TEST_F(LocalisationTest, BoundAssetsFollowTheLocale) {
    const auto binder = SceneObject::Create("Title")->Add<LogoBinder>();
    std::string shown;
    // Tied to the binder, so the subscription ends with it.
    binder->OnAsset().Add([&](const Ref<Logo>& logo) { shown += logo->letters + " "; }).AddTo(binder.Get());
    binder->SetReference({{"en", {"Logo_en"}}, {"ja", {"Logo_ja"}}});
    m_world.Run();
    EXPECT_EQ(shown, "kana ");
    Localisation::Select({"en"});
    // Two frames leave room for the locale to change and then for its asset to load.
    m_world.Run(2);
    EXPECT_EQ(shown, "kana latin ");
}

}  // namespace
}  // namespace Host
