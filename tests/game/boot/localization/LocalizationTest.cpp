/*
 * Boots small games and checks how the languages of texts and voices are chosen, stored and shown.
 * The configurator's tests start from WithoutKorean, write a stored language into the options, and
 * run InitializeAsync themselves. After that a new choice takes two steps: a setter writes the
 * options, and a reload changes the texts. The selector, font and synchronizer tests boot a
 * showroom scene instead, and the last test reads a text table in a bare world.
 */
#include "TestGame.h"
#include "engine/state/StateConfig.h"
#include "engine/state/VelinStateController.h"
#include "game/boot/ChangedStory.h"
#include "game/boot/localization/LocaleBehaviourSynchronizer.h"
#include "game/boot/localization/LocalizationConfigurator.h"
#include "game/boot/localization/LocalizedAssetEvents.h"
#include "game/boot/localization/LocalizedDataText.h"
#include "game/boot/localization/VelinLocaleSelector.h"
#include "host/content/Scenes.h"
#include "host/injection/Container.h"
#include "host/panel/TextVisual.h"
#include "host/services/Localisation.h"

namespace Fennic::Solvane::Localization {
namespace {

using Host::Localisation;
using Velin::VelinManager;

template <class T>
T& Service() {
    return *Host::Scene().Services()->Get<T>();
}

// The reference leads to the live config, so assigning through it stands in for a choice that was
// stored earlier.
Velin::StateConfig& Options() {
    return *VelinManager::States()->Config();
}

/// An English device whose table has no row for Korean, in a story without Spanish texts. The engine is ready, and
/// nobody has started the configurator.
struct WithoutKorean : ChangedStory {
    // A test can pass one further edit, which is applied beside the two that take Korean and
    // Spanish away.
    explicit WithoutKorean(const Edit& more = {"project.json", "", ""})
        : ChangedStory({{"boot/services/localization.json", R"({ "locale": "ko", "language": "Korean" },)", ""},
                        {"story/main.json", R"("Spanish", )", ""},
                        more}) {
        Open({});
        // Both services can already be fetched once the game is open, but asking either for a
        // language this early throws.
        EXPECT_THROW(Service<ILocaleConverter>().ConvertToLocale(Language::English),
                     LocalizationInitializationException);
        EXPECT_THROW(Service<ITextLocaleProvider>().CurrentTextLanguage(), LocalizationInitializationException);
        // Tests write Options() right after construction, and that goes through VelinManager, so
        // the constructor returns only once the manager is initialized.
        RunUntil(VelinManager::IsExistAndInitialized);
    }

