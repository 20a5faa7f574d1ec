/*
 * Runs the text containers against a few generated tables and checks both what they answer and how
 * many asset handles they hold. TableRig builds the tables and starts an engine in English; the
 * tests then preload, load, cancel, dispose or switch language. Since a generated row spells the
 * name of its table, a returned text tells which table it came from. The handle counts tell the
 * rest: a table that is held counts 1, and one that was replaced, cancelled or orphaned must come
 * back to 0.
 */
#include "engine/text/TextTables.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/entities/loading/PreloadController.h"
#include "engine/text/tables/SystemTextController.h"
#include "engine/text/tables/VelinTextController.h"
#include "host/content/AssetStore.h"

#include <unordered_set>

namespace Fennic::Velin {
namespace {

/// Scenario tables 1 to 3 and the window and choice tables, in English and French. Row 1 of each names its table.
struct TableRig : EngineRig {
    TableRig() : EngineRig(WithTables()) {
        Start();
        PlayerOptions().LanguageText = Language::English;
        Settle();
    }

    // Background work is finished before each frame, so a load that needs several frames can take
    // a step in each of the six.
    void Settle() {
        for (int frame = 0; frame < 6; ++frame) {
            Host::FinishWork();
            world.Run();
        }
    }

    static Platform::RigOptions WithTables() {
        Platform::RigOptions options;
        // Doubled braces are literal ones to fmt, so "Window/French" gives the row {"m_index": 1,
        // "m_text": "Window/French"}.
        const auto add = [&](const std::string& name, const std::string& type) {
            AddTable(options, name, type, fmt::format(R"({{"m_index": 1, "m_text": "{}"}})", name));
        };
        for (const std::string language : {"English", "French"}) {
            for (const int index : {1, 2, 3}) {
                add(fmt::format("Scenario/{}/{}", index, language), "DataScenarioText");
            }
            add("Window/" + language, "DataWindowText");
            add("Selection/" + language, "DataSelectionText");
            add("Mission/" + language, "DataMissionText");
        }
        // This table exists but its row is not JSON, so loading it fails. Index 9, in contrast,
        // has no table at all.
        AddTable(options, "Scenario/4/English", "DataScenarioText", "broken");
        // Yes is looked up under 30010. The language test relies on there being no row for No and
        // no French table.
        AddTable(options, "System", "DataBasicText", R"({"m_index": 30010, "m_text": "Yes"})");
        options.objects = R"(, {"$components": [{"$type": "SystemTextController", "m_textDataList": [
                                    {"Language": "English", "TextData": "Velin/Text/System"}]}]})";
        return options;
    }
};

TextDataContainerScenario& Scenario() {
    return VelinManager::Texts()->Scenario();
}

std::string TextOf(const std::shared_ptr<BaseParamText>& row) {
    return row ? row->Text() : "none";
}

template <class TData>
int HandlesOf(const std::string& name) {
    return Host::AssetStore::Running().Require("Velin/Text/" + name, typeid(TData)).handles;
}

/// How many handles each of the English scenario tables has, such as "101". A table is found exactly when it has one.
std::string ScenarioHandles() {
    std::string handles;
    for (const int index : {1, 2, 3}) {
        const std::string name = fmt::format("Scenario/{}/English", index);
        const int count = HandlesOf<DataScenarioText>(name);
        // This also holds after a switch to French: the text found is then a different one, and
        // the English count has to be 0.
        EXPECT_EQ(TextOf(Scenario().GetText(index, 1)) == name, count > 0);
        handles += std::to_string(count);
    }
    return handles;
}

TEST(ScenarioTextKey, ComparesByItsIndexesAlone) {
    ScenarioTextKey renamed(3, 120);
    renamed.IndexParamString = "other";
    EXPECT_EQ(renamed, ScenarioTextKey(3, 120));
    // The first index decides, however large the second is. With equal first indexes, -1 sorts
    // before 0.
    EXPECT_LT(ScenarioTextKey(2, 999), ScenarioTextKey(3, -1));
    EXPECT_LT(ScenarioTextKey(3, -1), ScenarioTextKey(3, 0));
    // The repeated {1, 2} is dropped while {2, 1} stays, so hash and equality agree and the order
    // of the indexes matters.
    EXPECT_EQ((std::unordered_set<ScenarioTextKey>{{1, 2}, {2, 1}, {1, 2}}).size(), 2);
    EXPECT_EQ(renamed.ToString(), "{IDDa: 3, IDPa: 120}");
}

TEST(ParamTextScenario, KnowsBonusLinesAndDescribesItself) {
    ParamTextScenario line;
    // The bonus range is 320,000,000 to 329,999,999 with both ends included. Keep 42 last, as
    // ToString() below prints the index that the loop leaves behind, padded to eight digits.
    for (const auto [index, isBonus] : {std::pair(319'999'999, false),
                                        {320'000'000, true},
                                        {329'999'999, true},
                                        {330'000'000, false},
                                        {-320'000'000, false},
                                        {42, false}}) {
        line.SetIndex(index);
        EXPECT_EQ(line.IsCloudFindingBonus(), isBonus) << index;
    }
    line.SetText("Hello.");
    line.SetTargetCharacter(3);
    EXPECT_EQ(line.ToString(), "00000042: Hello. (CharaId:3)");
}

