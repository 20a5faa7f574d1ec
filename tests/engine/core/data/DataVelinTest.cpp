/*
 * Loads a database whose tables are named by labels, one of which no content has, and checks what
 * is there after the failure. The main asset is loaded first, and its tables and extra data follow
 * in a second call. The tables merged before the failure stay usable.
 */
#include "engine/core/data/DataVelin.h"

#include "TestWorld.h"
#include "engine/EngineTypes.h"
#include "engine/core/data/DataLibraEffectSet.h"
#include "engine/core/hub/EventStatusParamData.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

TEST(DataVelin, EndsAtTheFirstMissingLabel) {
    // "B" is listed before "A" on purpose, to show that parts are merged in the order of their
    // addresses and not of the catalogue.
    const TestContent content{
        {"catalogue.json", R"([
            {"address": "B", "file": "b.json", "type": "DataCharacters", "labels": ["People"]},
            {"address": "A", "file": "a.json", "type": "DataCharacters", "labels": ["People"]},
            {"address": "Switches", "file": "switches.json", "type": "DataGameSwitches", "labels": ["Switches"]},
            {"address": "Effects", "file": "effects.json", "type": "DataLibraEffectSet"},
            {"address": "Reactions", "file": "reactions.json", "type": "EventStatusParamData"},
            {"address": "Main", "file": "main.json", "type": "DataVelin"}])"},
        {"a.json", R"({"Params": [{"Index": 3, "IdentityName": "Ann"}]})"},
        {"b.json", R"({"Params": [{"Index": 3, "IdentityName": "Bob"}, {"Index": 1}]})"},
        {"switches.json", R"({"Params": [null]})"},
        {"effects.json", R"({"Params": [{"Index": 5, "IdendityName": "Rain"}, {"Index": 5, "IdendityName": "Snow"}]})"},
        {"reactions.json", R"({"List": [{"EventID": 4, "SubID": 1, "Negative": -2}]})"},
        {"main.json", R"({"LabelRefCharacters": "People", "LabelRefGlobalSwitches": "Switches",
                          "LabelRefFileSwitches": "Nobody", "m_extraDataList": ["Effects", "Reactions"]})"},
    };
    TestWorld world({.application = {.contentFolder = content.Folder()}, .types = {RegisterEngineTypes}});
    const auto handle = Host::Assets::LoadAsync<DataVelin>("Main");
    world.Run();
    const auto database = handle.Value();
    const auto loading = database->LoadAllDataAsync();
    world.Run(10);

    // Nothing is labelled "Nobody". The task keeps the exception and throws it when its result is
    // asked for.
    EXPECT_THROW(loading.Result(), Host::MissingAssetException);
    // The files have three rows, two of them with index 3. The merge keeps Ann's 3 and Bob's 1.
    EXPECT_EQ(database->Characters->Params.size(), 2u);
    EXPECT_EQ(database->Characters->DictParams->Find(3)->IdentityName, "Ann");  // "A" comes before "B"
    // The one row is null and is dropped, but the table itself exists.
    EXPECT_EQ(database->GlobalSwitches->Params.size(), 0u);
    EXPECT_FALSE(database->FileSwitches);

    const auto effects = database->GetExtraData(0).As<DataLibraEffectSet>();
    // Here the last row of an index wins, unlike in the merged tables above.
    EXPECT_EQ(effects->DictParams().Find(5)->IdendityName, "Snow");
    const auto reactions = database->GetExtraData(1).As<EventStatusParamData>();
    // Positive and NoReaction are left out of the text and read as 0.
    EXPECT_EQ(reactions->List.at(0).ToString(), "EventID:4, SubID:1, Positive:0, Negative:-2, NoReaction:0");
    // An index past the end gives an empty reference, while a negative one throws.
    EXPECT_FALSE(database->GetExtraData(2));
    EXPECT_THROW(database->GetExtraData(-1), Host::ArgumentOutOfRangeException);
}

}  // namespace
}  // namespace Fennic::Velin
