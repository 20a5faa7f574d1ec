/*
 * Checks how a storyline row maps a result to the next node. A result indexes NextTarget: outside
 * the list the story ends, while a listed -1 gives the same next index without being an end, so
 * callers must ask IsEndOfStory.
 */
#include "engine/state/ParamStoryline.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

TEST(ParamStoryline, NamesTheNextNodeOfEachResult) {
    const auto row = ParamStoryline::CreateEmpty(1500);
    EXPECT_EQ(row->SequenceIndex, 1500);
    EXPECT_TRUE(row->IsEndOfStory(0));

    row->NextTarget = {1300, -1};
    const struct {
        int result;
        int next;
        bool isEnd;
    } cases[] = {{-1, -1, true}, {0, 1300, false}, {1, -1, false}, {2, -1, true}};
    for (const auto& [result, next, isEnd] : cases) {
        EXPECT_EQ(row->GetNextSequenceIndex(result), next) << result;
        EXPECT_EQ(row->IsEndOfStory(result), isEnd) << result;
    }
    EXPECT_EQ(row->FindIndexInNextTarget(1300), 0);
    EXPECT_EQ(row->FindIndexInNextTarget(1400), -1);
}

}  // namespace
}  // namespace Fennic::Velin