    template <class T>
    void Finish(const Host::Task<T>& task) {
        // Result() is asked only when the task is done. Its value is dropped here; a caller that
        // needs it keeps the task and asks again.
        RunUntil([&] { return task.IsDone(); });
        task.Result();
    }
};

TEST(LocalizationConfigurator, StartsWithTheStoredLanguage) {
    struct Case {
        Language stored;
        std::string published, shown;
    };
    // French has a row and is listed by the story, so it stays. Korean lacks the row and Spanish
    // the listing, so both end as English.
    for (const Case& each : {Case{Language::French, "fr", "fr"}, Case{Language::Korean, "en", "en"},
                             Case{Language::Spanish, "en", "en"}}) {
        WithoutKorean game;
        auto& configurator = Service<LocalizationConfigurator>();
        Options().LanguageText = each.stored;
        std::vector<std::string> published;
        // SkipCurrent leaves out the value that the property holds already, so the list gets only
        // what is published from here on.
        const auto listening = configurator.TextLocaleProperty().SkipCurrent().Subscribe(
            [&](const Host::Locale& locale) { published.push_back(locale.code); });

        // Neither request may leave a trace: "de" would show up in the published list, and "ja" as
        // the voice locale at the end.
        configurator.SetNewTextLocale({"de"});  // too early
        configurator.SetNewVoiceLocale({"ja"});
        game.Finish(configurator.InitializeAsync());
        // Starting twice must publish once, which is why the list is compared with exactly one
        // entry.
        game.Finish(configurator.InitializeAsync());

        EXPECT_EQ(published, std::vector{each.published});
        EXPECT_EQ(Localisation::Selected().code, each.shown);
        // The fallback is written back to the options as well, so a stored Korean or Spanish is
        // replaced by English.
        EXPECT_EQ(Options().LanguageText, each.shown == "en" ? Language::English : each.stored);
        EXPECT_EQ(configurator.VoiceLocaleProperty().Value().code, "en");
    }
}

// An empty list of voices restricts nothing: Japanese stays, although the story no longer names
// it.
TEST(LocalizationConfigurator, KeepsTheStoredLanguageInAStoryThatListsNone) {
    WithoutKorean game(
        {"story/main.json", R"("m_voiceLanguages": ["English", "Japanese"])", R"("m_voiceLanguages": [])"});
    Options().LanguageVoice = Language::Japanese;
    game.Finish(Service<LocalizationConfigurator>().InitializeAsync());
    EXPECT_EQ(Options().LanguageVoice, Language::Japanese);
}

TEST(LocalizationConfigurator, StartsWithEnglishVoicesWhereTheDefaultHasNone) {
    // The edit matches only the key and puts the new key in front of it, so the list of voices
    // behind it stays as it was. The default is then French, which has no voices either, and the
    // configurator has to go on to English.
    WithoutKorean game(
        {"story/main.json", R"("m_voiceLanguages")", R"("m_defaultLanguageOnNoData": "French", "m_voiceLanguages")"});
    Options().LanguageVoice = Language::French;  // as for each new player
    game.Finish(Service<LocalizationConfigurator>().InitializeAsync());
    EXPECT_EQ(Options().LanguageVoice, Language::English);
}

TEST(LocalizationConfigurator, WritesTheOptionsAndChangesTheTextsOnRequest) {
    WithoutKorean game;
    auto& configurator = Service<LocalizationConfigurator>();
    game.Finish(configurator.InitializeAsync());
    std::string shown = "en";
    const auto listening = Service<ILocaleChangeSubscriber<TextLocaleChangeData>>().Subscribe(
        [&](const TextLocaleChangeData& change) { shown = change.locale.code; });

    struct Case {
        std::string chosen;
        Language text, voice;
        std::string shown;
    };
    // The cases share one game, so each starts from what the last one left: the voices stay
    // Japanese through "fr" and turn English with "ko".
    const Case cases[] = {
        {"ja", Language::Japanese, Language::Japanese, "ja"},
        {"fr", Language::French, Language::Japanese, "fr"},  // there are no French voices
        {"ko", Language::English, Language::English, "en"},  // without a row
    };
    for (const Case& each : cases) {
        // A copy taken before the choice shows that the setters touch only the options. The
        // selected locale may move no earlier than the reload.
        const Host::Locale before = Localisation::Selected();
        configurator.SetNewTextLocale({each.chosen});
        configurator.SetNewVoiceLocale({each.chosen});
        EXPECT_EQ(Options().LanguageText, each.text) << each.chosen;
        EXPECT_EQ(Options().LanguageVoice, each.voice) << each.chosen;
        EXPECT_EQ(Localisation::Selected(), before);
        game.Finish(configurator.ReloadNewTextLocaleAsync());
        EXPECT_EQ(shown, each.shown);
    }
}

TEST(LocalizationConfigurator, ReturnsToTheLastReadableLanguage) {
    // Without its opening brace the French file is no longer JSON, so French can be chosen but not
    // read.
    WithoutKorean game({"title/strings/fr.json", "{", "broken"});
    auto& configurator = Service<LocalizationConfigurator>();
    Options().LanguageText = Language::French;  // as it was stored
    game.Finish(configurator.InitializeAsync());
    EXPECT_TRUE(game.errors.contains("fr.json"));
    EXPECT_EQ(Options().LanguageText, Language::English);

    // Japanese loads and becomes the language to return to. French then fails, and the texts go
    // back to Japanese, not to the English of the start.
    for (const auto& [chosen, shown] : {std::pair("ja", "ja"), std::pair("fr", "ja")}) {
        configurator.SetNewTextLocale({chosen});
        const auto reload = configurator.ReloadNewTextLocaleAsync();
        game.Finish(reload);
        // The reload's result tells whether the chosen language is now shown: true for "ja", false
        // for "fr". Both names are plain character pointers, so one is made a std::string to
        // compare letters and not addresses.
        EXPECT_EQ(reload.Result(), chosen == std::string(shown));
        EXPECT_EQ(configurator.TextLocaleProperty().Value().code, shown);
        EXPECT_EQ(Localisation::Selected().code, shown);
    }
    EXPECT_EQ(Options().LanguageText, Language::Japanese);
}

// A device language that the game has is noted as a positive number, here 3 for zh-TW, and a new
// selector finds the same locale from it. For "de", which it lacks, 0 is noted.
TEST(VelinLocaleSelector, NotesTheLocaleOfTheStart) {
    for (const auto& [device, index] : {std::pair{"zh-TW", 3}, std::pair{"de", 0}}) {
        const TestContent saves{};
        const TestGame game(saves.Folder(), {.scene = "ShowroomFloor", .language = device});
        EXPECT_EQ(VelinManager::States()->GetGlobalVariable(999), index);
        EXPECT_TRUE(std::filesystem::exists(saves.Folder() + "/Savedata/Global.vln"));
        EXPECT_EQ(VelinLocaleSelector().StartLocale(Localisation::Locales()).code, index > 0 ? device : "");

        // The list passed below is empty, so a noted 8 lies beyond its end and must throw instead
        // of picking something.
        VelinManager::States()->SetGlobalVariable(999, 8);
        EXPECT_THROW(VelinLocaleSelector().StartLocale({}), Host::ArgumentOutOfRangeException);
    }
}

TEST(LocalizedFontEvent, WritesEachLanguageInItsLetters) {
    for (const auto& [device, style] :
         {std::pair{"en", Host::FontStyle::Serif}, std::pair{"ja", Host::FontStyle::Sans}}) {
        const TestContent saves{};
        TestGame game(saves.Folder(), {.scene = "ShowroomLanguages", .language = device});
        game.Play("finds: Signboard\nwait: 0.1");
        const auto label = Host::SceneObject::FindFirst<LocalizedFontEvent>()->Self()->Get<Host::TextVisual>();
        // An assertion, because the next line reads through the font.
        ASSERT_TRUE(label->GetFont());
        EXPECT_EQ(label->GetFont()->Style(), style);
    }
}

TEST(LocaleBehaviourSynchronizer, ShowsTheStoredLanguageAndChangesOnlyOnReload) {
    const TestContent saves{};
    TestGame game(saves.Folder(), {.scene = "ShowroomLanguages"});
    Options().LanguageText = Language::Japanese;
    // The save is not awaited; the wait at the head of the script gives it time before the
    // restart. Until then the scene goes on showing Harbour, although the option says Japanese.
    VelinManager::States()->SaveConfigAsync().Forget();
    game.Play(R"(
        wait: 0.1
        reads: Harbour
        restart: scene ShowroomLanguages
        reads: 港
        reads: 木箱を片づける
        not reads: Harbour
    )");

    Options().LanguageText = Language::Russian;
    // Reload() changes the language within the running scene, without a restart.
    Host::SceneObject::FindFirst<LocaleBehaviourSynchronizer>()->Reload();
    game.Play("reads: Гавань\nnot reads: 港");
}

TEST(LocaleBehaviourSynchronizer, SwitchesNothingWhenItsEntriesAreWrong) {
    const std::string scene = "showroom/languages/ShowroomLanguages.json";
    const std::pair<Edit, std::string> cases[] = {
        {{scene, R"("Russian")", R"("German")"}, "\"Signboard\"に指定さていない言語情報があります"},
        {{scene, R"("#ru")", "null"}, "\"Signboard\"のsyncInfoListに不正なパラメータが見つかりました"},
    };
    for (const auto& [edit, message] : cases) {
        ChangedStory game({edit});
        game.Open({.scene = "ShowroomLanguages"});
        game.RunUntil([&] { return !game.errors.empty(); });
        EXPECT_TRUE(game.errors.contains(message)) << game.errors;
        const auto board = Host::SceneObject::FindFirst<LocaleBehaviourSynchronizer>()->Self();
        // Counting with and without the inactive visuals gives the same number only if nothing
        // below the board was switched off.
        EXPECT_EQ(board->GetAllBelow<Host::TextVisual>().size(),
                  board->GetAllBelow<Host::TextVisual>(Host::Inactive::Include).size());
    }
}

// Two rows share index 5. The scan stops at the first, "Harbour"; the map keeps the last, "Yard".
// A missing index differs too: the scan throws, and the map gives null.
TEST(LocalizedDataText, FindsTheFirstRowByScanAndTheLastByMap) {
    const TestContent content{
        {"project.json", R"({"localisation": {"locales": ["en"]}})"},
        {"strings/en.json", R"({"Places": {"A": "Harbour", "B": "Yard", "SUB": "At dusk"}})"},
        {"catalogue.json", R"([{"address": "Places", "file": "places.json", "type": "LocalizedTextNameData"}])"},
        {"places.json", R"({"Params": [
            {"m_index": 5, "m_localizedText": {"table": "Places", "key": "A"},
             "m_localizedTextSub": {"table": "Places", "key": "SUB"}},
            {"m_index": 5, "m_localizedText": {"table": "Places", "key": "B"}}]})"}};
    // The catalogue names this type as text, so it is registered before the world is built from
    // the content.
    Host::Types().Add<LocalizedTextNameData>();
    const TestWorld world(content);
    const auto places = Host::Assets::BuiltIn<LocalizedTextNameData>("Places");
    EXPECT_EQ(places->ToString(), "LocalizedTextNameData (2 lines)");
    EXPECT_EQ(places->GetData(5)->ToString(), "Index[5] Harbour (At dusk)");
    EXPECT_THROW(places->GetData(6), Host::MissingKeyException);

    places->MakeDictionary();
    EXPECT_EQ(places->GetData(5)->LocalizedText().Text(), "Yard");
    EXPECT_EQ(places->GetData(6), nullptr);
}

}  // namespace
}  // namespace Fennic::Solvane::Localization
