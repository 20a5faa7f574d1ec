/*
 * Starts an engine on small JSON tables whose rows are out of order, duplicated, orphaned or
 * cyclic, and checks what the lookups built from them return. The rows go in as assets before the
 * engine starts, and the examine controller then hands out the tables. Lists of rows are compared
 * as joined Ids, so order counts as much as content.
 */
#include "engine/investigation/DataDiagram.h"
#include "engine/investigation/DataFact.h"
#include "engine/investigation/DataReplay.h"
#include "engine/investigation/DataSubject.h"
#include "engine/player/InteractionRig.h"

namespace Fennic::Velin {
namespace {

std::string IdsOf(const auto& rows) {
    std::string ids;
    for (const auto& row : rows) {
        ids += row->Id;
    }
    return ids;
}

TEST(InvestigationTables, AreLoadedWithTheirIndexes) {
    Platform::RigOptions options;
    const auto add = [&](const std::string& name, const std::string& rows) {
        AddAsset(options, "Velin/Data/" + name, "Data" + name, R"({"Data": [)" + rows + "]}");
    };
    add("Diagram", R"({"Id": "case", "TextId": 1}, {"Id": "case", "TextId": 2})");
    add("Subject", R"({"Id": "r"}, {"Id": "a", "Parent": "r", "Order": 2}, {"Id": "b", "Parent": "r", "Order": 1},
                      {"Id": "c", "Parent": "r", "Order": 2}, {"Id": "d", "Parent": "a"}, {"Id": "e", "Parent": "nobody"},
                      {"Id": "x", "Parent": "y"}, {"Id": "y", "Parent": "x"}, {"Id": ""})");
    add("SubjectInfo", R"({"Id": "1", "SubjectId": "a", "Order": 9}, {"Id": "2", "SubjectId": "a"})");
    add("FactCombination",
        R"({"Id": "5", "SubjectId": "a", "Priority": 5}, {"Id": "1", "SubjectId": "a", "Priority": 1},
                              {"Id": "0", "SubjectId": "b"})");
    add("Replay", R"({"TrialId": "t", "Id": "i", "DependentId": "d"}, {"TrialId": "t", "Id": "i", "Sympathy": 1},
                     {"TrialId": "t", "Id": "i", "Sympathy": 2})");
    EngineRig engine(options);
    engine.Start();
    Host::Assets::CleanUp();
    const InteractionExamineController& tables = InteractionRig::Examine();

    EXPECT_EQ(tables.Diagram()->DiagramDic.at("case")->TextId, 2);

    // One pair per subject row, in table order. Children sort by Order, and equal Orders keep
    // table order: b (1) comes before a and c (both 2). Ancestors run from the nearest up, so d
    // gives a, then r. The loop of x and y ends before a row meets itself, and an unknown parent
    // gives none.
    const std::pair<std::string, std::string> childrenAndAncestors[] = {
        {"bac", ""}, {"d", "r"}, {"", "r"}, {"", "r"}, {"", "ar"}, {"", ""}, {"y", "y"}, {"x", "x"}, {"", ""}};
    const DataSubject::Rows& subjects = tables.Subject()->Data;
    for (std::size_t i = 0; i < std::size(childrenAndAncestors); ++i) {
        const DataSubject::Subject& subject = *subjects.at(i);
        EXPECT_EQ(std::pair(IdsOf(subject.Leafs()), IdsOf(DataSubject::GetAncestors(subject))),
                  childrenAndAncestors[i]);
    }

    // Info rows stay in table order: row 1, with Order 9, precedes row 2.
    tables.SubjectInfo()->MakeSubjectToInfoDictionary();
    EXPECT_EQ(IdsOf(*tables.SubjectInfo()->GetInfoBySubjectId("a")), "12");
    EXPECT_EQ(tables.SubjectInfo()->GetInfoBySubjectId("b"), nullptr);
    EXPECT_EQ(IdsOf(tables.FactCombination()->GetList("a")), "15");

    DataReplay::Row replay;
    // The first row is passed over for its DependentId; of the two that fit, the earlier wins.
    ASSERT_TRUE(tables.Replay()->TryGetParam("t", "i", "", replay));
    EXPECT_EQ(replay->Sympathy, 1);
    EXPECT_FALSE(tables.Replay()->TryGetParam("T", "i", "", replay));

    EXPECT_TRUE(tables.Fact()->Data.empty()) << "a table that the story lacks has no rows";
}

}  // namespace
}  // namespace Fennic::Velin
