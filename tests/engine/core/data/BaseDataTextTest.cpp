/*
 * Checks which of two texts with the same index a table returns, before and after its dictionary
 * is built.
 */
#include "engine/core/data/BaseDataText.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

struct Line {
    int Index;
};
struct DataLines : BaseDataText<Line> {};

TEST(BaseDataText, FindsTheFirstTextAndOnceItHasADictionaryTheLast) {
    DataLines table;
    EXPECT_EQ(table.GetData(1), nullptr);
    // Index 1 lies at positions 0 and 2, so the pointer that comes back tells which row was
    // chosen.
    for (const int id : {1, 2, 1}) {
        table.Params.push_back(std::make_shared<Line>(id));
    }
    EXPECT_EQ(table.GetData(1), table.Params[0]);
    table.MakeDictionary();
    EXPECT_EQ(table.GetData(1), table.Params[2]);
    // The raw search still finds the first row when a dictionary exists.
    EXPECT_EQ(table.FindDataFromRawList(1), table.Params[0]);
    EXPECT_EQ(table.GetData(3), nullptr);
    EXPECT_EQ(table.ToString(), "DataLines Japanese (3 lines)");
}

}  // namespace
}  // namespace Fennic::Velin