TEST(VelinTextController, KeepsExactlyThePreloadedTables) {
    TableRig engine;
    const auto preload = [&](const std::vector<int>& indexes) {
        const auto set = std::make_shared<PreloadSet>();
        for (const int index : indexes) {
            set->AddPreload(PreloadDefine::IntType::ScenarioText, {index, ReferenceFlag::LoadRequested});
        }
        const auto registration = VelinManager::Preloads()->RegisterPreload(set, nullptr);
        const Host::Task<> request = VelinManager::Preloads()->RequestPreloadAsync({});
        // The registration ends before the loading does, so the request has to read the set before
        // it returns. Left registered, this set would also count in the next preload.
        registration->Dispose();
        return request;
    };
    engine.Finish(preload({1, 2}));
    EXPECT_EQ(ScenarioHandles(), "110");
    // Table 1 is dropped, table 2 stays at one handle although it was asked for again, and the
    // missing table does not stop table 3.
    engine.Finish(preload({2, 3, 9}));  // there is no table 9
    EXPECT_EQ(ScenarioHandles(), "011");
    engine.Finish(preload({}));
    EXPECT_EQ(ScenarioHandles(), "000");

    // The last preload wins over the one still running, and the single load of table 3 must not
    // leave a second handle on it.
    engine.Finish(Host::WhenAll(preload({1, 2}), preload({2, 3}), Scenario().GetOrLoadTextAsync(3, 1)));
    EXPECT_EQ(ScenarioHandles(), "011");
}

TEST(TextDataContainerScenario, TellsMissingTextsFromFailedLoads) {
    TableRig engine;
    // Table 1 has just row 1, so a missing row gives null and no exception.
    EXPECT_EQ(engine.Finish(Scenario().GetOrLoadTextAsync(1, 40)), nullptr);
    EXPECT_EQ(engine.Finish(Scenario().LoadByIndexAsync(9))->Data()->ObjectName(), "EmptyDataScenarioText");
    EXPECT_TRUE(Scenario().GetOrLoadTextAsync(9, 1).IsDone());  // the empty table is held
    EXPECT_THROW(engine.Finish(Scenario().GetOrLoadTextAsync(4, 1)), Host::Exception);

    const Host::CancellationSource stop;
    const auto cancelled = Scenario().GetOrLoadTextAsync(2, 1, stop.Token());
    stop.Cancel();
    EXPECT_THROW(engine.Finish(cancelled), Host::CancelledException);
    // Giving up the wait does not end the test of the load: these frames let table 2 arrive, and
    // it must be released. Table 1 is still held from the first call.
    engine.Settle();
    EXPECT_EQ(ScenarioHandles(), "100");
}

TEST(TextDataContainer, ReleasesTablesThatArriveTooLate) {
    TableRig engine;
    auto missions = std::make_unique<TextDataContainerMissions>();
    const auto load = [&](const std::string& language) {
        return missions->LoadTextAsync("Velin/Text/Mission/" + language);
    };
    const auto handles = [] {
        return std::pair(HandlesOf<DataMissionText>("Mission/English"), HandlesOf<DataMissionText>("Mission/French"));
    };
    engine.Finish(load("French"));
    const auto older = load("English");  // this one has to be read, so it arrives last
    // A new load empties the container at once, so the French row is gone before the English one
    // is there.
    EXPECT_EQ(missions->GetText(1), nullptr);
    engine.Finish(Host::WhenAll(older, load("French")));
    EXPECT_EQ(TextOf(missions->GetText(1)), "Mission/French");
    EXPECT_EQ(handles(), std::pair(0, 1));

    // The container is destroyed with this load under way. The task must still end, and release
    // its table without the container.
    const auto orphan = load("English");
    missions.reset();
    engine.Finish(orphan);
    EXPECT_EQ(handles(), std::pair(0, 0));

    const auto line = Scenario().GetOrLoadTextAsync(1, 1);
    const auto preload = Scenario().OnPreload({2});
    Scenario().Dispose();
    engine.Finish(preload);
    // Disposing makes a pending request end with null instead of an exception.
    EXPECT_EQ(engine.Finish(line), nullptr);
    EXPECT_EQ(ScenarioHandles(), "000");
}

TEST(VelinTextController, FollowsAChangeOfLanguageWithoutBeingBusy) {
    TableRig engine;
    VelinTextController& texts = *VelinManager::Texts();
    std::vector<std::string> reloaded;
    // Both texts are read inside the notice, so one sent before either table has changed would
    // show up as a wrong string.
    const auto listening = texts.LanguageReloadedAsObservable().Subscribe(
        [&] { reloaded.push_back(TextOf(texts.Window().GetText(1)) + " " + TextOf(texts.Selection().GetText(1))); });
    const auto watching = VelinManager::Busy()->BusyPriorityChangedAsObservable().Subscribe(
        [](BusyPriorityType level) { EXPECT_EQ(level, BusyPriorityType::Nothing); });
    EXPECT_EQ(TextOf(engine.Finish(Scenario().GetOrLoadTextAsync(1, 1))), "Scenario/1/English");
    EXPECT_EQ(SystemTextController::FindText(EnumSystemText::Yes), "Yes");
    EXPECT_EQ(SystemTextController::FindText(EnumSystemText::No), std::nullopt);

    // The request starts in English and the language changes before it is done; the caller gets
    // the new language, not the one it began with.
    const auto underWay = Scenario().GetOrLoadTextAsync(2, 1);
    PlayerOptions().LanguageText = Language::French;
    EXPECT_EQ(TextOf(engine.Finish(underWay)), "Scenario/2/French");
    EXPECT_EQ(TextOf(engine.Finish(Scenario().GetOrLoadTextAsync(1, 1))), "Scenario/1/French");
    // A single entry means one notice for the whole change, not one for each table.
    EXPECT_EQ(reloaded, std::vector<std::string>{"Window/French Selection/French"});
    EXPECT_EQ(ScenarioHandles(), "000");
    EXPECT_EQ(SystemTextController::FindText(EnumSystemText::Yes), std::nullopt);
}

}  // namespace
}  // namespace Fennic::Velin
