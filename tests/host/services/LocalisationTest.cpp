#include "host/services/Localisation.h"

#include "host/World.h"
#include "host/base/Errors.h"
#include "host/frame/Worker.h"
#include "host/objects/SceneObject.h"
#include "host/objects/TypeRegistry.h"
#include "host/services/ITextTarget.h"
#include "host/services/TextBinder.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

namespace Host {
namespace {

class Label : public Component, public ITextTarget {
    HOST_TYPE(Label, Component)
public:
    void SetText(std::string given) override { text = std::move(given); }
    std::string text = "authored";
};

struct Wish : LocaleSelector {
    explicit Wish(std::string code) : wanted(std::move(code)) {}
    Locale StartLocale(const std::vector<Locale>&) override { return Localisation::Find(wanted); }
    void AfterStart() override { after = TextRef{"Menu", "Yes"}.Text(); }
    std::string wanted;
    std::string after;
};

class LocalisationTest : public testing::Test {
protected:
    LocalisationTest() : m_folder(std::filesystem::path(testing::TempDir()) / fmt::format("texts-{}", ::getpid())) {
        std::filesystem::create_directories(m_folder);
        std::ofstream(m_folder / "en.json") << R"({"Menu": {"Yes": "Yes", "No": "No"}})";
        std::ofstream(m_folder / "ja.json") << R"({"Menu": {"Yes": "はい"}})";
        std::ofstream(m_folder / "fr.json") << R"({"Menu": {"Yes": "Oui")";
        m_world =
            std::make_unique<World>(WorldOptions{.application = {.deviceLanguage = "ja-JP", .contentFolder = m_folder},
                                                 .types = {[](TypeRegistry& types) { types.Add<Label>(); }}});
    }
    ~LocalisationTest() override { std::filesystem::remove_all(m_folder); }

    LocalisationSettings Settings() const {
        return {.locales = {{{"en"}, "en.json"}, {{"ja"}, "ja.json"}, {{"fr"}, "fr.json"}}, .selectors = {}};
    }

    void Finish(const AnyTask& task) {
        for (int frame = 0; frame < 5 && !task.IsDone(); ++frame) {
            FinishWork();
            m_world->Run(0.1);
        }
        ASSERT_TRUE(task.IsDone());
    }

    std::filesystem::path m_folder;
    std::unique_ptr<World> m_world;
};

TEST_F(LocalisationTest, SwitchingRefillsBoundTexts) {
    Localisation::Start(Settings());
    const auto object = SceneObject::Create("Title");
    const auto label = object->Add<Label>();
    const auto binder = object->Add<TextBinder>();
    EXPECT_EQ(label->text, "authored");
    binder->SetReference({"Menu", "Yes"});
    Finish(Localisation::ReadyAsync());
    EXPECT_EQ(Localisation::Selected().code, "ja");
    EXPECT_EQ(label->text, "はい");
    binder->SetKey("No");
    EXPECT_EQ(label->text, "No");  // a hole, filled by the first locale

    binder->SetKey("Yes");
    std::string changes;
    const auto listening =
        Localisation::Changed().Subscribe([&](const Locale& locale) { changes += locale.code + label->text; });
    Localisation::Select({"en"});
    EXPECT_EQ(Localisation::Selected().code, "en");
    Finish(Localisation::ReadyAsync());
    EXPECT_EQ(label->text, "Yes");
    EXPECT_EQ(changes, "enYes");

    binder->Clear();
    EXPECT_EQ(label->text, "");
    testing::internal::CaptureStderr();
    EXPECT_EQ(TextRef("Menu", "Maybe").Text(), "Maybe");
    EXPECT_EQ(TextRef("Menu", "Maybe").Text(), "Maybe");
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_EQ(std::ranges::count(log, '\n'), 1) << log;
}

TEST_F(LocalisationTest, TheFirstSelectorThatKnowsDecides) {
    const auto unsure = std::make_shared<Wish>("xx");
    const auto sure = std::make_shared<Wish>("en");
    LocalisationSettings settings = Settings();
    settings.selectors = {unsure, nullptr, sure};
    Localisation::Start(std::move(settings));
    EXPECT_EQ(Localisation::Selected().code, "en");
    Finish(Localisation::ReadyAsync());
    EXPECT_EQ(unsure->after, "Yes");
    EXPECT_EQ(sure->after, "Yes");
}

TEST_F(LocalisationTest, ADamagedFileKeepsTheTextsThatWereThere) {
    Localisation::Start(Settings());
    Finish(Localisation::ReadyAsync());
    Localisation::Select({"fr"});
    const auto ready = Localisation::ReadyAsync();
    Finish(ready);
    EXPECT_THROW(ready.Result(), FormatException);
    EXPECT_EQ(TextRef("Menu", "Yes").Text(), "はい");
    EXPECT_THROW(Localisation::Select({"xx"}), ArgumentException);
}

}  // namespace
}  // namespace Host
