/*
 * Covers table rows found by identifier and a list cursor with a scrolling window. Identifiers are
 * read from text first, since the table lookup depends on two spellings of one identifier being
 * equal and on unreadable text becoming the empty one.
 */
#include "TestWorld.h"
#include "foundation/data/BaseDataTable.h"
#include "foundation/data/ListPosition.h"
#include "host/content/Assets.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

TEST(Guid, ReadsBothFormsAndNothingElse) {
    using Solvane::ExcelDataTable::Guid;
    const std::string plain = "0f8fad5b-d9cb-469f-a165-70867728950e";
    const Guid guid = Guid::FromText(plain);
    EXPECT_EQ(guid.ToText(), plain);
    // Case and dashes make no difference when reading; ToText writes lower case with dashes.
    EXPECT_EQ(Guid::FromText("0F8FAD5BD9CB469FA16570867728950E"), guid);
    // In turn: nothing, too short, one digit missing, a dash moved to the end, a letter that is no
    // hex digit, and a dash among the digits. The result is an empty Guid, not an exception.
    for (const char* wrong :
         {"", "0f8fad5b", "0f8fad5b-d9cb-469f-a165-70867728950", "0f8fad5b-d9cb-469f-a16570867728950e-",
          "zf8fad5b-d9cb-469f-a165-70867728950e", "0f8fad5b-d9cb-469f-a165-7086772895-e"}) {
        EXPECT_TRUE(Guid::FromText(wrong).IsEmpty()) << wrong;
    }
}

class Guests final : public Solvane::ExcelDataTable::EmptyDataTable {
    HOST_TYPE(Guests, BaseDataTable)
};

TEST(BaseDataTable, FindsTheFirstRowWithAnIdentifier) {
    using Solvane::ExcelDataTable::Guid;
    const TestContent content{{"catalogue.json", R"([{"address": "Guests", "file": "guests.json", "type": "Guests"}])"},
                              {"guests.json", R"({"m_table": [{"m_rowGUID": "broken"},
                                  {"m_rowGUID": "0F8FAD5BD9CB469FA16570867728950E"},
                                  {"m_rowGUID": "0f8fad5b-d9cb-469f-a165-70867728950e"}]})"}};
    TestWorld world(content);
    world.Know<Guests>();
    const auto loading = Host::Assets::LoadAsync<Guests>("Guests");
    world.Run();
    const Guests& table = *loading.Value();
    // Rows 1 and 2 hold the same identifier in different spellings, and the earlier one is
    // returned.
    EXPECT_EQ(table.FindElementFromGUID(Guid::FromText("0f8fad5b-d9cb-469f-a165-70867728950e")),
              &table.TypedTable()[1]);
    // Row 0 has unreadable text, but asking for the empty identifier must not find it.
    EXPECT_EQ(table.FindElementFromGUID(Guid()), nullptr);
}

TEST(ListPosition, KeepsTheCursorInView) {
    ListPosition cursor;
    cursor.SetCount(10);
    // Without a height the window reaches to the end of the list.
    EXPECT_EQ(cursor.End(), 10);
    cursor.SetHeight(5);
    for (int i = 0; i < 5; ++i) {
        cursor.Next(1, true);
    }
    // Five steps lead to index 5. A window of five rows must then start at 1 to show it, and ends
    // before 6.
    EXPECT_EQ(cursor.Top(), 1);
    EXPECT_EQ(cursor.End(), 6);
    cursor.Back(5, false);
    EXPECT_EQ(cursor.Top(), 0);

    struct Case {
        int from, steps;
        bool isBack;
        int to;
    };
    // Wrapping happens only from the very edge: 9 goes on to 0, but 8 with three steps stops at 9.
    // Going back works the same way, so 2 with three steps stops at 0.
    for (const auto& [from, steps, isBack, to] :
         {Case{9, 1, false, 0}, Case{8, 3, false, 9}, Case{0, 1, true, 9}, Case{0, 3, true, 9}, Case{2, 3, true, 0}}) {
        cursor.Select(from, false);
        isBack ? cursor.Back(steps, true) : cursor.Next(steps, true);
        EXPECT_EQ(cursor.PointedIndex, to) << from;
    }
    // The cursor stood at 0. Scrolling moves the window to rows 1 to 5 and takes the cursor along
    // to its first row.
    cursor.Scroll(1);
    EXPECT_EQ(std::tuple(cursor.PointedIndex, cursor.Top(), cursor.End()), std::tuple(1, 1, 6));
    cursor.Select(0, false);
    cursor.SetCount(4);
    EXPECT_EQ(cursor.PointedIndex, 0);
    // A negative count is treated as an empty list.
    cursor.SetCount(-3);
    EXPECT_EQ(cursor.Count(), 0);
}

}  // namespace
}  // namespace Fennic
